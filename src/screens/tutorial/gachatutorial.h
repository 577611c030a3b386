#pragma once
// A newcomer's first draw. It is staged: nothing is paid or granted, and the hero who steps out of the chest
// has been his all along.
#include "screens/gacha/gachapage.h"
#include "screens/router/pagestate.h"
#include "screens/tutorial/guide.h"

namespace Tavik {

class MainMenuGachaUITutorialState final
    : public MainBaseUIFlowState<MainMenuGachaUITutorialState, MainMenuGachaPageUI> {
public:
    static constexpr const GameStateID& ID = GameStateID::UI_Main_Gacha_Tutorial;
    MainMenuGachaUITutorialState() : MainBaseUIFlowState(ID, {.isTutorial = true, .showTopBar = true}) {}

    void onGachaPurchaseClicked(GachaPurchaseRequest request);
    void onGachaPurchase(const GachaPurchaseRequest& request);
    void onGachaPurchasedResult(const GachaService::GachaResult& result, const GachaPurchaseRequest& request);

private:
    void pageUIOnPanelShowing(MainMenuGachaPageUI& page, const Ptr<StateParam>&) override;
    void pageUIOnPanelHiding(MainMenuGachaPageUI&) override;
    void pointAtDrawButton();
    void sendOnToTeam();

    TutorialGuide _guide;
    Registration _drawButton;
    RegistrationGroup _popupRegistrationGroup;
};

}
