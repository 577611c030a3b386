/*
 * Builds the descriptions that cards display, from choices, pick-ups and held equipment. Weapons
 * and supplies go through asDungeonEquipmentInfo, and the character and inventory versions then
 * change what differs. Nothing here touches a screen.
 */
#include "run/screens/cards/itemdisplay.h"

#include "battle/equipment/equipmentcomponentdata.h"
#include "data/battle/weaponinfo.h"
#include "data/roster/grades.h"

namespace Tavik {

using DisplayDesc = DungeonItemCardUIBase::DisplayDesc;
using BackGroundState = DungeonItemCardUIBase::BackGroundState;

// The cast is unchecked: it relies on every level info at EVO_LEVEL being a FinalForm.
static const FinalForm* asFinalForm(const IEquipmentLevelInfo& levelInfo) {
    return levelInfo.level == EVO_LEVEL ? static_cast<const FinalForm*>(&levelInfo) : nullptr;
}

Info<IEquipmentInfo> equipmentOf(const IEquipmentLevelInfo& levelInfo) {
    if (levelInfo.equipmentType == EquipmentType::None)
        throw NotSupportedException("Equipment is either a weapon or a supply.");
    return IEquipmentInfo::getInfo(levelInfo.equipmentType, levelInfo.equipmentId);
}

// The weapon is looked up even when the hero has no equipment component, so isOccupied has to turn
// down null before getLevelInfo is called.
const IEquipmentLevelInfo* mainWeaponOf(const UnitTeam::CharacterInstance& hero) {
    auto equipment = hero.entity.tryGet<CharacterEquipmentComponentData>();
    auto weapon = equipment ? equipment->getMainWeapon() : nullptr;
    return EquipmentSlots::isOccupied(weapon) ? weapon->getLevelInfo() : nullptr;
}

DisplayDesc DungeonItemCardImpl::getDisplayFromRewardSlot(const LevelUpSelectionSlotDesc& desc) {
    switch (desc.type) {
        using enum LevelUpSelectionSlotDesc::Type;
        // A new hero, an upgrade and an evolution share one kind of card.
        case MemberCharacter_Upgrade_Pair:
        case MemberCharacter_New_Pair:
        case MemberCharacter_Evo_Pair:
            return asCharacter(desc.asCharacterInstance());
        case Supply_EqState:
        case DungeonWeapon_EqState: {
            auto state = desc.asEquipmentState();
            // A missing state is passed on as null and ends as an empty card.
            return asDungeonEquipmentInfo(state ? state->getLevelInfo() : nullptr);
        }
        case PickupInfo:
            return asPickup(*desc.asPickupInfo());
        default:
            LogUtil::logError("Unknown SlotDataType: " + stateText(desc.type));
            return {};
    }
}

DisplayDesc DungeonItemCardImpl::asDungeonEquipmentInfo(const IEquipmentLevelInfo* levelInfo) {
    if (!levelInfo) return {};
    DisplayDesc card{.desc = levelInfo->desc(),
                     .level = levelInfo->level,
                     .nextLvDotFlashing = true,
                     .levelInfo = levelInfo};
    // Leaves early with description and level only, because equipmentOf throws for this type.
    if (levelInfo->equipmentType == EquipmentType::None) return card;

    auto row = equipmentOf(*levelInfo);
    const FinalForm* finalForm = asFinalForm(*levelInfo);
    bool isSupply = levelInfo->equipmentType == EquipmentType::Supply;
    // A final form brings its own name and icon; at other levels they come from the equipment's
    // row.
    card.name = finalForm ? finalForm->localizedName() : row->displayName();
    card.iconPath = finalForm ? finalForm->iconPath : row->iconPath;
    card.type = isSupply ? DungeonItemUIType::supplier : DungeonItemUIType::weapon;
    card.backGroundState = isSupply ? BackGroundState::Dungeon_Supply : BackGroundState::Dungeon_Weapon;
    return card;
}

// Starts from the weapon's card, keeping its icon, description and level. The name is replaced by
// that of the weapon's row, even for a final form. eqState must not be null.
DisplayDesc DungeonItemCardImpl::asCharacter(const CharacterEquipmentStatePair& character) {
    const CharacterRecord& record = character.character.record;
    DisplayDesc card = asDungeonEquipmentInfo(character.eqState->getLevelInfo());
    card.name = character.eqState->getInfo()->displayName();
    card.type = DungeonItemUIType::character;
    // The grade's digit is cast straight to the background, so 3 becomes G3; the enum names 1 to
    // 7.
    card.backGroundState = BackGroundState(GradeRules::getMainGrade_SingleDigit(record.grade));
    card.characterId = record.cardId;
    return card;
}

// Level stays 0, so setLevelDots shows no dots.
DisplayDesc DungeonItemCardImpl::asPickup(const PickupsInfo& pickup) {
    return {.name = pickup.name.localized(),
            .desc = pickup.desc(),
            .iconPath = pickup.iconPath,
            .type = DungeonItemUIType::pickup,
            .backGroundState = BackGroundState::Pickup};
}

DisplayDesc DungeonItemCardImpl::asHeld(const IEquipmentLevelInfo& levelInfo) {
    DisplayDesc card = asDungeonEquipmentInfo(&levelInfo);
    card.nextLvDotFlashing = false;
    // Set here alone, so a final form offered as a choice keeps the weapon or supplier type.
    if (asFinalForm(levelInfo)) card.type = DungeonItemUIType::final;
    return card;
}

}
