/*
 * Shows queued texts through one shared panel, which begins fully transparent.
 */
#include "ui/dialogs/toast.h"

namespace Tavik {

QuickShowMessagePopupUI& QuickShowMessagePopupUI::instance() {
    static auto& panel = *new QuickShowMessagePopupUI;
    return panel;
}

QuickShowMessagePopupUI::QuickShowMessagePopupUI()
    : AnimatedQueuePopupPanelElement(std::make_unique<TweenPlayer>()) {
    setProperty("alpha", 0.0f);
}

void QuickShowMessagePopupUI::onSetData(const Params& params) {
    // Set anew for each entry, since every one in the queue carries its own time.
    showTime = params.time;
    setProperty("headingText", params.heading);
    setProperty("msgText", params.message);
}

}
