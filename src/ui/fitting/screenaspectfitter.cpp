/*
 * Fits a box to the safe area in two steps: a size and centre in pixels, then their conversion to
 * canvas units. Creation, a new parent or a resolution change asks for a fit, which an inactive
 * fitter owes until it is activated. Active fitters that allow the frame stand in a shared list,
 * beside the frame's show count.
 */
#include "ui/fitting/screenaspectfitter.h"

#include "runtime/canvas/box.h"
#include "runtime/draw/output/screen.h"
#include "ui/fitting/resolution.h"
#include "ui/panel/panel.h"

namespace Tavik {

void ScreenAspectFitter::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("minRatio", minRatio)("maxRatio", maxRatio)("allowSafeFrame", allowSafeFrame);
    f("isControlHeight", isControlHeight)("safeBottomHeight", safeBottomHeight);
}

void ScreenAspectFitter::initialize() {
    _resolutionChanges = {};
    _canvasScaler = object().getInParents<runtime::CanvasScaler>(true);
    if (!_canvasScaler) return;
    object().useRect().setAnchors({0, 0}, {1, 1});
    _resolutionChanges =
        ZephResolutionManager::instance().onResolutionChange().register_(live(this, [this] { fitOrOwe(); }));
    fitOrOwe();
}

void ScreenAspectFitter::fitOrOwe() {
    _dirty = true;
    if (isActive()) fitScreen();
}

void ScreenAspectFitter::fitScreen() {
    constexpr float TOLERANCE = 0.001f;
    _dirty = false;
    if (!_canvasScaler) return;

    Vec2 screen = Screen::size();
    Rect safe = Screen::safeArea();
    Vec2 size = safe.size(), center = safe.center();
    float ratio = safe.width / safe.height;
    bool isTooNarrow = ratio < minRatio - TOLERANCE;
    if (isTooNarrow && isControlHeight) {
        size.y = safe.width / minRatio;
    } else if (isTooNarrow) {
        // The top edge stays and the bottom moves: with safe.y 100 and safeBottomHeight 20, the
        // height gains 80 and the centre sinks by 40.
        float gained = safe.y - safeBottomHeight;
        size.y += gained;
        center.y -= gained / 2;
    } else if (ratio > maxRatio + TOLERANCE) {
        size.x = safe.height * maxRatio;
    }

    _canvasScaler->match = isTooNarrow ? 0.0f : 1.0f;
    Vec2 reference = _canvasScaler->referenceResolution;
    float scale = isTooNarrow ? screen.x / reference.x : screen.y / reference.y;
    // The anchors span the parent, so the size delta is a difference: a screen of 2000 by 1000
    // with a reference height of 2000 has scale 0.5, and a box 750 pixels wide gets (750 - 2000) /
    // 0.5 = -2500.
    rectTransform().setOffset((center - screen / 2) / scale);
    rectTransform().setSizeDelta((size - screen) / scale);
}

// ---- the safe frame

// For whom it is shown.
static auto& framed() {
    static auto& fitters = *new List<Ref<ScreenAspectFitter>>;
    return fitters;
}

void ScreenAspectFitter::showSafeFrame() {
    // The count moves even without a panel; a second fitter's call finds it at 1 and shows nothing
    // anew.
    if (_showCount++ < 1 && _safeFrame) _safeFrame->showPanel();
}

void ScreenAspectFitter::hideSafeFrame() {
    if (_showCount-- <= 1 && _safeFrame) _safeFrame->hidePanel();
}

Rect ScreenAspectFitter::freeScreen() {
    if (!_safeFrame || framed().empty()) return Rect::between({}, Screen::size());
    // The fitter activated last decides.
    Rect box = runtime::worldRect(framed().back()->rectTransform());
    float scale = runtime::Canvas::pixelsPerUnit();
    return Rect::between(box.min() * scale, box.max() * scale);
}

void ScreenAspectFitter::onActivated() {
    if (_dirty) fitScreen();
    if (!allowSafeFrame) return;
    framed().push_back(this);
    showSafeFrame();
}

void ScreenAspectFitter::onDeactivated() {
    // A fitter activated without allowSafeFrame is not in the list, so it does not lower a count
    // that it never raised.
    if (std::erase(framed(), Ref(this))) hideSafeFrame();
}

}
