#pragma once
// Small components that move one value of their object along a curve when code tells them to. They follow no
// property. A tween lasts until the last key of its curve, whose values count from 0 to 1.
#include "reactive/event.h"
#include "runtime/canvas/canvas.h"
#include "runtime/curve.h"
#include "runtime/names.h"

namespace Tavik::UI {

// It is enabled only while it runs.
class TweenBehaviour : public SceneComponent {
public:
    void fields(FieldList& f);
    Curve lerpCurve{{0, 0}, {0.25f, 1}};
    bool useUnscaledTime = true;
    VoEvent<> onTweenStartEvent, onTweenFinishEvent;

    void onStarted() override { setEnabled(_isRunning); }
    void onFrame() override;

    void startTween();     // from the beginning, also while it runs
    void resetTween();     // stops at the beginning, and tells nobody
    void completeTween();  // stops at the end, and tells
    void onResetTween() { doTween(0, false); }
    virtual float getDuration() const { return lerpCurve.lastTime(); }

protected:
    virtual void onStartTween() { onTweenStartEvent.fire(); }
    virtual void doTween(float time, bool isComplete) = 0;
    float partAt(float time) const;

private:
    float _timer = 0;
    bool _isRunning = false;
};

class AlphaTween : public TweenBehaviour {
public:
    void fields(FieldList& f);
    float startAlpha = 0, targetAlpha = 1;
    bool isReverse = false;  // from the target back to the start

    void start(float target, bool reverse);

protected:
    void doTween(float time, bool isComplete) override;
    virtual void changeAlpha(float alpha, bool isComplete) = 0;
};

// The group is switched off when the fading is complete.
class CanvasGroupAlphaTween : public AlphaTween {
public:
    void fields(FieldList& f);
    Ref<runtime::GroupAlpha> myCanvasGroup;  // none: that of its object
    void onCreated() override;

protected:
    void changeAlpha(float alpha, bool isComplete) override;

private:
    bool _isInUse = false;
};

class ColorAlphaTween : public AlphaTween {
public:
    void fields(FieldList& f);
    Ref<runtime::Graphic> myGraphic;  // none: that of its object

protected:
    void changeAlpha(float alpha, bool isComplete) override;
};

// Moves its target through the world. Before its first start it leaves it where it is.
class PositionTween : public TweenBehaviour {
public:
    void fields(FieldList& f);
    Ref<Transform> target;  // none: its own object
    Vec3 startPoint, destPoint;

    virtual void start(Vec3 position) = 0;
    Transform& moved() const { return target ? *target : transform(); }

protected:
    void doTween(float time, bool isComplete) override;
    Vec3 leftAt;  // where it has put the target last, in its parent
};

// From a point to where the target belongs.
class PositionFromTween : public PositionTween {
public:
    void fields(FieldList& f);
    bool useParentAsDest = false;
    bool lateInit = false;  // it starts in the late phase, when layouts have placed the target

    void start(Vec3 position) override;
    void setDestination();
    void onStarted() override;
    void onLateFrame() override;

private:
    std::optional<Vec3> _home;  // in its parent: counts for as long as nobody else has moved the target
    bool _isPending = false;
};

// From where the target is to a point.
class PositionToTween : public PositionTween {
public:
    void start(Vec3 position) override;
};

class ScaleTween : public TweenBehaviour {
public:
    void fields(FieldList& f);
    Vec3 startScale{1, 1, 1}, destScale{1, 1, 1};

    void start(Vec3 finalScale);

protected:
    void doTween(float time, bool isComplete) override;
};

}
