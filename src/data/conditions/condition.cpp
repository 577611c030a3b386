#include "data/conditions/condition.h"

#include "data/conditions/conditionfactory.h"

namespace ZephGameEngine {

static auto only(int id) {
    return [id](int fired) { return fired == id; };
}

Condition::Condition()
    : _conditionId(ConditionFactory::getConditionId()),
      _onCompletionChanged(ConditionFactory::onCompleted(), only(_conditionId)) {}

void Condition::fireOnCompletionChanged() { ConditionFactory::onCompleted().fire(_conditionId); }

Objective::Objective() : _onUpdated(ConditionFactory::onUpdated(), only(_conditionId)) {}

void Objective::fireOnUpdated() { ConditionFactory::onUpdated().fire(_conditionId); }

}
