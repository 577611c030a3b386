/*
 * Sets up a crowd of circles in a Box2D world and draws it with SDL's software renderer into a
 * surface in memory. The constructor places the bodies on a grid and copies the glyphs into one
 * texture. After that, step turns every body towards the middle and moves the world, and draw
 * reads the positions back and sends all units as one list of triangles. The two are separate
 * calls, so each can be measured alone.
 */
#include "bench/barecrowd.h"

#include <SDL.h>
#include <box2d/box2d.h>

#include "runtime/draw/spriterenderer.h"

namespace bench {

using runtime::Pixels;

// A square grid around the middle. Of 100 units, number 37 is in column 7 and row 3, so at (2, -2)
// * 0.98. Being less than a diameter apart, neighbours touch from the start.
Vec2 startOf(int unit, int count) {
    int side = int(std::sqrt(float(count)));
    return Vec2{float(unit % side - side / 2), float(unit / side - side / 2)} * 0.98f;
}
Vec2 pull(Vec2 at) { return -at.normalized() * 2; }
// The width is the tight side: 100 units give 11.6 up and 6.5 sideways, where the grid reaches
// about 5.4.
float halfHeight(int count) { return 0.65f * std::sqrt(float(count)) * HEIGHT / WIDTH; }

Ptr<SpriteAtlas> makeAtlas() {
    std::string text = R"({"size": 56, "sprites": {)";
    for (auto* glyph : GLYPHS)
        text += std::string(text.back() == '{' ? "\"" : ", \"") + glyph + "\": \"" + glyph + "\"";
    return SpriteAtlas::parse(text + "}}", "bench");
}

class BareCrowd::Units {
public:
    Units(int count, SpriteAtlas& atlas) : _pixelsPerUnit(HEIGHT / 2 / halfHeight(count)) {
        for (int i = 0; i < count; ++i) {
            b2BodyDef def;
            def.type = b2_dynamicBody;
            def.fixedRotation = true;
            def.position = {startOf(i, count).x, startOf(i, count).y};
            b2CircleShape circle;
            circle.m_radius = RADIUS;
            b2FixtureDef fixture;
            // A local shape will do, since CreateFixture makes its own copy.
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
        // Each glyph gets a cell 64 pixels wide, so the texture holds eight; draw counts on these
        // cells.
        int x = 0;
        for (auto& sprite : atlas.sprites()) {
            Pixels pixels = sprite->render(1);
            SDL_Rect area{x, 0, pixels.width, pixels.height};
            SDL_UpdateTexture(_texture, &area, pixels.data.data(), pixels.width * 4);
            x += 64;
        }
    }
    ~Units() {
        // Takes the texture with it, and must go before the surface it draws on.
        SDL_DestroyRenderer(_renderer);
        SDL_FreeSurface(_surface);
    }
    void step() {
        for (auto* b : _bodies) {
            // Set anew in each step, or collisions would bring the crowd to rest.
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
            // Box2D counts upwards and SDL downwards, hence the minus for y. A unit in the middle
            // begins at (332, 612).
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

BareCrowd::BareCrowd(int count, SpriteAtlas& atlas) : _units(std::make_unique<Units>(count, atlas)) {}
// Stands here because Units is incomplete in the header.
BareCrowd::~BareCrowd() = default;
void BareCrowd::step() { _units->step(); }
void BareCrowd::draw() { _units->draw(); }

}
