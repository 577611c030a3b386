/*
 * Opens an SDL window or a hidden surface in memory and draws textured triangles to it in batches.
 * triangles() only gathers, as long as texture and blend stay the same; flush() sends the batch to
 * SDL. Whatever changes the target or its contents must flush first, or waiting triangles would
 * land in the wrong place or order. Textures keep their pixels in memory and get a device copy
 * when handle() first needs one, and a session number tells whether that copy belongs to the
 * renderer now open.
 */
#include "runtime/draw/graphics.h"

#include <SDL.h>

#include <algorithm>
#include <cstring>

#include "basics/error.h"
#include "runtime/draw/screen.h"
#include "runtime/runtime.h"

namespace runtime {

// flush() hands our vertices to SDL by a cast, so both types must be laid out alike; this checks
// the size only.
static_assert(sizeof(GraphicsVertex) == sizeof(SDL_Vertex));

namespace {

struct State {
    SDL_Window* window = nullptr;
    SDL_Surface* memory = nullptr;  // in the window's place
    SDL_Renderer* renderer = nullptr;
    Vec2 size;
    // Raised on opening and on closing, so a device copy from before either no longer matches and
    // is made anew.
    int session = 0;  // textures of an earlier one are gone

    Texture* texture = nullptr;  // of what waits to be drawn
    Blend blend = Blend::Normal;
    std::vector<GraphicsVertex> vertices;
    std::vector<int> indices;
    int drawCalls = 0;
};
State& state() {
    static auto& s = *new State;
    return s;
}

[[noreturn]] void fail(const char* what) {
    throw InvalidOperationException(std::string(what) + ": " + SDL_GetError());
}

// A graphics card that is only pretended draws slower than SDL's own software renderer.
bool isPretended(SDL_Renderer* renderer) {
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(renderer, &info);
    // Matches SDL's "opengles2" as well as "opengl". Other renderers have no OpenGL context to
    // ask, so they count as real.
    if (!std::strstr(info.name, "opengl")) return false;
    using GetString = const unsigned char* (*)(unsigned);
    auto getString = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
    constexpr unsigned GL_RENDERER = 0x1F01;
    auto* name = getString ? reinterpret_cast<const char*>(getString(GL_RENDERER)) : nullptr;
    return name && (std::strstr(name, "llvmpipe") || std::strstr(name, "softpipe"));
}

}

struct Texture::OnDevice {
    SDL_Texture* handle = nullptr;
    int session = 0;
    ~OnDevice() {
        // SDL destroys a renderer's textures together with it, so a handle from an earlier session
        // must not be destroyed again.
        if (session == state().session) SDL_DestroyTexture(handle);
    }
};

// ---- textures

Texture::Texture(Pixels pixels) : _pixels(std::move(pixels)) {}
Texture::~Texture() {
    // Waiting triangles hold a bare pointer to this texture, so they are drawn while it and its
    // device copy still exist.
    if (state().texture == this) Graphics::flush();
}

Ptr<Texture> Texture::target(int width, int height) {
    auto texture = makePtr<Texture>(Pixels());
    // Only the size is set and no pixels are held; handle() therefore uploads nothing for a
    // target. At least 1 by 1, as SDL refuses an empty texture.
    texture->_pixels.width = std::max(width, 1);
    texture->_pixels.height = std::max(height, 1);
    texture->_target = true;
    return texture;
}

void Texture::write(const Pixels& part, int x, int y) {
    _pixels.copyFrom(part, x, y);
    // Without a current device copy the pixels in memory are enough, since handle() uploads all of
    // them later.
    if (!_device || _device->session != state().session) return;
    // What was asked for before the write still shows the old pixels.
    if (state().texture == this) Graphics::flush();
    // Cut at the right and lower edges, while the row length passed to SDL stays that of the whole
    // part: 64 pixels written at x 480 of 512 update 32, but rows still lie 256 bytes apart.
    SDL_Rect area{x, y, std::min(part.width, width() - x), std::min(part.height, height() - y)};
    SDL_UpdateTexture(_device->handle, &area, part.data.data(), part.width * 4);
}

// ---- opening and closing

static void measure();

static void opened() {
    auto& s = state();
    if (!s.renderer) fail("Nothing can draw here");
    ++s.session;
    measure();
}

void Graphics::openWindow(const std::string& title, int width, int height) {
    close();
    auto& s = state();
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) fail("No window can be opened");
    // SDL reads this hint when it creates the renderer, so it must be set before.
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    s.window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                                SDL_WINDOW_RESIZABLE);
    if (!s.window) fail("No window can be opened");
    s.renderer = SDL_CreateRenderer(s.window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_TARGETTEXTURE);
    if (s.renderer && isPretended(s.renderer)) {
        SDL_DestroyRenderer(s.renderer);
        s.renderer = nullptr;
    }
    // Reached when there is no accelerated renderer, or when it was only pretended and has just
    // been destroyed.
    if (!s.renderer) s.renderer = SDL_CreateRenderer(s.window, -1, SDL_RENDERER_SOFTWARE);
    opened();
}

