#pragma once
// The heart of the engine: one call runs one frame.
#include <functional>

namespace runtime {

class Runtime {
public:
    // Runs one frame that took so many seconds, without needing a window. Nearly every test uses it.
    static void step(double seconds = 1.0 / 60);
    static void steps(int frames, double seconds = 1.0 / 60) {
        while (frames-- > 0) step(seconds);
    }

    // Runs frames at Time::targetFrameRate() until somebody quits. When drawing cannot keep up, frames run
    // without being drawn, at most three in a row.
    static void run();
    // For so long frames follow each other at once, and few of them are drawn: while the game loads, nobody
    // should wait for the display. 0: from now on they keep their rate again.
    static void hurry(double seconds);

    // Hands work to the main thread; it runs at the begin of the next frame. From any thread.
    static void post(std::function<void()> work);

    // Ends the loop after this frame.
    static void quit() { quitting = true; }
    static bool isQuitting() { return quitting; }
    // Tells every component that the game ends, then takes the scene down.
    static void shutDown();

private:
    static void runPosted();
    static inline bool quitting = false;
};

}
