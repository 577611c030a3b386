#pragma once
// The visit to the shop: it fills the page from the shop's service, and turns a tap on a card into a
// purchase.
#include "mainbase/purchase/purchase.h"
#include "screens/router/pagestate.h"
#include "screens/shop/shoppage.h"

namespace Tavik {

struct ShopUIStageParam final : StateParam {
    static const Ptr<ShopUIStageParam>& Default();
    bool focusToCurrencies = false;
};

class MainMenuShopUIState final : public MainBaseUIFlowState<MainMenuShopUIState, MainMenuShopPageUI> {
public:
    static constexpr const GameStateID& ID = GameStateID::UI_Main_Shop;
    MainMenuShopUIState() : MainBaseUIFlowState(ID, {.showTopBar = true, .showNavigatorBar = true}) {}

    void focusCurrencySaleGroup(bool doTransition);
    void onProductSelected(ShopProductElement& element);
    void onProductPurchaseResult(const VoPurchase::Result& result);

private:
    void pageUIOnPanelShowing(MainMenuShopPageUI& page, const Ptr<StateParam>& param) override;
    void pageUIOnPanelHiding(MainMenuShopPageUI& page) override { page.unregisterPanelRegs(); }
    void showPurchaseConfirmPopUp(const IProductInfo& product);
    void purchase(const std::string& productId,
                  Callback<bool> onComplete = {});  // is told whether it was paid
};

}
