#pragma once
// What a hero, or the team, holds in a battle: six weapons, the main one first, and six supplies. Only the
// requests of CharacterEquipmentSystem change it. What cannot be done is logged and answers none.
#include "battle/entities/unitcomponentdata.h"
#include "battle/equipment/equipmentslots.h"

namespace Tavik {

struct WeaponInfo;

class CharacterEquipmentComponentData : public UnitComponentData {
public:
    using State = Ptr<CharacterEquipmentState>;
    static constexpr int MAX_PER_EQUIPMENT_TYPE_SLOT_COUNT = 6, EQUIPMENT_BUFFER_SIZE = 12;

private:
    static constexpr int SLOTS = MAX_PER_EQUIPMENT_TYPE_SLOT_COUNT;
    std::array<State, EQUIPMENT_BUFFER_SIZE> _equipmentBuffer;

public:
    EquipmentSlots weaponSlots{EquipmentType::Weapon, _equipmentBuffer, 0, SLOTS};
    EquipmentSlots supplySlots{EquipmentType::Supply, _equipmentBuffer, SLOTS, SLOTS};

    std::string name() const override { return "CharacterEquipmentComponent"; }
    int activeEquipmentCount() const { return weaponSlots.activeCount() + supplySlots.activeCount(); }
    State getMainWeapon() const { return weaponSlots[0]; }
    EquipmentSlots* getEquipmentSlots(EquipmentType type);
    bool tryGetEquipmentById(const std::string& id, State& state) const;
    // Weapons first.
    List<State> getAllEquipmentStates() const;

    // All three answer the state that is stored. This one stores a copy.
    State addEquipment(const CharacterEquipmentState& request);
    // Gives the state of that id the level and final form; adds a copy when there is none.
    State setEquipment(const CharacterEquipmentState& request);
    State setMainWeapon(const WeaponInfo& newWeaponInfo, int level, bool inheritLevel, int finalFormIndex);

    void reset() override;

private:
    EquipmentSlots* slotsFor(const CharacterEquipmentState& request, std::string_view errorWithoutId);
};

// The rules of levels and final forms.
namespace CharacterEquipmentImpl {

// True at the last level of a weapon, with its first final form as `evoState`.
bool isWeaponReadyToEvo_WithoutSupplyCond(const CharacterEquipmentState& weaponState,
                                          Ptr<CharacterEquipmentState>& evoState);
// A supply at its last level, a weapon in a final form.
bool isMaxed(const CharacterEquipmentState& state);
// Asks for it to be added, upgraded or evolved, as the target needs it.
void requestUpdateEquipmentState(const CharacterEquipmentComponentData& target,
                                 const Ptr<CharacterEquipmentState>& eqState);
// Adds a copy of each that has a level above it, unless an equal one is there.
void appendUpgradableEquipments(const CharacterEquipmentComponentData& comp,
                                List<Ptr<CharacterEquipmentState>>& set);

}

}
