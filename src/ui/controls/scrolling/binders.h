#pragma once
// The binders by which the logic scrolls and zooms.
#include <array>

#include "runtime/canvas/controls/scrollview.h"
#include "ui/view/binder.h"

namespace Tavik {

class PinchableScrollRect;

// "posX" and "posY" say where it stands, from the lower left; "scrollHorizontal" and "scrollVertical"
// whether the player can move it.
class ViewScrollRectBinder : public ViewBinder {
public:
    void fields(FieldList& f);
    Ref<runtime::ScrollView> myScrollRect;
    bool canChangeHorizontalPosition = false, canChangeVerticalPosition = false;
    bool canChangeHorizontalScroll = false, canChangeVerticalScroll = false;

    virtual void changeHorizontalPosition(float value) { scrollTo(runtime::Axis::Horizontal, value); }
    virtual void changeVerticalPosition(float value) { scrollTo(runtime::Axis::Vertical, value); }

    void onCreated() override { takeOwn(myScrollRect); }
    void monitorProperties() override;

private:
    void scrollTo(runtime::Axis axis, float position);
};

// Adds "scale", "scrollReset" and "pinchable", and calls "scaleCallback" with the new, the lowest and the
// highest scale. On a scroll view that cannot zoom these do nothing.
class ViewPinchableScrollRectBinder : public ViewScrollRectBinder {
public:
    using Scales = std::array<Vec3, 3>;

    void fields(FieldList& f);
    bool canSetScale = true, canReset = true, canChangePinchable = true;

    void monitorProperties() override;
    void unMonitorAllProperties() override;

private:
    Registration _scaling;
};

}
