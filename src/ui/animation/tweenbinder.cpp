/*
 * Drives a timer from zero to the duration and leaves the drawing of each moment to doTween of the
 * derived class. startTween rewinds and enables the binder, onFrame draws and advances, and finish
 * draws the end, tells the logic and runs the end actions. Actions may start further tweens, so
 * one can set off the next.
 */
#include "ui/animation/tweenbinder.h"

#include "platform/audio/audio.h"
#include "runtime/time/time.h"
#include "ui/animation/unseen.h"

namespace Tavik::UI {

void TweenAction::fields(FieldList& f) { f("show", show)("hide", hide)("start", start)("sound", sound); }

void TweenAction::run() const {
    // Showing comes before starting, so that a tween on the shown object finds it active.
    if (show) show->setActive(true);
    if (hide) hide->setActive(false);
    if (start) start->startTween(start->tweenId);
    if (!sound.empty()) ViewAudio::playOneShot(sound);
}

static void runAll(const std::vector<TweenAction>& actions) {
    for (auto& action : actions) action.run();
}

void TweenBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("tweenId", tweenId)("triggerFinishCallback", triggerFinishCallback)("useUnscaledTime", useUnscaledTime);
    f("onTweenStart", onTweenStart)("onTweenEnd", onTweenEnd)("onTweenReset", onTweenReset);
}

void TweenBinder::onStarted() {
    if (!_isRunning) setEnabled(false);  // an action may have started it in the frame in which it showed it
    ViewBinder::onStarted();
    duration = getDuration();
}

void TweenBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    monitor("playTween", &TweenBinder::startTween);
    monitor("playTweenReset", &TweenBinder::resetTween);
}

void TweenBinder::startTween(const std::string& id) {
    if (id != tweenId) return;
    _timer = 0;
    _isRunning = true;
    setEnabled(true);
    onStartTween();
    finishIfAwaited();
}

void TweenBinder::onStartTween() {
    // The first pose is set before the actions run, so that whatever they show already stands at
    // its beginning.
    doTween(0);
    runAll(onTweenStart);
}

void TweenBinder::resetTween(const std::string& id) {
    if (id != tweenId) return;
    _timer = 0;
    _isRunning = false;
    setEnabled(false);
    onResetTween();
    runAll(onTweenReset);
}

void TweenBinder::onFrame() {
    // Asked before drawing: with a duration of 0.25 and frames of 0.1, the times 0, 0.1 and 0.2
    // are drawn here, and at 0.3 finish takes over.
    if (_timer >= duration) return finish();
    doTween(_timer);
    _timer += useUnscaledTime ? Time::unscaledDeltaTime() : Time::deltaTime();
}

// One for which nobody waits goes on when its object is shown again.
void TweenBinder::finishIfAwaited() {
    if (!enabled() || !triggerFinishCallback) return;
    finishIfUnseen(*this, [this] {
        if (enabled() && command<std::string>("tweenEndCallback")) finish();
    });
}

void TweenBinder::finish() {
    // A tween that is ended early, say at 0.1 of 0.25, is still drawn at 0.25.
    doTween(std::max(_timer, duration));
    _isRunning = false;
    // Switched off before the callback and the actions, because either may start this tween again
    // and would otherwise have it stopped at once.
    setEnabled(false);
    if (triggerFinishCallback) call("tweenEndCallback", tweenId);
    runAll(onTweenEnd);
}

}
