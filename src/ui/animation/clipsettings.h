#pragma once
// The clips of a binder, by the keys under which the logic asks for them:
//
//   "settings": {"showPanel": "UI/Kit[pop in]", "blink": {"tracks": {"alpha": [[0, 0], [0.2, 1]]}}}
#include "runtime/animation/clipplayer.h"
#include "runtime/names.h"
#include "runtime/sceneobject.h"

namespace Tavik {

using ClipSettings = OrderedMap<std::string, runtime::SharedClip>;

struct AnimationSetting {
    std::string key;
    runtime::SharedClip clip;

    // Nothing where the key has no clip, or an empty one.
    static std::optional<AnimationSetting> tryGet(const ClipSettings& settings, const std::string& key);
    void poseAtEnd(const runtime::ClipPlayer& player) const { clip->sample(player.object(), clip->length()); }
};

// Hands the clips to the player. Where none is named, that of the object is taken, or added to it.
void preparePlayer(Ref<runtime::ClipPlayer>& player, SceneObject& object, const ClipSettings& settings);

}
