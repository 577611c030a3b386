#pragma once
// The bus of the battle: four channels on which all is delivered inside the sender's call. It is made at its
// first use and released when the player goes home.
//
//   auto bus = DungeonEventSystem::instance();
//   listening += bus->unitEntityEvents().subscribe(UnitEntityEvent::Key::AddExp, {this, &Hud::onExp});
//   bus->dispatchUnitEntityEvent(hero, UnitEntityEvent::Key::AddExp, 5);
#include "battle/events/battleevents.h"
#include "battle/events/messagebroker.h"

namespace Tavik {

namespace Gloamrun::Dungeon::Events {

class DungeonEventSystem {
public:
    static Ptr<DungeonEventSystem> instance();
    // Drops all handlers. The next `instance` is a new bus.
    void release();

    ISubscriber<int, UnitComponentDataEvent>& componentEvents();
    ISubscriber<DungeonEvent::Key, DungeonEvent>& dungeonEvents();
    ISubscriber<UnitEntityEvent::Key, UnitEntityEvent>& unitEntityEvents();
    ISubscriber<CharacterEntityEvent::Key, CharacterEntityEvent>& characterEntityEvents();

    void dispatchDungeonEvent(DungeonEvent::Key key, Ref<SceneComponent> value = {});
    void dispatchCharacterEntityEvent(CharacterEntityEvent::Key key, UnitEntity entity = {},
                                      UnitComponentData* componentData = nullptr,
                                      std::optional<int> value = {});
    template <class T>
    void dispatchUnitEntityEvent(UnitEntity entity, UnitEntityEvent::Key key, const T& data) {
        publish(entity, key, UnitEventData<T>(data));
    }

    // For the owner of the component that changes.
    template <class T> void dispatchPropertyChangedEvent(const PropertyChangeArg<T>& arg) {
        dispatchPropertyChangedEvent(UnitEventData(arg));
    }
    void dispatchPropertyChangedEvent(const IUnitEventValue& change);

    // The world calls these.
    void onComponentSet(UnitEntity entity, int typeId, UnitComponentData& component);
    void onComponentRemove(UnitEntity entity, int typeId, UnitComponentData& component);

    DungeonEventSystem();
    ~DungeonEventSystem();

private:
    void publish(UnitEntity entity, UnitEntityEvent::Key key, const IUnitEventValue& data);

    struct Channels;
    std::unique_ptr<Channels> _channels;
};

}

using Gloamrun::Dungeon::Events::DungeonEventSystem;

}
