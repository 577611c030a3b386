/*
 * Sets the figure up for its monster and steps it with the time that it is given.
 */
#include "battle/presentation/monsterskeletonanimationcontroller.h"

#include "battle/monsters/monsterunit.h"

namespace Tavik {

void MonsterUnitSkeletonAnimationController::OnInitWithUnit(MonsterUnit& monsterUnit) {
    // A monster that returns with the same controller keeps its lookups.
    if (unit.orNull() != &monsterUnit) initializeByUnit(monsterUnit);
}

void MonsterUnitSkeletonAnimationController::OnUpdate(float deltaTime, bool) {
    if (Actor* state = animationState()) state->step(deltaTime);
}

}
