#pragma once
// Binders for where things are and how large.
#include "runtime/canvas/cutoutmask.h"
#include "ui/view/binder.h"

namespace Tavik::UI {

// Follows "posXY", "worldPosition", "rotZ", "anchorMin" and "anchorMax". Whenever it is switched on or finds
// a new callback, as in a list that is sorted, it tells "rectCallback" where the box lies on the canvas; the
// box is the sender.
class ViewRectBinder : public ViewBinder {
public:
    Ref<RectTransform> myRect;
    bool canChangeLocalPosition = false, canChangeWorldPosition = false, canChangeRotation = false;
    bool canChangeAnchorX = true, canChangeAnchorY = true;
    void fields(FieldList& f);

    void onCreated() override { takeOwn(myRect); }
    void onActivated() override;
    void monitorProperties() override;

private:
    void changeRotation(const IUIProperty& degrees);
    Vec2 allowedOf(Vec2 wanted, Vec2 present) const;
    void report();
};

// "scaleX" and "scaleY" are parts of the scale that it has at first.
class TransformScaleBinder : public ViewBinder {
public:
    bool canChangeScaleHorizontal = false, canChangeScaleVertical = false;
    void fields(FieldList& f);
    void onCreated() override { _defaultScale = transform().localScale(); }
    void monitorProperties() override;

private:
    void changeScaleX(float part);
    void changeScaleY(float part);
    Vec3 _defaultScale;
};

// "unmaskTarget", a Ref<RectTransform>, is the box that the hole of its mask follows.
class ViewCutoutMaskBinder : public ViewBinder {
public:
    bool canChangeFitTarget = false;
    void fields(FieldList& f);
    void monitorProperties() override;
    void changeFitTarget(const Ref<RectTransform>& target);
};

}
