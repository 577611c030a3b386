/*
 * Stores the components of an archetype in parallel buffers, where the same row of `entities` and
 * of each buffer belongs to one entity. The constructor builds two lookup tables, by type and by
 * role, that point into `componentBuffers`. A buffer moves just its own items, so the caller has
 * to make the same move in the other buffers and in `entities`.
 */
#include "battle/entities/unitarchetype.h"

#include "battle/entities/unitworlddata.h"

namespace Tavik {

bool UnitArchetype::tryGetArchetypeInfo(UnitArchetypeData*& data) const {
    Ptr<UnitWorldData> worldData;
    data = world.tryGetWorldInfo(worldData) ? worldData->find(*this) : nullptr;
    return data;
}

TypeSignature UnitArchetype::typeSignature() const {
    UnitArchetypeData* data;
    return tryGetArchetypeInfo(data) ? data->signature : TypeSignature();
}

void ComponentBuffer::resize(int capacity) {
    if (int(_components.size()) < capacity) _components.resize(capacity);
}

// Taking row 1 out of rows 0 to 3 moves row 3 into its place and empties row 3. When both indexes
// are equal, the row is simply emptied.
void ComponentBuffer::remove(int arcIndex, int last) {
    std::swap(_components[arcIndex], _components[last]);
    _components[last] = nullptr;
}

// The target buffer must already have room for `targetIndex`. Without a target buffer, this buffer
// lets go of its pointer.
void ComponentBuffer::moveToOtherArchetype(int arcIndex, int lastIndex, UnitArchetypeData& archetype,
                                           int targetIndex) {
    if (auto* target = archetype.bufferOf(_typeId))
        target->getItem(targetIndex) = std::move(getItem(arcIndex));
    remove(arcIndex, lastIndex);
}

UnitArchetypeData::UnitArchetypeData(UnitArchetype handle, TypeSignature types)
    : archetype(handle), signature(std::move(types)), entities(8) {
    for (int id : signature.typeIds()) componentBuffers.emplace_back(id);
    // The highest number comes first, so it alone sets the size of the table.
    if (signature.count() > 0) _bufferOfType.resize(signature.typeIds().front() + 1);
    // Pointers are taken after the last buffer is added, since growth of the list could move the
    // buffers.
    for (ComponentBuffer& buffer : componentBuffers) {
        _bufferOfType[buffer.typeId()] = &buffer;
        ComponentRole role = UnitTypeID<>::roleOf(buffer.typeId());
        if (role != ComponentRole::None) _bufferOfRole[int(role)] = &buffer;
    }
}

void UnitArchetypeData::ensureCapacity(int capacity) {
    if (capacity >= int(entities.size())) resizeBackingBuffers(capacity);
}

void UnitArchetypeData::resizeBackingBuffers(int size) {
    // Doubling zero would never end. With 8 entities, a size of 8 becomes 16.
    size = std::max(size, 1);
    while (entityCount >= size) size *= 2;
    entities.resize(size);
    for (ComponentBuffer& buffer : componentBuffers) buffer.resize(size);
}

}
