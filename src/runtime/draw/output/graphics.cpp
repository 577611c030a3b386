#include "runtime/draw/output/graphics.h"

#include <SDL.h>

#include <algorithm>
#include <atomic>
#include <cstring>
#include <limits>

#include "basics/error.h"
#include "basics/log.h"
#include "runtime/draw/colorbyte.h"
#include "runtime/draw/output/cardframe.h"
#include "runtime/draw/output/raster.h"
#include "runtime/input/input.h"
#include "runtime/runtime.h"

namespace runtime {

static_assert(sizeof(GraphicsVertex) == sizeof(SDL_Vertex));

namespace {

struct State {
    SDL_Window* window = nullptr;
    SDL_Renderer* card = nullptr;
    bool hasCard = false;  // else everything is drawn into memory
    int session = 0;       // the card's textures of an earlier one are gone
    CardFrame frame;       // waits for the card
    bool isWhole = true;   // none of the frame has been drawn yet
    CardFrame displayed;   // what the card has shown last; empty when that is not known
    bool rests = false;    // the last frame was just that

    Pixels memory;
    Raster raster;
    Raster::Shown shown;  // in the memory
    bool isNew = true;    // it has changed since it was last presented

    // Atlases ask for these while they load, on another thread.
    std::atomic<bool> open = false;
    std::atomic<Vec2> size;

    Texture* target = nullptr;   // none: the screen
    Texture* texture = nullptr;  // of what was drawn last
    Blend blend = Blend::Normal;
    std::optional<Rect> clip;
    int drawCalls = 0;

