/*
 * Finds out which cameras see which renderers, sorts what is seen once for all cameras, and lets
 * each camera paint its share. look() gathers cameras and renderers into lists that are reused
 * from frame to frame; draw() calls it, fills in the sorting keys and paints the world, then the
 * canvas above it. A frame that is not drawn still runs look(), so that the renderers' visibility
 * stays up to date.
 */
#include "runtime/draw/drawing.h"

#include <algorithm>
#include <bit>

#include "basics/log.h"
#include "runtime/canvas/canvas.h"
#include "runtime/draw/camera.h"
#include "runtime/draw/debugdraw.h"
#include "runtime/draw/output/graphics.h"
#include "runtime/draw/output/screen.h"
#include "runtime/draw/renderer.h"
#include "runtime/draw/renderlistener.h"
#include "runtime/sceneobject.h"
#include "runtime/transform.h"

namespace runtime {

namespace {

// What a camera sees in this frame. Two numbers hold the whole order, so that sorting reads nothing else.
struct Seen {
    std::uint64_t order, then;
    Renderer* renderer;
    std::uint32_t cameras;  // a bit for each
};

// As many as the bits in Seen::cameras.
constexpr std::size_t MOST_CAMERAS = 32;

std::vector<Renderer*>& renderers() {
    static auto& all = *new std::vector<Renderer*>;
    return all;
}
std::vector<Seen>& seen() {
    static auto& all = *new std::vector<Seen>;
    return all;
}
std::vector<Ref<Camera>>& cameras() {
    static auto& all = *new std::vector<Ref<Camera>>;
    return all;
}

// Numbers that are ordered as the floats are.
std::uint32_t ordered(float f) {
    auto bits = std::bit_cast<std::uint32_t>(f + 0.0f);  // -0 becomes 0
    // Negative floats grow in their bits as they fall in value, so they are inverted, and the
    // others get the top bit to lie above them: -1 becomes 0x407FFFFF, 0 becomes 0x80000000 and 1
    // becomes 0xBF800000.
    return bits >> 31 ? ~bits : bits | 0x80000000u;
}

void setOrder(Seen& s, int layer, Vec3 at) {
    constexpr int MIDDLE = 1 << 19;
    // Shifted to 0 to 1048575, which fills exactly the 20 bits between the layer and the height;
    // without the clamp a large order would spill into the layer.
    auto order = std::uint64_t(std::clamp(s.renderer->sortingOrder, -MIDDLE, MIDDLE - 1) + MIDDLE);
    // Layer first, then sorting order, then y. The inverted y puts what stands higher first, so
    // that what stands lower is painted over it.
    s.order = std::uint64_t(layer) << 52 | order << 32 | std::uint32_t(~ordered(at.y));
    // Greater z goes first, and the instance id settles what is still equal, since std::sort alone
    // promises no order there.
    s.then = std::uint64_t(~ordered(at.z)) << 32 | std::uint32_t(s.renderer->instanceId());
}

}

void Drawing::drawCamera(const Camera& camera, std::uint32_t bit) {
    Rect view = camera.view();
    // The world may be drawn smaller than the screen is; the camera's own numbers stay those of the screen.
    Vec2 pixels = camera.target ? camera.target->size() : Screen::worldSize();
    // The scale comes from the pixels really drawn to: 540 rows for a view 12.8 units high give
    // 42.1875 pixels per unit.
    Painter painter(pixels, view.min(), pixels.y / view.height);
    Graphics::drawInto(camera.target ? camera.target.get() : Screen::worldTarget());
    if (camera.clears) Graphics::clear(camera.backgroundColor);
    for (auto& s : seen()) {
        if (!(s.cameras & bit)) continue;
        try {
            s.renderer->paint(painter);
        } catch (...) {
            // Caught for each renderer, so that the others still get painted.
            Log::caught(s.renderer->object().path());
        }
    }
    if (!camera.target) return DebugDraw::paint(painter);
    try {
        camera.object().forEach<RenderListener>(
            [&](RenderListener& listener) { listener.onRendered(camera); });
    } catch (...) {
        Log::caught(camera.object().path());
    }
}

void RenderListener::blit(Texture& picture, Texture& target) {
    Graphics::drawInto(&target);
    Graphics::clear({0, 0, 0, 0});
    Vec2 size = target.size();
    // The whole picture is stretched over the whole target, whatever their two sizes; at a scale
    // of 1 the painter's units are the target's pixels.
    Picture all{&picture, 0, 0, picture.width(), picture.height(), Sheets::round()};
    Painter(size, {}, 1).picture(all, {{}, {size.x, 0}, {0, size.y}}, {});
}

void Drawing::add(Renderer& renderer) {
    remove(renderer);  // never twice
    renderer._place = renderers().size();
    renderers().push_back(&renderer);
}

void Drawing::remove(Renderer& renderer) {
    auto& all = renderers();
    // The place may be out of date or never set, so it counts only if this renderer really stands
    // there.
    if (renderer._place >= all.size() || all[renderer._place] != &renderer) return;
    // The last one moves into the gap, which spares a search and a shift: taking out place 1 of 4
    // moves the one from place 3 there. The order of the list is lost, but draw() sorts anyway.
    all.back()->_place = renderer._place;
    all[renderer._place] = all.back();
    all.pop_back();
}

void Drawing::look() {
    Camera::allActive(cameras());
    // The cameras are sorted already, so those that would draw last are left out. A camera's index
    // here is also its bit.
    if (cameras().size() > MOST_CAMERAS) cameras().resize(MOST_CAMERAS);
    struct View {
        Rect rect;
        LayerMask layers;
    };
    static auto& views = *new std::vector<View>;
    views.clear();
    for (auto& camera : cameras()) views.push_back({camera->view(), camera->cullingMask});

    auto camerasThatSee = [&](const Renderer& renderer) {
        Rect bounds = renderer.bounds();
        LayerMask layer = 1u << (renderer.object().layer & 31);
        std::uint32_t bits = 0;
        for (std::size_t i = 0; i < views.size(); ++i)
            if (views[i].layers & layer && views[i].rect.overlaps(bounds)) bits |= 1u << i;
        return bits;
    };
    seen().clear();
    for (auto* renderer : renderers()) try {
            std::uint32_t bits = camerasThatSee(*renderer);
            // Set also when no camera sees it, so that an earlier sighting does not linger.
            renderer->_visible = bits;
            // The keys stay 0 until draw() sets them, as a frame that is not drawn needs no order.
            if (bits) seen().push_back({0, 0, renderer, bits});
        } catch (...) {
            Log::caught(renderer->object().path());
        }
}

void Drawing::draw() {
    look();
    for (auto& s : seen()) setOrder(s, s.renderer->layerIndex(), s.renderer->transform().position());
    std::sort(seen().begin(), seen().end(),
              [](auto& a, auto& b) { return a.order != b.order ? a.order < b.order : a.then < b.then; });
    ++drawn;
    auto startsScreen = std::find_if(cameras().begin(), cameras().end(), [](auto& c) { return !c->target; });
    // If the first camera on the screen does not clear it, or there is none, the last frame would
    // show through; black is laid down instead.
    if (startsScreen == cameras().end() || !(*startsScreen)->clears) {
        Graphics::drawInto(Screen::worldTarget());
        Graphics::clear({0, 0, 0, 1});
    }
    for (std::size_t i = 0; i < cameras().size(); ++i) drawCamera(*cameras()[i], 1u << i);
    // Back from the world's target to the window itself, before the world is shown there and the
    // canvas painted over it.
    Graphics::drawInto(nullptr);
    Screen::showWorld();
    Canvas::paintAll();
}

void Drawing::frame() {
    DebugDraw::drop();
    if (!wanted || !(Graphics::isSeen() || evenUnseen)) return look();
    draw();
    Graphics::present();
}

}
