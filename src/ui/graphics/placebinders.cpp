/*
 * Moves, turns, scales and anchors boxes by bound properties, and tells the logic where a box
 * lies. The canChange flags decide at binding time which properties are followed; those for the
 * anchors are asked again when a value arrives. ViewRectBinder reports on activation and when a
 * callback arrives, while the scale binder works from the scale stored at creation.
 */
#include "ui/graphics/placebinders.h"

namespace Tavik::UI {

void ViewRectBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("myRect", myRect)("canChangeRotation", canChangeRotation);
    f("canChangeLocalPosition", canChangeLocalPosition)("canChangeWorldPosition", canChangeWorldPosition);
    f("canChangeAnchorX", canChangeAnchorX)("canChangeAnchorY", canChangeAnchorY);
}

void ViewRectBinder::onActivated() {
    // Copies for lists are made before they have a place below a scope; it is time enough at the start.
    if (object().getInParents<ComponentScope>(true)) findScope();
    report();
}

void ViewRectBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    // The new callback is only a cue: report calls it by name, so logic that comes after the
    // activation still learns the place.
    monitorProperty("rectCallback", [this](const IUIProperty&) { report(); });
    if (canChangeLocalPosition) monitor<Vec2>("posXY", [this](Vec2 at) { myRect->setOffset(at); });
    if (canChangeWorldPosition) monitor<Vec3>("worldPosition", [this](Vec3 at) { myRect->setPosition(at); });
    // Taken as the raw property, since degrees may come as float or int; other types change
    // nothing.
    if (canChangeRotation) monitorProperty("rotZ", {this, &ViewRectBinder::changeRotation});
    // With one axis allowed both corners are still bound, and allowedOf holds the other axis.
    if (!canChangeAnchorX && !canChangeAnchorY) return;
    monitor<Vec2>("anchorMin", [this](Vec2 min) {
        myRect->setAnchors(allowedOf(min, myRect->anchorMin()), myRect->anchorMax());
    });
    monitor<Vec2>("anchorMax", [this](Vec2 max) {
        myRect->setAnchors(myRect->anchorMin(), allowedOf(max, myRect->anchorMax()));
    });
}

void ViewRectBinder::changeRotation(const IUIProperty& degrees) {
    if (auto* exact = degrees.value<float>()) myRect->setRotation({0, 0, *exact});
    if (auto* whole = degrees.value<int>()) myRect->setRotation({0, 0, float(*whole)});
}

Vec2 ViewRectBinder::allowedOf(Vec2 wanted, Vec2 present) const {
    // With only X allowed, wanted (0.2, 0.9) over present (0, 0.5) gives (0.2, 0.5).
    return {canChangeAnchorX ? wanted.x : present.x, canChangeAnchorY ? wanted.y : present.y};
}

void ViewRectBinder::report() {
    if (myRect) callAs(*myRect, "rectCallback", runtime::worldRect(*myRect));
}

// ---- scale

void TransformScaleBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("canChangeScaleHorizontal", canChangeScaleHorizontal)("canChangeScaleVertical", canChangeScaleVertical);
}

void TransformScaleBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    if (canChangeScaleHorizontal) monitor("scaleX", &TransformScaleBinder::changeScaleX);
    if (canChangeScaleVertical) monitor("scaleY", &TransformScaleBinder::changeScaleY);
}

void TransformScaleBinder::changeScaleX(float part) {
    // Measured from the first scale, so values do not pile up: from 2, a part of 0.5 gives 1, and
    // gives 1 again when repeated.
    transform().setLocalScale({_defaultScale.x * part, transform().localScale().y, 0});
}

void TransformScaleBinder::changeScaleY(float part) {
    transform().setLocalScale({transform().localScale().x, _defaultScale.y * part, 0});
}

// ---- the hole of a mask

void ViewCutoutMaskBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("canChangeFitTarget", canChangeFitTarget);
}

void ViewCutoutMaskBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    if (canChangeFitTarget) monitor("unmaskTarget", &ViewCutoutMaskBinder::changeFitTarget);
}

void ViewCutoutMaskBinder::changeFitTarget(const Ref<RectTransform>& target) {
    auto mask = object().get<runtime::CutoutMask>();
    // The mask keeps its earlier target when the new one is null.
    if (!mask || !target) return LogUtil::logError("CutoutMask or fitTarget is null");
    mask->fitTarget = target;
}

}
