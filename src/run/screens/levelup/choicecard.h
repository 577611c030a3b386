#pragma once
// One choice of a level-up. The whole card is its button; on that of a hero's weapon he stands beside it.
#include "gameui/cards/chibicard.h"
#include "run/screens/cards/itemcard.h"
#include "run/upgrades/levelupselectionslotdesc.h"

namespace Tavik {

class SkillSelectionCardUI : public DungeonItemCardUIBase {
public:
    SkillSelectionCardUI();

    ChibiCardElement UIE_Character{*this, "UIE_Character"};
    StateControlElement<int> UIE_Character_State{UIE_Character, ""};
    AnimatorElement UIE_Character_Animator{UIE_Character, ""};
    UIElement evoInfo{*this, "evoInfo"};
    SpriteElement evoIconImage{evoInfo, "evoIconImage"};
    UIElement newTag{*this, "newTag"};
    ButtonElement selectBtn{*this, ""};

    const LevelUpSelectionSlotDesc& slotDesc() const { return _slotDesc; }
    void setSlotDesc(LevelUpSelectionSlotDesc desc) { _slotDesc = std::move(desc); }
    void setClickAction(ElementCallback<> cb) { selectBtn.setLeftClick(std::move(cb)); }

    void setDisplay(const DisplayDesc& desc) override;  // and it can be pressed
    void setCardBackground(BackGroundState state) override;
    void reset();

private:
    LevelUpSelectionSlotDesc _slotDesc;
};

}