    // The next frame is drawn, whatever it shows.
    void forgetShown() { shown.clear(), displayed.clear(); }
};
State& state() {
    static auto& s = *new State;
    return s;
}

[[noreturn]] void fail(const char* what) {
    throw InvalidOperationException(std::string(what) + ": " + SDL_GetError());
}

// Where the driver only plays a graphics card, drawing into memory is faster.
bool isPretended(SDL_Renderer* card) {
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(card, &info);
    if (info.flags & SDL_RENDERER_SOFTWARE) return true;
    if (!std::strstr(info.name, "opengl")) return false;
    using GetString = const unsigned char* (*)(unsigned);
    auto getString = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
    constexpr unsigned GL_RENDERER = 0x1F01;
    auto* name = getString ? reinterpret_cast<const char*>(getString(GL_RENDERER)) : nullptr;
    return name && (std::strstr(name, "llvmpipe") || std::strstr(name, "softpipe"));
}

void drawOnCard(const CardFrame::Batch& batch, SDL_Texture* texture) {
    auto& s = state();
    std::optional<SDL_Rect> clip;
    if (auto& box = batch.clip) clip = {int(box->x), int(box->y), int(box->width), int(box->height)};
    SDL_RenderSetClipRect(s.card, clip ? &*clip : nullptr);
    SDL_SetTextureBlendMode(texture, batch.blend == Blend::Add ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND);
    SDL_RenderGeometry(s.card, texture,
                       reinterpret_cast<const SDL_Vertex*>(s.frame.vertices.data() + batch.firstVertex),
                       batch.vertexCount, s.frame.indices.data() + batch.firstIndex, batch.indexCount);
}

void fillOnCard(const Color& color) {
    auto* card = state().card;
    SDL_SetRenderDrawColor(card, colorByte(color.r), colorByte(color.g), colorByte(color.b),
                           colorByte(color.a));
    SDL_RenderClear(card);
}

}

struct Texture::OnDevice {
    SDL_Texture* handle = nullptr;
    int session = 0;
    std::vector<SDL_Rect> unsent;  // parts that the card has yet to get
    ~OnDevice() {
        if (session == state().session) SDL_DestroyTexture(handle);
    }
};

// ---- textures

Texture::Texture(Pixels pixels) : _pixels(std::move(pixels)), _filled(height()) {}
Texture::Texture(int width, int height) : _pixels(width, height), _filled(0) {}
Texture::~Texture() {
    Graphics::finish();
    state().forgetShown();
}

Ptr<Texture> Texture::target(int width, int height) {
    auto texture = makePtr<Texture>(Pixels(std::max(width, 1), std::max(height, 1)));
    texture->_target = true;
    return texture;
}

// A frame may write hundreds of small pictures into free parts of the sheets. Nothing that waits to be drawn
// shows those parts, so it goes on waiting: a frame that is drawn in many pieces costs several times as much.
// A card gets the pictures together, before the frame's triangles.
void Texture::write(const Pixels& part, int x, int y) {
    state().forgetShown();
    _pixels.copyFrom(part, x, y);
    _filled = std::clamp(y + part.height, _filled, height());
    if (_device && _device->session == state().session)
        _device->unsent.push_back(
            {x, y, std::min(part.width, width() - x), std::min(part.height, height() - y)});
}

void* Graphics::handle(Texture& texture) {
    auto& s = state();
    auto& device = texture._device;
    if (!device || device->session != s.session) {
        device = std::make_unique<Texture::OnDevice>();
        device->session = s.session;
        device->handle =
            SDL_CreateTexture(s.card, SDL_PIXELFORMAT_ARGB8888,
                              texture._target ? SDL_TEXTUREACCESS_TARGET : SDL_TEXTUREACCESS_STATIC,
                              texture.width(), texture.height());
        if (!device->handle) Log::error(std::string("A texture does not fit: ") + SDL_GetError());
        SDL_SetTextureScaleMode(device->handle, SDL_ScaleModeLinear);
        if (!texture._target) device->unsent = {{0, 0, texture.width(), texture._filled}};
    }
    for (auto& part : device->unsent)
        if (!SDL_RectEmpty(&part))
            SDL_UpdateTexture(device->handle, &part, &texture._pixels.at(part.x, part.y),
                              texture.width() * 4);
    device->unsent.clear();
    return device->handle;
}

// ---- opening and closing

static void measure() {
    auto& s = state();
    int width = 0, height = 0;
    if (s.card)
        SDL_GetRendererOutputSize(s.card, &width, &height);
    else
        SDL_GetWindowSize(s.window, &width, &height);
    width = std::max(width, 1), height = std::max(height, 1);
    s.size = Vec2{float(width), float(height)};
    if (!s.card) s.memory = Pixels(width, height);
    s.forgetShown();
}

Vec2 Graphics::windowSize(Vec2 wanted, Vec2 usable) {
    constexpr float SHARE = 0.9f, STEP = 16;  // at every 16th height, 9:16 is a whole number of pixels wide
    float height = SHARE * std::min(usable.y, usable.x * wanted.y / wanted.x);
    if (height >= wanted.y) return wanted;
    height = std::max(std::floor(height / STEP), 1.0f) * STEP;
    return {std::round(height * wanted.x / wanted.y), height};
}

// Where it finds no display, SDL falls back on a driver that shows nothing.
static bool hasDisplay() {
    std::string_view driver = SDL_GetCurrentVideoDriver();
    const char* asked = SDL_GetHint(SDL_HINT_VIDEODRIVER);
    return (asked && *asked) || (driver != "offscreen" && driver != "dummy" && driver != "evdev");
}

static SDL_Window* createWindow(const std::string& title, Vec2 size) {
    constexpr int LEAST_WIDTH = 180, LEAST_HEIGHT = 320;
    int x = SDL_WINDOWPOS_CENTERED, y = SDL_WINDOWPOS_CENTERED;
    if (SDL_Rect room; SDL_GetDisplayUsableBounds(0, &room) == 0) {
        size = Graphics::windowSize(size, {float(room.w), float(room.h)});
        x = room.x + (room.w - int(size.x)) / 2;
        y = room.y + (room.h - int(size.y)) / 2;
    }
    int width = int(size.x), height = int(size.y);
    auto* window = SDL_CreateWindow(title.c_str(), x, y, width, height, SDL_WINDOW_RESIZABLE);
    if (window)
        SDL_SetWindowMinimumSize(window, std::min(width, LEAST_WIDTH), std::min(height, LEAST_HEIGHT));
    return window;
}

void Graphics::openWindow(const std::string& title, int width, int height,
                          const std::function<void()>& meanwhile) {
    close();
    auto& s = state();
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) fail("No window can be opened");
    if (!hasDisplay()) {
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw InvalidOperationException("No window can be opened: there is no display");
    }
    s.window = createWindow(title, {float(width), float(height)});
    if (!s.window) fail("No window can be opened");
    measure();
    s.open = true;
    if (meanwhile) meanwhile();
    s.card = SDL_CreateRenderer(
        s.window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_TARGETTEXTURE | SDL_RENDERER_PRESENTVSYNC);
    if (s.card && isPretended(s.card)) SDL_DestroyRenderer(std::exchange(s.card, nullptr));
    // SDL would bring the memory to the window through the pretended card, at several times the cost of
    // drawing it. X11 has a way of its own.
    if (!s.card && std::string_view(SDL_GetCurrentVideoDriver()) == "x11")
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    s.hasCard = s.card;
    measure();
}

