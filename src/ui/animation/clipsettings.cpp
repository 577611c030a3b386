/*
 * Looks up the clip for a key and fills a player with the clips that have tracks.
 */
#include "ui/animation/clipsettings.h"

namespace Tavik {

std::optional<AnimationSetting> AnimationSetting::tryGet(const ClipSettings& settings,
                                                         const std::string& key) {
    auto* clip = settings.find(key);
    if (!clip || !hasTracks(*clip)) return std::nullopt;
    return AnimationSetting{key, *clip};
}

void preparePlayer(Ref<runtime::ClipPlayer>& player, SceneObject& object, const ClipSettings& settings) {
    if (!player) player = object.get<runtime::ClipPlayer>();
    if (!player) player = object.add<runtime::ClipPlayer>();
    for (auto [key, clip] : settings) {
        if (!hasTracks(clip)) continue;
        // A clip goes by its own name, and by its key only if it has none. Two keys that share one
        // named clip therefore add it once.
        auto& name = clip->name.empty() ? key : clip->name;
        if (!player->has(name)) player->addClip(name, clip);
    }
}

}
