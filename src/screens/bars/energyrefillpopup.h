#pragma once
// More stamina, for an advert or for gems. Each way is open a few times a day.
#include "ui/controls/busybutton.h"
#include "ui/panel/panel.h"

namespace Tavik {

class EnergyRefillPopup final : public PopupPanelElement {
public:
    EnergyRefillPopup();
    void hidePanel() override;

    Callback<> onCloseCallback;  // for the next hide only

private:
    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;
    void refresh();
    void onAdRewardClick();
    void onGemClick();

    // Nothing covers them when they have paid, and the second half of a double tap would take a second
    // refill.
    BusyButtonElement _adRechargeButton{*this, "adRechargeButton", /*busyChannel=*/3, /*busyTime=*/0.3f};
    BusyButtonElement _gemRechargeButton{*this, "gemRechargeButton", /*busyChannel=*/3, /*busyTime=*/0.3f};
    ButtonElement _closeButton{*this, "closeButton"}, _blocking{*this, "blocking"};
};

}