void Graphics::openHidden(int width, int height) {
    close();
    auto& s = state();
    s.memory = Pixels(std::max(width, 1), std::max(height, 1));
    s.shown.clear();
    s.size = Vec2{float(s.memory.width), float(s.memory.height)};
    s.open = true;
}

void Graphics::openBlank(int width, int height) {
    openHidden(width, height);
    state().hasCard = true;
}

void Graphics::close() {
    auto& s = state();
    if (!s.open) return;
    finish();
    s.target = nullptr;
    ++s.session;
    if (s.card) SDL_DestroyRenderer(std::exchange(s.card, nullptr));
    if (s.window) {
        SDL_DestroyWindow(std::exchange(s.window, nullptr));
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
    s.hasCard = false;
    s.displayed.clear();
    s.memory = {};
    s.open = false;
}

bool Graphics::isOpen() { return state().open; }
bool Graphics::isSeen() {
    auto* window = state().window;
    return window && !(SDL_GetWindowFlags(window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN));
}
Vec2 Graphics::size() { return state().size; }

void Graphics::takeEvents() {
    SDL_Event event;
    // While the window is minimised no frame runs: the game's time stands still until it is back.
    auto nextEvent = [&] {
        bool isAway = SDL_GetWindowFlags(state().window) & SDL_WINDOW_MINIMIZED;
        return isAway && !Runtime::isQuitting() ? SDL_WaitEvent(&event) : SDL_PollEvent(&event);
    };
    while (state().window && nextEvent()) {
        if (event.type == SDL_QUIT) Runtime::quit();
        if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) measure();
        // The window may have lost what it showed, and the card what it held.
        if (event.type == SDL_WINDOWEVENT) state().isNew = true;
        if (event.type == SDL_WINDOWEVENT || event.type == SDL_RENDER_TARGETS_RESET)
            state().displayed.clear();
        if (event.type == SDL_RENDER_DEVICE_RESET)  // each texture is sent there again
            ++state().session, state().displayed.clear();
        Input::handle(event);
    }
}

// ---- drawing

void Graphics::drawInto(Texture* target) {
    auto& s = state();
    if (s.target == target) return;
    if (!s.hasCard) finish();
    s.target = target;
    s.texture = nullptr;  // a new batch begins
}

void Graphics::clear(const Color& color) {
    auto& s = state();
    if (!s.hasCard) return s.raster.clear(color);
    s.frame.fill(s.target, color);
    s.texture = nullptr;
}

void Graphics::clip(const std::optional<Rect>& box) {
    auto& s = state();
    s.raster.clip(box.value_or(Raster::EVERYWHERE));
    if (!s.hasCard) return;
    s.clip = box;
    s.texture = nullptr;
}

