/*
 * Follows the first two fingers that drag on the object and turns their movement into pinch start,
 * zoom and end calls for the handlers there. Drag starts and ends go through RegisterPointer and
 * UnregisterPointer, which keep the finger count and the two tracked slots; drags in between
 * refresh a slot and the distance. While _pinching is set both slots are filled, so they can be
 * read without a check.
 */
#include "ui/controls/scrolling/pinchdetector.h"

#include "basics/log.h"
#include "runtime/sceneobject.h"

namespace Tavik {

void PinchInputDetector::RegisterPointer(const PointerEvent& pointer) {
    ++_touchCount;
    if (!_first) {
        _first = pointer;
    } else if (!_second) {
        _second = pointer;
        // Sets the distance to measure from, so the first zoom holds only the movement since:
        // fingers 100 apart that spread to 110 give a delta of 10.
        CalculateDistanceDelta();
        _pinching = _touchCount >= 2;
        if (_pinching) FireOnPinchStart({*_second, *_first});
    }
}

void PinchInputDetector::UnregisterPointer(const PointerEvent& pointer) {
    if (--_touchCount < 0) LogUtil::logError("PinchInputDetector - Touch Count Mismatch");
    if (!isTracked(pointer)) return;
    if (IsEqualPointer(_first, pointer)) std::swap(_first, _second);  // the one that stays is the first
    // After the swap the lifted finger is in the second slot, also when it was the only one, so
    // emptying that slot fits both cases.
    Tracked lifted = std::exchange(_second, std::nullopt);
    if (std::exchange(_pinching, false)) FireOnPinchEnd({*lifted, *_first});
}

void PinchInputDetector::CalculateDistanceDelta() {
    float now = distance(_first->at, _second->at);
    _delta = now - std::exchange(_previousDistance, now);
}

void PinchInputDetector::onDragStarted(const PointerEvent& event) {
    RegisterPointer(event);
    // The drag of a lone finger stays unused, free for the handlers behind.
    if (_touchCount != 1 && (_pinching || !isTracked(event))) event.used = true;
}

void PinchInputDetector::onDragged(const PointerEvent& event) {
    // onDeactivated sets the count to 0 in mid-drag; what those fingers still send is left alone.
    if (_touchCount == 0) return;
    if (!isTracked(event)) {
        event.used = true;
        return;
    }
    bool isFirst = IsEqualPointer(_first, event);
    (isFirst ? _first : _second) = event;
    if (_second) CalculateDistanceDelta();
    if (!_pinching) return;
    FireOnPinchZoom({event, isFirst ? *_second : *_first, _delta});
    event.used = true;
}

void PinchInputDetector::onDragEnded(const PointerEvent& event) {
    UnregisterPointer(event);
    if (_touchCount != 0) event.used = true;
}

// Hidden under the fingers, it would never hear that they have gone.
void PinchInputDetector::onDeactivated() {
    _touchCount = 0;
    _pinching = false;
    _first = _second = std::nullopt;
}

void PinchInputDetector::FireOnPinchStart(const PinchEventData& pinch) {
    object().forEach<IPinchStartHandler>([&](auto& handler) { handler.OnPinchStart(pinch); });
}
void PinchInputDetector::FireOnPinchEnd(const PinchEventData& pinch) {
    object().forEach<IPinchEndHandler>([&](auto& handler) { handler.OnPinchEnd(pinch); });
}
void PinchInputDetector::FireOnPinchZoom(const PinchEventData& pinch) {
    object().forEach<IPinchZoomHandler>([&](auto& handler) { handler.OnPinchZoom(pinch); });
}

}
