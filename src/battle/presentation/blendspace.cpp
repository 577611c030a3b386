/*
 * Plays a set of looping motions on neighbouring tracks and weights them by one parameter. A
 * unit's copy looks its motions up first, `enter` then starts them, and from there on
 * `setParameter` and `update` are called in turn.
 */
#include "battle/presentation/blendspace.h"

#include "battle/space/geometry.h"

namespace Tavik {

void BlendAnimationRequest1D::fields(FieldList& f) {
    SkeletonAnimationRequest::fields(f);
    f("blendPosition", blendPosition);
}

void SkeletonBlendSpace::fields(FieldList& f) { f("layerIndex", layerIndex)("animations", animations); }

void SkeletonBlendSpace::initialize(Actor* actor) {
    state = actor;
    // Drops the old handles, so `update` touches nothing until `enter` has filled them again.
    tracks.assign(animations.size(), nullptr);
    for (auto& animation : animations) animation.findAndCacheAnimation(state);
}

void SkeletonBlendSpace::enter() {
    if (!state) return;
    tracks.resize(animations.size());
    for (std::size_t i = 0; i < animations.size(); ++i) {
        RuntimeSkeletonAnimation& animation = animations[i];
        // Layer 1 with i = 2 gives track 6. A fifth motion would run into the next layer.
        animation.trackIndex = layerIndex * MAX_TRACKS_PER_LAYER + int(i);
        animation.loop = true;
        state->stop(animation.trackIndex);
        tracks[i] = SkeletonAnimationExtension::setAnimation(*state, animation);
    }
}

void SkeletonBlendSpace1D::setParameter(float targetValue, float dampTime, float deltaTime) {
    float step = VoMath::safeDivide(deltaTime, dampTime), rest = targetValue - parameter;
    // With dampTime 0.05 and frames of 0.016 the step is 0.32: 0, 0.32, 0.64, 0.96, then 1, since
    // the rest of 0.04 is less than a step.
    if (std::abs(rest) <= step)
        parameter = targetValue;
    else
        parameter += rest >= 0 ? step : -step;
}

void SkeletonBlendSpace1D::update() {
    for (std::size_t i = 0; i < tracks.size(); ++i)
        if (tracks[i])
            tracks[i]->weight = std::min(std::abs(parameter - animations[i].blendPosition + 1), 1.0f);
}

RunTimeSkeletonBlendSpace1D SkeletonAnimationExtension::createRuntimeBlendSpace(
    const SkeletonBlendSpace1D& space, Actor* state) {
    RunTimeSkeletonBlendSpace1D copy;
    copy.layerIndex = space.layerIndex;
    copy.animations = space.animations;
    copy.initialize(state ? state : space.state);
    return copy;
}

}
