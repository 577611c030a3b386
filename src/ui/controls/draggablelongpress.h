#pragma once
// A button whose long press survives a finger that wanders; only a quick move begins the wait anew. It calls
// "leftLongPressCallback" or "rightLongPressCallback" in place of the click, and counts real seconds.
#include "ui/controls/buttonbinder.h"

namespace Tavik {

class ViewDraggableLongPressBinder : public ViewButtonBinder {
public:
    float longPressTime = 1;
    float dragThreshold = 10;  // units in one move
    void fields(FieldList& f);
    bool isLongPress() const { return Time::unscaledTime() - _pointerDownTime > longPressTime; }

    int gestures() const override { return ViewButtonBinder::gestures() | DRAG; }
    void onPointerPressed(const PointerEvent& event) override;
    void onDragged(const PointerEvent& event) override;
    void onPointerReleased(const PointerEvent& event) override;
    void onPointerClicked(const PointerEvent& event) override;
    void onFrame() override;
    void onDeactivated() override { _isPressing = false; }

private:
    bool _isPressing = false;
    double _pointerDownTime = INFINITY;
    PointerButton _pressedButton = PointerButton::Left;
};

}
