/*
 * Finds the figure below an object and gives the derived controllers a way to play, reset and turn
 * it. All of it goes through `animationState`, so calls without a figure do nothing.
 */
#include "battle/presentation/skeletonanimationcontroller.h"

namespace Tavik {

void SkeletonAnimationControllerBase::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("skAnim", skAnim);
}

void SkeletonAnimationControllerBase::initialize() {
    if (!skAnim) skAnim = object().getInChildren<runtime::FigureRenderer>(true);
    // Must be set before `skeleton` is asked, which answers null until then.
    _isSetUp = true;
    if (Actor* actor = skeleton()) onInitSkeleton(*actor);
}

Ptr<Playing> SkeletonAnimationControllerBase::playAnimation(int track, const Motion& anim, bool loop) {
    return playAnimation(track, anim.name, loop);
}

Ptr<Playing> SkeletonAnimationControllerBase::playAnimation(int track, std::string_view animName, bool loop) {
    Actor* state = animationState();
    return state ? state->play(track, animName, loop) : nullptr;
}

void SkeletonAnimationControllerBase::resetAnimations() {
    Actor* state = animationState();
    if (!state) return;
    state->stopAll();
    // A step of no time puts the emptied tracks into effect now.
    state->step(0);
}

void SkeletonAnimationControllerBase::setSkeletonScaleX(int value) {
    if (Actor* actor = skeleton()) actor->looksRight = value < 0;
}

void SkeletonAnimationControllerBase::updateUnitSkeletonDirection(Vec2 facing) {
    // An x of 0.05 changes nothing; 0.5 gives -1, which looks right.
    if (std::abs(facing.x) > 0.1f) setSkeletonScaleX(facing.x > 0 ? -1 : 1);
}

}
