/*
 * Keeps a unit's hurt history and attack cooldown as moments on the battle's clock, so nothing has
 * to be counted down.
 */
#include "battle/stats/unitconditioncomponentdata.h"

#include "battle/clock/dungeontime.h"
#include "data/records/unitstat.h"

namespace Tavik {

UnitConditionComponentData* UnitStat::getConditionOf(UnitEntity entity) {
    return static_cast<UnitConditionComponentData*>(entity.tryGet(ComponentRole::Condition));
}

int HurtState::placeOf(int requestId) const {
    // Searches the used slots only, so ids from before a reset are not found.
    return int(std::find(_requestIds.begin(), _requestIds.begin() + _count, requestId) - _requestIds.begin());
}

bool HurtState::isInvincibleTo(int requestId) const {
    int place = placeOf(requestId);
    return place < _count && _safeUntil[place] > DungeonTime::time();
}

void HurtState::setHurtHistory(float duration, int requestId) {
    int place = placeOf(requestId);
    // Must be tested before `_count`: when full, a miss gives 64, which equals both, and the other
    // branch would lead to a write past the arrays. The slots are overwritten in turn, 0 to 63,
    // then 0 again.
    if (place == CAPACITY)
        place = std::exchange(_oldest, (_oldest + 1) % CAPACITY);
    else if (place == _count)
        ++_count;
    _requestIds[place] = requestId;
    _safeUntil[place] = DungeonTime::time() + duration;
}

bool AttackState::allowAttack() const { return DungeonTime::time() >= _nextAttackTimeStamp; }

void AttackState::setAttackCoolDown(float duration) {
    _nextAttackTimeStamp = DungeonTime::time() + std::max(duration, 0.f);
}

void UnitConditionComponentData::reset() {
    UnitComponentData::reset();
    attackState.reset();
    hurtState.reset();
    conditionEvent.reset();
}

}
