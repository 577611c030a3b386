/*
 * Runs clips one at a time for the logic and reports their ends. playAnimation notes the setting
 * in _running and enables the binder, run starts the clip, and onFrame waits for the player to
 * stop and calls finish, which poses the last frame and reports. cutShort and undo end a clip
 * before its time. When a clip is started or the object is switched off, finish is also handed to
 * finishIfUnseen as the way to end early.
 */
#include "ui/animation/animationbinder.h"

#include "ui/animation/unseen.h"

namespace Tavik {

void ViewAnimationBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("myAnimation", myAnimation)("settings", settings)("mixTime", mixTime);
    f("canPlayAnimation", canPlayAnimation)("canStopAnimation", canStopAnimation);
    f("canSkipAnimation", canSkipAnimation)("clearAnimationOnEnd", clearAnimationOnEnd);
    f("allowAnimationEndCallback", allowAnimationEndCallback);
}

void ViewAnimationBinder::onCreated() {
    preparePlayer(myAnimation, object(), settings);
    // Without clips and without a callback there is nothing to watch or to tell, so no frames are
    // needed.
    if (settings.size() == 0 && !allowAnimationEndCallback) setEnabled(false);
}

void ViewAnimationBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    if (canPlayAnimation) monitor("animationPlay", &ViewAnimationBinder::playAnimation);
    if (canStopAnimation) monitor("animationStop", &ViewAnimationBinder::stopAnimation);
    if (canSkipAnimation) monitor("animationSkip", &ViewAnimationBinder::skipAnimation);
}

void ViewAnimationBinder::playAnimation(const std::string& key) {
    auto setting = AnimationSetting::tryGet(settings, key);
    if (!setting) {
        if (key == "showPanel") undo("hidePanel");  // else the popup would be open, and gone
        if (settings.contains(key) || key == "showPanel" || key == "hidePanel") reportEnd(key);
        return;
    }
    if (_activeKey == key) return;
    _activeKey = key;
    // A clip that is still running is overwritten here, and its end is not reported any more.
    _running = setting;
    setEnabled(true);
    run();
}

void ViewAnimationBinder::run() {
    if (!_running) return;
    // One request can come through here twice, from playAnimation and from onActivated, so a clip
    // that already plays is not faded in again.
    if (!myAnimation->isPlaying(_running->clip)) myAnimation->crossFade(_running->clip, mixTime);
    finishIfUnseen(*this, [this] { finish(); });
}

void ViewAnimationBinder::onActivated() { run(); }  // what was asked for just before the object was shown

void ViewAnimationBinder::onFrame() {
    if (myAnimation->isPlaying()) return;
    finish();
    if (!_running) setEnabled(false);  // else the answer to the end has started the next one
}

void ViewAnimationBinder::onDeactivated() {
    if (clearAnimationOnEnd) _activeKey.clear();
    // As long as finish is not called, _running stays set, and onActivated takes the clip up
    // again.
    if (_running) finishIfUnseen(*this, [this] { finish(); });
}

void ViewAnimationBinder::finish() {
    // Emptied before the report, since the answer may start the next clip in _running. A second
    // call finds nothing and reports nothing.
    auto ended = std::exchange(_running, std::nullopt);
    if (!ended) return;
    ended->poseAtEnd(*myAnimation);
    if (clearAnimationOnEnd) _activeKey.clear();
    reportEnd(ended->key);
}

void ViewAnimationBinder::cutShort(const std::string& key, bool posesEnd) {
    auto setting = AnimationSetting::tryGet(settings, key);
    if (!setting || !myAnimation->isPlaying(setting->clip)) return;
    myAnimation->stop();
    if (posesEnd) setting->poseAtEnd(*myAnimation);
    // Cleared before the report, as in finish, so that the answer may ask for the same key again.
    _activeKey.clear();
    _running.reset();
    reportEnd(key);
}

// Back to the pose before that clip, whose end is then never told.
void ViewAnimationBinder::undo(const std::string& key) {
    auto setting = AnimationSetting::tryGet(settings, key);
    if (!setting) return;
    myAnimation->stop();
    setting->clip->sample(myAnimation->object(), 0);
    _activeKey.clear();
    _running.reset();
}

void ViewAnimationBinder::reportEnd(const std::string& key) {
    if (allowAnimationEndCallback) call("animationEndCallback", key);
}

}
