#pragma once
// A short movement of one value along a curve. "playTween" with its id starts it, "playTweenReset" puts it
// back, and "tweenEndCallback" is told the id at its end:
//
//   "UniformScaleTweenBinder": {"tweenId": "start", "scaleCurve": [[0, 0], [0.15, 1.1], [0.25, 1]]}
//
// The kinds stand in tweens.h.
#include "ui/view/binder.h"

namespace Tavik::UI {

class TweenBinder;

// Something that a file lets happen with a tween: "onTweenEnd": [{"hide": "@glow", "sound": "reward"}].
struct TweenAction {
    Ref<SceneObject> show, hide;
    Ref<TweenBinder> start;
    std::string sound;
    void fields(FieldList& f);
    void run() const;
};

class TweenBinder : public ViewBinder {
public:
    std::string tweenId;
    bool triggerFinishCallback = true, useUnscaledTime = true;
    std::vector<TweenAction> onTweenStart, onTweenEnd, onTweenReset;
    void fields(FieldList& f);
    float duration = 0;  // taken from its curves when the binder starts

    // Both do nothing for another id.
    void startTween(const std::string& id);  // from the begin, also while it runs
    void resetTween(const std::string& id);  // no end is told

    void onStarted() override;
    void monitorProperties() override;
    void onFrame() override;  // it is enabled only while it runs
    void onDeactivated() override { finishIfAwaited(); }

protected:
    virtual float getDuration() const = 0;
    virtual void doTween(float time) = 0;
    virtual void onStartTween();
    virtual void onResetTween() { doTween(0); }

private:
    void finishIfAwaited();
    void finish();
    float _timer = 0;
    bool _isRunning = false;
};

}
