#pragma once
// How a unit stands in the fight: what cannot hurt it just now, when it may strike again, and what it has
// counted. UnitStat::getConditionOf finds it on any entity. Times are those of the battle's clock.
#include "battle/entities/unitcomponentdata.h"
#include "battle/stats/conditionevent.h"

namespace Tavik {

// A shot that has hit cannot hit again for a while. The unit remembers the last 64 that were new to it.
class HurtState {
public:
    bool allowHurt(int requestId) const { return !isInvincibleTo(requestId); }
    bool isInvincibleTo(int requestId) const;
    void setHurtHistory(float duration, int requestId);
    void reset() { _count = _oldest = 0; }

private:
    static constexpr int CAPACITY = 64;
    // `_count` when it is not there.
    int placeOf(int requestId) const;

    std::array<int, CAPACITY> _requestIds{};
    std::array<double, CAPACITY> _safeUntil{};
    int _count = 0, _oldest = 0;
};

class AttackState {
public:
    bool allowAttack() const;
    void setAttackCoolDown(float duration);
    void reset() { _nextAttackTimeStamp = 0; }

private:
    double _nextAttackTimeStamp = 0;
};

class UnitConditionComponentData : public UnitComponentData {
public:
    static constexpr ComponentRole ROLE = ComponentRole::Condition;

    HurtState hurtState;
    AttackState attackState;
    DynamicSkillCondition::Event conditionEvent;

    void reset() override;
};

}
