/*
 * Ties a component to its owner and passes its changes to the event system while that owner is
 * valid.
 */
#include "battle/entities/unitcomponentdata.h"

#include "battle/events/dungeoneventsystem.h"

namespace Tavik {

void UnitComponentData::setEntity(UnitEntity entity) {
    _owner = entity;
    ownerSet(entity);
}

void UnitComponentData::Dispose() {
    // Runs before the owner is cleared, so an override can still ask for it.
    onDispose();
    setEntity({});
}

void UnitComponentData::announce(const IUnitEventValue& change) const {
    if (_owner.isValid()) DungeonEventSystem::instance()->dispatchPropertyChangedEvent(change);
}

}
