/*
 * Moves an alpha, a position or a scale between two values along a curve. A start() sets the ends
 * and leads to startTween(), which draws the first value at once and enables the component;
 * onFrame() then draws and advances until completeTween() draws the end. Subclasses turn the time
 * into a value in doTween(). A destination must be known before startTween(), since drawing at
 * time 0 already moves the target.
 */
#include "ui/lists/appearing/tweens.h"

#include "runtime/time/time.h"

namespace Tavik::UI {

void TweenBehaviour::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("lerpCurve", lerpCurve)("useUnscaledTime", useUnscaledTime);
}

void TweenBehaviour::onFrame() {
    if (!_isRunning) return;
    // Checked before drawing: with a duration of 0.25 and frames of 0.1 it draws at 0, 0.1 and
    // 0.2, and the fourth call completes at exactly 0.25.
    if (_timer >= getDuration()) return completeTween();
    doTween(_timer, false);
    _timer += useUnscaledTime ? Time::unscaledDeltaTime() : Time::deltaTime();
}

void TweenBehaviour::startTween() {
    _timer = 0;
    _isRunning = true;
    doTween(0, false);
    setEnabled(true);
    onStartTween();
}

void TweenBehaviour::resetTween() {
    _timer = 0;
    _isRunning = false;
    setEnabled(false);
    doTween(0, false);
}

void TweenBehaviour::completeTween() {
    _timer = getDuration();
    doTween(_timer, true);
    _isRunning = false;
    setEnabled(false);
    // Comes last, so that a listener can start the tween again without the lines above undoing it.
    onTweenFinishEvent.fire();
}

float TweenBehaviour::partAt(float time) const { return std::clamp(lerpCurve.evaluate(time), 0.0f, 1.0f); }

// ---- alpha

void AlphaTween::fields(FieldList& f) {
    TweenBehaviour::fields(f);
    f("startAlpha", startAlpha)("targetAlpha", targetAlpha)("isReverse", isReverse);
}

void AlphaTween::start(float target, bool reverse) {
    targetAlpha = target;
    isReverse = reverse;
    startTween();
}

void AlphaTween::doTween(float time, bool isComplete) {
    // Backwards the curve is read from its end: with a duration of 0.25, time 0 takes the part at
    // 0.25 and time 0.25 the part at 0.
    float part = partAt(isReverse ? getDuration() - time : time);
    changeAlpha(startAlpha + (targetAlpha - startAlpha) * part, isComplete);
}

void CanvasGroupAlphaTween::fields(FieldList& f) {
    AlphaTween::fields(f);
    f("myCanvasGroup", myCanvasGroup);
}

// A list may have begun with it before its object is first active.
void CanvasGroupAlphaTween::onCreated() {
    if (!myCanvasGroup) myCanvasGroup = object().get<runtime::GroupAlpha>();
    if (!_isInUse) myCanvasGroup->setEnabled(false);
}

void CanvasGroupAlphaTween::changeAlpha(float alpha, bool isComplete) {
    // Keeps a later onCreated() from switching the group off in the middle of a fade.
    _isInUse = true;
    auto& group = *(myCanvasGroup ? myCanvasGroup : object().get<runtime::GroupAlpha>());
    group.setEnabled(!isComplete);
    group.alpha = alpha;
}

void ColorAlphaTween::fields(FieldList& f) {
    AlphaTween::fields(f);
    f("myGraphic", myGraphic);
}

void ColorAlphaTween::changeAlpha(float alpha, bool) {
    (myGraphic ? myGraphic : object().get<runtime::Graphic>())->color.a = alpha;
}

// ---- position

void PositionTween::fields(FieldList& f) {
    TweenBehaviour::fields(f);
    f("target", target)("startPoint", startPoint)("destPoint", destPoint);
}

void PositionTween::doTween(float time, bool) {
    if (startPoint == destPoint) return;
    moved().setPosition(startPoint + (destPoint - startPoint) * partAt(time));
    leftAt = moved().localPosition();
}

void PositionFromTween::fields(FieldList& f) {
    PositionTween::fields(f);
    f("useParentAsDest", useParentAsDest)("lateInit", lateInit);
}

void PositionFromTween::start(Vec3 position) {
    startPoint = position;
    _isPending = lateInit;
    if (lateInit) return setEnabled(true);
    setDestination();
    startTween();
}

void PositionFromTween::setDestination() {
    Transform& flying = moved();
    // A target still standing where the last flight left it goes home first, or a point on the way
    // would become its home. Stopped at x 40 on the way to 100, it returns to 100; if a layout has
    // since put it at 70, 70 is the new home.
    if (_home && flying.localPosition() == leftAt) flying.setLocalPosition(*_home);
    _home = flying.localPosition();
    SceneObject* parent = flying.object().parent();
    destPoint = useParentAsDest && parent ? parent->transform().position() : flying.position();
}

void PositionFromTween::onStarted() {
    // While the late start is pending the tween does not run yet, and the base would disable it.
    if (!_isPending) PositionTween::onStarted();
}

void PositionFromTween::onLateFrame() {
    if (!std::exchange(_isPending, false)) return;
    // The parent is arranged before setDestination() reads where the target stands.
    if (object().parent()) runtime::Canvas::arrangeNow(*object().parent());
    setDestination();
    startTween();
}

void PositionToTween::start(Vec3 position) {
    startPoint = moved().position();
    destPoint = position;
    startTween();
}

// ---- scale

void ScaleTween::fields(FieldList& f) {
    TweenBehaviour::fields(f);
    f("startScale", startScale)("destScale", destScale);
}

void ScaleTween::start(Vec3 finalScale) {
    startScale = transform().localScale();
    destScale = finalScale;
    startTween();
}

void ScaleTween::doTween(float time, bool) {
    transform().setLocalScale(startScale + (destScale - startScale) * partAt(time));
}

}