void Graphics::triangles(Texture& texture, Blend blend, std::span<const GraphicsVertex> vertices,
                         std::span<const int> indices) {
    auto& s = state();
    if (s.texture != &texture || s.blend != blend) {
        if (s.hasCard) s.frame.begin(s.target, texture, blend, s.clip);
        s.texture = &texture;
        s.blend = blend;
        ++s.drawCalls;
    }
    s.hasCard ? s.frame.add(vertices, indices)
              : s.raster.triangles(texture.pixels(), blend, vertices, indices);
}

// Draws what waits for the card, and keeps it.
void Graphics::drawFrame() {
    auto& s = state();
    if (!s.card) return;
    for (auto& batch : s.frame.batches)
        if (batch.texture) handle(*batch.texture);  // all pictures first
    Texture* target = nullptr;
    auto turnTo = [&](Texture* next) {
        if (std::exchange(target, next) != next)
            SDL_SetRenderTarget(s.card, next ? static_cast<SDL_Texture*>(handle(*next)) : nullptr);
    };
    for (auto& batch : s.frame.batches) {
        turnTo(batch.target);
        if (!batch.texture)
            fillOnCard(batch.background);
        else if (auto* texture = static_cast<SDL_Texture*>(handle(*batch.texture)))
            drawOnCard(batch, texture);
    }
    turnTo(nullptr);
}

void Graphics::finish() {
    auto& s = state();
    s.texture = nullptr;
    if (!s.hasCard) {
        Raster::Shown unknown;
        if (s.raster.finish(s.target ? s.target->_pixels : s.memory, s.target ? unknown : s.shown)) {
            s.isNew = true;
            if (s.target) s.shown.clear();  // what shows it must be drawn again
        }
    } else if (!s.frame.batches.empty()) {
        drawFrame();
        s.frame.clear();
        s.isWhole = false;
    }
}

const Texture* Graphics::lastTexture() { return state().texture; }
int Graphics::longestSide() {
    SDL_RendererInfo info{};
    bool isKnown =
        state().card && SDL_GetRendererInfo(state().card, &info) == 0 && info.max_texture_height > 0;
    return isKnown ? info.max_texture_height : std::numeric_limits<int>::max();
}
int Graphics::drawCalls() { return state().drawCalls; }

// Leaves out what the display shows already: a page on which nothing moves costs the card nothing.
void Graphics::presentFrame() {
    auto& s = state();
    s.texture = nullptr;
    bool isWhole = std::exchange(s.isWhole, true);
    s.rests = isWhole && s.frame == s.displayed && s.frame.isRepeatable();
    if (!s.rests) {
        drawFrame();
        if (s.card) SDL_RenderPresent(s.card);
        std::swap(s.frame, s.displayed);
        if (!isWhole) s.displayed.clear();
    }
    s.frame.clear();
}

void Graphics::present() {
    auto& s = state();
    if (s.hasCard) return presentFrame();
    finish();
    SDL_Surface* surface =
        s.window && std::exchange(s.isNew, false) ? SDL_GetWindowSurface(s.window) : nullptr;
    if (!surface) return;
    SDL_ConvertPixels(std::min(surface->w, s.memory.width), std::min(surface->h, s.memory.height),
                      SDL_PIXELFORMAT_ARGB8888, s.memory.data.data(), s.memory.width * 4,
                      surface->format->format, surface->pixels, surface->pitch);
    SDL_UpdateWindowSurface(s.window);
}

double Graphics::secondsAPicture() { return state().card && !state().rests ? 0 : 1.0 / 60; }

Pixels Graphics::read() {
    finish();
    auto& s = state();
    Pixels pixels = s.memory;
    if (s.card) {
        pixels = Pixels(int(size().x), int(size().y));
        if (SDL_RenderReadPixels(s.card, nullptr, SDL_PIXELFORMAT_ARGB8888, pixels.data.data(),
                                 pixels.width * 4) != 0)
            fail("The screen cannot be read");
    }
    for (auto& pixel : pixels.data) pixel |= 0xFF000000;
    return pixels;
}

}
