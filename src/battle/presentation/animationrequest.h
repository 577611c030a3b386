#pragma once
// A motion of a figure as a file asks for it, and the ways to play that:
//
//   "walkAnimation": {"animationName": "walk", "loop": true}
//
//   SkeletonAnimationExtension::setAnimation(actor, record.walkAnimation);
#include "runtime/figures/actor.h"
#include "runtime/names.h"

namespace Tavik {

struct SkeletonAnimationRequest {
    std::string animationName = {};
    int trackIndex = 0;
    bool loop = false;
    float mixTime = 0.2f, weight = 1, timeScale = 1;
    MixBlend blendMode = MixBlend::Replace;
    void fields(FieldList& f);
};

// The copy of one unit, which has looked the motion up in its own figure.
struct RuntimeSkeletonAnimation : SkeletonAnimationRequest {
    const Motion* cachedAnimation = nullptr;
    bool isValid() const { return cachedAnimation; }
    float duration() const { return cachedAnimation ? cachedAnimation->seconds : 0; }
    // None without an actor. A blank name leaves what is cached.
    const Motion* findAndCacheAnimation(const Actor* animState);
};

// All that play answer with nothing when the figure lacks the motion.
namespace SkeletonAnimationExtension {

constexpr int ONE_SHOT_TRACK = 9;

RuntimeSkeletonAnimation createRuntimeAnimation(const SkeletonAnimationRequest& req, const Actor* animState);

// On the request's track; of all else it minds only whether it loops.
Ptr<Playing> _setAnimation(Actor& state, const SkeletonAnimationRequest& req);
Ptr<Playing> _setAnimation(Actor& state, const RuntimeSkeletonAnimation& req);

inline void setMixing(Playing& playing, const SkeletonAnimationRequest& req) {
    playing.mixTime = req.mixTime;
    playing.blend = req.blendMode;
    playing.weight = req.weight;
    playing.speed = req.timeScale;
}

template <class T> Ptr<Playing> setAnimation(Actor& state, const T& req, Callback<> onComplete = {}) {
    auto playing = _setAnimation(state, req);
    if (!playing) return {};
    setMixing(*playing, req);
    if (onComplete) playing->onDone.push_back(std::move(onComplete));
    return playing;
}

// Once, over all other tracks, which show again afterwards. The request is changed to say so.
template <class T> Ptr<Playing> setOneShotAnimation(Actor& state, T& req, Callback<> onComplete = {}) {
    req.loop = false;
    req.trackIndex = ONE_SHOT_TRACK;
    auto playing = setAnimation(state, req, std::move(onComplete));
    if (playing) playing->leavesWhenDone = true;
    return playing;
}

template <class T> Ptr<Playing> playOnce(T& req, Actor* state, Callback<> onComplete = {}) {
    return state ? setOneShotAnimation(*state, req, std::move(onComplete)) : nullptr;
}

}

}
