#pragma once
// Up to four looping motions that lie over each other and are weighted by one number: with "stand" at 0 and
// "walk" at 1, the walk fades in as the number rises.
#include "battle/presentation/animationrequest.h"

namespace Tavik {

struct BlendAnimationRequest1D : RuntimeSkeletonAnimation {
    float blendPosition = 0;
    void fields(FieldList& f);
};

struct SkeletonBlendSpace {
    static constexpr int MAX_TRACKS_PER_LAYER = 4;

    int layerIndex = 0;  // layer 1 has the tracks 4 to 7
    Actor* state = nullptr;
    std::vector<BlendAnimationRequest1D> animations;
    std::vector<Ptr<Playing>> tracks;  // one for each animation, from `enter` on
    void fields(FieldList& f);

    void initialize(Actor* actor);
    // Starts all its motions. Nothing without an actor.
    void enter();
};

struct SkeletonBlendSpace1D : SkeletonBlendSpace {
    float parameter = 0;
    // Moves the parameter by 1 in each `dampTime`, and lands on the target. Without such a time it stays.
    void setParameter(float targetValue, float dampTime, float deltaTime);
    // Weights the tracks by it.
    void update();
};

// The copy of one unit. Heroes differ in their figures, so none of them may share what it has looked up.
using RunTimeSkeletonBlendSpace1D = SkeletonBlendSpace1D;

namespace SkeletonAnimationExtension {

// On the space's own actor where none is given.
RunTimeSkeletonBlendSpace1D createRuntimeBlendSpace(const SkeletonBlendSpace1D& space, Actor* state);

}

}
