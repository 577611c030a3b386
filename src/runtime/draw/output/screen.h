#pragma once
// The window, or a picture in memory in its place. Without either, the screen has its size and draws nothing.
#include <functional>
#include <optional>
#include <string>

#include "runtime/draw/texture.h"

namespace runtime {

class Screen {
public:
    // Smaller, in the same shape, where the display has no room for it. Throws when there is no display.
    // A graphics card takes a while to wake. `meanwhile` is called before that, when the size is known: what
    // it hands to workers gets done beside it.
    static void openWindow(const std::string& title, int width = 720, int height = 1280,
                           const std::function<void()>& meanwhile = {});
    static void openHidden(int width = 720, int height = 1280);
    static void close();
    static bool isOpen();
    // Sprites are rendered while their atlas loads, so that no frame waits for one. Else when first drawn.
    static inline bool rendersSpritesAhead = true;

    static Vec2 size();  // in pixels; 720 x 1280 while nothing is open
    // The part that no notch or bar covers, from the lower left: all of it, unless another one is told.
    static Rect safeArea();
    static void setSafeArea(std::optional<Rect> area);

    // Writes what the screen shows as a PNG file. Draws it for that, also when the last frame was not drawn.
    static void savePicture(const std::string& file);
    static Pixels picture();

    // The world is drawn with so many pixels for one of the screen, 0.1 to 1: cheaper, and less sharp.
    static float renderScale();
    static void setRenderScale(float scale);

private:
    friend class Drawing;
    // Where cameras draw the world while it has a scale of its own, and the step that brings it to the
    // screen.
    static Vec2 worldSize();
    static Texture* worldTarget();
    static void showWorld();
};

// Levels of picture quality, by name. The game sets the list and what each level means to it.
class Quality {
public:
    static const std::vector<std::string>& names();
    static void setNames(std::vector<std::string> names);
    static int level();
    static void setLevel(int level);  // outside of the list: nothing changes
};

}
