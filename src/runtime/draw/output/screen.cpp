/*
 * Passes the window's calls on to `Graphics` and keeps the settings around it in statics: the
 * scale of the world, a told safe area and the quality level. At a scale of 1 the world has no
 * target of its own. Below 1, `worldTarget` hands out a smaller texture, and once the world is
 * drawn there, `showWorld` stretches it over the screen.
 */
#include "runtime/draw/output/screen.h"

#include <algorithm>

#include "basics/error.h"
#include "basics/scopeguard.h"
#include "runtime/draw/drawing.h"
#include "runtime/draw/output/graphics.h"

namespace runtime {

static float worldScale = 1;
static Ptr<Texture>& smallWorld() {
    static auto& texture = *new Ptr<Texture>;
    return texture;
}

void Screen::openWindow(const std::string& title, int width, int height,
                        const std::function<void()>& meanwhile) {
    Graphics::openWindow(title, width, height, meanwhile);
}
void Screen::openHidden(int width, int height) { Graphics::openHidden(width, height); }
void Screen::close() { Graphics::close(); }
bool Screen::isOpen() { return Graphics::isOpen(); }

Vec2 Screen::size() { return isOpen() ? Graphics::size() : Vec2{720, 1280}; }

static constinit std::optional<Rect> toldSafeArea;
Rect Screen::safeArea() { return toldSafeArea.value_or(Rect::between({}, size())); }
void Screen::setSafeArea(std::optional<Rect> area) { toldSafeArea = area; }

Pixels Screen::picture() {
    if (!isOpen()) throw InvalidOperationException("The screen is not open.");
    int before = std::exchange(Sprite::patience, 0);
    // Puts the old value back even when drawing or reading throws.
    ScopeGuard restore([&] { Sprite::patience = before; });
    Drawing::draw();
    return Graphics::read();
}
void Screen::savePicture(const std::string& file) { picture().savePng(file); }

// ---- the world at a scale of its own

float Screen::renderScale() { return worldScale; }
void Screen::setRenderScale(float scale) { worldScale = std::clamp(scale, 0.1f, 1.0f); }

Vec2 Screen::worldSize() {
    // At 0.5 a screen of 720 x 1280 gives 360 x 640; neither side falls below 1.
    Vec2 all = size();
    return {std::max(std::round(all.x * worldScale), 1.0f), std::max(std::round(all.y * worldScale), 1.0f)};
}

Texture* Screen::worldTarget() {
    if (worldScale == 1) return nullptr;
    auto& texture = smallWorld();
    // Made anew when the scale or the screen's size has changed. The static keeps ownership, so
    // the pointer handed out holds until then.
    if (!texture || texture->size() != worldSize())
        texture = Texture::target(int(worldSize().x), int(worldSize().y));
    return texture.get();
}

void Screen::showWorld() {
    if (worldScale == 1) return;
    // Scale and size must be as they were when the world was drawn, or this gets a new texture
    // instead.
    Texture& world = *worldTarget();
    Picture all{&world, 0, 0, world.width(), world.height(), Sheets::round()};
    Painter(size(), {}, 1).picture(all, {{}, {size().x, 0}, {0, size().y}}, {});
}

// ---- quality levels

static std::vector<std::string>& qualityNames() {
    static auto& names = *new std::vector<std::string>;
    return names;
}
static int qualityLevel = 0;

const std::vector<std::string>& Quality::names() { return qualityNames(); }
void Quality::setNames(std::vector<std::string> names) { qualityNames() = std::move(names); }
int Quality::level() { return qualityLevel; }
void Quality::setLevel(int level) {
    if (level >= 0 && level < static_cast<int>(names().size())) qualityLevel = level;
}

}
