/*
 * Has CombatEffectSystem work out a hit on a living unit, then tells the unit's own hook before
 * the flags go back to the sender.
 */
#include "battle/units/targetableunit.h"

#include "battle/combat/combateffectsystem.h"

namespace Tavik {

TargetHitFlag TargetableUnit::takeEffect(const TargetingStats& request) {
    // A request turned away here does not reach onEffectTaken.
    if (!isAlive() || !request.senderUnit) return TargetHitFlag::Invalid;
    TakeEffectResult result = CombatEffectSystem::resolveRequest(entity, *this, request);
    onEffectTaken(result);
    return result.flags;
}

}
