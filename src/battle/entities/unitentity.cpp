/*
 * Turns handles into slots of the shared table and from there into components. Reading goes
 * through `slotOf`, which refuses stale handles and entities still waiting to be created, and then
 * takes the entity's row in the buffer of its archetype. Changes are not made here: they go to the
 * event handler of the world, which can hold them back during a walk.
 */
#include "battle/entities/unitentity.h"

#include "battle/entities/unitentitymanager.h"
#include "battle/entities/unitworlddata.h"

namespace Tavik {

// Checks the index but not the version, so the event handler is also called with a handle whose
// slot has a newer owner.
static Ptr<UnitWorldData> worldOf(UnitEntity entity) {
    Ptr<UnitWorldData> world;
    if (auto* slot = UnitEntityManager::slotAt(entity.index)) slot->world.tryGetWorldInfo(world);
    return world;
}

std::string UnitEntity::toText() const { return formatText("{0} : {1}", tag, index); }

bool UnitEntity::isValid() const { return UnitEntityManager::slotOf(*this); }

std::uint32_t UnitEntity::unitId() const { return UnitEntityManager::getUnSafe(index).unitId; }

void UnitEntity::setUnitId(std::uint32_t id) const { UnitEntityManager::getUnSafe(index).unitId = id; }

void UnitEntity::destroy() const {
    if (auto world = worldOf(*this)) world->eventHandler.destroyEntity(*this);
}

void UnitEntity::clear() {
    // Validity and destruction need the old index, which the next line overwrites.
    UnitEntity former = *this;
    index = DisposedIndex;  // first, since the handle may lie in something that ends with the entity
    if (former.isValid()) former.destroy();
}

bool UnitEntity::hasType(int typeId) const {
    auto* slot = UnitEntityManager::slotOf(*this);
    return slot && slot->archetypeData->HasType(typeId);
}

UnitComponentData* UnitEntity::find(int typeId) const {
    auto* slot = UnitEntityManager::slotOf(*this);
    auto* buffer = slot ? slot->archetypeData->bufferOf(typeId) : nullptr;
    // The row itself may be empty, which also gives null.
    return buffer ? buffer->getItem(slot->indexofArchetype).get() : nullptr;
}

UnitComponentData* UnitEntity::tryGet(ComponentRole role) const {
    auto* slot = UnitEntityManager::slotOf(*this);
    auto* buffer = slot ? slot->archetypeData->bufferOf(role) : nullptr;
    return buffer ? buffer->getItem(slot->indexofArchetype).get() : nullptr;
}

// Takes the checks of `slotOf` apart to give each failure its own message: a slot that is absent
// or has another version, an entity without an archetype, and a component that is absent. The
// result refers to the place in the buffer, not to a copy, so it must not be kept across changes
// to the archetype.
const Ptr<UnitComponentData>& UnitEntity::require(int typeId) const {
    auto* slot = UnitEntityManager::slotAt(index);
    if (!slot || slot->version != version) throw Exception(formatText("Entity {0} is not valid", index));
    if (!slot->archetypeData) throw Exception(formatText("{0} : {1} is not valid", tag, index));
    auto* buffer = slot->archetypeData->bufferOf(typeId);
    if (!buffer || !buffer->getItem(slot->indexofArchetype))
        throw Exception("Component " + typeName(UnitTypeID<>::get(typeId)) + " is not found");
    return buffer->getItem(slot->indexofArchetype);
}

void UnitEntity::store(int typeId, Ptr<UnitComponentData> component) const {
    if (auto world = worldOf(*this)) world->eventHandler.setComponent(*this, typeId, std::move(component));
}

}
