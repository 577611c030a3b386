#pragma once
// Every place where the game can be: the steps of the start and of a restart, the pages of the main menu, and
// the phases of a run. Some are names only, without a state.
#include <string_view>

#include "core/states/stateid.h"

namespace Tavik {

class GameStateID final : public StateID {
public:
    static const GameStateID Start, SplashScreen, Bootstrapping, LanguageSetup, VersionCheck, ExternalLogin,
        BackEndLogin, InfoDownload, InfoLoad, AllowDownloadCheck, AssetBundleDownload, UILoad, SoundLoad,
        Initialization, Click2Start, SoundDelayLoad, UIInitialization, Landing, TutorialCheck;
    static const GameStateID RestartGame, RestartVersionCheck, RestartExternalLogin, RestartBackEndLogin,
        RestartInitialization;
    static const GameStateID MainMenu;
    static const GameStateID UI_Main_Home, UI_Main_Character, UI_Main_Talent, UI_Main_Shop, UI_Main_Debug,
        UI_Main_Dormitory, UI_Main_Team, UI_Main_StageSelect, UI_Main_Gacha, UI_Main_Home_Tutorial,
        UI_Main_Team_Tutorial, UI_Main_Gacha_Tutorial;
    static const GameStateID Dungeon_Preload_Tutorial, Dungeon_Preload, Dungeon_Combat, Dungeon_Result,
        Dungeon_Pause;

    const std::string_view name;
    std::string toText() const override { return std::string(name); }

private:
    GameStateID(int value, std::string_view name) : StateID(value), name(name) {}
    // Each takes the next number of its range: below 50, and from 50 on.
    static GameStateID createSystemStateId(std::string_view name);
    static GameStateID createCustomStateId(std::string_view name);
};

}
