#pragma once
// Tells the logic of clicks on a control; buttonkinds.h has those that tell at other moments. Their times are
// the game's, and stand still with it.
#include "runtime/time/time.h"
#include "ui/controls/selectablebinder.h"

namespace Tavik {

// Under a finger a long press stands in for hovering: it calls "longPressHoverCallback", and is no click.
// A button adds this companion itself; it is enabled only while it times a press.
class ViewButtonMobileSupport : public SceneComponent {
public:
    static constexpr double LONG_PRESS = 1;  // seconds

    void setScope(const Ref<ComponentScope>& scope) { _scope = scope; }
    bool isLongPress() const { return Time::time() - _pointerDownTime > LONG_PRESS; }
    void onPointerPressed();
    void onPointerReleased(const PointerEvent& event);

    void onFrame() override;
    void onDeactivated() override;

private:
    void report(bool isHeld);
    Ref<ComponentScope> _scope;
    double _pointerDownTime = INFINITY;
};

class ViewButtonBinder : public ViewSelectableBinder {
public:
    void fields(FieldList& f);
    bool selectOnLeftClick = false;
    bool useDoubleClick = false;  // the second of two quick clicks is "doubleClickCallback"

    void onStarted() override;

    int gestures() const override { return HOVER | PRESS | CLICK; }
    // Calls "submitCallback". A button that has none, and was chosen with keys, is clicked by them.
    void onSubmitted() override;
    void onPointerClicked(const PointerEvent& event) override;
    void onPointerPressed(const PointerEvent& event) override;
    void onPointerReleased(const PointerEvent& event) override;

protected:
    Ref<ViewButtonMobileSupport> mobileSupport;
};

}
