#pragma once
// What stands behind the handle of a world: its archetypes, and the handler through which they change.
#include <unordered_map>

#include "battle/entities/unitarchetype.h"
#include "battle/entities/worldeventhandler.h"

namespace Tavik {

// What a world does for one type of component.
class WorldData {
public:
    explicit WorldData(int typeId) : _typeId(typeId) {}

    // The components that wait for a walk to end, in the order in which they were set.
    ZephEngine::Queue<Ptr<UnitComponentData>> SetDataQueue;

    // Carry out a change that has waited; `set` takes the oldest of the queue.
    void set(UnitEntity entity, WorldEventHandler& handler);
    void remove(UnitEntity entity, WorldEventHandler& handler) const;

    // Tell the bus that components are gone. A buffer of another type throws ArgumentException.
    void invokeRemoveCallback(UnitEntity entity, UnitComponentData* componentData) const;
    void invokeRemoveCallbacks(std::span<const UnitEntity> entities, ComponentBuffer& buffer,
                               int count) const;

private:
    int _typeId;
};

// Components of one type that belong to the world itself, not to an entity.
class WorldBuffer {
public:
    explicit WorldBuffer(int typeId) : buffer(typeId) {}

    ComponentBuffer buffer;
    int componentCount = 0;
    ZephEngine::Queue<Ptr<UnitComponentData>> setQueue;
    List<int> removeQueue;

    void resize(int size);
    void addComponent(Ptr<UnitComponentData> component);
    // The last one takes its place.
    void removeComponent(int index);
    // The same with the oldest of each queue.
    void addComponent() { addComponent(setQueue.pop()); }
    void removeComponent();
};

class UnitWorldData : public std::enable_shared_from_this<UnitWorldData> {
public:
    UnitWorldData(std::string name, UnitWorld world);

    const std::string name;
    const UnitWorld world;
    WorldEventHandler eventHandler{*this};
    int entityCount = 0;
    TypeSignature cachedSignature;  // to look archetypes up with, without allocating

    struct ArchetypeSlot {
        Ptr<UnitArchetypeData> data;
        std::int32_t version = 0;
    };
    List<ArchetypeSlot> archetypes;
    // Goes up when a slot is freed or used again: what queries have found so far is stale then.
    int archetypesUpdateCount = 0;

    // The archetype of exactly these types; it is made if need be, and stays when it gets empty.
    UnitArchetypeData& getArchetypeData(const TypeSignature& signature);
    // None when it has been removed.
    UnitArchetypeData* find(UnitArchetype archetype) const;
    // Frees its slot and hands it out. Its entities no longer count, but are still in it.
    Ptr<UnitArchetypeData> removeArchetype(UnitArchetype archetype);

    WorldData& getData(int typeId);
    template <class T> WorldData& getData() { return getData(UnitTypeID<T>::Value); }
    // False when the buffer had to be made by this call.
    bool tryGetBuffer(int typeId, WorldBuffer*& buffer);

private:
    int takeArchetypeSlot();

    List<int> _freeArchetypes;
    std::unordered_map<TypeSignature, int, TypeSignature::Hash> _archetypeBySignature;
    std::unordered_map<int, WorldData> _worldData;
    std::unordered_map<int, WorldBuffer> _worldBuffers;
};

}
