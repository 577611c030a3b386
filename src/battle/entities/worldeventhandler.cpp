/*
 * Carries out changes to entities, components and archetypes, or queues them while a walk is under
 * way. Each public change first asks `defer`; playback later calls the same method again, which
 * then goes through because no walk is left. As things may have vanished in between, handles are
 * looked up anew at that point. Entities lie densely in rows, and a row that is given up is filled
 * by the last one, in the entity list and in each component buffer alike. Listeners are told last,
 * once rows, versions and counts agree again.
 */
#include "battle/entities/worldeventhandler.h"

#include "battle/entities/unitcomponentdata.h"
#include "battle/entities/unitentitymanager.h"
#include "battle/entities/unitworlddata.h"
#include "battle/events/dungeoneventsystem.h"

namespace Tavik {

namespace {

// Returns the row that it gets.
int addEntityTo(UnitArchetypeData& archetype, UnitEntity entity) {
    // The row is the old count, so capacity has to cover that index before it is written.
    int row = archetype.entityCount++;
    archetype.ensureCapacity(row);
    archetype.entities[row] = entity;
    return row;
}

// The last entity takes the row. Returns the row that it came from, for the buffers to follow.
int removeEntityFrom(UnitArchetypeData& archetype, int row) {
    // With five entities, giving up row 1 makes `last` 4: the entity of row 4 moves to row 1 and
    // its slot is told so. If the row is the last one, it is merely written onto itself.
    int last = --archetype.entityCount;
    UnitEntity moved = archetype.entities[row] = archetype.entities[last];
    UnitEntityManager::getUnSafe(moved.index).indexofArchetype = row;
    return last;
}

void releaseSlot(UnitEntity entity) {
    // Raising the version is what makes the handles already given out stale.
    ++UnitEntityManager::getUnSafe(entity.index).version;
    UnitEntityManager::destroyEntity(entity);
}

// Rows and count are left as they are, because clearArchetypeComponents still needs them to name
// the entities in its reports.
void clearArchetypeEntities(UnitArchetypeData& archetype) {
    for (int row = 0; row < archetype.entityCount; ++row) {
        // The table of slots may have been reset under a world that was still there.
        auto* slot = UnitEntityManager::slotOf(archetype.entities[row]);
        if (slot && slot->archetypeData == &archetype) releaseSlot(archetype.entities[row]);
    }
}

}

void WorldEventHandler::setEnqueueEvents(int count) {
    _walks = count;
    executeEventPlayback();
}

bool WorldEventHandler::defer(const EventData& event) {
    if (_walks > 0) enqueueEvent(event);
    return _walks > 0;
}

// An event leaves the queue before it is played, so a playback nested in a listener cannot run it
// twice. The walks are tested again each round, since a listener may have begun one.
void WorldEventHandler::executeEventPlayback() {
    auto pinned = _world.shared_from_this();  // its own end may be among the events
    while (_walks == 0 && !_eventQueue.empty()) play(_eventQueue.pop());
}

// Expects that no walk is under way; otherwise the methods called here would only queue the event
// again.
void WorldEventHandler::play(const EventData& event) {
    auto worldBuffer = [&] {
        WorldBuffer* buffer;
        _world.tryGetBuffer(event.typeId, buffer);
        return buffer;
    };
    switch (event.type) {
        case EventType::CreateEntity:
            return completeCreation(event.entity, event.archetype);
        case EventType::DestroyEntity:
            return destroyEntity(event.entity);
        case EventType::SetComponent:
            return _world.getData(event.typeId).set(event.entity, *this);
        case EventType::RemoveComponent:
            return _world.getData(event.typeId).remove(event.entity, *this);
        case EventType::DestroyArchetype:
            return destroyArchetype(event.archetype);
        case EventType::DestroyWorld:
            return destroyWorld();
        case EventType::ResizeBackingBuffers:
            return resizeBackingBuffers(event.archetype);
        case EventType::AddComponentToBuffer:
            return worldBuffer()->addComponent();
        case EventType::RemoveComponentFromBuffer:
            return worldBuffer()->removeComponent();
    }
    throw ArgumentOutOfRangeException("type");
}

UnitEntity WorldEventHandler::createEntity(UnitArchetypeData& archetypeData, UnitEntity::Tag tag) {
    UnitEntity entity = UnitEntityManager::createEntity(tag);
    UnitEntityData& slot = UnitEntityManager::getUnSafe(entity.index);
    slot.world = _world.world;
    // While creation waits, the slot is one version ahead: a handle of version 3 meets a 4 and is
    // stale until setUpEntity writes the 3 back. The event carries the archetype's handle, not its
    // address, since the archetype may be gone by then.
    if (defer({.type = EventType::CreateEntity, .entity = entity, .archetype = archetypeData.archetype}))
        ++slot.version;
    else
        setUpEntity(entity, archetypeData);
    return entity;
}

// If the archetype has gone, the entity is given back without releaseSlot, as its version is
// already one ahead and the handle stays stale.
void WorldEventHandler::completeCreation(UnitEntity entity, UnitArchetype archetype) {
    if (auto* data = _world.find(archetype))
        setUpEntity(entity, *data);
    else
        UnitEntityManager::destroyEntity(entity);
}

void WorldEventHandler::setUpEntity(UnitEntity entity, UnitArchetypeData& archetypeData) {
    UnitEntityData& slot = UnitEntityManager::getUnSafe(entity.index);
    slot.archetypeData = &archetypeData;
    slot.version = entity.version;
    slot.indexofArchetype = addEntityTo(archetypeData, entity);
    ++_world.entityCount;
}

void WorldEventHandler::destroyEntity(UnitEntity entity) {
    if (defer({EventType::DestroyEntity, entity})) return;
    UnitEntityData* slot = UnitEntityManager::slotOf(entity);
    if (!slot) return;

    struct Removed {
        int typeId;
        UnitComponentData* component;
    };
    // These plain pointers are used after their components went to `retire`, so they depend on it
    // to keep them alive until the reports below are done.
    std::pmr::vector<Removed> removed(componentMemory());
    UnitArchetypeData& archetype = *slot->archetypeData;
    removed.reserve(archetype.componentBuffers.size());

    // Row and last are read once, and the buffers below repeat the same swap; otherwise components
    // would end up with the wrong entity.
    int row = slot->indexofArchetype, last = removeEntityFrom(archetype, row);
    for (ComponentBuffer& buffer : archetype.componentBuffers) {
        if (auto& component = buffer.getItem(row)) {
            removed.push_back({buffer.typeId(), component.get()});
            UnitEntityManager::retire(std::move(component));
        }
        buffer.remove(row, last);
    }
    --_world.entityCount;
    releaseSlot(entity);

    // Only now that the world is in order again do others get to run.
    for (auto [typeId, component] : removed) component->Dispose();
    for (auto [typeId, component] : removed) _world.getData(typeId).invokeRemoveCallback(entity, component);
}

void WorldEventHandler::destroyArchetype(UnitArchetype archetype) {
    if (defer({.type = EventType::DestroyArchetype, .archetype = archetype})) return;
    if (!_world.find(archetype)) return;
    // Out of the world before anyone is told, so listeners can no longer find it; `data` keeps it
    // alive until the reports are done.
    auto data = _world.removeArchetype(archetype);
    clearArchetypeEntities(*data);
    clearArchetypeComponents(*data);
}

void WorldEventHandler::destroyWorld() {
    if (defer({EventType::DestroyWorld})) return;
    auto pinned = _world.shared_from_this();
    _world.world.dropFromTable();
    // A pass of its own, so that a listener told about one archetype does not meet live entities
    // in the next.
    for (auto& slot : _world.archetypes)
        if (slot.data) clearArchetypeEntities(*slot.data);
    for (auto& slot : _world.archetypes)
        if (slot.data) clearArchetypeComponents(*_world.removeArchetype(slot.data->archetype));
}

void WorldEventHandler::clearArchetypeComponents(UnitArchetypeData& archetypeData) {
    for (ComponentBuffer& buffer : archetypeData.componentBuffers) {
        // Passed without a move, because the callbacks below still read the components from the
        // buffer.
        for (auto& component : buffer.span()) UnitEntityManager::retire(component);
        WorldData& data = _world.getData(buffer.typeId());
        data.invokeRemoveCallbacks(archetypeData.entities, buffer, archetypeData.entityCount);
    }
}

void WorldEventHandler::resizeBackingBuffers(UnitArchetype archetype) {
    if (defer({.type = EventType::ResizeBackingBuffers, .archetype = archetype})) return;
    if (auto* data = _world.find(archetype)) data->resizeBackingBuffers(8);
}

void WorldEventHandler::setComponent(UnitEntity entity, int typeId, Ptr<UnitComponentData> component) {
    // Tested before the deferral, so that the error reaches the caller and not a later playback.
    if (!component) throw ArgumentNullException("component");
    if (defer({EventType::SetComponent, entity, typeId}))
        return _world.getData(typeId).SetDataQueue.push(std::move(component));
    UnitEntityData* slot = UnitEntityManager::slotOf(entity);
    if (!slot) return UnitEntityManager::retire(std::move(component));

    if (!slot->archetypeData->HasType(typeId))
        moveEntityToNewArchetype(entity, *slot,
                                 _world.cachedSignature.copy(slot->archetypeData->signature).add(typeId));
    UnitComponentData& stored = *component;
    // Looked up only now, as a move to another archetype changes both the buffer and the row.
    auto& place = slot->archetypeData->bufferOf(typeId)->getItem(slot->indexofArchetype);
    // A component that is replaced is retired without a report of its removal; listeners hear of
    // the new one only.
    UnitEntityManager::retire(std::exchange(place, std::move(component)));
    stored.setEntity(entity);
    DungeonEventSystem::instance()->onComponentSet(entity, typeId, stored);
}

void WorldEventHandler::removeComponent(UnitEntity entity, int typeId) {
    if (defer({EventType::RemoveComponent, entity, typeId})) return;
    UnitEntityData* slot = UnitEntityManager::slotOf(entity);
    if (!slot || !slot->archetypeData->HasType(typeId)) return;

    // Copied out before the move, since the target signature lacks this type. The copy also keeps
    // the component alive for the report.
    auto removed = slot->archetypeData->bufferOf(typeId)->getItem(slot->indexofArchetype);
    UnitEntityManager::retire(removed);
    moveEntityToNewArchetype(entity, *slot,
                             _world.cachedSignature.copy(slot->archetypeData->signature).remove(typeId));
    if (removed) removed->setEntity({});
    _world.getData(typeId).invokeRemoveCallback(entity, removed.get());
}

void WorldEventHandler::moveEntityToNewArchetype(UnitEntity entity, UnitEntityData& slot,
                                                 const TypeSignature& signature) {
    UnitArchetypeData &source = *slot.archetypeData, &target = _world.getArchetypeData(signature);
    // Must precede the storing of the new row: if the entity is itself the last one,
    // removeEntityFrom writes the old row into its slot.
    int row = slot.indexofArchetype, last = removeEntityFrom(source, row);
    slot.archetypeData = &target;
    slot.indexofArchetype = addEntityTo(target, entity);
    for (ComponentBuffer& buffer : source.componentBuffers)
        buffer.moveToOtherArchetype(row, last, target, slot.indexofArchetype);
}

}
