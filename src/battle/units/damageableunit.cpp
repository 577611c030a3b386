/*
 * Takes a unit from the start of its death to onDead, at once or after a delay in battle time.
 * Each death has a number, and a delayed one ends without effect when the unit's number has moved
 * on.
 */
#include "battle/units/damageableunit.h"

#include "battle/clock/errands.h"
#include "data/records/unitstat.h"

namespace Tavik {

struct DamageableUnit::StartDieDelay {
    Ref<DamageableUnit> unit;
    Ref<Unit> murderer;
    int death;
    float timer = 0;

    bool step() {
        if (!unit || unit->_currentDeath != death) return false;
        // Tested before time is added: with a delay of 1 and frames of 0.4, three steps wait and
        // the fourth calls onDead.
        if (timer < unit->_dieDelay) {
            timer += DungeonTime::deltaTime();
            return true;
        }
        unit->onDead({murderer ? murderer : Ref<Unit>(unit), unit, true, unit->_dieDelay});
        return false;
    }
};

UnitStatComponentData* DamageableUnit::statData() const { return UnitStat::getStatOf(entity); }

UnitConditionComponentData* DamageableUnit::conditionData() const { return UnitStat::getConditionOf(entity); }

void DamageableUnit::startDie(Ref<Unit> causer, bool withAnimation) {
    int death = ++_currentDeath;
    DieEventData data{causer, this, withAnimation, withAnimation ? _dieDelay : 0};
    onDying(data);
    onDieStartEvent.fire(data);
    if (death != _currentDeath) return;  // a listener has sent it to its pool
    if (withAnimation && _dieDelay > 0)
        Errands<StartDieDelay>::start({this, causer, death});
    else
        onDead(data);
}

void DamageableUnit::clear() {
    Unit::clear();
    onDieStartEvent.clear();
    // Cancels a delayed death, which would otherwise strike the unit in its next life.
    ++_currentDeath;
}

}
