/*
 * Keeps one shared panel with an element per style, of which at most one is in use. A request set
 * on an anchor reaches show, which opens the panel if needed and fills the matching element; that
 * element's position property in turn moves the object of a ViewToolTipBinder. The next pointer
 * press hides everything.
 */
#include "gameui/tooltips/tooltipui.h"

#include "flow/input/inputsystemmanager.h"

namespace Tavik {

ToolTipUI& ToolTipUI::instance() {
    static auto& panel = *new ToolTipUI;
    return panel;
}

void ToolTipUI::show(const ToolTipRequest& request, Vec3 worldPos) {
    // A panel that is already open is not shown again, only given new content.
    if (!instance().enabled()) instance().showPanel();
    instance().showToolTip(request, worldPos);
}

ToolTipElement* ToolTipUI::elementOf(ToolTipStyle style) {
    if (style == ToolTipStyle::Simple) return &UIE_SimpleToolTip;
    if (style == ToolTipStyle::Detail) return &UIE_RewardToolTip_Detail;
    return nullptr;
}

static void putAway(ToolTipElement& tip) {
    tip.resetView();
    tip.setEnabled(false);
}

void ToolTipUI::showToolTip(const ToolTipRequest& request, Vec3 worldPos) {
    ToolTipElement* tip = elementOf(request.style);
    // Returns before anything is touched, so a tip that is already up stays.
    if (!tip) return LogUtil::logError("Unable to find ToolTipElement of " + stateText(request.style));
    // The same element is simply filled anew; only a different one has to be put away first.
    if (_current && _current != tip) putAway(*_current);
    _current = tip;
    tip->setEnabled(true);
    tip->setToolTipPos(worldPos);
    tip->setContent(request);
}

void ToolTipUI::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    PopupPanelElement::onPanelShown(stateParam, prevState);
    _presses = InputSystemManager::instance().onPointerDownEvent.register_([this](Vec2) { hidePanel(); });
}

void ToolTipUI::putAllAway() {
    _current = nullptr;
    putAway(UIE_RewardToolTip_Detail);
    putAway(UIE_SimpleToolTip);
}

void ToolTipUI::hidePanel() {
    putAllAway();
    // Gives up the registration, so presses are listened to only while the panel is open.
    _presses = {};
    PopupPanelElement::hidePanel();
}

void ViewToolTipAnchorBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    monitor<ToolTipRequest>("toolTipShow", [this](const ToolTipRequest& request) {
        // The position is read when the request arrives; the tip does not follow the object later.
        ToolTipUI::show(request, transform().position());
    });
}

void ViewToolTipBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    monitor<Vec3>("toolTipWorldPosition", [this](Vec3 position) { transform().setPosition(position); });
}

}
