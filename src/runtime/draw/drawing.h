#pragma once
// Looks through the cameras once a frame: first which renderers are seen, then, where somebody looks at the
// screen, what they paint, in one order.
#include <cstdint>

namespace runtime {

class Camera;
class Renderer;

class Drawing {
public:
    // The part of the frame. Draws only to a window, and only in frames that the loop wants drawn.
    static void frame();
    // Draws everything as it stands now, without showing it.
    static void draw();
    static std::int64_t drawnFrames() { return drawn; }

    static inline bool wanted = true;       // set by the loop, for the next frame
    static inline bool evenUnseen = false;  // frames draw to a hidden screen too, for who measures them

private:
    friend class Renderer;
    static void add(Renderer& renderer);
    static void remove(Renderer& renderer);
    static void look();
    static void drawCamera(const Camera& camera, std::uint32_t bit);
    static inline std::int64_t drawn = 0;
};

}
