#pragma once
// Components that fit one thing to the screen, each by one rule.
#include "runtime/canvas/canvas.h"
#include "runtime/canvas/layout/sizes.h"
#include "runtime/canvas/watcher.h"
#include "runtime/names.h"

namespace Tavik {

// Anchors its box to the safe part of the screen, as that is at its creation.
class UISafeArea : public SceneComponent {
public:
    void onCreated() override { applySafeArea(); }
    void applySafeArea();
};

// Lets the scaler beside it go by the width on narrow screens and by the height on wide ones. The screen is
// measured once in a run.
class ChangeCanvasMatch : public SceneComponent {
public:
    void onCreated() override { updateMatch(); }
    void updateMatch();
};

// A finger drags once it has moved five units, rounded up to whole pixels. Where controls do not behave as
// under a finger, it removes itself.
class DragThresholdFitter : public SceneComponent {
public:
    void fields(FieldList& f);
    Ref<runtime::Canvas> myCanvas;

    void onCreated() override;
    void onActivated() override;
};

NAMED_ENUM(RatioLimit, int, WidthLessThanParent);

// Switches the AspectRatioFitter beside it off while that would make the box wider than its parent.
class DisableRatioFitter : public SceneComponent, public runtime::BoxWatcher {
public:
    using Type = RatioLimit;
    void fields(FieldList& f);
    Type type = Type::WidthLessThanParent;

    void onCreated() override;
    void onStarted() override { onRectResized(); }
    void onRectResized() override;

private:
    Ref<runtime::AspectRatioFitter> _fitter;
    runtime::AspectMode _mode = {};  // of the fitter, as it was written
    float _ratio = 1;
    bool _isSwitchedOff = false;
};

}
