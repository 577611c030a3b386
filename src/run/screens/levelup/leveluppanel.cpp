/*
 * Puts the choices of a level-up on cards and shows the level, the rerolls left and the equipment
 * held. Data comes in through the setters; a press goes out as an event, for a card with the
 * description stored on it. No press draws new choices or closes the panel here: that is left to
 * whoever listens, through setSkillSelection and showView.
 */
#include "run/screens/levelup/leveluppanel.h"

#include "battle/equipment/equipmentslots.h"
#include "platform/audio/audio.h"
#include "run/screens/cards/itemdisplay.h"
#include "run/screens/hud/bar.h"

namespace Tavik {
namespace {

// Each row of icons has one more than it can show, since showIcons starts at index 1: 13 leave
// room for 12 weapons, 7 for 6 supplies.
constexpr int CARDS = 3, WEAPON_ICONS = 13, SUPPLY_ICONS = 7;

void makeIcons(StaticUISequence<SpriteElement>& icons, int count) {
    icons.initSequence(count);
    for (SpriteElement& icon : icons) {
        icon.setEnabled(false);
        icon.setProperty("skillId", "");
        icon.setProperty("level", 0);
    }
}

// Entry i - 1 goes to icon i. With three held, icons 1 to 3 are on and the others off; entries
// beyond the last icon are dropped.
void showIcons(StaticUISequence<SpriteElement>& icons, const List<const IEquipmentLevelInfo*>& held) {
    for (int i = 1; i < icons.size(); ++i) {
        icons[i].setEnabled(i <= std::ssize(held));
        // A null entry keeps its place in the row: its icon is on, but no sprite is set.
        if (icons[i].enabled() && held[i - 1])
            icons[i].setSpriteName(DungeonItemCardImpl::asHeld(*held[i - 1]).iconPath);
    }
}

}

LevelUpRewardSelectionPanelUI::LevelUpRewardSelectionPanelUI(Parent parent, std::string_view path)
    : UIElement(parent, path, Enable::Off) {
    makeIcons(weaponInventoryList, WEAPON_ICONS);
    makeIcons(supplyInventoryList, SUPPLY_ICONS);
    UIE_ListView_LevelUpRewardCard.initSequence(CARDS);
    rerollButton.setLeftClick([this] { onRerollClicked(); });
}

void LevelUpRewardSelectionPanelUI::setSkillSelection(const List<LevelUpSelectionSlotDesc>& slotDesc) {
    auto& cards = UIE_ListView_LevelUpRewardCard;
    cards.ensureSeqSize(cards, std::ssize(slotDesc));
    for (int i = 0; i < cards.size(); ++i) {
        SkillSelectionCardUI& card = cards[i];
        card.setEnabled(i < std::ssize(slotDesc));
        if (!card.enabled()) continue;
        card.setSlotDesc(slotDesc[i]);
        card.setDisplay(DungeonItemCardImpl::getDisplayFromRewardSlot(slotDesc[i]));
        // The callback holds the card by reference and reads its description at the press, so the
        // card must stay at its address while it can be pressed.
        card.setClickAction([this, &card] { onCardClicked(card); });
    }
}

void LevelUpRewardSelectionPanelUI::setLevel(int curLevel) {
    mainBarDisplay.setProperty(LEVEL_TEXT_LABEL,
                               DungeonUIBarElement::levelLabel(curLevel, DungeonUIBarElement::LARGE_LETTERS));
}

void LevelUpRewardSelectionPanelUI::setRerollButton(int left) {
    rerollButton.setProperty("left", toText(left));
    rerollButton.setEnabled(left > 0);
}

void LevelUpRewardSelectionPanelUI::setInventoryIcon_Weapon(
    const List<UnitTeam::CharacterInstance>& teamActiveCharacters) {
    List<const IEquipmentLevelInfo*> weapons;
    for (auto& hero : teamActiveCharacters) weapons.push_back(mainWeaponOf(hero));
    showIcons(weaponInventoryList, weapons);
}

void LevelUpRewardSelectionPanelUI::setInventoryIcon_Supply(const EquipmentSlots& supplies) {
    List<const IEquipmentLevelInfo*> held;
    // An empty slot goes in as null, so that the later ones keep their positions.
    for (auto& supply : supplies.states()) held.push_back(supply ? supply->getLevelInfo() : nullptr);
    showIcons(supplyInventoryList, held);
}

void LevelUpRewardSelectionPanelUI::showView(bool show) {
    setEnabled(show);
    if (show) ViewAudio::playOneShot("dungeon_levelup");
}

void LevelUpRewardSelectionPanelUI::reset() {
    for (SkillSelectionCardUI& card : UIE_ListView_LevelUpRewardCard) card.reset();
}

}
