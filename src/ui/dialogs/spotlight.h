#pragma once
// What a tutorial points with: it dims all but one box, and lets taps through only there.
//
//   InvertMaskPanel::instance().aimAtTarget(dialog.confirmButton.rectTransform, true, false);
//   ...
//   InvertMaskPanel::instance().hidePanel();
#include "ui/panel/panel.h"

namespace Tavik {

class InvertMaskPanel final : public UIPanelElement {
public:
    static constexpr auto PATH = "LocalUI/InvertMaskPanel";
    static InvertMaskPanel& instance();

    // The arrow stands above the target; flipped, below it. While it is shown a call only moves it.
    void aimAtTarget(const Ref<RectTransform>& screenRect, bool showArrow, bool isFlip);
    // Both let no tap through at all, until it is aimed again. The second dims nothing.
    void cover();
    void coverInFullLight();

    UIElement tutorialArrow{*this, "tutorialArrow"};

private:
    InvertMaskPanel();
    UIElement _lid{*this, "lid"};
    Ref<RectTransform> _wholeScreen;  // where the lid lies
};

}
