// The kinds of assets and components that sound brings.
#include <nlohmann/json.hpp>

#include "runtime/assets/assets.h"
#include "runtime/assets/componenttypes.h"
#include "runtime/audio/audiosource.h"
#include "runtime/audio/recipe.h"
#include "runtime/packages.h"

namespace runtime {

void registerAudio() {
    ComponentTypes::add<AudioSource>();
    typeOf<SoundRecipe>();  // described here, before workers read it
    Assets::addKind<AudioClip>(
        ".clip.json",
        [](const AssetFile& file) {
            // The clip is rendered while its file is being read, under the file's key as its name.
            // A FormatException from the recipe or its notes leaves through here.
            return renderSound(fromJson<SoundRecipe>(file.json(), file.name), file.key);
        },
        Assets::LARGE);
    Assets::addKind<AudioMixer>(".mixer.json", [](const AssetFile& file) {
        return makePtr<AudioMixer>(fromJson<AudioMixerInfo>(file.json(), file.name));
    });
    // A group is found by its name inside a mixer that is already there, so it needs no file.
    Assets::addPart<AudioMixer, AudioGroup>(
        [](const Ptr<AudioMixer>& mixer, std::string_view name) { return mixer->group(name); });
}

}
