/*
 * Draws the offers for a level-up in three passes: weapon evolutions first, then heroes and
 * supplies by chance, then pick-ups for what is still open. The passes share the slot list and its
 * limit, and the first two also share the set of ids on offer, which keeps later draws from
 * repeating a hero or supply. An invalid Slot or a false return means that a draw found nothing.
 */
#include "run/upgrades/leveluprewardgenerator.h"

#include "battle/equipment/equipmentcomponentdata.h"
#include "core/lists/listextension.h"

namespace Tavik {

using Generator = LevelUpRewardGenerator;
using Slot = LevelUpSelectionSlotDesc;

static Ptr<CharacterEquipmentState> stateOfMainWeapon(const UnitTeam::CharacterInstance& hero) {
    return hero.entity.getRef<CharacterEquipmentComponentData>().getMainWeapon();
}

static Ptr<CharacterEquipmentState> heldIn(const EquipmentSlots& slots, const std::string& id) {
    int index;
    return slots.contains(id, index) ? slots[index] : nullptr;
}

static void offer(Slot slot, Generator::Slots& slots, Generator::Ids& selectedIds) {
    // Noted before the move, which may leave the slot's own id empty.
    selectedIds.insert(slot.objectId);
    slots.push_back(std::move(slot));
}

// ---- The set

Generator::Slots Generator::generate(const UnitTeam& team, const StageEquipmentPoolInfo& drawPool,
                                     int maxSlotCount) {
    Slots slots;
    Ids selectedIds;
    // The order is the priority. With three slots, one weapon ready to evolve and two tries of
    // which one fails, the set is an evolution, one draw and the healBox.
    CharacterGenerator::fillAllSlots_Evo(slots, team, selectedIds, maxSlotCount);
    fillAllSlots_TeamMember_Supply(slots, team, drawPool, selectedIds, maxSlotCount);
    PickupGenerator::fillAllSlots(slots, maxSlotCount);
    return slots;
}

void Generator::fillAllSlots_TeamMember_Supply(Slots& slots, const UnitTeam& team,
                                               const StageEquipmentPoolInfo& drawPool, Ids& selectedIds,
                                               int maxSelectSlotCount) {
    // A failed try is not repeated, so this pass may leave slots open. std::ssize is signed, so a
    // list at or past the limit gives 0 or less and skips the loop.
    for (auto tries = maxSelectSlotCount - std::ssize(slots); tries > 0; --tries) {
        Slot slot;
        if (randomTrue(drawPool.getMemberWeight()))
            slot = CharacterGenerator::tryGenNewMemberCharacter(team, selectedIds);
        // A supply also stands in when chance chose a hero but none could be drawn; the reverse
        // does not happen.
        if (!slot.isValid()) slot = SupplyGenerator::tryGenSupply(team, drawPool, selectedIds);
        if (slot.isValid()) offer(std::move(slot), slots, selectedIds);
    }
}

bool Generator::randomTrue(float rate) { return Random::value() < rate; }

// ---- Heroes

void Generator::CharacterGenerator::fillAllSlots_Evo(Slots& slots, const UnitTeam& team, Ids& selectedIds,
                                                     int maxSlotCount) {
    Pairs ready;
    for (auto& hero : team.activeCharacters()) {
        if (selectedIds.contains(hero.record.cardId)) continue;
        Ptr<CharacterEquipmentState> weapon = stateOfMainWeapon(hero), finalForm;
        if (weapon && CharacterEquipmentImpl::isWeaponReadyToEvo_WithoutSupplyCond(*weapon, finalForm))
            ready.push_back({hero, finalForm});
    }
    // With more heroes ready than slots left, chance decides who is offered, not the order in the
    // team.
    ListExtensions::shuffleByDeconstruction(ready);
    for (auto& pair : ready)
        if (std::ssize(slots) < maxSlotCount)
            offer({pair.character.record.cardId, Slot::Type::MemberCharacter_Evo_Pair, pair}, slots,
                  selectedIds);
}

Slot Generator::CharacterGenerator::tryGenNewMemberCharacter(const UnitTeam& team, const Ids& selectedIds) {
    Pairs pool;
    genValidCharacterDrawPool(team.activeCharacters(), team.pendingCharacter(), selectedIds, pool);
    CharacterEquipmentStatePair drawn;
    if (!tryGetRandomCharacter(pool, drawn)) return {};

    const std::string& cardId = drawn.character.record.cardId;
    // A pending hero is offered with his weapon as it is; the level is raised only for an active
    // one.
    if (!ListExtension::contains(team.activeCharacters(), drawn.character))
        return {cardId, Slot::Type::MemberCharacter_New_Pair, drawn};
    // The offer gets its own copy: for a held weapon of level 3 it shows 4, while the held one
    // stays at 3.
    drawn.eqState = drawn.eqState->Clone();
    ++drawn.eqState->level;
    return {cardId, Slot::Type::MemberCharacter_Upgrade_Pair, drawn};
}

void Generator::CharacterGenerator::genValidCharacterDrawPool(const Heroes& active, const Heroes& pending,
                                                              const Ids& currentOffers, Pairs& pool) {
    for (const Heroes* heroes : {&active, &pending})
        for (auto& hero : *heroes) {
            auto weapon = stateOfMainWeapon(hero);
            bool isEvolved = weapon && weapon->isEvo();
            // A hero without a main weapon enters the pool with a null state; drawing him fails in
            // tryGetRandomCharacter, and the try falls to a supply.
            if (!isEvolved && !currentOffers.contains(hero.record.cardId)) pool.push_back({hero, weapon});
        }
}

bool Generator::CharacterGenerator::tryGetRandomCharacter(const Pairs& pool,
                                                          CharacterEquipmentStatePair& drawn) {
    drawn = pool.empty() ? CharacterEquipmentStatePair{} : ListExtension::random(pool);
    return drawn.eqState && drawn.eqState->isValid();
}

// ---- Supplies

Slot Generator::SupplyGenerator::tryGenSupply(const UnitTeam& team, const StageEquipmentPoolInfo& poolInfo,
                                              const Ids& currentOffer) {
    const EquipmentSlots& supplies = team.teamEquipment->supplySlots;
    Items pool;
    genValidEquipmentDrawPool(supplies, poolInfo, currentOffer, pool);
    StageEquipmentPoolItem drawn;
    if (!tryGetWeightedRandomSupply(pool, drawn)) return {};

    auto held = heldIn(supplies, drawn.equipmentId);
    // A supply held at level 2 is offered at 3; a new one starts at 1.
    int level = held ? held->level + 1 : 1;
    return {drawn.equipmentId, Slot::Type::Supply_EqState,
            makePtr<CharacterEquipmentState>(EquipmentType::Supply, drawn.equipmentId, level, -1)};
}

void Generator::SupplyGenerator::genValidEquipmentDrawPool(const EquipmentSlots& eqSlot,
                                                           const StageEquipmentPoolInfo& poolInfo,
                                                           const Ids& currentOffers, Items& pool) {
    // Room matters only for supplies not yet held; a held one can come up until it is maxed.
    bool hasRoom = !isEquipmentFullAfterOffer(eqSlot, poolInfo.supplyIds, currentOffers);
    for (auto& item : poolInfo.supplyIds) {
        if (currentOffers.contains(item.equipmentId)) continue;
        auto held = heldIn(eqSlot, item.equipmentId);
        if (held ? !CharacterEquipmentImpl::isMaxed(*held) : hasRoom) pool.push_back(item);
    }
}

// Counts the new supplies already on offer as if all were taken. With an inActiveCount of 2, two
// of them give 2 >= 2 and a third new one is kept out; a count of 0 is full at once.
bool Generator::SupplyGenerator::isEquipmentFullAfterOffer(const EquipmentSlots& eqSlot, const Items& items,
                                                           const Ids& currentOffers) {
    auto wantsAPlace = [&](const StageEquipmentPoolItem& item) {
        return currentOffers.contains(item.equipmentId) && !heldIn(eqSlot, item.equipmentId);
    };
    return std::ranges::count_if(items, wantsAPlace) >= eqSlot.inActiveCount();
}

bool Generator::SupplyGenerator::tryGetWeightedRandomSupply(const Items& pool,
                                                            StageEquipmentPoolItem& drawn) {
    drawn = ListExtensions::weightedRandom(pool, [](auto& item) { return float(item.weight); });
    // An id that is empty after trimming counts as no draw.
    return !trimText(drawn.equipmentId).empty();
}

// ---- Pick-ups

void Generator::PickupGenerator::fillAllSlots(Slots& slots, int maxSlotCount) {
    for (const char* pickupId : {"healBox", "bigCoinBag"}) {
        // Each pick-up is offered once at most, so with three slots open one stays empty.
        if (std::ssize(slots) >= maxSlotCount) return;
        Info<PickupsInfo> row = PickupsInfo::manager().get(pickupId);
        slots.push_back({row->pickupId, Slot::Type::PickupInfo, row});
    }
}

}
