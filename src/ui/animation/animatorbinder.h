#pragma once
// Steers an Animator by "animatorState", "animatorParam", "animatorSpeed" and "animatorTrigger", and calls
// "animationEndCallback" when it has left the state that was asked for.
#include <variant>

#include "runtime/animation/animator.h"
#include "ui/view/binder.h"

namespace Tavik {

using AnimatorValue = std::variant<std::monostate, float, int, bool>;
using AnimatorParam = std::pair<std::string, AnimatorValue>;

class ViewAnimatorBinder : public ViewBinder {
public:
    Ref<runtime::Animator> myAnimator;
    bool canChangeState = true, canChangeParameter = false, canChangeSpeed = false, canSetTrigger = false;
    bool callbackOnFinish = false;
    std::optional<float> crossFade;  // the part of its length in which a state takes over
    void fields(FieldList& f);

    // What is asked for while the object is inactive is done when it is switched on.
    void changeState(const std::string& state);
    void changeParameter(const AnimatorParam& parameter);
    void setTrigger(const std::string& name);  // no end is told for where it leads

    void onCreated() override;
    void monitorProperties() override;
    void onActivated() override;
    void onFrame() override;
    void onDeactivated() override { reportIfUnseen(); }

private:
    void playWhatWaits();
    void reportIfUnseen();
    void reportEnd();

    std::string _managedState;  // whose end is still to be told
    std::string _waitingState, _lastState;
};

}
