#pragma once
// The sounds of the game by their use, <key>.sounds.json:  {"lobbyMusic": "Music/Lobby", ...}
#include "core/names.h"
#include "runtime/assets/reference.h"
#include "runtime/audio/clip.h"

namespace Tavik {

struct TavikAudioLibrary {
    AssetReference lobbyMusic, battleMusic, bossMusic;
    AssetReference dungeonLevelUp, dungeonGetExp;
    AssetReference common_ui_button_click, common_ui_reward;
    AssetReference dungeonMonsterHit, dungeonMapObjectHit, dungeonHealPickUp;
    OrderedMap<std::string, AssetReference> namedEffects;  // for files that name a sound: those of weapons

    void fields(FieldList& f);

    // Each loads its sound at the first call. The future is empty where the library names no sound.
    using Clip = Future<Ptr<AudioClip>>;
    Clip getLobbyMusicFuture() { return load(lobbyMusic); }
    Clip getBattleMusicFuture() { return load(battleMusic); }
    Clip getBossMusicFuture() { return load(bossMusic); }
    Clip getDungeonLevelUpFuture() { return load(dungeonLevelUp); }
    Clip getDungeonGetExpFuture() { return load(dungeonGetExp); }
    Clip getCommonUIClickFuture() { return load(common_ui_button_click); }
    Clip getCommonUIRewardFuture() { return load(common_ui_reward); }
    Clip getDungeonMonsterHitFuture() { return load(dungeonMonsterHit); }
    Clip getDungeonMapObjectHitFuture() { return load(dungeonMapObjectHit); }
    Clip getDungeonHealFuture() { return load(dungeonHealPickUp); }
    Clip getNamedEffectFuture(const std::string& name);

private:
    static Clip load(AssetReference& sound);
};

}
