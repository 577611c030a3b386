#pragma once
// Bars: "fillPercent" is the part of an image that is shown. Two of the binders also move there from where
// they are, towards a "fillTarget"; they tell each step by "fillUpdateCallback" and the end by
// "fillEndCallback".
#include "runtime/canvas/image.h"
#include "runtime/curve.h"
#include "ui/view/binder.h"

namespace Tavik::UI {

class ViewImageFillBinder : public ViewBinder {
public:
    Ref<runtime::Image> myImage;
    void fields(FieldList& f);
    void onCreated() override { takeOwn(myImage); }
    void monitorProperties() override;
    virtual void changeFill(float part);
};

// Moves at a steady "fillRate".
class ViewImageFillTweenedBinder : public ViewImageFillBinder {
public:
    float fillRate = 1;  // whole bars a second
    bool useUnscaledTime = false;
    void fields(FieldList& f);
    void monitorProperties() override;
    void onActivated() override { _target.reset(); }  // what was interrupted is over
    void onFrame() override;

private:
    std::optional<float> _target;
};

// For a SlicedFilledImage, which keeps its round ends.
class ViewSlicedFilledImageBinder : public ViewImageFillBinder {};

// Gets there in a set time, along a curve.
class ViewSlicedFillImageTweenBinder : public ViewSlicedFilledImageBinder {
public:
    std::optional<float> tweenDuration = 1.5f;  // none: it has no targets
    std::optional<float> delay;
    Curve lerpCurve = Curve::easeInOut();
    bool useUnscaledTime = true;
    void fields(FieldList& f);
    bool paused = false;

    void monitorProperties() override;
    void changeFill(float part) override;  // a move that is under way begins anew from there
    void onFrame() override;
    void onDeactivated() override { paused = false; }

private:
    void changeTarget(float part);
    float _startValue = 0, _endValue = 0, _timer = 0;
    bool _isFilling = false;
};

}
