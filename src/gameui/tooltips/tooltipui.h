#pragma once
// The one tooltip: a small box at a place of the screen, until the player presses anywhere.
#include "gameui/tooltips/tooltipelements.h"
#include "ui/panel/panel.h"
#include "ui/view/binder.h"

namespace Tavik {

class ToolTipUI final : public PopupPanelElement {
public:
    static constexpr auto PATH = "LocalUI/ToolTip/ToolTipUI";
    static ToolTipUI& instance();

    static void show(const ToolTipRequest& request, Vec3 worldPos);
    void showToolTip(const ToolTipRequest& request, Vec3 worldPos);  // on the panel as it is
    void hidePanel() override;

    ToolTipElement UIE_RewardToolTip_Detail{*this, "UIE_RewardToolTip_Detail"};
    SimpleToolTipElement UIE_SimpleToolTip{*this, "UIE_SimpleToolTip"};

private:
    ToolTipUI() { putAllAway(); }
    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;
    ToolTipElement* elementOf(ToolTipStyle style);
    void putAllAway();

    ToolTipElement* _current = nullptr;
    Registration _presses;
};

// Opens the tooltip at its object for each "toolTipShow".
struct ViewToolTipAnchorBinder : ViewBinder {
    void monitorProperties() override;
};

// Moves its object to "toolTipWorldPosition".
struct ViewToolTipBinder : ViewBinder {
    void monitorProperties() override;
};

struct ToolTipPanelBinder : ViewBinder {};

}
