/*
 * Turns animation requests into calls to an actor's play. A request can be made into a runtime
 * copy that looks its motion up once; playing that copy then spares the search by name.
 */
#include "battle/presentation/animationrequest.h"

namespace Tavik {

void SkeletonAnimationRequest::fields(FieldList& f) {
    f("animationName", animationName)("trackIndex", trackIndex)("loop", loop);
    f("mixTime", mixTime)("weight", weight)("timeScale", timeScale)("blendMode", blendMode);
}

// Without an actor the cache is left alone. A blank name keeps the motion cached before, while an
// unknown one empties the cache.
const Motion* RuntimeSkeletonAnimation::findAndCacheAnimation(const Actor* animState) {
    if (!animState) return nullptr;
    bool isBlank = animationName.find_first_not_of(" \t\r\n") == std::string::npos;
    if (!isBlank) cachedAnimation = animState->figure ? animState->figure->find(animationName) : nullptr;
    return cachedAnimation;
}

namespace SkeletonAnimationExtension {

RuntimeSkeletonAnimation createRuntimeAnimation(const SkeletonAnimationRequest& req, const Actor* animState) {
    RuntimeSkeletonAnimation copy{req};
    copy.findAndCacheAnimation(animState);
    return copy;
}

Ptr<Playing> _setAnimation(Actor& state, const SkeletonAnimationRequest& req) {
    return state.play(req.trackIndex, req.animationName, req.loop);
}

Ptr<Playing> _setAnimation(Actor& state, const RuntimeSkeletonAnimation& req) {
    // Nothing was found or looked up yet, so the actor gets the name instead.
    if (!req.cachedAnimation) return state.play(req.trackIndex, req.animationName, req.loop);
    return state.play(req.trackIndex, *req.cachedAnimation, req.loop);
}

}

}
