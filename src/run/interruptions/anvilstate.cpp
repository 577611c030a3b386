/*
 * Lets the player raise one piece of equipment, or charges the lead's ultimate when nothing can be
 * raised. Entry asks each active hero for upgradable equipment and stops at the first who has
 * some. The popup then gets the weapons and supplies, and its selection events lead to
 * upgradeEquipment. Hiding the popup is what ends the state, through PopupState.
 */
#include "run/interruptions/anvilstate.h"

#include "battle/equipment/equipmentcomponentdata.h"
#include "battle/systems/unitsystemmanager.h"
#include "battle/team/charactercomponentdata.h"
#include "run/screens/anvil/dungeonanvilui.h"
#include "run/screens/cards/itemdisplay.h"
#include "run/screens/panelgroup.h"
#include "run/upgrades/leveluprewardhandler.h"

namespace Tavik {

// Copies of what the hero holds below its last level: his weapon, and the team's supplies.
static List<Ptr<CharacterEquipmentState>> upgradableOf(const UnitTeam::CharacterInstance& hero) {
    List<Ptr<CharacterEquipmentState>> states;
    CharacterEquipmentImpl::appendUpgradableEquipments(hero.entity.getRef<CharacterEquipmentComponentData>(),
                                                       states);
    return states;
}

Ptr<CharacterEquipmentComponentData> OpenAnvilState::equipmentComponentData() const {
    return context->characterTeam()->teamEquipment;
}

void OpenAnvilState::_onEnter(const DungeonStateID*, const std::any&) {
    UnitEntity lead = context->characterEntity();
    auto canGrow = [](auto& hero) { return !upgradableOf(hero).empty(); };
    if (std::ranges::any_of(context->characterTeam()->activeCharacters(), canGrow))
        return onAnvilGet(lead.unitId());
    auto& ultimate = lead.getRef<CharacterUltimateComponentData>();
    // The gauge is set to its maximum, not added to, so the charge it had before does not matter.
    ultimate.setUltCharge(ultimate.maxUltCharge);
    backToCombat();
}

void OpenAnvilState::onAnvilGet(std::uint32_t uid) {
    // Coming from _onEnter the id is the lead's own, so there only missing team equipment can stop
    // it. Combat is requested even then, or the battle would stay interrupted.
    if (!equipmentComponentData() || uid != context->characterEntity().unitId()) {
        LogUtil::log("Anvil get");
        return backToCombat();
    }
    // The systems run before the inventories are read, so the popup shows the state they leave
    // behind.
    UnitSystemManager::instance().update(0);
    LevelInfos weapons, supplies;
    getWeaponSkillInventory(weapons);
    getSupplySkillInventory(supplies);

    auto& panel = battlePanel<DungeonAnvilUI>();
    panel.setInventory(weapons, supplies);
    for (auto* selected : {&panel.weaponSelected(), &panel.passiveSelected()})
        _registrationGroup +=
            selected->register_([this](const IEquipmentLevelInfo* info) { upgradeEquipment(*info); });
    showUntilClosed(panel);
}

void OpenAnvilState::upgradeEquipment(const IEquipmentLevelInfo& info) {
    const UnitTeam& team = *context->characterTeam();
    for (auto& hero : team.activeCharacters())
        for (auto& better : upgradableOf(hero)) {
            // Equipment at its last level is not among the upgradable, so choosing it matches
            // nothing and the popup stays open.
            if (better->id != info.equipmentId) continue;
            // The level goes up on the copy, say from 2 to 3. The reward handler then brings the
            // new state to the team or to the hero.
            better->setLevel(better->level + 1);
            if (better->type == EquipmentType::Supply)
                LevelUpRewardHandler::TeamSupplyReward::resolveTeamEquipmentStateReward(better, team);
            else
                LevelUpRewardHandler::CharacterReward::resolveCharacterEquipmentStateReward({hero, better});
            // Returning here keeps it to one upgrade, even if a later hero would match the same
            // id. Hiding the panel also sends the battle on.
            return battlePanel<DungeonAnvilUI>().hidePanel();
        }
}

void OpenAnvilState::getWeaponSkillInventory(LevelInfos& list) const {
    for (auto& hero : context->characterTeam()->activeCharacters())
        if (auto* weapon = mainWeaponOf(hero)) list.push_back(weapon);
}

void OpenAnvilState::getSupplySkillInventory(LevelInfos& list) const {
    const EquipmentSlots& slots = equipmentComponentData()->supplySlots;
    // A free slot becomes a null entry, so that positions match the slots: filled, free, filled
    // gives entry, null, entry.
    for (int i = 0; i < slots.size; ++i)
        list.push_back(EquipmentSlots::isOccupied(slots[i]) ? slots[i]->getLevelInfo() : nullptr);
}

}
