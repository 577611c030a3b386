/*
 * Runs the game frame by frame: run paces the frames and sleeps between them, step does the work
 * of one. Input and posted work come first, then the physics steps that are due, starts, the
 * scene's phases, layout and drawing. Other threads hand in work through post, whose queue is
 * guarded by a lock.
 */
#include "runtime/runtime.h"

#include <chrono>
#include <mutex>
#include <thread>
#include <vector>

#include "basics/log.h"
#include "runtime/assets/assets.h"
#include "runtime/audio/audio.h"
#include "runtime/canvas/canvas.h"
#include "runtime/canvas/gestures.h"
#include "runtime/canvas/watcher.h"
#include "runtime/draw/drawing.h"
#include "runtime/draw/output/graphics.h"
#include "runtime/draw/output/pacer.h"
#include "runtime/input/input.h"
#include "runtime/physics/physics.h"
#include "runtime/scene.h"
#include "runtime/time/routine.h"
#include "runtime/time/time.h"

namespace runtime {

void Runtime::step(double seconds) {
    Scene& scene = Scene::get();
    Time::beginFrame(seconds);
    Input::beginFrame();
    Audio::step();
    runPosted();
    Gestures::step();
    // May run not at all or several times in a frame. The hooks come before the solver, so what
    // they set counts in the same step.
    while (Time::takePhysicsStep()) {
        scene.runPhase(PHYSICS_STEP);
        Physics::step(Time::physicsDelta());
    }
    scene.runStarts();
    scene.runPhase(FRAME);
    Routines::step();
    BoxWatcher::tellAll();
    // What the frame hooks woke is started here and still gets its late hook in this frame.
    scene.runStarts();
    scene.runPhase(LATE_FRAME);
    scene.runStarts();
    Canvas::arrangeAll();
    BoxWatcher::tellAll();
    Drawing::frame();
    Routines::stepAtFrameEnd();
    // Last, so that pointers to what was destroyed during the frame stay valid until here.
    scene.freeDestroyed();
}

static double wallClock() {  // in seconds
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}
static double hurriesUntil = 0;
void Runtime::hurry(double seconds) { hurriesUntil = wallClock() + seconds; }

void Runtime::run() {
    FramePacer pacer(wallClock());
    while (!isQuitting()) {
        double now = wallClock();
        auto frame = now < hurriesUntil
                         ? pacer.hurried(now)
                         : pacer.next(now, 1.0 / Time::targetFrameRate(), Graphics::secondsAPicture());
        // When the frame is late, the time is negative and the sleep returns at once.
        std::this_thread::sleep_for(std::chrono::duration<double>(frame.begin - wallClock()));
        Graphics::takeEvents();
        Drawing::wanted = frame.drawn;
        step(frame.seconds);
    }
    Drawing::wanted = true;
    quitting = false;
}

static std::mutex postLock;
static auto& posted() {
    static auto& work = *new std::vector<std::function<void()>>;
    return work;
}

void Runtime::post(std::function<void()> work) {
    std::lock_guard guard(postLock);
    posted().push_back(std::move(work));
}

void Runtime::runPosted() {
    std::vector<std::function<void()>> work;
    {
        // The lock covers only the swap. An action may call post itself, which would otherwise
        // deadlock; its work runs in the next frame.
        std::lock_guard guard(postLock);
        work.swap(posted());
    }
    for (auto& action : work) {
        try {
            action();
        } catch (...) {
            Log::caught("work for the main thread");
        }
    }
}

void Runtime::shutDown() {
    Scene::get().quit();
    Scene::get().destroyAll(true);
    Scene::get().freeDestroyed();
    Assets::clear();
}

}
