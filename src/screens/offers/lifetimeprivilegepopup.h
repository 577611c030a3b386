/*
 * Declares the popup, the data it draws, and the service's UI functions that gather the data and
 * open it. The popup decides no state itself: it shows what DisplayDesc says.
 */
#pragma once
// The day's free gems, and those that pile up for who has bought the lifetime privilege.
//
//   LifetimePrivilegeService::UI::showLifetimePrivilegePopup();
#include "mainbase/offers/lifetimeprivilegeservice.h"
#include "screens/offers/offerbutton.h"
#include "ui/panel/animatedpopup.h"

namespace Tavik {

class LifetimePrivilegePopup final : public AnimatedPopupPanelElement {
public:
    struct DisplayDesc {
        using ButtonState = OfferButtonState;

        std::int32_t privilegeAccumulatedGemCount = 0, dailyGemCount = 0, perDayAccumulateGemCount = 0;
        // The daily state is Claimable or Claimed; the accumulated one is Purchase until the
        // privilege is bought.
        ButtonState accumulateButtonState{}, dailyGemButtonState{};
        // Shown only in the state Purchase. An empty icon marks a price in money.
        std::string privilegePrice, privilegePriceIcon;
    };
    static constexpr auto PATH = "UI/MainBase/Popup/LifetimePrivilegePopup";
    LifetimePrivilegePopup() { closeButton.setLeftClick({this, &LifetimePrivilegePopup::close}); }

    static LifetimePrivilegePopup& show(const std::string& groupName, const StateID& stateId);
    void setDisplay(const DisplayDesc& desc);
    void close();
    void onDailyClaimClick();
    void onPrivilegePurchaseClaimClick();

private:
    ButtonElement closeButton{*this, "closeButton"};
    TextElement UIE_Text_ClaimDesc{*this, "UIE_Text_ClaimDesc"};
    UIElement UIE_AccumulateGem{*this, "UIE_AccumulateGem"};
    PriceButtonElement UIE_Button_DailyClaim{*this, "UIE_Button_DailyClaim"};
    PriceButtonElement UIE_Button_PurchaseClaim{*this, "UIE_Button_PurchaseClaim"};
};

// The service class only declares this struct, so callers of these functions must include this
// header.
struct LifetimePrivilegeService::UI {
    static LifetimePrivilegePopup& showLifetimePrivilegePopup();
    static LifetimePrivilegePopup::DisplayDesc getDisplayDesc();
};

}
