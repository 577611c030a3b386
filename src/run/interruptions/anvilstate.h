#pragma once
// An anvil has been picked up: the player raises one weapon or supply of the team by a level. Where all are
// at their last, it fills the gauge of the ultimate.
#include "run/interruptions/popupstate.h"

namespace Tavik {

class CharacterEquipmentComponentData;
struct IEquipmentLevelInfo;

class OpenAnvilState : public PopupState {
public:
    using LevelInfos = List<const IEquipmentLevelInfo*>;
    static constexpr const DungeonStateID& Id = DungeonStateID::OpenAnvil;
    const DungeonStateID& state() const override { return Id; }

    Ptr<CharacterEquipmentComponentData> equipmentComponentData() const;  // the team's own: its supplies

    void onAnvilGet(std::uint32_t uid);  // only the lead can use one
    void upgradeEquipment(const IEquipmentLevelInfo& info);
    void getWeaponSkillInventory(LevelInfos& list) const;  // of the heroes on the field
    void getSupplySkillInventory(LevelInfos& list) const;  // none for each free place

protected:
    void _onEnter(const DungeonStateID* prevState, const std::any& param) override;
};

}
