/*
 * Sets an image's fill, at once or over several frames. A target property only stores where to go;
 * onFrame then moves the image and reports by callbacks, the update before the end. One binder
 * steps by rate and time, the other blends between a start and an end value by a timer.
 */
#include "ui/graphics/fillbinder.h"

#include "runtime/time/time.h"

namespace Tavik::UI {

void ViewImageFillBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("myImage", myImage);
}

void ViewImageFillBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    monitor("fillPercent", &ViewImageFillBinder::changeFill);
}

void ViewImageFillBinder::changeFill(float part) {
    if (isThere(myImage, "Image")) myImage->setFillAmount(part);
}

// ---- at a steady rate

void ViewImageFillTweenedBinder::fields(FieldList& f) {
    ViewImageFillBinder::fields(f);
    f("fillRate", fillRate)("useUnscaledTime", useUnscaledTime);
}

void ViewImageFillTweenedBinder::monitorProperties() {
    ViewImageFillBinder::monitorProperties();
    // The image never gets beyond its ends, so a target out there would never be reached.
    monitor<float>("fillTarget", [this](float part) { _target = part > 0 ? std::min(part, 1.0f) : 0; });
    monitor<float>("fillRate", [this](float rate) { fillRate = rate; });
}

void ViewImageFillTweenedBinder::onFrame() {
    if (!_target) return;
    float remaining = *_target - myImage->fillAmount;
    float step = fillRate * (useUnscaledTime ? Time::unscaledDeltaTime() : Time::deltaTime());
    bool arrives = std::abs(remaining) <= step;
    // Rate 1 at 0.1 seconds a frame goes from 0.2 to 0.3 towards 1; from 0.95 it lands on 1
    // exactly instead of passing it.
    changeFill(arrives ? *_target : myImage->fillAmount + std::copysign(step, remaining));
    // Cleared before the callbacks, so that a target set by them survives.
    if (arrives) _target.reset();
    call("fillUpdateCallback", float(myImage->fillAmount));
    if (arrives) call("fillEndCallback");
}

// ---- in a set time

void ViewSlicedFillImageTweenBinder::fields(FieldList& f) {
    ViewSlicedFilledImageBinder::fields(f);
    f("tweenDuration", tweenDuration)("delay", delay)("lerpCurve", lerpCurve);
    f("useUnscaledTime", useUnscaledTime);
}

void ViewSlicedFillImageTweenBinder::monitorProperties() {
    ViewSlicedFilledImageBinder::monitorProperties();
    if (tweenDuration) monitor("fillTarget", &ViewSlicedFillImageTweenBinder::changeTarget);
}

void ViewSlicedFillImageTweenBinder::changeFill(float part) {
    ViewSlicedFilledImageBinder::changeFill(part);
    _startValue = part;
    // The delay is counted anew as well.
    _timer = 0;
}

void ViewSlicedFillImageTweenBinder::changeTarget(float part) {
    // Starts from what is shown, so a new target in the middle of a move causes no jump.
    _startValue = myImage->fillAmount;
    _endValue = part;
    _timer = 0;
    _isFilling = true;
}

void ViewSlicedFillImageTweenBinder::onFrame() {
    // A pause leaves the timer as it is, so the move goes on from where it stopped.
    if (paused || !_isFilling || !tweenDuration) return;
    _timer += useUnscaledTime ? Time::unscaledDeltaTime() : Time::deltaTime();
    float elapsed = _timer - delay.value_or(0);
    if (elapsed < 0) return;

    // A duration of 0 goes straight to the curve's value at 1, without a division by zero. With
    // delay 0.5 and duration 1.5, a timer of 1.25 evaluates the curve at 0.75 / 1.5 = 0.5.
    float progress = lerpCurve.evaluate(*tweenDuration > 0 ? elapsed / *tweenDuration : 1);
    float value = runtime::lerp(_startValue, _endValue, std::clamp(progress, 0.0f, 1.0f));
    // Not by changeFill, which would restart the timer on every frame.
    myImage->setFillAmount(value);
    bool arrives = elapsed >= *tweenDuration;
    if (arrives) _isFilling = false;  // first, since the logic may answer with the next target
    call("fillUpdateCallback", value);
    if (arrives) call("fillEndCallback");
}

}
