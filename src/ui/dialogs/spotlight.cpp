#include "ui/dialogs/spotlight.h"

namespace Tavik {

InvertMaskPanel& InvertMaskPanel::instance() {
    static auto& panel = *new InvertMaskPanel;
    return panel;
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

}
