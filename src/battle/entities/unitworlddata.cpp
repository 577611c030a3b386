/*
 * Keeps the records of one world: archetypes in numbered slots, per-type data with the components
 * that wait, and buffers for the world's own components. An archetype is looked up by signature
 * first and takes a freed or new slot only when none matches. Removing one raises the version of
 * its slot, which is how `find` tells an old handle from a current one. WorldData passes changes
 * on to the handler and removals to the event system.
 */
#include "battle/entities/unitworlddata.h"

#include "battle/events/dungeoneventsystem.h"

namespace Tavik {

// Takes one component per event, even if the entity is gone by then, so that the queue stays in
// step with the events of this type.
void WorldData::set(UnitEntity entity, WorldEventHandler& handler) {
    handler.setComponent(entity, _typeId, SetDataQueue.pop());
}

void WorldData::remove(UnitEntity entity, WorldEventHandler& handler) const {
    handler.removeComponent(entity, _typeId);
}

void WorldData::invokeRemoveCallback(UnitEntity entity, UnitComponentData* componentData) const {
    if (componentData) DungeonEventSystem::instance()->onComponentRemove(entity, _typeId, *componentData);
}

void WorldData::invokeRemoveCallbacks(std::span<const UnitEntity> entities, ComponentBuffer& buffer,
                                      int count) const {
    if (buffer.typeId() != _typeId)
        throw ArgumentException("buffer is not of type IComponentBuffer<IUnitComponentData>");
    for (int i = 0; i < count; ++i) invokeRemoveCallback(entities[i], buffer.getItem(i).get());
}

void WorldBuffer::resize(int size) {
    // The doubling leaves at least one place free: with 8 held, a request for 8 becomes 16. The
    // floor of 1 is needed because doubling 0 would never end.
    size = std::max(size, 1);
    while (componentCount >= size) size *= 2;
    buffer.resize(size);
}

void WorldBuffer::addComponent(Ptr<UnitComponentData> component) {
    resize(8);
    buffer.getItem(componentCount++) = std::move(component);
}

void WorldBuffer::removeComponent(int index) { buffer.remove(index, --componentCount); }

void WorldBuffer::removeComponent() {
    int index = removeQueue[0];
    removeQueue.erase(removeQueue.begin());
    removeComponent(index);
    // With five held and 1 and 4 queued, removing 1 puts component 4 there, so the queued 4
    // becomes 1.
    std::ranges::replace(removeQueue, componentCount, index);  // who meant the last one follows it
}

UnitWorldData::UnitWorldData(std::string name, UnitWorld world) : name(std::move(name)), world(world) {}

UnitArchetypeData& UnitWorldData::getArchetypeData(const TypeSignature& signature) {
    auto known = _archetypeBySignature.find(signature);
    if (known != _archetypeBySignature.end()) return *archetypes[known->second].data;

    int index = takeArchetypeSlot();
    ArchetypeSlot& slot = archetypes[index];
    slot.data = makePtr<UnitArchetypeData>(UnitArchetype{world, index, slot.version}, signature);
    _archetypeBySignature.emplace(signature, index);
    return *slot.data;
}

int UnitWorldData::takeArchetypeSlot() {
    if (_freeArchetypes.empty()) {
        // The very first slot starts at version 1, so index 0 with version 0 matches no archetype.
        archetypes.push_back({nullptr, archetypes.empty() ? 1 : 0});
        return int(archetypes.size()) - 1;
    }
    int index = _freeArchetypes.back();
    _freeArchetypes.pop_back();
    ++archetypesUpdateCount;
    return index;
}

UnitArchetypeData* UnitWorldData::find(UnitArchetype archetype) const {
    if (archetype.world != world || archetype.index >= int(archetypes.size())) return nullptr;
    const ArchetypeSlot& slot = archetypes[archetype.index];
    return slot.version == archetype.version ? slot.data.get() : nullptr;
}

Ptr<UnitArchetypeData> UnitWorldData::removeArchetype(UnitArchetype archetype) {
    // The handle must be current, as the data is used without a test for null.
    auto data = std::exchange(archetypes[archetype.index], {nullptr, archetype.version + 1}).data;
    entityCount -= data->entityCount;
    _archetypeBySignature.erase(data->signature);
    _freeArchetypes.push_back(archetype.index);
    ++archetypesUpdateCount;
    return data;
}

// Nodes of the map do not move, so the reference stays good when other types are added later.
WorldData& UnitWorldData::getData(int typeId) { return _worldData.try_emplace(typeId, typeId).first->second; }

bool UnitWorldData::tryGetBuffer(int typeId, WorldBuffer*& buffer) {
    auto [entry, isNew] = _worldBuffers.try_emplace(typeId, typeId);
    buffer = &entry->second;
    return !isNew;
}

}
