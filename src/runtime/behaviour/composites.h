#pragma once
// The tasks that give a tree its shape. One that ends lets the next begin in the same tick.
#include "runtime/behaviour/task.h"

namespace runtime {

// Runs its children one after the other, for as long as they answer `GOES_ON`; it answers what the last did.
template <TaskStatus GOES_ON> class InTurn : public Task {
public:
    void onStart() override { _current = 0; }
    TaskStatus onUpdate() override {
        for (; _current < children.size(); ++_current)
            if (TaskStatus status = children[_current]->tick(); status != GOES_ON) return status;
        return GOES_ON;
    }

private:
    std::size_t _current = 0;
};

class Sequence : public InTurn<TaskStatus::Success> {};  // all of them, until one fails
class Selector : public InTurn<TaskStatus::Failure> {};  // the first that does not fail

// A sequence, so many times over; each round begins in a tick of its own.
class Repeat : public Sequence {
public:
    int times = 1;
    void fields(FieldList& f) { f("times", times); }
    void onStart() override;
    TaskStatus onUpdate() override;

private:
    int _rounds = 0;
};

// All its children at once, until all have succeeded or one fails.
class Parallel : public Task {
public:
    void onStart() override { _isDone.assign(children.size(), false); }
    TaskStatus onUpdate() override;

private:
    std::vector<bool> _isDone;
};

// Does nothing for a while.
class Pause : public Task {
public:
    float seconds = 1;
    void fields(FieldList& f) { f("seconds", seconds); }
    void onStart() override { _left = seconds; }
    TaskStatus onUpdate() override;

private:
    float _left = 0;
};

}
