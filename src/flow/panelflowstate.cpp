/*
 * Takes one panel through a state's visit: entering shows it once the begin future succeeds, and
 * leaving ends the visit's registrations and hides it once the hide future succeeds. The panel is
 * looked up at its first use and the pointer kept, so hidePanel() has nothing to hide if no panel
 * was fetched. States left behind are noted in the shared UIPanelController.
 */
#include "flow/panelflowstate.h"

namespace Tavik {

UIPanelController& UIPanelController::instance() {
    static auto& controller = *new UIPanelController;
    return controller;
}

UIPanelElement& PanelFlowState::anyPanel() {
    if (!_panel) _panel = &UIPanelElementManager::getOrAddUIPanelElement(panelGroup(), _panelClass);
    return *_panel;
}

void PanelFlowState::onEnter() {
    beginShowPanelAsync().onSuccess([this](const std::any&) { showPanel(stateParam, prevState); });
}

void PanelFlowState::onExit(const GameStateID* next) {
    // The stack keeps the address of the id, so stateId() must return an object that outlives the
    // state's visit.
    if (allowBack(next)) UIPanelController::instance().uiStacks.emplace_back(&stateId(), stateParam);
    currentStateRegs.unregister();
    _pendingHide.setFuture(beginHidePanelAsync(next), [this](const std::any&) { hidePanel(); });
}

void PanelFlowState::showPanel(const Ptr<StateParam>& param, const GameStateID* prevStateId) {
    try {
        // A hide still waiting from the last exit is dropped first, or it would close the panel
        // just after a quick return.
        _pendingHide.clear();
        onPanelShowing(param);
        anyPanel().showPanel(param, prevStateId ? prevStateId->value : -1);
    } catch (const std::exception&) {
        LogUtil::logError(formatText("Show Panel Failure at {0} from prevState {1}", stateId().name,
                                     prevStateId ? prevStateId->name : ""));
        LogUtil::logException(std::current_exception());
    }
}

void PanelFlowState::hidePanel() {
    onPanelHiding();
    if (_panel) _panel->hidePanel();
}

}
