/*
 * Sends the news of all conditions through two shared events that carry an id. A condition's own
 * events are filters on these, which let only its id pass.
 */
#include "data/conditions/condition.h"

#include "data/conditions/conditionfactory.h"

namespace ZephGameEngine {

static auto only(int id) {
    return [id](int fired) { return fired == id; };
}

// The filter copies _conditionId, which must therefore stay declared before the event.
Condition::Condition()
    : _conditionId(ConditionFactory::getConditionId()),
      _onCompletionChanged(ConditionFactory::onCompleted(), only(_conditionId)) {}

void Condition::fireOnCompletionChanged() {
    const int id = _conditionId;  // the first listener may destroy this condition
    ConditionFactory::onCompleted().fire(id);
}

Objective::Objective() : _onUpdated(ConditionFactory::onUpdated(), only(_conditionId)) {}

void Objective::changeProgress(bool isCompleted) {
    const int id = _conditionId;  // the first listener may destroy this objective
    // Compared before setCompleted overwrites the old value.
    const bool isNew = isCompleted != this->isCompleted();
    setCompleted(isCompleted);
    ConditionFactory::onUpdated().fire(id);
    if (isNew) ConditionFactory::onCompleted().fire(id);
}

}
