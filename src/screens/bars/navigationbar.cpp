/*
 * Leads from the buttons of the bar to the pages of the main menu and keeps the button of the
 * current page marked. link() ties a button to a page both ways: a click routes there, and a page
 * that the router announces finds its button through the same map. The mark follows the router and
 * not the click, so a page reached by another way marks its button too. The two bars differ in the
 * pages they link.
 */
#include "screens/bars/navigationbar.h"

#include "mainbase/energy/energyservice.h"
#include "mainbase/roster/characterupgradeservice.h"
#include "mainbase/shop/shopservice.h"
#include "screens/parts/everysecond.h"

namespace Tavik {

NavigationBarButtonElement::NavigationBarButtonElement(Parent parent, std::string_view path)
    : RedDotButton(parent, path) {
    keepRectOf(*this, rectHandle, &rect);
    setSelectedState(false);
}

void NavigationBarButtonElement::setSelectedState(bool selected) {
    for (auto* name : {"state", "animatorState"}) setProperty(name, selected ? "Selected" : "Normal");
}

// ---- both bars

void NavigationBarBase::link(NavigationBarButtonElement& button, const GameStateID& page) {
    _buttonsByPage.add(page.value, &button);
    // The page is captured by reference, so link() needs an object that outlives the button, not a
    // temporary.
    button.setLeftClick([&page] { MainBaseUIRouter::route(page); });
}

void NavigationBarBase::setSelectedButton(NavigationBarButtonElement& button) {
    // The same page can be announced twice, as by the event and the direct call in onPanelShown;
    // the second time changes nothing.
    if (&button == _curSelected) return;
    if (_curSelected) _curSelected->setSelectedState(false);
    _curSelected = &button;
    button.setSelectedState(true);
}

void NavigationBarBase::handlePanelShowing(const GameStateID& stateId) {
    // A page without a button here leaves the last mark standing.
    if (auto* button = _buttonsByPage.find(stateId.value)) setSelectedButton(**button);
}

void NavigationBarBase::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    UIPanelElement::onPanelShown(stateParam, prevState);
    regsUntilHide += MainBaseUIRouter::onPanelShownEvent().register_(
        [this](const GameStateID* page, const Ptr<StateParam>&) { handlePanelShowing(*page); });
    playAnimation("active");
    handlePanelShowing(MainBaseUIRouter::currentState());  // which may have been announced already
}

void NavigationBarBase::hidePanel() {
    UIPanelElement::hidePanel();
    playAnimation("inactive");
}

// ---- where they lead

NavigationBarElement::NavigationBarElement() {
    link(UIE_Button_ToTeam, GameStateID::UI_Main_Team);
    link(UIE_Button_ToInventory, GameStateID::UI_Main_Dormitory);
    link(UIE_Button_ToSpaceShip, GameStateID::UI_Main_Home);
    link(UIE_Button_ToGacha, GameStateID::UI_Main_Gacha);
    link(UIE_Button_ToShop, GameStateID::UI_Main_Shop);
}

void NavigationBarElement::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    NavigationBarBase::onPanelShown(stateParam, prevState);
    auto light = [this](NavigationBarButtonElement& button, IReadOnlyReactiveProperty<bool>& flag) {
        regsUntilHide += flag.register_({&button, &NavigationBarButtonElement::setRedDotVisible});
    };
    light(UIE_Button_ToInventory, MainBaseServices::characterUpgrade().anyCharacterAbleToUpgrade());
    light(UIE_Button_ToGacha, MainBaseServices::energy().isFreeEnergyAdAvailable());
    light(UIE_Button_ToShop, ShopService::anyFreeItemAvailable());
    // Keeps the flag behind the red dot of the gacha button up to date while the bar is shown.
    regsUntilHide += everySecond([] { MainBaseServices::energy().updateFreeEnergyAdAvailable(); });
}

// The shop and the inventory buttons exist in the base but get no page here, so they have neither
// a click handler nor a mark.
NavigationTutorialBarElement::NavigationTutorialBarElement() {
    link(UIE_Button_ToTeam, GameStateID::UI_Main_Team_Tutorial);
    link(UIE_Button_ToSpaceShip, GameStateID::UI_Main_Home_Tutorial);
    link(UIE_Button_ToGacha, GameStateID::UI_Main_Gacha_Tutorial);
}

}
