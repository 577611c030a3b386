#pragma once
// The first page of the main menu: where the next run leads, and the ways to everything else. It opens the
// popups of the player's progress itself; the rest is up to the state that shows it.
#include "screens/home/band.h"
#include "screens/home/chaptergroup.h"
#include "screens/parts/buttons.h"
#include "ui/panel/panel.h"

namespace Tavik {

using HomeButtonElement = RedDotButton;
NAMED_ENUM(MenuButtonType, std::int32_t, None, Setting);

// What folds out below the menu button.
class HomePageMenuInnerPopup final : public UIElement {
public:
    HomePageMenuInnerPopup(Parent parent, std::string_view path) : UIElement(parent, path, Enable::Off) {}

    IVoEvent<MenuButtonType>& menuButtonClickedEvent() { return _menuButtonClickedEvent; }
    void onShow();
    void onHide();  // also ends the listeners
    void handleSettingButtonClicked();

private:
    ButtonElement _settingPopupButton{*this, "settingPopupButton"};
    ButtonElement _closeButton{*this, "closeButton"};
    VoEvent<MenuButtonType> _menuButtonClickedEvent;
};

class MainMenuHomePageUI final : public UIPanelElement {
public:
    MainMenuHomePageUI();

    MenuChapterGroupElement UIE_ChapterGroup{*this, "UIE_ChapterGroup"};
    Ref<RectTransform> battleStartButtonRect;
    void waiveBattlePrice() { _battlePrice.setEnabled(false); }  // until the page hides

    // ---- Who waits on the hill

    void setCurrentCharacter(const CharacterRecord& character) { _band.setLeader(character); }
    void setSupportCharacters(const List<CharacterRecord>& supports) { _band.setSupports(supports); }

    // ---- Taps. All who listen are forgotten when the page hides.

    void setBattleStartButtonCallback(ElementCallback<> cb) { _battle.setLeftClick(std::move(cb)); }
    void setBundleButtonCallBack(ElementCallback<> cb) { _bundle.setLeftClick(std::move(cb)); }
    void setMonthCardButtonCallBack(ElementCallback<> cb) { _monthCard.setLeftClick(std::move(cb)); }
    void setLifetimePrivilegeButtonCallBack(ElementCallback<> cb) { _privilege.setLeftClick(std::move(cb)); }
    void setDiscountShopButtonCallBack(ElementCallback<> cb) { _discountShop.setLeftClick(std::move(cb)); }
    IVoEvent<MenuButtonType>& menuButtonClickedEvent() { return _menuPopup.menuButtonClickedEvent(); }

    // ---- Red dots

    void setTalentTreeRedDot(bool isShowing) { _talentTree.setRedDotEnable(isShowing); }
    void setDailyMissionButton(bool isRedDotShowing) { _dailyMission.setRedDotEnable(isRedDotShowing); }
    void setNewbieMissionButton(bool isShow, bool isRedDotShowing);
    void setBundleButtonRedDot(bool isShowing) { _bundle.setRedDotEnable(isShowing); }
    void setMonthCardButtonRedDot(bool isShowing) { _monthCard.setRedDotEnable(isShowing); }
    void setLifetimePrivilegeRedDot(bool isShowing) { _privilege.setRedDotEnable(isShowing); }
    void setDiscountShopRedDot(bool isShowing) { _discountShop.setRedDotEnable(isShowing); }

    void reset() { _menuPopup.setEnabled(false); }  // folds the menu in
    void hidePanel() override;

private:
    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;

    // In progresspopups.cpp.
    void onTalentTreePopupClicked();
    void onMissionClicked();
    void onNewbieMissionClick();
    void onPatrolClick();
    void refreshPatrolDot();  // it waits with the finds of an hour or more
    void onLoginBonusClick();

    BandElement _band{*this, "clearing"};
    ButtonElement _battle{*this, "UIE_Button_Battle"};
    UIElement _battlePrice{_battle, "price"};
    ButtonElement _loginBonus{*this, "loginBonus"};
    HomeButtonElement _patrol{UIE_ChapterGroup, "UIE_Button_Patrol"};
    HomeButtonElement _talentTree{*this, "UIE_Button_talentTree"};
    HomeButtonElement _dailyMission{*this, "dailyMission"}, _newbieMission{*this, "newbieMission"};
    HomeButtonElement _bundle{*this, "UIE_Button_Bundle"}, _discountShop{*this, "UIE_Button_DiscountShop"};
    HomeButtonElement _monthCard{*this, "UIE_Button_MonthCard"},
        _privilege{*this, "UIE_Button_LifetimePrivilege"};
    HomeButtonElement _menuButton{*this, "menuButton"};
    HomePageMenuInnerPopup _menuPopup{*this, "menuPopup"};
};

}
