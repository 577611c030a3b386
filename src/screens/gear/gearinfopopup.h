#pragma once
// One piece of the player's gear, which he can level, lock and recycle here. It follows the piece while it is
// open. What its confirm button does is up to whoever opens it:
//
//   auto& popup = showMenuPopup<GearInfoPopup>();
//   popup.showInfo(gear);
//   popup.setConfirmButtonMsg(LocalizationKey{"ui_common_equip"});
//   _handles += popup.confirmButtonClickedEvent().registerOnce(...);
#include "gameui/icons/squareuiiconelement.h"
#include "gameui/roster/skillinfolist.h"
#include "screens/parts/celebration.h"
#include "ui/panel/animatedpopup.h"

namespace Tavik {

struct GearLevelInfo;

class GearInfoPopup final : public AnimatedPopupPanelElement {
public:
    GearInfoPopup();
    void hidePanel() override;
    void showInfo(const GearRecord& gearRecord);

    IVoEvent<>& confirmButtonClickedEvent() { return _confirmButtonClicked; }    // a hide keeps its listeners
    void setConfirmButton(bool isShown) { _confirmButton.setEnabled(isShown); }  // until the next hide
    void setConfirmButtonMsg(const LocalizationKey& text) { _confirmButton.setProperty("confirmText", text); }

    void close() { hidePanel(); }
    void onConfirmButtonClicked();
    void gearLevelUp();
    void gearQuickLevelUp();
    void lockGear();
    void recycleGear();

private:
    void onAnimFinish(const std::string& animationName) override;
    void updateGearInfo(const GearRecord& record);
    void setLevelUpInfo(const std::string& blueprintId, const GearLevelInfo& nextLevel);
    void setLevelUpInfoMaxLevel();
    void showCosts(const std::string& gold, float goldPart, const std::string& blueprints,
                   float blueprintPart);
    void allowLevelUp(bool isAllowed);

    ButtonElement _blocking{*this, "blocking"}, _closeButton{*this, "closeButton"};
    ButtonElement _confirmButton{*this, "confirmButton"}, _recycleButton{*this, "recycleButton"};
    ButtonElement _levelUpButton{*this, "levelUpButton"}, _quickLevelUpButton{*this, "quickLevelUpButton"};
    StateButtonElement<int> _lockButton{*this, "lockButton"};
    SquareUIIconElement _icon{*this, "itemIconDisplay"};
    UIGearSkillInfoList _skills{*this, "gearSkillInfoList"};
    SpriteElement _goldCostBar{*this, "goldCostBar"}, _blueprintCostBar{*this, "blueprintCostBar"};
    SpriteElement _blueprintIcon{*this, "costBlueprintsIcon"};
    Celebration _celebration{*this};

    VoEvent<> _confirmButtonClicked;
    GearRecord _gearRecord;
    Registration _following;
};

}