void Graphics::openHidden(int width, int height) {
    close();
    auto& s = state();
    s.memory = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_XRGB8888);
    s.renderer = s.memory ? SDL_CreateSoftwareRenderer(s.memory) : nullptr;
    opened();
}

void Graphics::close() {
    auto& s = state();
    if (!s.renderer && !s.window) return;
    // Raised before the renderer goes, so that textures which outlive it leave their handles
    // alone.
    ++s.session;
    // The renderer goes before the surface or window it draws to.
    SDL_DestroyRenderer(std::exchange(s.renderer, nullptr));
    SDL_FreeSurface(std::exchange(s.memory, nullptr));
    if (s.window) {
        SDL_DestroyWindow(std::exchange(s.window, nullptr));
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
    // Waiting triangles are discarded, not drawn, as their target is gone.
    s.texture = nullptr;
    s.vertices.clear();
    s.indices.clear();
}

bool Graphics::isOpen() { return state().renderer; }
bool Graphics::hasWindow() { return state().window; }

Vec2 Graphics::size() { return state().size; }

static void measure() {
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(state().renderer, &width, &height);
    // Never less than 1, so that callers can divide by the size.
    state().size = {float(std::max(width, 1)), float(std::max(height, 1))};
}

void Graphics::takeEvents() {
    SDL_Event event;
    // The window is looked up again for each event, because handling one may close it.
    while (state().window && SDL_PollEvent(&event)) {
        if (event.type == SDL_QUIT) Runtime::quit();
        if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) measure();
        if (Screen::eventReceiver) Screen::eventReceiver(event);
    }
}

// ---- drawing

void Graphics::drawInto(Texture* target) {
    // Waiting triangles belong to the target set until now.
    flush();
    SDL_SetRenderTarget(state().renderer, target ? static_cast<SDL_Texture*>(handle(*target)) : nullptr);
}

void Graphics::clear(const Color& color) {
    flush();
    auto byte = [](float part) { return Uint8(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); };
    SDL_SetRenderDrawColor(state().renderer, byte(color.r), byte(color.g), byte(color.b), byte(color.a));
    SDL_RenderClear(state().renderer);
}

// Gives the device copy for this session, creating and filling it if need be. A failed creation
// throws before the texture's old copy is replaced.
void* Graphics::handle(Texture& texture) {
    auto& s = state();
    if (texture._device && texture._device->session == s.session) return texture._device->handle;
    auto device = std::make_unique<Texture::OnDevice>();
    device->session = s.session;
    device->handle = SDL_CreateTexture(s.renderer, SDL_PIXELFORMAT_ARGB8888,
                                       texture._target ? SDL_TEXTUREACCESS_TARGET : SDL_TEXTUREACCESS_STATIC,
                                       texture.width(), texture.height());
    if (!device->handle) fail("A texture does not fit");
    SDL_SetTextureScaleMode(device->handle, SDL_ScaleModeLinear);
    if (!texture._target)
        SDL_UpdateTexture(device->handle, nullptr, texture._pixels.data.data(), texture.width() * 4);
    texture._device = std::move(device);
    return texture._device->handle;
}

void Graphics::triangles(Texture& texture, Blend blend, std::span<const GraphicsVertex> vertices,
                         std::span<const int> indices) {
    auto& s = state();
    if (s.texture != &texture || s.blend != blend) {
        flush();
        s.texture = &texture;
        s.blend = blend;
    }
    int first = static_cast<int>(s.vertices.size());
    s.vertices.insert(s.vertices.end(), vertices.begin(), vertices.end());
    // Indices count from the caller's first vertex and are moved to where its vertices begin in
    // the batch: after a first quad of 4 vertices, index 0 becomes 4.
    for (int i : indices) s.indices.push_back(first + i);
}

void Graphics::flush() {
    auto& s = state();
    if (!s.indices.empty()) {
        auto* handle = static_cast<SDL_Texture*>(Graphics::handle(*s.texture));
        SDL_SetTextureBlendMode(handle, s.blend == Blend::Add ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND);
        SDL_RenderGeometry(s.renderer, handle, reinterpret_cast<const SDL_Vertex*>(s.vertices.data()),
                           int(s.vertices.size()), s.indices.data(), int(s.indices.size()));
        ++s.drawCalls;
    }
    s.vertices.clear();
    s.indices.clear();
    // Forgetting the texture makes the next triangles() begin a batch, and lets the texture be
    // destroyed without another flush.
    s.texture = nullptr;
}

const Texture* Graphics::lastTexture() { return state().texture; }
int Graphics::drawCalls() { return state().drawCalls; }

void Graphics::present() {
    flush();
    SDL_RenderPresent(state().renderer);
}

Pixels Graphics::read() {
    flush();
    Pixels pixels(int(size().x), int(size().y));
    if (SDL_RenderReadPixels(state().renderer, nullptr, SDL_PIXELFORMAT_ARGB8888, pixels.data.data(),
                             pixels.width * 4) != 0)
        fail("The screen cannot be read");
    // The hidden surface has no alpha, so every pixel is made opaque, whatever was read in its
    // highest byte.
    for (auto& pixel : pixels.data) pixel |= 0xFF000000;
    return pixels;
}

}
