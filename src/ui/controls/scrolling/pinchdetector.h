#pragma once
// Sees a pinch in two fingers that drag on its object, and tells the pinch handlers there. It marks their
// drags as used, so it must stand before the scroll view that is to leave them alone.
#include "runtime/canvas/gestures.h"
#include "runtime/names.h"

namespace Tavik {

struct PinchEventData {
    PointerEvent targetPointerData, unchangedPointerData;  // the finger that it is about, and the other
    float distanceDelta = 0;                               // how much further apart they are than before
    Vec2 midPoint() const { return (targetPointerData.at + unchangedPointerData.at) / 2; }
};

struct IPinchStartHandler {
    virtual ~IPinchStartHandler() = default;
    virtual void OnPinchStart(const PinchEventData& pinch) = 0;
};
struct IPinchZoomHandler {
    virtual ~IPinchZoomHandler() = default;
    virtual void OnPinchZoom(const PinchEventData& pinch) = 0;
};
struct IPinchEndHandler {
    virtual ~IPinchEndHandler() = default;
    virtual void OnPinchEnd(const PinchEventData& pinch) = 0;
};

class PinchInputDetector : public SceneComponent, public runtime::PointerHandler {
public:
    int touchCount() const { return _touchCount; }
    bool pinching() const { return _pinching; }

    virtual void RegisterPointer(const PointerEvent& pointer);
    virtual void UnregisterPointer(const PointerEvent& pointer);

    int gestures() const override { return DRAG; }
    void onDragStarted(const PointerEvent& event) override;
    void onDragged(const PointerEvent& event) override;
    void onDragEnded(const PointerEvent& event) override;
    void onDeactivated() override;

protected:
    using Tracked = std::optional<PointerEvent>;
    static bool IsEqualPointer(const Tracked& a, const Tracked& b) {
        return a && b && a->pointer == b->pointer;
    }
    virtual void CalculateDistanceDelta();
    virtual void FireOnPinchStart(const PinchEventData& pinch);
    virtual void FireOnPinchEnd(const PinchEventData& pinch);
    virtual void FireOnPinchZoom(const PinchEventData& pinch);

private:
    bool isTracked(const PointerEvent& e) const {
        return IsEqualPointer(_first, e) || IsEqualPointer(_second, e);
    }

    int _touchCount = 0;
    bool _pinching = false;
    Tracked _first, _second;
    float _previousDistance = 0, _delta = 0;
};

}
