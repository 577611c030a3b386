/*
 * Fits boxes, scaling and drags to the measured sizes of the screen or a parent. The safe area and
 * the canvas match are applied at creation and the drag threshold at activation.
 * DisableRatioFitter keeps reacting to resizes, and compares with the mode and ratio it noted at
 * creation.
 */
#include "ui/fitting/fitters.h"

#include <algorithm>

#include "runtime/canvas/gestures.h"
#include "runtime/draw/output/screen.h"
#include "runtime/scene.h"

namespace Tavik {

using runtime::Canvas, runtime::Gestures;

void UISafeArea::applySafeArea() {
    auto* box = RectTransform::of(transform());
    if (!box || !object().getInParents<Canvas>()) return;
    Rect safe = Screen::safeArea();
    Vec2 screen = Screen::size();
    // Anchors are shares of the parent's box: on a screen 1000 wide, a safe area that begins at 50
    // gives 0.05.
    auto share = [&](Vec2 point) { return Vec2{point.x / screen.x, point.y / screen.y}; };
    box->setAnchors(share(safe.min()), share(safe.max()));
}

void ChangeCanvasMatch::updateMatch() {
    constexpr float NARROW = 0.5f, WIDE = 0.8f;
    // Width over height of 0.5 or less gives 0, 0.65 gives 0.5, and 0.8 or more gives 1.
    static const float match =
        std::clamp((Screen::size().x / Screen::size().y - NARROW) / (WIDE - NARROW), 0.0f, 1.0f);
    object().get<runtime::CanvasScaler>()->match = match;
}

// ---- drags

void DragThresholdFitter::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("myCanvas", myCanvas);
}

void DragThresholdFitter::onCreated() {
    if (!Gestures::isMobile) return runtime::destroy(*this);
    if (!myCanvas) myCanvas = object().get<Canvas>();
}

void DragThresholdFitter::onActivated() {
    constexpr float UNITS = 5;
    // At 1.5 pixels per unit, five units are 7.5 pixels; rounded up to 8, that is about 5.33
    // units.
    Gestures::dragThreshold = std::ceil(Canvas::pixelsPerUnit() * UNITS) / Canvas::pixelsPerUnit();
}

// ---- shapes

void DisableRatioFitter::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("type", type);
}

void DisableRatioFitter::onCreated() {
    _fitter = object().get<runtime::AspectRatioFitter>();
    _mode = _fitter->mode;
    _ratio = _fitter->ratio;
}

void DisableRatioFitter::onRectResized() {
    auto* box = RectTransform::of(transform());
    auto* parent = object().parent() ? RectTransform::of(object().parent()->transform()) : nullptr;
    if (!box || !parent || !_fitter) return;

    if (parent->size().x < box->size().x) {
        // A mode other than the noted one was set elsewhere and is left alone.
        if (_isSwitchedOff || _fitter->mode != _mode) return;
        _fitter->mode = runtime::AspectMode::None;
        box->setSizeDelta({0, box->sizeDelta().y});
        _isSwitchedOff = true;
    } else if (_isSwitchedOff && _ratio < box->size().x / box->size().y) {
        // With a noted ratio of 1.5, a box of 400 by 200 brings the fitter back, while one of 200
        // by 200 leaves it off.
        _fitter->mode = _mode;
        _fitter->ratio = _ratio;
        _isSwitchedOff = false;
    }
}

}
