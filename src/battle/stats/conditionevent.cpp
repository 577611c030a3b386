/*
 * Counts what a unit does and passes the new count to listeners, through an event that is made
 * when somebody first asks for it.
 */
#include "battle/stats/conditionevent.h"

namespace Tavik {

using ConditionEvent = DynamicSkillCondition::Event;

VoEvent<ConditionEvent::Param>& ConditionEvent::CounterEvent::getEvent() {
    if (!_event) _event = makePtr<VoEvent<Param>>();
    return *_event;
}

void ConditionEvent::CounterEvent::fire(UnitEntity caster) {
    // Counts without listeners too: one who joins after nine fires first hears 10.
    ++counter;
    if (_event) _event->fire({caster, counter});
}

void ConditionEvent::reset() {
    for (CounterEvent* counter :
         {&everyHitCount, &everyKillCount, &everyPickUpCount, &everyMainWeaponHitCount,
          &everyMainWeaponKillCount, &everyMainWeaponCastCount, &everyUltimateSkillCastCount,
          &everyCriticalHitCount})
        counter->reset();
    everyCharacterSkillCastCount.reset();
    OnReceiveDamage.clear();
    OnReceiveHeal.clear();
}

}
