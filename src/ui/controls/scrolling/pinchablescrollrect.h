#pragma once
// A scroll view whose content two fingers or the wheel make larger and smaller. The zoom coasts to a stop,
// and the content always covers the view.
//
//   {"PinchInputDetector": {}, "PinchableScrollRect": {"content": "@map", "upperScale": [3, 3, 3]}}
#include "runtime/canvas/controls/scrollview.h"
#include "ui/controls/scrolling/pinchdetector.h"

namespace Tavik {

using PinchEvent = runtime::Signal<Vec3>;

class PinchableScrollRect : public runtime::ScrollView,
                            public IPinchStartHandler,
                            public IPinchZoomHandler,
                            public IPinchEndHandler {
public:
    PinchableScrollRect() { horizontal = true; }
    void fields(FieldList& f);
    bool resetOnActivation = true;
    bool lockPinchCenter = true;  // it zooms about the point where the pinch began
    Vec3 lowerScale{1, 1, 1}, upperScale{2, 2, 2};
    float pinchSensitivity = 0.01f;  // zoom for each unit that the fingers part
    float zoomMaxSpeed = 0.2f;       // in a frame
    float zoomDeceleration = 0.8f;   // what a frame leaves of the speed
    PinchEvent onScaleChanged;       // with every scale that it applies

    void SetNormalizedScale(float part);  // 0 is the lower scale, 1 the upper
    virtual void ResetContent();          // to where and how large it was at the start
    void ResetZoom();                     // stops the coasting

    void OnPinchStart(const PinchEventData& pinch) override;
    void OnPinchZoom(const PinchEventData& pinch) override;
    void OnPinchEnd(const PinchEventData& pinch) override;
    void onScrolled(const PointerEvent& event) override;

    void onActivated() override;
    void onStarted() override;
    void onFrame() override;
    void onLateFrame() override;

protected:
    virtual void HandleZoom(float step);
    virtual void SetContentPivotPosition(Vec2 pivot);
    virtual void SetContentLocalScale(Vec3 scale);

private:
    void zoom(float speed, Vec2 center);

    struct Start {
        Vec2 pivot, offset;
        Vec3 scale;
    };
    std::optional<Start> _start;
    float _zoomVelocity = 0;
    Vec2 _zoomCenter;  // in the content; the next step takes it
    Vec2 _pinchStart;
    bool _isZooming = false;  // in this frame
};

}
