#pragma once
// Brings work from any thread to the main thread, where it runs in the next frame, in the order of its
// coming:
//
//   MainThreadExecutor::submit([promise, bytes] { promise.resolve(bytes); });
#include <functional>
#include <mutex>
#include <thread>

#include "core/pools/queue.h"
#include "core/time/framerows.h"
#include "runtime/component.h"
#include "runtime/names.h"

namespace ZephEngineBridge {

class Executor {
public:
    using Task = std::function<void()>;

    void submit(Task task);

    // Runs all that was submitted before, and what those tasks submit here themselves. Work that comes from
    // other threads meanwhile waits for the next run. So do the tasks behind one that throws.
    void run();

private:
    std::mutex _lock;
    ZephEngine::Queue<Task> _submitted;
    std::thread::id _runner;         // set during a run
    ZephEngine::Queue<Task> _tasks;  // of the run; only its thread touches them
};

class MainThreadExecutor final : public SceneComponent {
public:
    static constexpr FrameRow FRAME_ROW = FrameRow::MainThreadExecutor;

    // From here on submitted work runs. Only the first call does anything.
    static void create();
    static Ref<MainThreadExecutor> instance();

    static void submit(Executor::Task action) { executor().submit(std::move(action)); }

    void onFrame() override { executor().run(); }

private:
    static Executor& executor();
};

}
