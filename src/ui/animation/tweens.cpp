/*
 * Samples curves at the tween's time and writes the results to boxes, transforms and a particle
 * system's colours. Each fields method calls its parent class's first and then adds its own names,
 * so a subclass carries the whole chain. The destination tweens split the work: the base turns
 * time into a part of the way, and moveTo mixes start and goal by it.
 */
#include "ui/animation/tweens.h"

namespace Tavik::UI {

// ---- fading

void AlphaTweenBinder::fields(FieldList& f) {
    TweenBinder::fields(f);
    f("alphaCurve", alphaCurve);
}

void ParticleMaxAlphaTweenBinder::setAlpha(float alpha) {
    // back() needs at least one entry, so an empty list first gets a default colour.
    if (target->startColor.empty()) target->startColor.emplace_back();
    target->startColor.back().color.a = alpha;
}

// ---- moving boxes

void BoxTweenBinder::fields(FieldList& f) {
    TweenBinder::fields(f);
    f("myRectTransform", myRectTransform);
}

void AnchoredPositionTweenBinder::fields(FieldList& f) {
    BoxTweenBinder::fields(f);
    f("posCurveX", posCurveX)("posCurveY", posCurveY);
}

void AnchoredPositionTweenBinder::doTween(float time) {
    myRectTransform->setOffset({posCurveX.evaluate(time), posCurveY.evaluate(time)});
}

void DestinationTweenBinder::fields(FieldList& f) {
    BoxTweenBinder::fields(f);
    f("lerpCurve", lerpCurve)("setStartPosOnStartTween", setStartPosOnStartTween);
}

void DestinationTweenBinder::onStartTween() {
    // The start is captured before the base class acts, so nothing it does there can shift the
    // starting point.
    if (setStartPosOnStartTween) takeStart();
    TweenBinder::onStartTween();
}

void AnchoredDestPositionTweenBinder::fields(FieldList& f) {
    DestinationTweenBinder::fields(f);
    f("destination", destination)("startingPos", startingPos);
}

void AnchorMinMaxTweenBinder::fields(FieldList& f) {
    DestinationTweenBinder::fields(f);
    f("minDestination", minDestination)("maxDestination", maxDestination);
    f("minStartingPos", minStartingPos)("maxStartingPos", maxStartingPos);
}

void AnchorMinMaxTweenBinder::takeStart() {
    // Overwrites the given starting anchors; onStartTween skips this where setStartPosOnStartTween
    // is false, and they stay.
    minStartingPos = myRectTransform->anchorMin();
    maxStartingPos = myRectTransform->anchorMax();
}

void AnchorMinMaxTweenBinder::moveTo(float part) {
    myRectTransform->setAnchors(lerp(minStartingPos, minDestination, part),
                                lerp(maxStartingPos, maxDestination, part));
}

// ---- turning, growing, filling

void RotationTweenBinder::fields(FieldList& f) {
    TweenBinder::fields(f);
    f("rotationCurveX", rotationCurveX)("rotationCurveY", rotationCurveY)("rotationCurveZ", rotationCurveZ);
}

float RotationTweenBinder::getDuration() const {
    // Curves ending at 0.2, 0.5 and 0.3 give 0.5, so the shorter ones may be evaluated past their
    // last key.
    return std::max({rotationCurveX.lastTime(), rotationCurveY.lastTime(), rotationCurveZ.lastTime()});
}

void RotationTweenBinder::doTween(float time) {
    transform().setRotation(
        {rotationCurveX.evaluate(time), rotationCurveY.evaluate(time), rotationCurveZ.evaluate(time)});
}

void ScaleTweenBinder::fields(FieldList& f) {
    TweenBinder::fields(f);
    f("scaleCurveX", scaleCurveX)("scaleCurveY", scaleCurveY)("scaleCurveZ", scaleCurveZ);
}

float ScaleTweenBinder::getDuration() const {
    // An axis left at its default has its one key at time 0 and so never lengthens the tween.
    return std::max({scaleCurveX.lastTime(), scaleCurveY.lastTime(), scaleCurveZ.lastTime()});
}

void ScaleTweenBinder::doTween(float time) {
    transform().setLocalScale(
        {scaleCurveX.evaluate(time), scaleCurveY.evaluate(time), scaleCurveZ.evaluate(time)});
}

void UniformScaleTweenBinder::fields(FieldList& f) {
    TweenBinder::fields(f);
    f("scaleCurve", scaleCurve);
}

void ViewImageFillTweenBinder::fields(FieldList& f) {
    TweenBinder::fields(f);
    f("fillCurve", fillCurve)("myImage", myImage);
}

}
