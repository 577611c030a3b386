#pragma once
// Carries out the draws that the gacha page asks for: has them confirmed and paid, and shows what came.
#include "screens/gacha/gachapage.h"
#include "screens/router/pagestate.h"

namespace Tavik {

class MainMenuGachaUIState final : public MainBaseUIFlowState<MainMenuGachaUIState, MainMenuGachaPageUI> {
public:
    using GachaResult = GachaService::GachaResult;
    static inline const GameStateID& ID = GameStateID::UI_Main_Gacha;

    MainMenuGachaUIState() : MainBaseUIFlowState(ID, {.showTopBar = true, .showNavigatorBar = true}) {}

    // Asks first, unless an advert pays. Does nothing while another draw is asked about, paid or revealed.
    void onGachaPurchaseClicked(const GachaPurchaseRequest& request);
    // Draws, and shows the outcome. Fails for an advert of which none is left.
    Future<GachaResult> onGachaPurchase(const GachaPurchaseRequest& request);

private:
    void pageUIOnPanelShowing(MainMenuGachaPageUI& page, const Ptr<StateParam>&) override;
    void pageUIOnPanelHiding(MainMenuGachaPageUI&) override;

    bool isDrawUnderWay() const;
    void processGacha(const GachaPurchaseRequest& request);
    void onGachaPurchasedResult(const GachaResult& result, const GachaPurchaseRequest& request);
    void showCharacterGachaResult(const GachaResult& result, const GachaPurchaseRequest& request);
    void showGearGachaResult(const Rewards& rewards);

    Future<bool> _question;
    Future<GachaResult> _draw;
    RegistrationGroup _popupRegistrationGroup;
};

}
