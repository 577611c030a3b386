/*
 * Starts either of two motion requests on the object's figure and keeps the handles, so that
 * edited requests can be pushed into motions already under way. The figure is looked up on
 * creation, which has to come before playing or clearing.
 */
#include "run/designtools/blendanimationtester.h"

#include "runtime/sceneobject.h"

namespace Tavik {

void SkeletonBlendAnimationTester::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("anim_A", anim_A)("anim_B", anim_B);
}

void SkeletonBlendAnimationTester::onCreated() {
    skeletonAnimation = object().get<runtime::FigureRenderer>();
}

Ptr<Playing> SkeletonBlendAnimationTester::playAnimation(const SkeletonAnimationRequest& request) {
    return SkeletonAnimationExtension::setAnimation(skeletonAnimation->actor, request);
}

void SkeletonBlendAnimationTester::clearAnimations() {
    skeletonAnimation->actor.stopAll();
    trackA = trackB = nullptr;
}

void SkeletonBlendAnimationTester::onValidate() {
    updateTrack(trackA, anim_A);
    updateTrack(trackB, anim_B);
}

void SkeletonBlendAnimationTester::updateTrack(const Ptr<Playing>& track,
                                               const SkeletonAnimationRequest& request) {
    // Null until the motion has been played, and again after clearing; an edit then simply waits
    // for the next play.
    if (!track) return;
    SkeletonAnimationExtension::setMixing(*track, request);
    track->loops = request.loop;
}

}
