/*
 * Lets a breakable thing go in two steps: onDying shows the effect and hands the entity to the
 * DeathSystem, and onDead lets the factory recycle the unit.
 */
#include "run/stage/mapobjects/mapobjectunit.h"

#include "battle/effects/vfxmanager.h"
#include "battle/systems/deathsystem.h"
#include "run/stage/mapobjects/mapobjectfactory.h"

namespace Tavik {

void MapObjectUnit::fields(FieldList& f) {
    DamageableUnit::fields(f);
    f("breakEffect", breakEffect);
}

void MapObjectUnit::onDying(const DieEventData& dyingEv) {
    VFXmanager::emit({.emitPos = position(), .template_ = breakEffect});
    // Without a murderer the thing counts as its own breaker, so that there is an entity and a
    // position to pass on.
    const Unit& breaker = dyingEv.murderer ? *dyingEv.murderer : *this;
    DeathSystem::resolveDead(entity, breaker.entity, position(), breaker.position(), dyingEv.dieDelay);
}

void MapObjectUnit::onDead(const DieEventData& dieEv) { MapObjectFactory::onUnitDead(dieEv); }

}
