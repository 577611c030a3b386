/*
 * Wraps each dispatched event in a message and publishes it on one of four brokers under a key, so
 * a listener hears only the keys that it subscribed to. Units, characters and the battle use the
 * Key of their event; components use the id of their type. One shared bus is made on demand by
 * instance and given up by release.
 */
#include "battle/events/dungeoneventsystem.h"

#include "battle/entities/unitcomponentdata.h"

namespace Tavik::Gloamrun::Dungeon::Events {

struct DungeonEventSystem::Channels {
    // Keyed by component type, so one subscription gets both Added and Removed and has to read the
    // key in the message.
    MessageBroker<int, UnitComponentDataEvent> components;
    MessageBroker<DungeonEvent::Key, DungeonEvent> dungeon;
    MessageBroker<UnitEntityEvent::Key, UnitEntityEvent> units;
    MessageBroker<CharacterEntityEvent::Key, CharacterEntityEvent> characters;
};

static Ptr<DungeonEventSystem>& current() {
    // The pointer lives in memory that is never freed, so the bus is not torn down by static
    // destructors at exit.
    static auto& bus = *new Ptr<DungeonEventSystem>;
    return bus;
}

DungeonEventSystem::DungeonEventSystem() : _channels(std::make_unique<Channels>()) {}

// Defined here because unique_ptr needs the complete Channels type to delete it.
DungeonEventSystem::~DungeonEventSystem() = default;

Ptr<DungeonEventSystem> DungeonEventSystem::instance() {
    if (!current()) current() = makePtr<DungeonEventSystem>();
    return current();
}

void DungeonEventSystem::release() {
    // The local pointer keeps the bus alive while its channels are disposed, as the shared one may
    // have been the last. That one is emptied first, so a call to instance from here on makes a
    // new bus.
    auto pinned = std::exchange(current(), nullptr);
    _channels->components.dispose();
    _channels->dungeon.dispose();
    _channels->characters.dispose();
    _channels->units.dispose();
}

// Handed out as ISubscriber, so callers can listen while publishing stays with the dispatch
// methods.
ISubscriber<int, UnitComponentDataEvent>& DungeonEventSystem::componentEvents() {
    return _channels->components;
}

ISubscriber<DungeonEvent::Key, DungeonEvent>& DungeonEventSystem::dungeonEvents() {
    return _channels->dungeon;
}

ISubscriber<UnitEntityEvent::Key, UnitEntityEvent>& DungeonEventSystem::unitEntityEvents() {
    return _channels->units;
}

ISubscriber<CharacterEntityEvent::Key, CharacterEntityEvent>& DungeonEventSystem::characterEntityEvents() {
    return _channels->characters;
}

void DungeonEventSystem::dispatchDungeonEvent(DungeonEvent::Key key, Ref<SceneComponent> value) {
    // The key chooses the listeners and also travels in the message, so a handler subscribed to
    // several keys can tell them apart.
    _channels->dungeon.publish(key, {key, value});
}

void DungeonEventSystem::dispatchCharacterEntityEvent(CharacterEntityEvent::Key key, UnitEntity entity,
                                                      UnitComponentData* componentData,
                                                      std::optional<int> value) {
    _channels->characters.publish(key, {key, entity, componentData, value});
}

void DungeonEventSystem::publish(UnitEntity entity, UnitEntityEvent::Key key, const IUnitEventValue& data) {
    // The message carries only the address of the payload, which the dispatch templates build as a
    // temporary. A handler that needs the value after its call has to copy it.
    _channels->units.publish(key, {key, entity, &data});
}

void DungeonEventSystem::dispatchPropertyChangedEvent(const IUnitEventValue& change) {
    auto* arg = change.changedArg();
    // Fails for a payload that is no property change as well as for a change without a component,
    // since the entity of the event is taken from that component.
    if (!arg || !arg->ComponentData) throw ArgumentNullException("ComponentData");
    publish(arg->ComponentData->owner(), UnitEntityEvent::Key::PropertyChange, change);
}

void DungeonEventSystem::onComponentSet(UnitEntity entity, int typeId, UnitComponentData& component) {
    _channels->components.publish(typeId, {UnitComponentDataEvent::Key::Added, entity, &component});
}

void DungeonEventSystem::onComponentRemove(UnitEntity entity, int typeId, UnitComponentData& component) {
    _channels->components.publish(typeId, {UnitComponentDataEvent::Key::Removed, entity, &component});
}

}
