/*
 * Subscribes a system to the events of its one component type and passes additions and removals to
 * the matching hook; other keys do nothing.
 */
#include "battle/systems/unitawakesystem.h"

#include "battle/events/dungeoneventsystem.h"

namespace Tavik {

void IUnitAwakeSystem::onEnable() {
    auto bus = DungeonEventSystem::instance();
    _disposableBag.add(bus->componentEvents().subscribe(_typeId, {this, &IUnitAwakeSystem::onEvent}));
}

void IUnitAwakeSystem::onEvent(const UnitComponentDataEvent& event) {
    if (event.key == UnitComponentDataEvent::Key::Added) onComponentSet(event);
    if (event.key == UnitComponentDataEvent::Key::Removed) onComponentRemoved(event);
}

}
