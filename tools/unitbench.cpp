// What a frame costs with many units that move, touch and are drawn, beside the bare cost of the same Box2D
// step and the same SDL draw call in the same run. Run by hand:
//   cmake --preset play && cmake --build build/play --target unitbench && build/play/unitbench
#include <array>
#include <cstdio>

#include "basics/utf8.h"
#include "bench/barecrowd.h"
#include "bench/cost.h"
#include "runtime/draw/camera.h"
#include "runtime/draw/drawing.h"
#include "runtime/draw/output/graphics.h"
#include "runtime/draw/output/screen.h"
#include "runtime/draw/spriterenderer.h"
#include "runtime/physics/physics.h"
#include "runtime/runtime.h"

using namespace runtime;
using namespace bench;

namespace {

constexpr int ROUNDS = 100;

// Steers a unit by setting its velocity anew in each physics step. The body is looked up once at
// the start and kept, so the look-up does not weigh on the measured steps.
struct Walker : SceneComponent {
    Ref<RigidBody> body;
    void onStarted() override { body = object().get<RigidBody>(); }
    void onPhysicsStep() override { body->setVelocity(pull(transform().at())); }
};

// The same units in the scene.
void makeUnits(int count, SpriteAtlas& atlas) {
    auto& camera = createObject("camera").add<Camera>();
    camera.orthographicSize = halfHeight(count);
    // One scale, taken from the first glyph, serves all units.
    float scale = SIZE / camera.pixelsPerUnit() / atlas.getSprite(GLYPHS[0])->size().y;
    for (int i = 0; i < count; ++i) {
        auto& o = createObject("unit");
        o.transform().setAt(startOf(i, count));
        o.transform().setLocalScale({scale, scale, 1});
        // The transform scales the collider too, so the radius is divided by the scale first: at a
        // scale of 0.5 it is set to twice RADIUS and comes out as RADIUS.
        o.add<CircleCollider>().setRadius(RADIUS / scale);
        auto& body = o.add<RigidBody>();
        body.setGravityScale(0);
        body.setRotationFrozen(true);
        o.add<Walker>();
        o.add<SpriteRenderer>().sprite = atlas.getSprite(GLYPHS[std::size_t(i) % GLYPHS.size()]);
    }
}

void measureUnits(int count, SpriteAtlas& atlas) {
    BareCrowd bare(count, atlas);
    makeUnits(count, atlas);
    // One step and one picture go unmeasured, so that starting the units and rendering their
    // sprites do not count as the cost of a frame.
    Runtime::step(STEP);
    Screen::picture();  // renders the sprites
    Cost box2d, sdl, step, picture, casts;
    std::array<CastHit, 8> hits;
    int calls = Graphics::drawCalls();
    // The bare crowd and the scene take turns within each round, so that a change in the machine's
    // speed touches both alike.
    for (int i = 0; i < ROUNDS; ++i) {
        box2d.measure([&] { bare.step(); });
        step.measure([] { Runtime::step(STEP); });
        sdl.measure([&] { bare.draw(); });
        picture.measure([] { Drawing::draw(), Graphics::present(); });
    }
    // A whole-number mean: 250 calls in 100 rounds are told as 2.
    calls = (Graphics::drawCalls() - calls) / ROUNDS;
    for (int i = 0; i < ROUNDS; ++i)
        casts.measure([&] {
            // One measurement covers a cast for each unit, from its starting place, in turn at 0,
            // 90, 180 and 270 degrees.
            for (int n = 0; n < count; ++n)
                Physics::circleCast(startOf(n, count), 0.2f, Vec2::fromAngle(90.0f * float(n % 4)), 1, {},
                                    hits);
        });
    // The percentage printed is what the scene costs beyond the bare crowd: 12 ms against 10 ms
    // gives +20 %.
    double frame = step.middle() + picture.middle(), same = box2d.middle() + sdl.middle();
    std::printf(
        "%5d units: frame %6.2f ms, bare %6.2f ms (%+.0f %%)   step %.2f, Box2D %.2f   picture %.2f in %d "
        "calls, "
        "SDL %.2f   %d casts %.2f\n",
        count, frame, same, 100 * (frame / same - 1), step.middle(), box2d.middle(), picture.middle(), calls,
        sdl.middle(), count, casts.middle());
    // The next count must begin with an empty scene; the step of zero seconds follows without
    // moving time on.
    Scene::get().destroyAll(true);
    Runtime::step(0);
}

// What starting costs: an atlas of 100 outlined glyphs is read, rendered, and put onto its sheet.
void measureAtlas() {
    std::string text = R"({"size": 64, "sprites": {)";
    for (char32_t glyph = U'\U0001F400'; glyph < U'\U0001F400' + 100; ++glyph) {
        std::string name;
        appendCodePoint(name, glyph);
        // The text ends in a brace only before the first sprite, so commas stand between entries.
        // The two braces still open are closed when it is parsed.
        text += (text.back() == '{' ? "\"" : ", \"") + name + R"(": {"outline": "#201028", "glyph": ")" +
                name + "\"}";
    }
    Ptr<SpriteAtlas> atlas;
    double read = milliseconds([&] { atlas = SpriteAtlas::parse(text + "}}", "bench"); });
    double rendered = milliseconds([&] { atlas->renderAhead(1); });
    int area = 0;
    double placed = milliseconds([&] {
        for (auto& sprite : atlas->sprites()) {
            Picture picture = sprite->picture(sprite->rect().height);
            // Counts pixels, at four bytes each: 100 pictures of 64 by 64 make about 1.6 MB.
            area += picture.width * picture.height;
        }
    });
    std::printf(
        "100 sprites of 64 pixels: read in %.1f ms, rendered in %.1f ms (by a worker), placed in %.1f ms; "
        "%.1f MB of pictures on %d sheets of 4 MB\n",
        read, rendered, placed, area * 4 / 1e6, Sheets::count());
    // Leaves no sheets from this atlas behind for the measurements that follow.
    Sheets::empty();
}

}

int main() {
    measureAtlas();
    Screen::openHidden(WIDTH, HEIGHT);
    auto atlas = makeAtlas();
    for (int count : {100, 1000, 4000}) measureUnits(count, *atlas);
    Screen::close();
}
