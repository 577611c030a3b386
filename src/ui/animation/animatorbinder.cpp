/*
 * Passes the wishes of the logic to an Animator and finds out when a state has been left.
 * changeState keeps the name twice: in _waitingState until it is played, and in _managedState
 * until its end is told. onFrame compares the current state with the one of the frame before, and
 * reportEnd closes the matter.
 */
#include "ui/animation/animatorbinder.h"

#include "ui/animation/unseen.h"

namespace Tavik {

void ViewAnimatorBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("myAnimator", myAnimator)("callbackOnFinish", callbackOnFinish)("crossFade", crossFade);
    f("canChangeState", canChangeState)("canChangeParameter", canChangeParameter);
    f("canChangeSpeed", canChangeSpeed)("canSetTrigger", canSetTrigger);
}

void ViewAnimatorBinder::onCreated() {
    takeOwn(myAnimator);
    if (!myAnimator) myAnimator = object().add<runtime::Animator>();  // in which every state ends at once
}

void ViewAnimatorBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    if (canChangeState) monitor("animatorState", &ViewAnimatorBinder::changeState);
    if (canChangeParameter) monitor("animatorParam", &ViewAnimatorBinder::changeParameter);
    if (canChangeSpeed) monitor<float>("animatorSpeed", [this](float speed) { myAnimator->speed = speed; });
    if (canSetTrigger) monitor("animatorTrigger", &ViewAnimatorBinder::setTrigger);
}

void ViewAnimatorBinder::changeState(const std::string& state) {
    _managedState = _waitingState = state;
    // Forgets what the last frame saw, so that asking anew for the same state does not count as
    // having been in it already.
    _lastState.clear();
    if (isActive()) playWhatWaits();
    reportIfUnseen();
}

// The animator keeps its parameters while it is inactive, so none has to wait here.
void ViewAnimatorBinder::changeParameter(const AnimatorParam& parameter) {
    auto& [name, value] = parameter;
    // At most one of the three fits. An empty value fits none and changes nothing.
    if (auto* number = std::get_if<float>(&value)) myAnimator->setFloat(name, *number);
    if (auto* whole = std::get_if<int>(&value)) myAnimator->setInteger(name, *whole);
    if (auto* isOn = std::get_if<bool>(&value)) myAnimator->setBool(name, *isOn);
}

void ViewAnimatorBinder::setTrigger(const std::string& name) {
    _managedState.clear();
    myAnimator->setTrigger(name);
}

void ViewAnimatorBinder::onActivated() {
    if (_waitingState.empty() && callbackOnFinish) _waitingState = _managedState;  // it was interrupted
    playWhatWaits();
}

void ViewAnimatorBinder::playWhatWaits() {
    auto state = std::exchange(_waitingState, {});
    if (state.empty()) return;
    if (crossFade)
        myAnimator->crossFade(state, *crossFade);
    else
        myAnimator->play(state);
}

void ViewAnimatorBinder::onFrame() {
    if (!callbackOnFinish || _managedState.empty()) return;
    // The end counts only after the state was seen. Asked for "open", with frames that show
    // "idle", "open", "idle", the first frame reports nothing, and the third does.
    bool wasThere = _lastState == _managedState;
    _lastState = myAnimator->currentState();
    if (wasThere && _lastState != _managedState) reportEnd();
}

void ViewAnimatorBinder::reportIfUnseen() {
    if (!callbackOnFinish || _managedState.empty()) return;
    finishIfUnseen(*this, [this] {
        // Where nobody listens _managedState is kept, so that onActivated can play the state
        // again.
        if (!_managedState.empty() && command<>("animationEndCallback")) reportEnd();
    });
}

void ViewAnimatorBinder::reportEnd() {
    // Cleared before the call, since the answer may ask for the next state, which would otherwise
    // be wiped out.
    _managedState.clear();
    call("animationEndCallback");
}

}
