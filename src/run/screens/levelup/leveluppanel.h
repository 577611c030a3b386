#pragma once
// The choice after a level-up: up to three cards, a button for three others, and what the team holds so far.
// It lies on the heads-up display, and only tells what the player has pressed.
#include "run/screens/levelup/choicecard.h"

namespace Tavik {

class EquipmentSlots;

class LevelUpRewardSelectionPanelUI : public UIElement {
public:
    static constexpr auto LEVEL_TEXT_LABEL = "lv";

    LevelUpRewardSelectionPanelUI(Parent parent, std::string_view path);

    UIElement mainBarDisplay{*this, "mainBarDisplay"};
    // The first icon of each is never shown.
    StaticUISequence<SpriteElement> weaponInventoryList{*this, "weaponInventoryList"};
    StaticUISequence<SpriteElement> supplyInventoryList{*this, "supplyInventoryList"};
    ButtonElement rerollButton{*this, "rerollButton"};
    StaticUISequence<SkillSelectionCardUI> UIE_ListView_LevelUpRewardCard{*this,
                                                                          "UIE_ListView_LevelUpRewardCard"};

    VoEvent<LevelUpSelectionSlotDesc> rewardSelected;
    VoEvent<> rerollClicked;

    void setSkillSelection(const List<LevelUpSelectionSlotDesc>& slotDesc);
    void setLevel(int curLevel);
    void setRerollButton(int left);  // with how many are left; without any it is hidden
    void setInventoryIcon_Weapon(const List<UnitTeam::CharacterInstance>& teamActiveCharacters);
    void setInventoryIcon_Supply(const EquipmentSlots& supplies);
    void showView(bool show);  // with a fanfare, each time
    void reset();

    void onCardClicked(const SkillSelectionCardUI& card) { rewardSelected.fire(card.slotDesc()); }
    void onRerollClicked() { rerollClicked.fire(); }
};

}
