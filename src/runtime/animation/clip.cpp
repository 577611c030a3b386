/*
 * Measures clips, poses objects by them, and makes single clips available out of a motions file.
 */
#include "runtime/animation/clip.h"

#include "runtime/animation/track.h"
#include "runtime/assets/assets.h"

namespace runtime {

float AnimationClip::length() const {
    float longest = 0;
    for (auto [target, curve] : tracks) longest = std::max(longest, curve.lastTime());
    return longest;
}

void AnimationClip::sample(SceneObject& object, float time) const {
    for (auto [target, curve] : tracks) Track(object, target).write(curve.evaluate(time));
}

std::optional<AnimationClip> AnimationClip::fromText(std::string_view key) {
    auto clip = Assets::get<AnimationClip>(key);
    return clip ? std::optional(*clip) : std::nullopt;
}

void registerClips() {
    using Motions = OrderedMap<std::string, SharedClip>;
    Assets::addRecord<Motions>(".motions.json");
    // The clip takes the name it is listed under, which ClipPlayer::find compares and toText
    // returns. A name that is not in the file, or has no clip, gives an empty pointer.
    Assets::addPart<Motions, AnimationClip>([](const Ptr<Motions>& all, std::string_view name) -> SharedClip {
        auto* clip = all->find(std::string(name));
        if (!clip || !*clip) return {};
        (*clip)->name = name;
        return *clip;
    });
}

}
