/*
 * Puts a clip in front of a change of state. doChangeState starts the clip and leaves the children
 * as they are; onFrame waits until the player stands still, sets the last pose, and only then lets
 * the base class switch. A state without a clip switches at once.
 */
#include "ui/animation/animatedstates.h"

namespace Tavik {

void ViewAnimatedStatefulBinder::fields(FieldList& f) {
    ViewStatefulBinder::fields(f);
    f("myAnimation", myAnimation)("settings", settings)("mixTime", mixTime);
}

void ViewAnimatedStatefulBinder::onCreated() {
    ViewStatefulBinder::onCreated();
    preparePlayer(myAnimation, object(), settings);
}

void ViewAnimatedStatefulBinder::doChangeState(const std::string& state) {
    stateDict();  // prepares the player too
    if (auto setting = AnimationSetting::tryGet(settings, state)) {
        if (myAnimation->isPlaying(setting->clip)) return;
        _activeSetting = setting;
        return myAnimation->crossFade(setting->clip, mixTime);
    }
    // The clip of an overtaken state is brought to its last pose, so that no half-way values stay
    // behind; its own state is never shown.
    if (auto overtaken = std::exchange(_activeSetting, std::nullopt)) {
        myAnimation->stop();
        overtaken->poseAtEnd(*myAnimation);
    }
    ViewStatefulBinder::doChangeState(state);
}

void ViewAnimatedStatefulBinder::onFrame() {
    if (!_activeSetting || myAnimation->isPlaying()) return;
    auto ended = std::exchange(_activeSetting, std::nullopt);
    ended->poseAtEnd(*myAnimation);
    ViewStatefulBinder::doChangeState(ended->key);
}

}
