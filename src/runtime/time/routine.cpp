/*
 * Keeps the running routines in one list and calls each again when its wait is over. `start` lists
 * a routine and makes its first call; `step` then calls those that are due, and `stepAtFrameEnd`
 * those that wait for the frame's end. Whatever ends a routine only sets its flag. `sweep` takes
 * the ended ones out after a pass, so the indices hold while routines run.
 */
#include "runtime/time/routine.h"

#include <vector>

#include "basics/log.h"
#include "runtime/sceneobject.h"
#include "runtime/time/time.h"

namespace runtime {

struct RoutineHandle::Running {
    Routine routine;
    Ref<SceneComponent> owner;
    std::string where;
    Wait wait;
    double since = 0;  // scaled time and frame of the last call
    std::int64_t frame = 0;
    bool ended = false;

    // Calls the routine until it really waits.
    void advance() {
        // A wait for a finished operation, or for none, leads straight to the next call. `ended`
        // is looked at as well, since the routine may have been stopped during its own call.
        do {
            try {
                wait = routine();
            } catch (...) {
                Log::caught(where);
                wait = Wait::done();
            }
        } while (!ended && wait.kind == Wait::OPERATION && (!wait.operation || wait.operation->isDone()));
        ended = ended || wait.kind == Wait::DONE;
        since = Time::time();
        frame = Time::frameCount();
    }

    bool isDue() const {
        // Whatever was called in this frame, by `start` too, rests until the next one, even after
        // Wait::seconds(0).
        if (ended || frame == Time::frameCount()) return false;
        switch (wait.kind) {
            case Wait::NEXT_FRAME:
                return true;
            case Wait::SECONDS:
                // Counted from the last call, not from when it was due: with waits of 0.5 and
                // frames of 0.2 seconds, the calls come at 0.6 and 1.2.
                return Time::time() - since >= wait.time;
            case Wait::OPERATION:
                return wait.operation->isDone();
            // END_OF_FRAME ends up here and is left to stepAtFrameEnd.
            default:
                return false;
        }
    }
};

bool RoutineHandle::isRunning() const {
    auto running = _running.lock();
    return running && !running->ended;
}

void RoutineHandle::stop() {
    if (auto running = _running.lock()) running->ended = true;
}

std::vector<std::shared_ptr<Routines::Running>>& Routines::all() {
    static auto& routines = *new std::vector<std::shared_ptr<Running>>;
    return routines;
}

RoutineHandle Routines::start(SceneComponent& owner, Routine routine) {
    if (!owner.isActive())
        throw InvalidOperationException(owner.object().path() + " is not active: no routine can run on it.");
    // Set before the first call, so that an endAll within that call can clear it again.
    owner._hasRoutines = true;
    auto running = std::make_shared<Running>();
    running->routine = std::move(routine);
    running->owner = owner;
    running->where = owner.object().path() + ": routine";
    return add(std::move(running));
}

RoutineHandle Routines::start(Routine routine) {
    auto running = std::make_shared<Running>();
    running->routine = std::move(routine);
    running->where = "routine";
    return add(std::move(running));
}

RoutineHandle Routines::add(std::shared_ptr<Running> running) {
    all().push_back(running);  // before its first call: that may end its owner
    running->advance();
    return running->ended ? RoutineHandle() : RoutineHandle(running);
}

void Routines::endAll(SceneComponent& owner) {
    owner._hasRoutines = false;
    // Only marks them: one of these routines may be the caller, while a pass is walking the list.
    for (auto& running : all())
        if (running->owner.orNull() == &owner) running->ended = true;
}

void Routines::step() {
    // Those started meanwhile had their first call already. Held here, since a routine may start others.
    for (std::size_t i = 0, count = all().size(); i < count; ++i)
        if (auto running = all()[i]; running->isDue()) running->advance();
    sweep();
}

// Does not compare frame numbers as isDue does: a routine that asked for the frame's end during
// `step` goes on in the same frame.
void Routines::stepAtFrameEnd() {
    for (std::size_t i = 0, count = all().size(); i < count; ++i)
        if (auto running = all()[i]; !running->ended && running->wait.kind == Wait::END_OF_FRAME)
            running->advance();
    sweep();
}

void Routines::sweep() {
    // A closure may end other routines when it goes, so the list is in order before.
    std::vector<std::shared_ptr<Running>> gone;
    std::erase_if(all(), [&](auto& running) {
        if (running->ended) gone.push_back(running);
        return running->ended;
    });
}

}
