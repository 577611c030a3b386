#pragma once
// Buttons that tell of other moments than the click.
#include "ui/controls/buttonbinder.h"

namespace Tavik {

// Clicks as soon as it is pressed.
class ViewPointerDownBinder : public ViewButtonBinder {
public:
    void onPointerPressed(const PointerEvent& event) override { ViewButtonBinder::onPointerClicked(event); }
    void onPointerClicked(const PointerEvent&) override {}
};

// The same, and again and again while it is held, by a pointer or by "Submit".
class ViewButtonHoldBinder : public ViewButtonBinder {
public:
    void fields(FieldList& f);
    float repeatDelay = 0.3f;
    bool isHolding() const;

    void onPointerPressed(const PointerEvent& event) override;
    void onPointerClicked(const PointerEvent&) override {}
    void onPointerReleased(const PointerEvent&) override { _press.reset(); }
    void onSubmitted() override;
    void onDeselected() override;
    void onFrame() override;
    void onDeactivated() override { letGo(); }

private:
    void letGo();
    std::optional<PointerEvent> _press;
    bool _isSubmitDown = false;
    double _lastActionTime = 0;
};

// Held for long, it calls "leftLongPressCallback" or "rightLongPressCallback" in place of the click.
class ViewButtonLongPressBinder : public ViewButtonBinder {
public:
    void fields(FieldList& f);
    float longPressTime = 1;
    bool isLongPress() const { return Time::time() - pointerDownTime > longPressTime; }

    void onPointerPressed(const PointerEvent& event) override;
    void onPointerClicked(const PointerEvent& event) override;
    void onPointerReleased(const PointerEvent& event) override;  // also where a list begins to scroll
    void onFrame() override;
    void onDeactivated() override { isPressing = false; }

protected:
    bool isPressing = false;
    double pointerDownTime = INFINITY;
    PointerButton pressedButton = PointerButton::Left;
};

// Besides clicks it tells of each press and release: "leftMouseDownCallback", "rightMouseUpCallback", ...
class ViewButtonUpDownBinder : public ViewButtonBinder {
public:
    void onPointerPressed(const PointerEvent& event) override;
    void onPointerReleased(const PointerEvent& event) override;
};

}
