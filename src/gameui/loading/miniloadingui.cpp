/*
 * Counts its showings, so that callers who overlap can share one panel. The first showing opens it
 * and blocks the back button; the last hide undoes both and forgets the futures.
 */
#include "gameui/loading/miniloadingui.h"

#include "flow/gamestatemachine.h"

namespace Tavik {

MiniLoadingUI& MiniLoadingUI::instance() {
    static auto& panel = *new MiniLoadingUI;
    return panel;
}

void MiniLoadingUI::showPanel(bool showLoadingBar) {
    if (_showingCount == 0) {
        GameStateMachine::instance().allowBackButton = false;
        UIPanelElement::showPanel();
    }
    // Each showing, nested or not, empties the bar and decides anew whether it is seen.
    setLoadingProgress(0);
    _loadingBar.setEnabled(showLoadingBar);
    ++_showingCount;
}

void MiniLoadingUI::hidePanel() {
    // A hide too many returns before the decrement, so the count never falls below zero.
    if (_showingCount == 0 || --_showingCount > 0) return;
    _futures.clear();
    UIPanelElement::hidePanel();
    GameStateMachine::instance().allowBackButton = true;
}

void MiniLoadingUI::addLoadingFuture(const Future<bool>& future) {
    _futures.push_back(future);
    monitorProgress(futures::sequence(_futures));
}

}
