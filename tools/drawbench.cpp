// What a frame costs with many moving sprites, beside the bare cost of the same SDL draw calls. Run by hand:
//   cmake --preset play && cmake --build build/play --target drawbench && build/play/drawbench
#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <cstdio>

#include "basics/utf8.h"
#include "runtime/draw/camera.h"
#include "runtime/draw/drawing.h"
#include "runtime/draw/graphics.h"
#include "runtime/draw/screen.h"
#include "runtime/draw/spriterenderer.h"
#include "runtime/runtime.h"
#include "runtime/scene.h"
#include "runtime/time.h"

using namespace runtime;

namespace {

constexpr int ROUNDS = 60, SIZE = 56;

// Milliseconds of the middle one of many rounds, and of the best.
struct Cost {
    double middle, best;
};
// Measures time on the wall, so other programs can slow a round down. The middle one, index 30 of
// the 60 sorted, shrugs off single slow rounds; the first is the least disturbed.
template <class Work> Cost cost(Work work) {
    std::vector<double> all;
    for (int i = 0; i < ROUNDS; ++i) {
        auto start = std::chrono::steady_clock::now();
        work();
        all.push_back(
            std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    std::sort(all.begin(), all.end());
    return {all[ROUNDS / 2], all.front()};
}

// Where a sprite is, in units from the middle of the screen.
Vec2 placeOf(int sprite, double time) {
    float phase = float(sprite) * 2.4f, way = 0.2f * float(time);
    return {3.2f * std::sin(phase + way), 6 * std::sin(phase * 1.7f - way)};
}

struct Mover : SceneComponent {
    int number = 0;
    void onFrame() override { transform().setAt(placeOf(number, Time::time())); }
};

// An atlas of 100 outlined glyphs: read, rendered, and put where the graphics card takes them from.
void measureAtlas() {
    using Clock = std::chrono::steady_clock;
    auto since = [](Clock::time_point start) {
        return std::chrono::duration<double, std::milli>(Clock::now() - start).count();
    };
    // The atlas is written as JSON, with each glyph as the name of its own sprite. Only the first
    // entry follows a brace and does without the comma.
    std::string text = R"({"size": 64, "sprites": {)";
    for (char32_t glyph = U'\U0001F400'; glyph < U'\U0001F400' + 100; ++glyph) {
        std::string name;
        // Turns the code point into UTF-8, as the text needs it.
        appendCodePoint(name, glyph);
        text += (text.back() == '{' ? "\"" : ", \"") + name + R"(": {"outline": "#201028", "glyph": ")" +
                name + "\"}";
    }
    auto start = Clock::now();
    auto atlas = SpriteAtlas::parse(text + "}}", "bench");
    double parsed = since(start);
    start = Clock::now();
    // Done before the pictures are asked for, so that rendering and placing are timed apart.
    atlas->renderAhead(1);
    double rendered = since(start);
    start = Clock::now();
    // Counts pixels, at four bytes each: 100 pictures of 64 by 64 would be 409,600 pixels, or 1.6
    // MB.
    int area = 0;
    for (auto& sprite : atlas->sprites()) {
        Picture picture = sprite->picture(sprite->rect().height);
        area += picture.width * picture.height;
    }
    // The time for placing ends here, among the arguments.
    std::printf(
        "100 sprites of 64 pixels: read in %.1f ms, rendered in %.1f ms (by a worker), placed in %.1f ms; "
        "%.1f MB of pictures on %d sheets of 4 MB\n",
        parsed, rendered, since(start), area * 4 / 1e6, Sheets::count());
}

constexpr const char* GLYPHS[] = {"🦇", "👻", "🐺", "🕷️", "🐍", "🦂", "🐙", "👹"};

Ptr<SpriteAtlas> makeAtlas() {
    std::string text = R"({"size": 56, "sprites": {)";
    for (auto* glyph : GLYPHS)
        text += std::string(text.back() == '{' ? "\"" : ", \"") + glyph + "\": \"" + glyph + "\"";
    return SpriteAtlas::parse(text + "}}", "bench");
}

// The same pictures by SDL alone: one texture, one call.
class Bare {
public:
    explicit Bare(SpriteAtlas& atlas) {
        _surface = SDL_CreateRGBSurfaceWithFormat(0, 720, 1280, 32, SDL_PIXELFORMAT_XRGB8888);
        _renderer = SDL_CreateSoftwareRenderer(_surface);
        // Room for eight cells of 64 pixels, one for each glyph. The glyphs are smaller, so they
        // do not touch in the texture.
        _texture = SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, 512, 64);
        SDL_SetTextureBlendMode(_texture, SDL_BLENDMODE_BLEND);
        int x = 0;
        for (auto& sprite : atlas.sprites()) {
            Pixels pixels = sprite->render(1);
            SDL_Rect area{x, 0, pixels.width, pixels.height};
            // The last argument is the length of a row in bytes, four for each pixel.
            SDL_UpdateTexture(_texture, &area, pixels.data.data(), pixels.width * 4);
            x += 64;
        }
    }
    ~Bare() {
        // Destroys the texture too, and has to come before the surface that it draws on.
        SDL_DestroyRenderer(_renderer);
        SDL_FreeSurface(_surface);
    }
    void draw(int count, double time) {
        // The vectors keep their memory when cleared, so only a larger count than before makes
        // them grow.
        _vertices.clear();
        _indices.clear();
        SDL_SetRenderDrawColor(_renderer, 0, 0, 0, 255);
        SDL_RenderClear(_renderer);
        for (int i = 0; i < count; ++i) {
            Vec2 at = placeOf(i, time);
            // The y axis is turned over, as SDL counts from the top. Rounding puts the sprites on
            // whole pixels.
            float x = std::round(360 + at.x * 100 - SIZE / 2), y = std::round(640 - at.y * 100 - SIZE / 2);
            // Sprite 11 shows glyph 3: from 3 / 8 = 0.375 of the texture's width to 0.375 + 56 /
            // 512 = 0.484. The rest of the cell is left out.
            float u = float(i % 8) / 8, right = u + SIZE / 512.0f, bottom = SIZE / 64.0f;
            int first = int(_vertices.size());
            SDL_Color white{255, 255, 255, 255};
            _vertices.push_back({{x, y}, white, {u, 0}});
            _vertices.push_back({{x + SIZE, y}, white, {right, 0}});
            _vertices.push_back({{x + SIZE, y + SIZE}, white, {right, bottom}});
            _vertices.push_back({{x, y + SIZE}, white, {u, bottom}});
            // Two triangles that share a diagonal. The second sprite starts at corner 4 and adds
            // 4, 5, 6 and 4, 6, 7.
            for (int corner : {0, 1, 2, 0, 2, 3}) _indices.push_back(first + corner);
        }
        SDL_RenderGeometry(_renderer, _texture, _vertices.data(), int(_vertices.size()), _indices.data(),
                           int(_indices.size()));
        SDL_RenderPresent(_renderer);
    }

private:
    SDL_Surface* _surface;
    SDL_Renderer* _renderer;
    SDL_Texture* _texture;
    std::vector<SDL_Vertex> _vertices;
    std::vector<int> _indices;
};

}

int main() {
    measureAtlas();
    // Clears away the sheets of the first measurement before the frames are measured.
    Sheets::empty();
    Screen::openHidden();
    auto atlas = makeAtlas();
    Bare bare(*atlas);
    for (int count : {100, 1000, 4000}) {
        // Made anew for each count, because destroyAll at the end of the round takes the camera as
        // well.
        createObject("camera").add<Camera>();
        for (int i = 0; i < count; ++i) {
            auto& object = createObject("sprite");
            object.add<Mover>().number = i;
            object.add<SpriteRenderer>().sprite = atlas->getSprite(GLYPHS[i % 8]);
        }
        // One whole frame before the clock runs, so that the work of a first frame does not count.
        Runtime::step();
        Drawing::draw();
        Cost unseen = cost([] { Runtime::step(); });
        // The counter runs on, so the calls of one frame are the difference over all rounds,
        // divided by ROUNDS.
        int calls = Graphics::drawCalls();
        Cost frame = cost([] {
            Runtime::step();
            Drawing::draw();
            Graphics::present();
        });
        calls = (Graphics::drawCalls() - calls) / ROUNDS;
        // Draws as many sprites as the engine did, from the same atlas, but without objects or
        // components.
        Cost sdl = cost([&] { bare.draw(count, Time::time()); });
        std::printf(
            "%5d sprites: frame %.2f ms (best %.2f), %d draw calls; bare SDL %.2f ms (best %.2f); "
            "frame without drawing %.3f ms\n",
            count, frame.middle, frame.best, calls, sdl.middle, sdl.best, unseen.middle);
        Scene::get().destroyAll(true);
        Runtime::step(0);
    }
    Screen::close();
}
