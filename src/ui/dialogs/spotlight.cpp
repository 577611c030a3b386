/*
 * Switches one shared panel between aiming, with the lid off and an optional arrow, and covering,
 * with the lid on. Repeated calls only change the panel while it is enabled.
 */
#include "ui/dialogs/spotlight.h"

#include "runtime/transform.h"

namespace Tavik {

InvertMaskPanel& InvertMaskPanel::instance() {
    static auto& panel = *new InvertMaskPanel;
    return panel;
}

InvertMaskPanel::InvertMaskPanel() {
    _lid.setCallback<Rect>("rectCallback",
                           [this](const Sender& sender, Rect) { _wholeScreen = sender.as<RectTransform>(); });
}

void InvertMaskPanel::aimAtTarget(const Ref<RectTransform>& screenRect, bool showArrow, bool isFlip) {
    setProperty("unmaskTarget", screenRect);
    tutorialArrow.setEnabled(showArrow);
    tutorialArrow.setProperty("rotZ", isFlip ? 180.0f : 0.0f);
    _lid.setEnabled(false);
    if (!enabled()) showPanel();
}

void InvertMaskPanel::cover() {
    tutorialArrow.setEnabled(false);
    _lid.setEnabled(true);
    if (!enabled()) showPanel();
}

// The opening becomes the lid's own box, so nothing is dimmed while the lid stays on. That box is
// known once rectCallback has run.
void InvertMaskPanel::coverInFullLight() {
    cover();
    setProperty("unmaskTarget", _wholeScreen);
}

}
