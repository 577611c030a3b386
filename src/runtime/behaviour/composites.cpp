/*
 * Steps the tasks that keep a count, marks or a time between ticks.
 */
#include "runtime/behaviour/composites.h"

#include "runtime/behaviour/behaviourtree.h"

namespace runtime {

void Repeat::onStart() {
    Sequence::onStart();
    _rounds = 0;
}

TaskStatus Repeat::onUpdate() {
    TaskStatus status = Sequence::onUpdate();
    // A failure ends it at once. As the count is checked after a round, times 0 still runs one.
    if (status != TaskStatus::Success || ++_rounds >= times) return status;
    Sequence::onStart();
    return TaskStatus::Running;
}

TaskStatus Parallel::onUpdate() {
    TaskStatus whole = TaskStatus::Success;
    for (std::size_t i = 0; i < children.size(); ++i) {
        // Ticking a child that has succeeded would start it anew.
        if (_isDone[i]) continue;
        TaskStatus status = children[i]->tick();
        if (status == TaskStatus::Failure) return status;
        _isDone[i] = status == TaskStatus::Success;
        if (!_isDone[i]) whole = TaskStatus::Running;
    }
    return whole;
}

TaskStatus Pause::onUpdate() {
    _left -= tree().deltaTime();
    return _left > 0 ? TaskStatus::Running : TaskStatus::Success;
}

}
