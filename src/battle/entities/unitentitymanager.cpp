/*
 * Keeps the slots of entities in a free list, together with the components that wait for release.
 * A handle fits its slot as long as index and version agree, so reuse of a slot depends on the
 * version surviving its removal. Both ways of starting over release the retired components first,
 * while the slots still stand.
 */
#include "battle/entities/unitentitymanager.h"

#include "battle/battlescoped.h"
#include "core/lists/freelist.h"

namespace Tavik::UnitEntityManager {

namespace {

constexpr int INITIAL_SLOTS = 1024;

struct Table {
    FreeList<UnitEntityData> all{INITIAL_SLOTS};
    // A copy of the length of the list, so it has to be renewed wherever the list grows or is
    // cleared.
    int size = 0;
    List<Ptr<UnitComponentData>> retired;

    Table() { freeAll(true); }
    void freeAll(bool shrink) {
        all.clear(shrink);
        size = all.values().size();
        all[0].version = 1;  // so that the handle of all zeros is never valid
    }
};

Table& table() {
    static auto& ofTheBattle = *new BattleScoped<Table>([](auto&) { clear(); });
    return *ofTheBattle;
}

}

void initialize() {
    releaseRetired();
    table().freeAll(true);
}

void clear() {
    releaseRetired();
    table().freeAll(false);
}

UnitEntity createEntity(UnitEntity::Tag tag) {
    auto& all = table().all;
    int index;
    // A freed slot is taken first and brings its kept version into the new handle. Until the slot
    // gets an archetype, `slotOf` answers none for it.
    if (!all.tryPop(index)) {
        index = all.add({});
        table().size = all.values().size();
    }
    return {index, all[index].version, tag};
}

// Does not raise the version itself. The wiped archetype pointer already makes handles invalid,
// but the version has to have gone up before the slot is taken again.
void destroyEntity(UnitEntity unitEntity) {
    UnitEntityData& slot = getUnSafe(unitEntity.index);
    std::int32_t version = slot.version;
    table().all.remove(unitEntity.index, true, false);
    slot.version = version;  // the list has wiped it, and old handles would fit again
}

int slotCount() { return table().size; }

UnitEntityData& getUnSafe(int entityIndex) { return table().all[entityIndex]; }

// The lower bound matters too, since the special handles such as `Null` have negative indexes.
UnitEntityData* slotAt(int entityIndex) {
    return entityIndex >= 0 && entityIndex < slotCount() ? &getUnSafe(entityIndex) : nullptr;
}

UnitEntityData* slotOf(UnitEntity entity) {
    UnitEntityData* slot = slotAt(entity.index);
    return slot && slot->version == entity.version && slot->archetypeData ? slot : nullptr;
}

void retire(Ptr<UnitComponentData> component) {
    if (component) table().retired.push_back(std::move(component));
}

void releaseRetired() {
    auto& retired = table().retired;
    // Tests for empty each time, so whatever is retired meanwhile goes in the same call.
    while (!retired.empty()) {
        auto last = std::move(retired.back());  // goes after the list is in order: its end may retire others
        retired.pop_back();
    }
}

}
