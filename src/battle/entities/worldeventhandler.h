#pragma once
// Every change to the structure of a world goes through its handler. It is carried out at once, unless a walk
// is under way: then it is written down, and played back in its turn when the last walk ends.
//
// What a listener asks for during the playback comes at once, ahead of what still waits. An exception of a
// listener ends the playback; the rest follows at the end of the next walk.
#include "battle/entities/unitarchetype.h"
#include "core/pools/queue.h"

namespace Tavik {

struct UnitEntityData;

class WorldEventHandler {
public:
    MEMBER_ENUM(EventType, std::int32_t, CreateEntity, DestroyEntity, SetComponent, RemoveComponent,
                DestroyArchetype, DestroyWorld, ResizeBackingBuffers, AddComponentToBuffer,
                RemoveComponentFromBuffer);
    struct EventData {
        EventType type{};
        UnitEntity entity = {};
        int typeId = 0;
        UnitArchetype archetype = {};
    };

    explicit WorldEventHandler(UnitWorldData& world) : _world(world) {}

    // How many walks are under way. Setting it to 0 plays back what has waited.
    int enqueueEvents() const { return _walks; }
    void setEnqueueEvents(int count);
    void enqueueEvent(const EventData& event) { _eventQueue.push(event); }
    void executeEventPlayback();

    // The handle is valid once the creation has been carried out.
    UnitEntity createEntity(UnitArchetypeData& archetypeData, UnitEntity::Tag tag);
    // Its components are disposed, then reported as removed; the handle is stale by then.
    void destroyEntity(UnitEntity entity);
    void destroyArchetype(UnitArchetype archetype);
    void destroyWorld();
    void resizeBackingBuffers(UnitArchetype archetype);

    // Both do nothing for a stale handle. A component that is removed is reported, but not disposed.
    void setComponent(UnitEntity entity, int typeId, Ptr<UnitComponentData> component);
    void removeComponent(UnitEntity entity, int typeId);
    template <class T> void setComponent(UnitEntity entity, Ptr<T> component) {
        setComponent(entity, UnitTypeID<T>::Value, std::move(component));
    }
    template <class T> void removeComponent(UnitEntity entity) {
        removeComponent(entity, UnitTypeID<T>::Value);
    }

private:
    // True when the change has to wait, and has been written down.
    bool defer(const EventData& event);
    void play(const EventData& event);
    void completeCreation(UnitEntity entity, UnitArchetype archetype);

    void setUpEntity(UnitEntity entity, UnitArchetypeData& archetypeData);
    void moveEntityToNewArchetype(UnitEntity entity, UnitEntityData& slot, const TypeSignature& signature);
    void clearArchetypeComponents(UnitArchetypeData& archetypeData);

    UnitWorldData& _world;
    int _walks = 0;
    ZephEngine::Queue<EventData> _eventQueue;
};

}
