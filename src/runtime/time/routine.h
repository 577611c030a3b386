#pragma once
// Work that spreads over frames. A routine is a function that is called again and again and answers what to
// wait for:
//
//   Routines::start(*this, [this, n = 3]() mutable {
//       if (n-- == 0) return Wait::done();
//       blink();
//       return Wait::seconds(0.5f);
//   });
//
// The first call happens inside `start`, later ones once a frame after onFrame, or at the frame's very end
// where that was asked for. Waiting for an operation that is done already does not pause. What a routine
// throws is logged and ends it. Whoever wants to know what another routine waits for, or throws, calls it by
// hand.
#include <functional>
#include <memory>

#include "runtime/time/operation.h"

namespace runtime {

class SceneComponent;

struct Wait {
    enum Kind { DONE, NEXT_FRAME, END_OF_FRAME, SECONDS, OPERATION } kind = DONE;
    float time = 0;
    std::shared_ptr<Operation> operation;

    static Wait done() { return {}; }
    static Wait nextFrame() { return {NEXT_FRAME, 0, nullptr}; }
    static Wait endOfFrame() { return {END_OF_FRAME, 0, nullptr}; }
    static Wait seconds(float scaled) { return {SECONDS, scaled, nullptr}; }
    static Wait until(std::shared_ptr<Operation> operation) { return {OPERATION, 0, std::move(operation)}; }
};
using Routine = std::function<Wait()>;

// Lets a routine be stopped. Dropping it leaves the routine alone. Empty for one that ended inside `start`.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit operator bool() const { return isRunning(); }
    bool isRunning() const;
    void stop();

private:
    friend class Routines;
    struct Running;
    explicit RoutineHandle(std::weak_ptr<Running> running) : _running(std::move(running)) {}
    std::weak_ptr<Running> _running;
};

class Routines {
public:
    // Ends with the component's deactivation or destruction.
    static RoutineHandle start(SceneComponent& owner, Routine routine);
    // Belongs to nobody and goes on across scenes.
    static RoutineHandle start(Routine routine);

    // Parts of the frame.
    static void step();
    static void stepAtFrameEnd();
    static void endAll(SceneComponent& owner);

private:
    using Running = RoutineHandle::Running;
    static std::vector<std::shared_ptr<Running>>& all();
    static RoutineHandle add(std::shared_ptr<Running> running);
    static void sweep();
};

}
