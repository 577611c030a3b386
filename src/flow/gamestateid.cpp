/*
 * Creates the state ids and numbers them from two counters, one from 0 and one from 50. Constants
 * of one file are initialized from top to bottom, so the order of the lines below is the
 * numbering. Across files no such order is promised: static initializers elsewhere must not rely
 * on these ids.
 */
#include "flow/gamestateid.h"

#include "basics/names.h"

namespace Tavik {

constexpr int FIRST_CUSTOM_ID = 50;

GameStateID GameStateID::createSystemStateId(std::string_view name) {
    static int next = 0;
    // Fifty ids fit, 0 to 49. The next call would give 50, the number of the first custom state,
    // so it throws.
    if (next == FIRST_CUSTOM_ID) throw IndexOutOfRangeException("System State ID Overflow");
    return {next++, name};
}

GameStateID GameStateID::createCustomStateId(std::string_view name) {
    static int next = FIRST_CUSTOM_ID;
    return {next++, name};
}

// The order gives the numbers, and whatever comes from "Landing" on counts as a running game.
#define SYSTEM_STATE(Name) const GameStateID GameStateID::Name = createSystemStateId(#Name)
// The name becomes a string literal, which lives as long as the program, so the id can keep a mere
// view of it.
#define CUSTOM_STATE(Name) const GameStateID GameStateID::Name = createCustomStateId(#Name)

SYSTEM_STATE(Start);
SYSTEM_STATE(SplashScreen);
SYSTEM_STATE(Bootstrapping);
SYSTEM_STATE(LanguageSetup);
SYSTEM_STATE(VersionCheck);
SYSTEM_STATE(ExternalLogin);
SYSTEM_STATE(BackEndLogin);
SYSTEM_STATE(InfoDownload);
SYSTEM_STATE(InfoLoad);
SYSTEM_STATE(AllowDownloadCheck);
SYSTEM_STATE(AssetBundleDownload);
SYSTEM_STATE(UILoad);
SYSTEM_STATE(SoundLoad);
SYSTEM_STATE(Initialization);
SYSTEM_STATE(Click2Start);
SYSTEM_STATE(SoundDelayLoad);
SYSTEM_STATE(UIInitialization);
// Gets 17. A step inserted above moves it and all system states after it up by one.
SYSTEM_STATE(Landing);
SYSTEM_STATE(TutorialCheck);
SYSTEM_STATE(RestartGame);
SYSTEM_STATE(RestartVersionCheck);
SYSTEM_STATE(RestartExternalLogin);
SYSTEM_STATE(RestartBackEndLogin);
SYSTEM_STATE(RestartInitialization);
SYSTEM_STATE(MainMenu);

CUSTOM_STATE(UI_Main_Home);
CUSTOM_STATE(UI_Main_Character);
CUSTOM_STATE(UI_Main_Talent);
CUSTOM_STATE(UI_Main_Shop);
CUSTOM_STATE(UI_Main_Debug);
CUSTOM_STATE(UI_Main_Dormitory);
CUSTOM_STATE(UI_Main_Team);
CUSTOM_STATE(UI_Main_StageSelect);
CUSTOM_STATE(UI_Main_Gacha);
CUSTOM_STATE(UI_Main_Home_Tutorial);
CUSTOM_STATE(UI_Main_Team_Tutorial);
CUSTOM_STATE(UI_Main_Gacha_Tutorial);
CUSTOM_STATE(Dungeon_Preload_Tutorial);
CUSTOM_STATE(Dungeon_Preload);
CUSTOM_STATE(Dungeon_Combat);
CUSTOM_STATE(Dungeon_Result);
CUSTOM_STATE(Dungeon_Pause);

}
