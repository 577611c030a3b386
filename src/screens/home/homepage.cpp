/*
 * Wires the home page's buttons and undoes at hiding what was set for one showing. Taps that the
 * page handles itself are bound once in the constructor, while those of outside listeners are
 * dropped in hidePanel and must be set again at each showing.
 */
#include "screens/home/homepage.h"

namespace Tavik {

void HomePageMenuInnerPopup::onShow() {
    _settingPopupButton.setLeftClick({this, &HomePageMenuInnerPopup::handleSettingButtonClicked});
    _closeButton.setLeftClick([this] { setEnabled(false); });
}

void HomePageMenuInnerPopup::onHide() {
    _settingPopupButton.resetCallback();
    // Whoever listens to the menu has to register again after the page was hidden.
    _menuButtonClickedEvent.clear();
}

void HomePageMenuInnerPopup::handleSettingButtonClicked() {
    _menuButtonClickedEvent.fire(MenuButtonType::Setting);
    setEnabled(false);
}

MainMenuHomePageUI::MainMenuHomePageUI() {
    keepRectOf(_battle, battleStartButtonRect);
    _battlePrice.setProperty("stamina", toText(GameConfig::Energy::STAMINA_OF_A_RUN));
    _talentTree.setLeftClick({this, &MainMenuHomePageUI::onTalentTreePopupClicked});
    _dailyMission.setLeftClick({this, &MainMenuHomePageUI::onMissionClicked});
    _newbieMission.setLeftClick({this, &MainMenuHomePageUI::onNewbieMissionClick});
    _loginBonus.setLeftClick({this, &MainMenuHomePageUI::onLoginBonusClick});
    _patrol.setLeftClick({this, &MainMenuHomePageUI::onPatrolClick});
    // The same button folds the menu out and in.
    _menuButton.setLeftClick([this] { _menuPopup.setEnabled(!_menuPopup.enabled()); });
}

void MainMenuHomePageUI::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    setCanvasEnable(true);
    UIPanelElement::onPanelShown(stateParam, prevState);
    _menuPopup.onShow();
    // Asked at each showing, so a patrol unlocked in the meantime appears when the page returns.
    _patrol.setEnabled(MainBaseServices::adventure().isPatrolUnlocked());
    refreshPatrolDot();
}

void MainMenuHomePageUI::hidePanel() {
    UIPanelElement::hidePanel();
    _menuPopup.onHide();
    reset();
    UIE_ChapterGroup.resetCallBack();
    _battle.resetCallback();
    // Takes back waiveBattlePrice, so the next showing starts with the price visible.
    _battlePrice.setEnabled(true);
    // Only buttons with outside listeners belong here; one bound in the constructor would stay
    // dead after the first hiding.
    for (auto* offer : {&_bundle, &_monthCard, &_privilege, &_discountShop}) offer->resetCallback();
}

void MainMenuHomePageUI::setNewbieMissionButton(bool isShow, bool isRedDotShowing) {
    _newbieMission.setEnabled(isShow);
    _newbieMission.setRedDotEnable(isRedDotShowing);
}

}
