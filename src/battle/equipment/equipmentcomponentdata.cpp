/*
 * Decides what a request does to the weapons and supplies of one holder, which lie in a single
 * buffer seen through two views. Requests to add or set pass slotsFor first; then a copy is
 * stored, or the state already held is altered in place. The functions of CharacterEquipmentImpl
 * judge levels and final forms. They leave the component as it is and answer with clones, or
 * create requests for CharacterEquipmentSystem.
 */
#include "battle/equipment/equipmentcomponentdata.h"

#include "battle/equipment/equipmentsystem.h"
#include "data/battle/weaponinfo.h"

namespace Tavik {

// Returns a bare nullptr because that converts both to the plain pointer of slotsFor and to the
// shared state of the other callers.
static std::nullptr_t refuse(std::string_view error) {
    LogUtil::logError(error);
    return nullptr;
}

EquipmentSlots* CharacterEquipmentComponentData::getEquipmentSlots(EquipmentType type) {
    if (type == EquipmentType::Weapon) return &weaponSlots;
    return type == EquipmentType::Supply ? &supplySlots : nullptr;
}

// Searches the whole buffer, so an id is found whichever type it is held as. On a miss `state` is
// overwritten with none.
bool CharacterEquipmentComponentData::tryGetEquipmentById(const std::string& id, State& state) const {
    auto found = std::ranges::find_if(_equipmentBuffer, [&](auto& held) { return held && held->id == id; });
    state = found != _equipmentBuffer.end() ? *found : nullptr;
    return bool(state);
}

List<Ptr<CharacterEquipmentState>> CharacterEquipmentComponentData::getAllEquipmentStates() const {
    List<State> all = weaponSlots.states();
    for (State& supply : supplySlots.states()) all.push_back(supply);
    return all;
}

// An id of nothing but blanks counts as missing. The type is tested first, so a request that fails
// on both counts logs the slot error.
EquipmentSlots* CharacterEquipmentComponentData::slotsFor(const CharacterEquipmentState& request,
                                                          std::string_view errorWithoutId) {
    EquipmentSlots* slots = getEquipmentSlots(request.type);
    if (!slots) return refuse("Slot is missing");
    return trimText(request.id).empty() ? refuse(errorWithoutId) : slots;
}

Ptr<CharacterEquipmentState> CharacterEquipmentComponentData::addEquipment(
    const CharacterEquipmentState& request) {
    EquipmentSlots* slots = slotsFor(request, "Unable to Add Equipment with Empty ID");
    if (!slots) return nullptr;
    if (slots->isFull())
        return refuse(
            formatText("Unable to Add {0} to {1} slots : Max supply count reached", request.id, slots->type));
    // Cloned so that later changes to the request do not reach the stored state. The id is not
    // looked up here; setEquipment does that before it adds.
    State copy = request.Clone();
    return slots->add(copy) >= 0 ? copy : nullptr;
}

Ptr<CharacterEquipmentState> CharacterEquipmentComponentData::setEquipment(
    const CharacterEquipmentState& request) {
    if (!slotsFor(request, "Set Equipment Slot: Missing Id")) return nullptr;
    State held;
    if (!tryGetEquipmentById(request.id, held)) return addEquipment(request);
    // Possible because the lookup spans both types: an id held as a weapon may be requested as a
    // supply. The held state is then left untouched.
    if (held->type != request.type)
        return refuse(formatText("Set Slot : Original Type {0} Miss Matched to new state Type {1}",
                                 held->type, request.type));
    // Changed in place, so whoever already holds this state sees the new level and form.
    held->setLevel(request.level);
    held->finalFormIndex = request.finalFormIndex;
    return held;
}

Ptr<CharacterEquipmentState> CharacterEquipmentComponentData::setMainWeapon(const WeaponInfo& newWeaponInfo,
                                                                            int level, bool inheritLevel,
                                                                            int finalFormIndex) {
    // The given level is only a fallback here: with a main weapon at level 5, a request for level
    // 1 yields 5, but 1 if slot 0 is free.
    if (inheritLevel && EquipmentSlots::isOccupied(getMainWeapon())) level = getMainWeapon()->level;
    auto weapon =
        makePtr<CharacterEquipmentState>(EquipmentType::Weapon, newWeaponInfo.id(), level, finalFormIndex);
    // Goes straight to slot 0 instead of through `add`, so it also works when the weapon slots are
    // full; the former main weapon is replaced.
    weaponSlots.upsert(weapon, 0);
    return weapon;
}

void CharacterEquipmentComponentData::reset() {
    UnitComponentData::reset();
    weaponSlots.reset(true);
    supplySlots.reset(true);
}

namespace CharacterEquipmentImpl {

bool isWeaponReadyToEvo_WithoutSupplyCond(const CharacterEquipmentState& weaponState,
                                          Ptr<CharacterEquipmentState>& evoState) {
    // Cleared first, so that a caller never reads an old state after a false answer.
    evoState = nullptr;
    auto weapon = castPtr<const WeaponInfo>(weaponState.getInfo());
    // The cast yields none for a state whose info is missing or not that of a weapon.
    if (!weapon || weaponState.level != weapon->maxLevel()) return false;
    if (weapon->finalForm.empty()) {
        LogUtil::logError(formatText("Weapon {0} FINAL_FORM_IDX$[{1}] is not set", weaponState.id, 0));
        return false;
    }
    // The final form is set on a clone; the weapon that was asked about keeps its state.
    evoState = weaponState.Clone();
    evoState->setToEvo(0);
    return true;
}

bool isMaxed(const CharacterEquipmentState& state) {
    // For a weapon only the final form counts: at its last level but not evolved, it is not maxed.
    if (state.type != EquipmentType::Supply) return state.type == EquipmentType::Weapon && state.isEvo();
    auto info = state.getInfo();
    return info && state.level >= info->maxLevel();
}

// Being held is tested before the final form, so an evolved state that the target lacks is
// requested as an addition.
void requestUpdateEquipmentState(const CharacterEquipmentComponentData& target,
                                 const Ptr<CharacterEquipmentState>& eqState) {
    if (!eqState) return;
    if (Ptr<CharacterEquipmentState> held; !target.tryGetEquipmentById(eqState->id, held))
        CharacterEquipmentSystem::createAddRequest(eqState, target.owner());
    else if (eqState->isEvo())
        CharacterEquipmentSystem::createEvolveRequest(eqState, target.owner());
    else
        CharacterEquipmentSystem::createUpgradeRequest(eqState, target.owner());
}

// Entries already in `set` stay, so calls for several components can be gathered in one list. With
// a last level of 5, levels 1 to 4 qualify.
void appendUpgradableEquipments(const CharacterEquipmentComponentData& comp,
                                List<Ptr<CharacterEquipmentState>>& set) {
    for (const Ptr<CharacterEquipmentState>& state : comp.getAllEquipmentStates()) {
        auto info = state->getInfo();
        bool canGrow = info && state->level >= 1 && state->level < info->maxLevel();
        // Compared by value: the list holds clones, whose addresses would never match.
        if (canGrow && std::ranges::none_of(set, [&](auto& known) { return *known == *state; }))
            set.push_back(state->Clone());
    }
}

}

}
