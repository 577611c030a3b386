#pragma once
// The kinds of tweens, see tweenbinder.h. Each lasts as long as its longest curve.
#include "runtime/canvas/canvas.h"
#include "runtime/canvas/image.h"
#include "runtime/draw/spriterenderer.h"
#include "runtime/effects/particlesystem.h"
#include "ui/animation/tweenbinder.h"
#include "ui/text/zephtext.h"

namespace Tavik::UI {

// ---- fading

class AlphaTweenBinder : public TweenBinder {
public:
    Curve alphaCurve;
    void fields(FieldList& f);

protected:
    virtual void setAlpha(float alpha) = 0;
    float getDuration() const override { return alphaCurve.lastTime(); }
    void doTween(float time) override { setAlpha(alphaCurve.evaluate(time)); }
};

// Fades a component: its `target`, or else that of its own object.
template <class Faded> class AlphaTweenOf : public AlphaTweenBinder {
public:
    Ref<Faded> target;
    void fields(FieldList& f) {
        AlphaTweenBinder::fields(f);
        f("target", target);
    }
    void onCreated() override { takeOwn(target); }
};

class ViewAlphaTweenBinder : public AlphaTweenOf<runtime::Graphic> {
    void setAlpha(float alpha) override { target->color.a = alpha; }
};

class ViewCanvasGroupAlphaTweenBinder : public AlphaTweenOf<runtime::GroupAlpha> {
    void setAlpha(float alpha) override { target->alpha = alpha; }
};

class ViewTextAlphaTweenBinder : public AlphaTweenOf<IZephText> {
    void setAlpha(float alpha) override { target->setColor(target->color().withAlpha(alpha)); }
};

class SpriteRendererAlphaTweenBinder : public AlphaTweenOf<SpriteRenderer> {
    void setAlpha(float alpha) override { target->color.a = alpha; }
};

// The last of the colours with which particles are born.
class ParticleMaxAlphaTweenBinder : public AlphaTweenOf<ParticleSystem> {
    void setAlpha(float alpha) override;
};

// ---- moving boxes

class BoxTweenBinder : public TweenBinder {
public:
    Ref<RectTransform> myRectTransform;
    void fields(FieldList& f);
    void onCreated() override { takeOwn(myRectTransform); }
};

// The curves are the distances from its anchors.
class AnchoredPositionTweenBinder : public BoxTweenBinder {
public:
    Curve posCurveX, posCurveY;
    void fields(FieldList& f);

protected:
    float getDuration() const override { return std::max(posCurveX.lastTime(), posCurveY.lastTime()); }
    void doTween(float time) override;
};

// The curve is the part of the way, from 0 to 1.
class DestinationTweenBinder : public BoxTweenBinder {
public:
    Curve lerpCurve;
    bool setStartPosOnStartTween = true;  // it sets out from where it is; a reset then puts it at its goal
    void fields(FieldList& f);

protected:
    virtual void takeStart() = 0;
    virtual void moveTo(float part) = 0;

    float getDuration() const override { return lerpCurve.lastTime(); }
    void doTween(float time) override { moveTo(std::clamp(lerpCurve.evaluate(time), 0.0f, 1.0f)); }
    void onStartTween() override;
    void onResetTween() override { doTween(setStartPosOnStartTween ? getDuration() : 0); }
};

class AnchoredDestPositionTweenBinder : public DestinationTweenBinder {
public:
    Vec2 destination, startingPos;
    void fields(FieldList& f);

private:
    void takeStart() override { startingPos = myRectTransform->offset(); }
    void moveTo(float part) override { myRectTransform->setOffset(lerp(startingPos, destination, part)); }
};

class AnchorMinMaxTweenBinder : public DestinationTweenBinder {
public:
    Vec2 minDestination, maxDestination{1, 1}, minStartingPos, maxStartingPos{1, 1};
    void fields(FieldList& f);

private:
    void takeStart() override;
    void moveTo(float part) override;
};

// ---- turning, growing, filling

// In degrees, in the world.
class RotationTweenBinder : public TweenBinder {
public:
    Curve rotationCurveX, rotationCurveY, rotationCurveZ;
    void fields(FieldList& f);

protected:
    float getDuration() const override;
    void doTween(float time) override;
};

// An axis without a curve has the scale 1.
class ScaleTweenBinder : public TweenBinder {
public:
    Curve scaleCurveX{runtime::CurveKey{0, 1}}, scaleCurveY = scaleCurveX, scaleCurveZ = scaleCurveX;
    void fields(FieldList& f);

protected:
    float getDuration() const override;
    void doTween(float time) override;
};

class UniformScaleTweenBinder : public TweenBinder {
public:
    Curve scaleCurve;
    void fields(FieldList& f);

protected:
    float getDuration() const override { return scaleCurve.lastTime(); }
    void doTween(float time) override {
        transform().setLocalScale(Vec3{1, 1, 1} * scaleCurve.evaluate(time));
    }
};

// For children of a stack with `usesChildScale`, whose neighbours make room as it grows.
class LayoutScaleTweenBinder : public ScaleTweenBinder {};
class LayoutUniformScaleTweenBinder : public UniformScaleTweenBinder {};

class ViewImageFillTweenBinder : public TweenBinder {
public:
    Curve fillCurve;
    Ref<runtime::Image> myImage;
    void fields(FieldList& f);
    void onCreated() override { takeOwn(myImage); }

protected:
    float getDuration() const override { return fillCurve.lastTime(); }
    void doTween(float time) override { myImage->setFillAmount(fillCurve.evaluate(time)); }
};

}
