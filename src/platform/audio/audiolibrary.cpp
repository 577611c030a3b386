/*
 * Ties the library's fields to their names in the file and turns a sound's reference into a load.
 */
#include "platform/audio/audiolibrary.h"

#include "core/time/asyncoperations.h"

namespace Tavik {

void TavikAudioLibrary::fields(FieldList& f) {
    // The quoted names are the keys in the file, so changing one means changing the files too.
    f("lobbyMusic", lobbyMusic)("battleMusic", battleMusic)("bossMusic", bossMusic);
    f("dungeonLevelUp", dungeonLevelUp)("dungeonGetExp", dungeonGetExp);
    f("common_ui_button_click", common_ui_button_click)("common_ui_reward", common_ui_reward);
    f("dungeonMonsterHit", dungeonMonsterHit)("dungeonMapObjectHit", dungeonMapObjectHit);
    f("dungeonHealPickUp", dungeonHealPickUp)("namedEffects", namedEffects);
}

TavikAudioLibrary::Clip TavikAudioLibrary::getNamedEffectFuture(const std::string& name) {
    auto* sound = namedEffects.find(name);
    // An unknown name and an empty reference end alike, in an empty future.
    return sound ? load(*sound) : Clip();
}

TavikAudioLibrary::Clip TavikAudioLibrary::load(AssetReference& sound) {
    return sound ? AssetReferenceExtension::getOrLoadAssetAsync<AudioClip>(sound) : Clip();
}

}
