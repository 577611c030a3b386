// What a frame costs with many units that move, touch and are drawn, beside the bare cost of the same Box2D
// step and the same SDL draw call in the same run. Run by hand:
//   cmake --preset play && cmake --build build/play --target unitbench && build/play/unitbench
#include <SDL.h>
#include <box2d/box2d.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <cstdio>

#include "basics/utf8.h"
#include "runtime/draw/camera.h"
#include "runtime/draw/drawing.h"
#include "runtime/draw/graphics.h"
#include "runtime/draw/screen.h"
#include "runtime/draw/spriterenderer.h"
#include "runtime/physics/physics.h"
#include "runtime/runtime.h"

using namespace runtime;

namespace {

constexpr float STEP = 0.02f, RADIUS = 0.5f;
constexpr int ROUNDS = 100, WIDTH = 720, HEIGHT = 1280, SIZE = 56;  // pixels of the screen and of a unit
constexpr std::array GLYPHS = {"🦇", "👻", "🐺", "🕷️", "🐍", "🦂", "🐙", "👹"};

template <class Work> double milliseconds(Work work) {
    auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

// Of many rounds the middle one, since others use the machine too.
struct Cost {
    std::vector<double> rounds;
    template <class Work> void measure(Work work) { rounds.push_back(milliseconds(work)); }
    double middle() {
        std::nth_element(rounds.begin(), rounds.begin() + ROUNDS / 2, rounds.end());
        return rounds[ROUNDS / 2];
    }
};

Vec2 startOf(int unit, int count) {
    int side = int(std::sqrt(float(count)));
    return Vec2{float(unit % side - side / 2), float(unit / side - side / 2)} * 0.98f;
}
Vec2 pull(Vec2 at) { return -at.normalized() * 2; }  // all towards the middle, so that they go on touching
float halfHeight(int count) { return 0.65f * std::sqrt(float(count)) * HEIGHT / WIDTH; }  // shows them all

Ptr<SpriteAtlas> makeAtlas() {
    std::string text = R"({"size": 56, "sprites": {)";
    for (auto* glyph : GLYPHS)
        text += std::string(text.back() == '{' ? "\"" : ", \"") + glyph + "\": \"" + glyph + "\"";
    return SpriteAtlas::parse(text + "}}", "bench");
}

// The units by Box2D and SDL alone: one world, one texture, one call.
class Bare {
public:
    Bare(int count, SpriteAtlas& atlas) : _pixelsPerUnit(HEIGHT / 2 / halfHeight(count)) {
        for (int i = 0; i < count; ++i) {
            b2BodyDef def;
            def.type = b2_dynamicBody;
            def.fixedRotation = true;
            def.position = {startOf(i, count).x, startOf(i, count).y};
            b2CircleShape circle;
            circle.m_radius = RADIUS;
            b2FixtureDef fixture;
            fixture.shape = &circle;
            fixture.density = 1;
            fixture.friction = 0;
            _bodies.push_back(_world.CreateBody(&def));
            _bodies.back()->CreateFixture(&fixture);
        }
        _surface = SDL_CreateRGBSurfaceWithFormat(0, WIDTH, HEIGHT, 32, SDL_PIXELFORMAT_XRGB8888);
        _renderer = SDL_CreateSoftwareRenderer(_surface);
        _texture = SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, 512, 64);
        SDL_SetTextureBlendMode(_texture, SDL_BLENDMODE_BLEND);
        int x = 0;
        for (auto& sprite : atlas.sprites()) {
            Pixels pixels = sprite->render(1);
            SDL_Rect area{x, 0, pixels.width, pixels.height};
            SDL_UpdateTexture(_texture, &area, pixels.data.data(), pixels.width * 4);
            x += 64;
        }
    }
    ~Bare() {
        SDL_DestroyRenderer(_renderer);
        SDL_FreeSurface(_surface);
    }
    void step() {
        for (auto* b : _bodies) {
            Vec2 v = pull({b->GetPosition().x, b->GetPosition().y});
            b->SetLinearVelocity({v.x, v.y});
        }
        _world.Step(STEP, 8, 3);
    }
    void draw() {
        _vertices.clear();
        _indices.clear();
        SDL_SetRenderDrawColor(_renderer, 0, 0, 0, 255);
        SDL_RenderClear(_renderer);
        for (std::size_t i = 0; i < _bodies.size(); ++i) {
            b2Vec2 at = _pixelsPerUnit * _bodies[i]->GetPosition();
            float x = std::round(WIDTH / 2 + at.x - SIZE / 2), y = std::round(HEIGHT / 2 - at.y - SIZE / 2);
            float u = float(i % GLYPHS.size()) / 8, right = u + SIZE / 512.0f, bottom = SIZE / 64.0f;
            int first = int(_vertices.size());
            SDL_Color white{255, 255, 255, 255};
            _vertices.push_back({{x, y}, white, {u, 0}});
            _vertices.push_back({{x + SIZE, y}, white, {right, 0}});
            _vertices.push_back({{x + SIZE, y + SIZE}, white, {right, bottom}});
            _vertices.push_back({{x, y + SIZE}, white, {u, bottom}});
            for (int corner : {0, 1, 2, 0, 2, 3}) _indices.push_back(first + corner);
        }
        SDL_RenderGeometry(_renderer, _texture, _vertices.data(), int(_vertices.size()), _indices.data(),
                           int(_indices.size()));
        SDL_RenderPresent(_renderer);
    }

private:
    b2World _world{{0, 0}};
    std::vector<b2Body*> _bodies;
    float _pixelsPerUnit;
    SDL_Surface* _surface;
    SDL_Renderer* _renderer;
    SDL_Texture* _texture;
    std::vector<SDL_Vertex> _vertices;
    std::vector<int> _indices;
};

struct Walker : SceneComponent {
    Ref<RigidBody> body;
    void onStarted() override { body = object().get<RigidBody>(); }
    void onPhysicsStep() override { body->setVelocity(pull(transform().at())); }
};

// The same units in the scene.
void makeUnits(int count, SpriteAtlas& atlas) {
    auto& camera = createObject("camera").add<Camera>();
    camera.orthographicSize = halfHeight(count);
    float scale = SIZE / camera.pixelsPerUnit() / atlas.getSprite(GLYPHS[0])->size().y;
    for (int i = 0; i < count; ++i) {
        auto& o = createObject("unit");
        o.transform().setAt(startOf(i, count));
        o.transform().setLocalScale({scale, scale, 1});
        o.add<CircleCollider>().setRadius(RADIUS / scale);
        auto& body = o.add<RigidBody>();
        body.setGravityScale(0);
        body.setRotationFrozen(true);
        o.add<Walker>();
        o.add<SpriteRenderer>().sprite = atlas.getSprite(GLYPHS[std::size_t(i) % GLYPHS.size()]);
    }
}

void measureUnits(int count, SpriteAtlas& atlas) {
    Bare bare(count, atlas);
    makeUnits(count, atlas);
    Runtime::step(STEP);
    Screen::picture();  // renders the sprites
    Cost box2d, sdl, step, picture, casts;
    std::array<CastHit, 8> hits;
    int calls = Graphics::drawCalls();
    for (int i = 0; i < ROUNDS; ++i) {
        box2d.measure([&] { bare.step(); });
        step.measure([] { Runtime::step(STEP); });
        sdl.measure([&] { bare.draw(); });
        picture.measure([] { Drawing::draw(), Graphics::present(); });
    }
    calls = (Graphics::drawCalls() - calls) / ROUNDS;
    for (int i = 0; i < ROUNDS; ++i)
        casts.measure([&] {
            for (int n = 0; n < count; ++n)
                Physics::circleCast(startOf(n, count), 0.2f, Vec2::fromAngle(90.0f * float(n % 4)), 1, {},
                                    hits);
        });
    double frame = step.middle() + picture.middle(), same = box2d.middle() + sdl.middle();
    std::printf(
        "%5d units: frame %6.2f ms, bare %6.2f ms (%+.0f %%)   step %.2f, Box2D %.2f   picture %.2f in %d "
        "calls, "
        "SDL %.2f   %d casts %.2f\n",
        count, frame, same, 100 * (frame / same - 1), step.middle(), box2d.middle(), picture.middle(), calls,
        sdl.middle(), count, casts.middle());
    Scene::get().destroyAll(true);
    Runtime::step(0);
}

// What starting costs: an atlas of 100 outlined glyphs is read, rendered, and put onto its sheet.
void measureAtlas() {
    std::string text = R"({"size": 64, "sprites": {)";
    for (char32_t glyph = U'\U0001F400'; glyph < U'\U0001F400' + 100; ++glyph) {
        std::string name;
        appendCodePoint(name, glyph);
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
            area += picture.width * picture.height;
        }
    });
    std::printf(
        "100 sprites of 64 pixels: read in %.1f ms, rendered in %.1f ms (by a worker), placed in %.1f ms; "
        "%.1f MB of pictures on %d sheets of 4 MB\n",
        read, rendered, placed, area * 4 / 1e6, Sheets::count());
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
