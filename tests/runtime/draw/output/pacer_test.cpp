// The loop's rate.
#include <gtest/gtest.h>

#include <chrono>

#include "runtime/draw/camera.h"
#include "runtime/draw/drawing.h"
#include "runtime/draw/output/pacer.h"
#include "runtime/draw/output/screen.h"
#include "runtime/runtime.h"
#include "runtime/scene.h"
#include "runtime/time/time.h"

using namespace runtime;

namespace {

// A simulated clock drives the pacer through five seconds of frames of known cost, and the totals
// tell whether it keeps the rate, which frames it draws and how much time it hands out. Only the
// last test runs the real loop, against a real clock and a dummy window.
struct Outcome {
    int frames = 0, drawn = 0, mostUndrawn = 0;
    double seconds = 0, longest = 0;
};

// A loop of some seconds in which a frame costs `frameCost`, and drawing it `drawCost` more.
Outcome run(double rate, double frameCost, double drawCost, double picturePeriod = 0) {
    FramePacer pacer(0);
    Outcome result;
    int undrawn = 0;
    for (double now = 0; now < 5;) {
        auto frame = pacer.next(now, 1 / rate, picturePeriod);
        // A late frame begins at once, since the clock cannot go back to the time planned for it.
        now = std::max(now, frame.begin) + frameCost + (frame.drawn ? drawCost : 0);
        ++result.frames;
        result.drawn += frame.drawn;
        undrawn = frame.drawn ? 0 : undrawn + 1;
        result.mostUndrawn = std::max(result.mostUndrawn, undrawn);
        result.seconds += frame.seconds;
        result.longest = std::max(result.longest, frame.seconds);
    }
    return result;
}

}

TEST(FramePacer, KeepsTheRateAndDrawsWhatItCan) {
    Outcome easy = run(120, 0.001, 0.003);
    EXPECT_NEAR(easy.frames, 600, 2);
    EXPECT_EQ(easy.drawn, easy.frames);

    // Four frames have 16.7 ms. With one of them drawn they cost 4 x 1 + 8 = 12 ms, so the rate
    // can be kept.
    Outcome heavy = run(240, 0.001, 0.008);  // three frames in four go undrawn at most
    EXPECT_NEAR(heavy.frames, 1200, 15);
    EXPECT_LT(heavy.drawn, heavy.frames);
    EXPECT_GE(heavy.drawn, heavy.frames / 4);
    EXPECT_NEAR(heavy.seconds, 5, 0.1);

    // Here four frames cost 54 ms even with one drawn. The rate is lost, but the seconds handed
    // out still add up to five.
    Outcome hopeless = run(240, 0.001, 0.05);  // time goes on as it should, in longer frames
    EXPECT_EQ(hopeless.mostUndrawn, 3);
    EXPECT_NEAR(hopeless.seconds, 5, 0.2);

    // A frame that takes 0.3 seconds is passed on as 0.1 at most.
    EXPECT_NEAR(run(60, 0.3, 0).longest, 0.1, 1e-9);
}

TEST(FramePacer, DrawsNoMorePicturesThanAreShown) {
    // With pictures shown 60 times a second, every other frame is drawn.
    Outcome easy = run(120, 0.001, 0.003, 1.0 / 60);
    EXPECT_NEAR(easy.frames, 600, 2);
    EXPECT_NEAR(easy.drawn, 300, 2);
    // A loop slower than the display draws each of its 5 x 30 frames.
    EXPECT_EQ(run(30, 0.001, 0.003, 1.0 / 60).drawn, 150);
    EXPECT_EQ(run(240, 0.001, 0.008, 1.0 / 60).mostUndrawn, 3);
}

TEST(FramePacer, DoesNotWaitWhileItHurries) {
    FramePacer pacer(0);
    double now = 0;
    int frames = 0, drawn = 0;
    for (; now < 1; ++frames) {
        auto frame = pacer.hurried(now);
        now = frame.begin + 0.0005;
        drawn += frame.drawn;
    }
    // The frames come a millisecond apart, and about 30 in the second are drawn.
    EXPECT_NEAR(frames, 1000, 5);
    EXPECT_NEAR(drawn, 30, 1);
    auto frame = pacer.next(now, 0.01);  // and then goes on as ever
    // The next frame is due 0.01 after the last one began, and 0.0005 of that is spent.
    EXPECT_NEAR(frame.begin - now, 0.0095, 1e-6);
}

TEST(Runtime, LoopDrawsToItsWindowAtTheTargetRate) {
    struct Counter : SceneComponent {
        int left = 40;
        void onFrame() override {
            if (--left == 0) Runtime::quit();
        }
    };
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    Screen::openWindow("test", 90, 160);
    EXPECT_EQ(Screen::size(), (Vec2{90, 160}));
    if (Runtime::isQuitting()) Runtime::run();  // an earlier test asked for it
    Time::setTargetFrameRate(200);
    auto& object = createObject("counter");
    object.add<Counter>();
    object.add<Camera>().backgroundColor = {1, 0, 0};
    auto drawn = Drawing::drawnFrames();
    auto start = std::chrono::steady_clock::now();
    Runtime::run();
    double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    // Forty frames have 39 gaps of 5 ms between them, 0.195 seconds.
    EXPECT_GE(seconds, 0.19);  // a busy machine may need longer
    EXPECT_GE(Drawing::drawnFrames() - drawn, 10);
    EXPECT_EQ(Screen::picture().at(45, 80), 0xFFFF0000);
    destroy(object);
    Runtime::step(0);
    Screen::close();
}
