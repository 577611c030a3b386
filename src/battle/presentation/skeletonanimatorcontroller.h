#pragma once
// For a figure that is moved by the states of an Animator, not by requests. Without one it does nothing.
#include "runtime/animation/animator.h"
#include "runtime/figures/figurerenderer.h"
#include "runtime/names.h"
#include "runtime/time/time.h"

namespace Tavik {

class UnitSkeletonAnimatorController : public SceneComponent {
public:
    using Parameter = runtime::Animator::Parameter;  // by its name or its id

    Ref<runtime::Animator> anim;
    Ref<runtime::FigureRenderer> skAnim;
    void fields(FieldList& f) {
        SceneComponent::fields(f);
        f("anim", anim)("skAnim", skAnim);
    }

    virtual float deltaTime() const { return Time::deltaTime(); }

    void setFloat(Parameter parameter, float value) {
        if (anim) anim->setFloat(parameter, value);
    }
    void setFloat(Parameter parameter, float value, float dampTime, float deltaTime) {
        if (anim) anim->setFloat(parameter, value, dampTime, deltaTime);
    }
    void setBool(Parameter parameter, bool value) {
        if (anim) anim->setBool(parameter, value);
    }
    void setTrigger(Parameter parameter) {
        if (anim) anim->setTrigger(parameter);
    }
    void pauseAnim() {
        if (anim) anim->setEnabled(false);
    }
    void resumeAnim() {
        if (anim) anim->setEnabled(true);
    }
    void setSkeletonScaleX(float scaleX) {
        if (skAnim) skAnim->actor.looksRight = scaleX < 0;
    }
};

}
