#pragma once
// The row of pages at the lower edge, and its stand-in during the tutorials. The two share one view.
#include "screens/parts/buttons.h"
#include "screens/router/popups.h"

namespace Tavik {

struct NavigationBarButtonElement : RedDotButton {
    NavigationBarButtonElement(Parent parent, std::string_view path);
    void setRedDotVisible(bool visible) { setRedDotEnable(visible); }
    void setSelectedState(bool selected);

    Ref<RectTransform> rectHandle;
    Rect rect;
};

class NavigationBarBase : public UIPanelElement, public IBarPanelElement {
public:
    void setSelectedButton(NavigationBarButtonElement& button);
    void playAnimation(std::string_view key) { setProperty("animationPlay", key); }
    void handlePanelShowing(const GameStateID& stateId);  // marks the button of that page, if it has one
    void hidePanel() override;

    NavigationBarButtonElement UIE_Button_ToTeam{*this, "UIE_Button_ToTeam"};
    NavigationBarButtonElement UIE_Button_ToSpaceShip{*this, "UIE_Button_ToSpaceShip"};  // home
    NavigationBarButtonElement UIE_Button_ToGacha{*this, "UIE_Button_ToGacha"};
    NavigationBarButtonElement UIE_Button_ToShop{*this, "UIE_Button_ToShop"};
    NavigationBarButtonElement UIE_Button_ToInventory{*this, "UIE_Button_ToInventory"};

protected:
    NavigationBarBase() { setSelectedButton(UIE_Button_ToSpaceShip); }
    void link(NavigationBarButtonElement& button, const GameStateID& page);
    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;

private:
    OrderedMap<int, NavigationBarButtonElement*> _buttonsByPage;
    NavigationBarButtonElement* _curSelected = nullptr;
};

class NavigationBarElement final : public NavigationBarBase {
public:
    NavigationBarElement();

private:
    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;
};

// Leads only between the three pages of the tutorials, and has no red dots.
class NavigationTutorialBarElement final : public NavigationBarBase {
public:
    NavigationTutorialBarElement();

    NavigationBarButtonElement& homeButton() { return UIE_Button_ToSpaceShip; }
    NavigationBarButtonElement& gachaButton() { return UIE_Button_ToGacha; }
    NavigationBarButtonElement& teamButton() { return UIE_Button_ToTeam; }
};

}
