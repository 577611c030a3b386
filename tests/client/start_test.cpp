/*
 * Starts the game under various settings and with files missing or damaged, and checks which steps
 * it passes and what the player is told. Settings, device facts, the asset root and the store are
 * prepared before the start; folders with other tables are handed over during the splash screen.
 * launch() only sets the start going and leaves the test to wait for a state or dialog, while
 * start() carries it through to the home page.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <set>

#include "client/clientmain.h"
#include "client/start/earlyloads.h"
#include "client/start/mainmenu.h"
#include "data/table/configdataloader.h"
#include "flow/options.h"
#include "gameui/loading/loadingui.h"
#include "gameui/loading/miniloadingui.h"
#include "mainbase/save/localplayerdatagateway.h"
#include "players/game.h"
#include "runtime/assets/assets.h"
#include "runtime/audio/audio.h"
#include "runtime/audio/clip.h"
#include "runtime/device/device.h"
#include "runtime/draw/output/screen.h"
#include "runtime/draw/sprite.h"
#include "runtime/runtime.h"
#include "runtime/store/preferences.h"
#include "runtime/time/time.h"
#include "support/gameassets.h"
#include "support/testfolder.h"

namespace Tavik {

using testing::HasSubstr;

// Compared with the whole record of visited states, so a missing, added or swapped step fails.
const std::vector<std::string> ALL_STEPS = {
    "Start",     "SplashScreen",   "LanguageSetup", "Bootstrapping",  "InfoLoad",         "UILoad",
    "SoundLoad", "Initialization", "Click2Start",   "SoundDelayLoad", "UIInitialization", "Landing",
    "MainMenu"};

TEST(Start, RunsItsStepsInOrderUnderTheReleaseSetting) {
    Game game;
    // With develop off the tutorials are on; the next test keeps the default and finds them off.
    game.settings.develop = false;
    game.launch();
    game.waitForState(GameStateID::MainMenu);
    EXPECT_EQ(game.takeVisitedStates(), ALL_STEPS);
    EXPECT_EQ(int(ClientMain::instance()->setting), 190);
    EXPECT_TRUE(MainMenuGameFlowState::instance().isShowTutorials);
    EXPECT_EQ(OptionsController::instance().quality(), "HD");
    EXPECT_EQ(Time::targetFrameRate(), 120);
}

TEST(Start, ShowsNoTutorialsToWhoDevelops) {
    Game game;
    game.settings.language = "German";
    // Set before the launch, in time for the frame rate and render scale checked at the end.
    Device::facts().memoryMegabytes = 1999;
    game.launch();
    // The language step lies behind by now, so the loading texts that follow must already be in
    // German.
    game.waitForState(GameStateID::Initialization);
    EXPECT_EQ(OptionsController::instance().language(), "German");
    EXPECT_EQ(LocalizationKey{"Loading_InfoLoad"}.localized(), "Chroniken lesen");
    game.waitForState(GameStateID::MainMenu);
    EXPECT_EQ(game.takeVisitedStates(), ALL_STEPS);
    EXPECT_EQ(int(ClientMain::instance()->setting), 49);
    EXPECT_FALSE(MainMenuGameFlowState::instance().isShowTutorials);
    EXPECT_EQ(Time::targetFrameRate(), 30);
    EXPECT_EQ(Screen::renderScale(), 0.5f);
}

TEST(Start, WaitsOnTheSplashAndOnTheTitle) {
    Game game;
    game.settings.showSplashScreen = game.settings.clickToStart = true;
    game.launch();
    game.pass(1);
    // Neither a second of waiting nor one tap may end the splash screen at this point.
    game.tapAt({360, 640});
    EXPECT_TRUE(game.isIn(GameStateID::SplashScreen));

    game.waitForState(GameStateID::Click2Start);
    // Time alone must not lead past the title; only its button does.
    game.pass(1);
    EXPECT_TRUE(game.isIn(GameStateID::Click2Start));
    game.tap("TitleScreenUI", "startButton");
    game.waitForState(GameStateID::MainMenu);
    EXPECT_EQ(game.takeVisitedStates(), ALL_STEPS);
    EXPECT_FALSE(game.isShown("TitleScreenUI"));
}

// Tells what is in memory by asking for everything: a load that is done at once had been finished
// earlier, while one begun by this very call is not done yet. It must therefore be read before any
// frame or finishLoading(). The calls begin loads of their own, so the assets are cleared before a
// second measurement.
template <class T> static std::set<std::string> loadedNow(const std::string& begin) {
    std::set<std::string> keys;
    for (auto& load : Assets::loadAll<T>({begin}))
        if (load.isDone()) keys.insert(load.untyped()->key());
    return keys;
}

// What is missing there would be waited for at every start.
TEST(Start, AsksEarlyForAllThatTheHomePageNeeds) {
    Game game;
    // First measurement: only what the early loads ask for, brought to its end without a game
    // running.
    loadForTheStart();
    Assets::finishLoading();
    auto pictures = loadedNow<SpriteAtlas>(""), tunes = loadedNow<AudioClip>("Music/");
    // Drops the early loads and those that loadedNow() began, or the second measurement would
    // count them as needed.
    Assets::clear();

    game.start();
    game.pass(1);
    // Checked in one direction only: each thing in memory on the home page must have been asked
    // for early, while loading more than that passes.
    for (auto& needed : loadedNow<SpriteAtlas>("")) EXPECT_TRUE(pictures.contains(needed)) << needed;
    for (auto& needed : loadedNow<AudioClip>("Music/")) EXPECT_TRUE(tunes.contains(needed)) << needed;
}

TEST(LoadingScreens, TheBarOnlyRisesAndTheSignCountsItsShowings) {
    Game game;
    game.start();
    game.pass(1);
    auto& loading = LoadingUI::instance();
    loading.showPanel("Packing", true);
    // The last value is lower than the one before, so the bar must stay at 0.5 and not fall back
    // to 0.2.
    for (float progress : {0.3f, 0.5f, 0.2f}) loading.updateLoadingBar(progress);
    game.step();
    EXPECT_EQ(game.fill("LoadingUI", "loadingBar"), 0.5f);
    EXPECT_EQ(game.text("LoadingUI", "loadingText"), "Packing");
    EXPECT_NE(game.text("LoadingUI", "tips"), "");
    loading.hidePanel();

    auto& sign = MiniLoadingUI::instance();
    // Shown twice and hidden once leaves one showing, so the sign stays and the back button is
    // blocked. The second hiding ends it, and the third, one too many, must change nothing.
    sign.showPanel(false);
    sign.showPanel(true);
    sign.hidePanel();
    EXPECT_TRUE(sign.enabled() && !GameStateMachine::instance().allowBackButton);
    sign.hidePanel();
    sign.hidePanel();
    EXPECT_TRUE(!sign.enabled() && GameStateMachine::instance().allowBackButton);
}

// ---- A start with something missing

namespace {

// The game's files without one of them.
struct AssetsWithout : TestFolder {
    explicit AssetsWithout(const std::string& file) {
        std::filesystem::copy(gameAssets(), path, std::filesystem::copy_options::recursive);
        // remove() returns false for a file that is not there. Throwing then keeps a renamed asset
        // from turning the test into an ordinary start that proves nothing.
        if (!std::filesystem::remove(path / file)) throw std::logic_error("The game has no " + file);
        Assets::setRoot(path);
    }
};

// One missing file, and the word the error dialog must contain because of it.
struct Lack {
    const char *name, *file;
    const char* toldCause;  // none: the game runs all the same
};
// GoogleTest finds this by its argument's namespace and names the case by it, instead of printing
// the bytes of the struct.
void PrintTo(const Lack& lack, std::ostream* out) { *out << lack.name; }

struct StartWithout : testing::TestWithParam<Lack> {};

}

TEST_P(StartWithout, RunsOrSaysWhy) {
    // Built before the game, so the root already points at the incomplete copy, and removed after
    // it.
    AssetsWithout assets(GetParam().file);
    Game game;
    // Allows whatever is logged, as each missing file brings messages of its own.
    game.log.allow("");
    // Reaching the home page is the whole test here, as start() returns only if the game gets
    // through.
    if (!GetParam().toldCause) return game.start();

    game.launch();
    game.waitUntilShown("ErrorConfirmationUI", "text");
    EXPECT_THAT(game.text("ErrorConfirmationUI", "text"), HasSubstr(GetParam().toldCause));
    game.tap("ErrorConfirmationUI", "hardRestartButton");
    EXPECT_EQ(game.deviceRequests.back(), "relaunch");
}

// The first four stop the start and must be named in the dialog; the last two, with no cause
// given, must not stop it.
INSTANTIATE_TEST_SUITE_P(Files, StartWithout,
                         testing::Values(Lack{"AnAtlas", "Atlas/ATLAS_GearIcon.atlas.json", "ATLAS_GearIcon"},
                                         Lack{"ABuiltInPanel", "LocalUI/MiniLoadingUI.tree.json",
                                              "MiniLoadingUI"},
                                         Lack{"TheCanvas", "LocalUI/UIRoot.tree.json", "UIRoot"},
                                         Lack{"TheScene", "Scenes/Dungeon.scene.json", "Dungeon"},
                                         Lack{"TheLoadingScreen", "LocalUI/LoadingUI.tree.json", nullptr},
                                         Lack{"TheAudioSystem", "Templates/AudioSystem.tree.json", nullptr}));

TEST(Start, LetsTheSystemNameAFontThatTheDialogItselfNeeds) {
    AssetsWithout assets("Fonts/Body.font.json");
    Game game;
    game.log.allow("");
    game.launch();
    // Waits for the game to quit and not for the dialog, which cannot be shown without this font;
    // the message goes to the device as an alert.
    game.waitFor(runtime::Runtime::isQuitting);
    EXPECT_EQ(game.deviceRequests.back(), "alert The font Fonts/Body cannot be loaded.");
}

TEST(Start, TakesOtherLettersWhereAFontIsNotInstalled) {
    AssetsWithout assets("Fonts/Body.font.json");
    // Puts a description back in place of the removed one. It names a font file that does not
    // exist, so the letters must come from the fallback.
    assets.write("Fonts/Body.font.json", R"({"file": "Nowhere-Bold.ttf", "fallbacks": ["Fonts/Main"]})");
    Game game;
    game.log.allow("Nowhere-Bold");
    game.start();
}

TEST(Start, IsSilentWithoutASoundDevice) {
    Game game;
    std::vector<std::string> begun;
    // Records what is begun even though nothing can be heard, which shows that the game still asks
    // for its music.
    runtime::Audio::record(&begun);
    // Names a driver SDL does not have, and must be set before open(), which then finds no device.
    setenv("SDL_AUDIODRIVER", "there is none", true);
    runtime::Audio::open();
    game.start();
    // The recorder points at a local vector, so it is taken off before the test ends.
    runtime::Audio::record(nullptr);
    EXPECT_TRUE(game.log.has("No sound"));
    EXPECT_TRUE(game.isIn(GameStateID::UI_Main_Home));
    EXPECT_THAT(begun, testing::Contains("Music/Lobby"));
    EXPECT_THAT(begun, testing::Each(HasSubstr("Music/")));  // no panel sounds while it is being loaded
}

TEST(Start, NamesATableThatIsMissing) {
    Game game;
    TestFolder tables;
    std::filesystem::copy(ByteConfigDataHelper::defaultByteRoot(), tables.path,
                          std::filesystem::copy_options::recursive);
    // Were the table not there to begin with, the test would no longer show what its loss does.
    ASSERT_TRUE(std::filesystem::remove(tables.path / "ItemInfo.bytes"));
    game.log.expect("ItemInfo.bytes");
    game.launch();
    // The splash screen comes before Bootstrapping, so the folder can still be handed over before
    // that step reads it.
    game.waitForState(GameStateID::SplashScreen);
    GameStateMachine::instance().sharedData("Bootstrapping").set("ByteRoot", tables.path.string());

    game.waitUntilShown("ErrorConfirmationUI", "text");
    // The missing table is met while the tables are read, and the start must stay in that step.
    EXPECT_TRUE(game.isIn(GameStateID::InfoLoad));
    EXPECT_THAT(game.text("ErrorConfirmationUI", "text"), HasSubstr("ItemInfo.bytes"));
    game.tap("ErrorConfirmationUI", "=Start anew");
    EXPECT_EQ(game.deviceRequests.back(), "relaunch");
}

TEST(Start, NamesASaveThatCannotBeReadAndLeavesItAlone) {
    Game game;
    game.log.allow("");
    const std::string stored = "AAAA";
    runtime::Preferences::get().setText(LocalPlayerDataGateway::PLAYER_KEY, stored);
    game.launch();
    game.waitUntilShown("ErrorConfirmationUI", "text");
    EXPECT_THAT(game.text("ErrorConfirmationUI", "text"), HasSubstr("The save is no BSON document."));
    game.tap("ErrorConfirmationUI", "=Leave");
    // Ending the game must not write a new save over the one it could not read.
    runtime::Runtime::shutDown();
    EXPECT_EQ(runtime::Preferences::get().text(LocalPlayerDataGateway::PLAYER_KEY), stored);
}

TEST(Start, BeginsANewGameWhereTheSaveCannotBeReadAndKeepsACopy) {
    Game game;
    game.log.allow("");
    TestFolder folder;
    auto& store = runtime::Preferences::get();
    // A store with a file of its own, since the dialog has to name the place of the save.
    store.open(folder.path / "preferences");
    store.setText(LocalPlayerDataGateway::PLAYER_KEY, "AAAA");
    game.launch();
    game.waitUntilShown("ErrorConfirmationUI", "text");
    EXPECT_THAT(game.text("ErrorConfirmationUI", "text"), HasSubstr(store.file().string()));
    game.tap("ErrorConfirmationUI", "=New game");
    game.waitForPage(GameStateID::UI_Main_Home);
    // Opens the same file again, so the checks below see what was written to disk and not what is
    // in memory.
    store.open(store.file());
    EXPECT_EQ(store.text("GRUVA_PlayerData_unreadable1"), "AAAA");
    // The unreadable text had four characters, so this size shows that a whole new save has taken
    // its place.
    EXPECT_GT(store.text(LocalPlayerDataGateway::PLAYER_KEY).size(), 1000);
}

TEST(Start, BeginsANewGameWhereTheFileOfTheSaveCannotBeReadAndKeepsIt) {
    Game game;
    game.log.allow("");
    TestFolder folder;
    // Writing a file below "preferences" makes that name a folder, so the store cannot open it as
    // its file.
    folder.write("preferences/in the way", "");
    auto& store = runtime::Preferences::get();
    EXPECT_THROW(store.open(folder.path / "preferences"), Exception);
    game.launch();
    game.waitUntilShown("ErrorConfirmationUI", "text");
    EXPECT_THAT(game.text("ErrorConfirmationUI", "text"), HasSubstr(folder.path.string()));
    game.tap("ErrorConfirmationUI", "=New game");
    game.waitForPage(GameStateID::UI_Main_Home);
    // What stood in the way is moved aside with its contents, not deleted, which frees the name
    // for the new save.
    EXPECT_TRUE(std::filesystem::exists(folder.path / "preferences.damaged1/in the way"));
    store.open(store.file());
    EXPECT_TRUE(store.has(LocalPlayerDataGateway::PLAYER_KEY));
}

TEST(Start, NamesATableThatIsDamagedAndLetsThePlayerLeave) {
    Game game;
    TestFolder tables;
    // The table exists but holds only three bytes, so the failure comes from reading it and not
    // from finding it.
    tables.write("SystemLocalizationInfo.bytes", "\x7f\x7f\x7f");
    game.log.expect("SystemLocalizationInfo");
    game.launch();
    game.waitForState(GameStateID::SplashScreen);
    // Only the folder of the system tables is replaced, and again before Bootstrapping begins; the
    // other tables stay as they are.
    GameStateMachine::instance().sharedData("Bootstrapping").set("SystemByteRoot", tables.path.string());

    game.waitUntilShown("ErrorConfirmationUI", "text");
    // The dialog must still explain itself although the table that failed is one of texts.
    EXPECT_THAT(game.text("ErrorConfirmationUI", "text"), HasSubstr("The game cannot go on."));
    EXPECT_THAT(game.text("ErrorConfirmationUI", "text"), HasSubstr("SystemLocalizationInfo"));
    game.tap("ErrorConfirmationUI", "=Leave");
    EXPECT_TRUE(runtime::Runtime::isQuitting());
}

}
