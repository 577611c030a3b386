#pragma once
// The table of slots that the handles of entities point into. All worlds share it, and only they change it.
#include "battle/entities/unitworld.h"

namespace Tavik {

class UnitArchetypeData;

struct UnitEntityData {
    UnitArchetypeData* archetypeData = nullptr;  // none while the entity waits to be created
    UnitWorld world;
    std::uint32_t unitId = 0;
    std::int32_t version = 0;  // goes up when an entity ends, so that its handles fit no later one
    std::int32_t indexofArchetype = 0;
};

namespace UnitEntityManager {

// Starts anew for a battle, with 1024 free slots.
void initialize();
// Frees all slots, and keeps as many as there are.
void clear();

// Takes a slot; the table doubles when none is free.
UnitEntity createEntity(UnitEntity::Tag tag);
// Frees the slot, which keeps its version.
void destroyEntity(UnitEntity unitEntity);

int slotCount();
// Whoever has the slot. Outside of the table the first throws and the second answers none.
UnitEntityData& getUnSafe(int entityIndex);
UnitEntityData* slotAt(int entityIndex);
// None unless the entity is valid.
UnitEntityData* slotOf(UnitEntity entity);

// A component that has left its entity may still be in the hands of those further up the stack. It is kept
// here until `releaseRetired`, which the driver of the systems calls once a frame.
void retire(Ptr<UnitComponentData> component);
void releaseRetired();

}

}
