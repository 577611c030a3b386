/*
 * Drives the state machine, the options and the settings through their shared instances. The
 * machine gets a page state whose hide waits on a promise and a plain state to switch to, which
 * opens up the moment between leaving a page and hiding it. The tests of options and settings
 * first write stored texts or files, then compare what is taken over, what falls back to a default
 * and what is written back.
 */
#include <gtest/gtest.h>

#include "flow/options.h"
#include "flow/panelflowstate.h"
#include "flow/settings.h"
#include "runtime/store/preferences.h"
#include "support/germannumbers.h"
#include "support/testfolder.h"

namespace Tavik {

using runtime::LogCapture, runtime::Preferences;

namespace {

struct Page : UIPanelElement {
    int hides = 0;
    void hidePanel() override { ++hides; }
};

// Its page has no file, so showing it fails.
struct HomeState : UIGameFlowState<HomeState, Page> {
    // Holds the hide back until the test resolves it.
    Promise<std::any> mayHide;
    const GameStateID& stateId() const override { return GameStateID::UI_Main_Home; }
    std::string panelGroup() const override { return "MainBase"; }
    void initializeUI() override {}
    void onPanelShowing(const Ptr<StateParam>&) override {}
    void onPanelHiding() override {}
    Future<std::any> beginHidePanelAsync(const GameStateID*) override { return mayHide.future(); }
    bool allowBack(const GameStateID* next) const override { return *next != GameStateID::UI_Main_Home; }
};

struct ShopState : SingletonGameFlowState<ShopState> {
    const GameStateID& stateId() const override { return GameStateID::UI_Main_Shop; }
    void onEnter() override {}
    void onExit(const GameStateID*) override {}
};

}

TEST(Flow, NumbersItsStatesInTwoRanges) {
    EXPECT_EQ(GameStateID::Start.value, 0);
    EXPECT_EQ(GameStateID::Landing.value, 17);
    EXPECT_EQ(GameStateID::MainMenu.value, 24);
    EXPECT_EQ(GameStateID::UI_Main_Home.value, 50);
    EXPECT_EQ(GameStateID::Dungeon_Pause.value, 66);
}

TEST(Flow, AReturnDropsTheHideThatStillWaits) {
    LogCapture log;
    auto& machine = GameStateMachine::instance();
    machine.onInitialize({{makePtr<HomeState>(), "MainBase"}, {makePtr<ShopState>(), "MainBase"}});
    auto& home = HomeState::instance();

    machine.goToState(GameStateID::UI_Main_Home);
    // Leaving starts the hide, which waits on mayHide. The return in the next step must cancel it,
    // or the late answer would hide a page that is in use again.
    machine.goToState(GameStateID::UI_Main_Shop);
    machine.goToState(GameStateID::UI_Main_Home);
    EXPECT_TRUE(log.has("Show Panel Failure at UI_Main_Home from prevState UI_Main_Shop"));
    home.mayHide.resolve({});
    EXPECT_EQ(home.panel().hides, 0);

    // The promise is resolved by now, so going from the state to itself hides the page at once.
    // The visits share the group MainBase, and there is still one stack.
    machine.goToState(GameStateID::UI_Main_Home);
    EXPECT_EQ(home.panel().hides, 1);
    EXPECT_EQ(UIPanelController::instance().uiStacks.size(), 1u);

    machine.goToState(GameStateID::ExternalLogin);
    EXPECT_TRUE(log.has("Cannot Change State - State Not Found: ExternalLogin"));
    EXPECT_EQ(machine.currentState(), GameStateID::UI_Main_Home);
}

TEST(Options, TakeWhatIsStoredAndStoreEachChange) {
    auto& store = Preferences::get();
    // These texts must be in place before the options are first read. Letter case does not matter
    // for the switch, and a quality that is not known reads as empty.
    store.setText("PREFERENCE_VIBRATION", "FALSE");
    store.setText("PREFERENCE_BGMVOLUME", "0.50");
    store.setText("PREFERENCE_SFXVOLUME", "loud");
    store.setText("PREFERENCE_QUALITY", "Ultra");
    auto& options = OptionsController::instance();
    EXPECT_EQ(options.quality(), "") << "else no atlas would be found";
    EXPECT_FALSE(options.vibration());
    EXPECT_EQ(options.bgmVolume(), 1);

    // Until this call the volume is 1. The call reads 0.50 as 0.5, takes 1 for the text that is no
    // number, and writes both back in plain form.
    options.initializeVolumeOptions();
    EXPECT_EQ(options.bgmVolume(), 0.5f);
    EXPECT_EQ(store.text("PREFERENCE_BGMVOLUME") + " " + store.text("PREFERENCE_SFXVOLUME"), "0.5 1");
    // German numbers have a decimal comma, but the stored text must keep its point, so that it
    // reads the same under another language.
    numberMarks() = GERMAN_NUMBERS;
    options.setBgmVolume(0.25f);
    EXPECT_EQ(store.text("PREFERENCE_BGMVOLUME"), "0.25") << "whatever the language";

    std::string told;
    auto handle =
        OptionsController::onQualityChanged().register_([&](auto& quality) { told += quality + ";"; });
    options.setQuality("UHD");
    // The blank quality is stored but not announced, so told ends with UHD.
    options.setQuality(" ");
    options.setVibration(true);
    EXPECT_EQ(told, "UHD;");
    EXPECT_EQ(store.text("PREFERENCE_QUALITY") + store.text("PREFERENCE_VIBRATION"), " True");
}

TEST(Settings, AFileOfOnesOwnChangesOnlyWhatItNames) {
    TestFolder folder;
    folder.write("mine.json", R"({"language": "German"})");
    folder.write("wrong.json", R"({"requestSeconds": "long"})");
    auto& settings = GameSettings::current();
    settings.layOver(folder.path / "mine.json");
    EXPECT_EQ(settings.language + " " + settings.serviceStage, "German live");
    try {
        // Text where a number belongs must fail, and the message has to name both the file and the
        // member.
        settings.layOver(folder.path / "wrong.json");
        FAIL();
    } catch (const FormatException& mistake) {
        EXPECT_TRUE(mistake.message().find("wrong.json") != std::string::npos &&
                    mistake.message().find("requestSeconds") != std::string::npos)
            << mistake.message();
    }
}

}
