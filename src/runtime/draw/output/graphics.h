#pragma once
// The graphics device: takes triangles in pixels, and shows or keeps the picture. What follows each other
// from one texture goes to it in one call. Painter is the face for everybody else.
#include <functional>
#include <optional>
#include <span>
#include <string>

#include "runtime/draw/painter.h"

namespace runtime {

struct GraphicsVertex {
    float x, y;
    std::uint8_t r, g, b, a;
    float u, v;
    bool operator==(const GraphicsVertex&) const = default;
};

class Graphics {
public:
    static void openWindow(const std::string& title, int width, int height,
                           const std::function<void()>& meanwhile = {});
    // The wanted size, or a smaller one of the same shape that leaves room for the frame and the title bar.
    static Vec2 windowSize(Vec2 wanted, Vec2 usable);
    static void openHidden(int width, int height);  // a picture in memory, drawn without a graphics card
    // All that is done for a graphics card, and none that draws: so a benchmark sees the game's own work.
    static void openBlank(int width, int height);
    static void close();
    static bool isOpen();
    static bool isSeen();  // whether there is a window, and not minimised
    static Vec2 size();    // in pixels; follows the window when its events are taken

    // What follows is drawn into the texture; none: the screen.
    static void drawInto(Texture* target);
    static void clear(const Color& color);
    // What follows is seen only in this box, told by pixels from the upper left. None: everywhere.
    static void clip(const std::optional<Rect>& box);
    static void triangles(Texture& texture, Blend blend, std::span<const GraphicsVertex> vertices,
                          std::span<const int> indices);
    static const Texture* lastTexture();  // of what was drawn last
    static int longestSide();             // of a texture that the card can hold, in pixels
    static void present();
    // The least time between two pictures. While a card draws, the display itself tells when it takes the
    // next.
    static double secondsAPicture();
    static Pixels read();  // what was drawn to the screen

    static int drawCalls();  // since the start

    // Takes what the user did from the window, and tells Input.
    static void takeEvents();

private:
    friend class Texture;
    static void finish();  // draws what waits
    static void drawFrame();
    static void presentFrame();
    static void* handle(
        Texture& texture);  // the device's own, made when it is first needed; none if it does not fit
};

}
