/*
 * Works the settings popup as a player would and checks that each choice takes effect at once. The
 * fixture starts the game and opens the popup through the home page's menu, so each test begins
 * inside it. Effects are read from the options controller, the frame rate and the texts on the
 * screen.
 */
#include <gtest/gtest.h>

#include "flow/options.h"
#include "players/game.h"
#include "runtime/time/time.h"
#include "screens/router/router.h"
#include "screens/settings/languagesetting.h"

namespace Tavik {

struct Settings : testing::Test {
    static constexpr auto POPUP = "SettingPopupUI", LANGUAGES = "LanguagePopupUI",
                          QUESTION = "ConfirmPopupUI";
    Game game;
    OptionsController& options = OptionsController::instance();

    Settings() {
        game.start();
        open();
    }
    // The menu closes together with the settings, so reopening them takes both taps again.
    void open() {
        game.tap("HomePage", "menuButton");
        game.tap("HomePage", "settingPopupButton");
    }
};

TEST_F(Settings, ASwitchCountsAtOnceAndIsShownAgain) {
    game.tap(POPUP, "UIE_Toggle_BGM/toggle");
    EXPECT_EQ(options.bgmVolume(), 0);
    EXPECT_GT(options.sfxVolume(), 0);
    game.tap(POPUP, "closeButton");
    EXPECT_FALSE(game.isShown("HomePage", "menuPopup"));
    open();
    // This also proves that the switch came back switched off: had it been shown as on, the tap
    // would leave the volume at 0.
    game.tap(POPUP, "UIE_Toggle_BGM/toggle");
    EXPECT_EQ(options.bgmVolume(), 1);
}

TEST_F(Settings, TheQualityChangesOnlyWhenThePlayerIsSure) {
    constexpr auto QUALITY = "UIE_DropDown_Quality/dropdown";
    game.choose(POPUP, QUALITY, "Low");
    game.tap(QUESTION, "cancelButton");
    // The dropdown has already moved to "Low" and is read only after the question has gone, when
    // it must be back at "High".
    game.waitUntilGone(QUESTION);
    EXPECT_EQ(game.text(POPUP, QUALITY), "High");
    EXPECT_EQ(options.quality(), "HD");

    game.choose(POPUP, QUALITY, "Low");
    game.tap(QUESTION, "confirmButton");
    EXPECT_EQ(options.quality(), "SD");
    EXPECT_EQ(Time::targetFrameRate(), 30);
}

TEST_F(Settings, ALanguageIsSpokenAtOnceAndEscapeClosesOnePopupAtATime) {
    game.tap(POPUP, "UIE_Button_Language/button");
    game.tap(LANGUAGES, "listView/1");
    EXPECT_EQ(game.text("HomePage", "UIE_Text_ChapterHeader"), "Der Alte Obstgarten");

    // The languages lie on top of the settings, so the first escape may close only them.
    game.pressKey("escape");
    EXPECT_FALSE(game.isShown(LANGUAGES));
    EXPECT_TRUE(game.isShown(POPUP));
    game.pressKey("escape");
    EXPECT_FALSE(game.isShown(POPUP));

    game.tap("HomePage", "menuButton");
    ASSERT_TRUE(game.isShown("HomePage", "menuPopup"));
    game.pressKey("escape");
    EXPECT_FALSE(game.isShown("HomePage", "menuPopup"));
}

TEST_F(Settings, OnlyTheLastOpeningOfTheLanguagesIsAnswered) {
    auto first = MainBaseUIRouter::languageSetting().openLanguageSettingPopupAsync(GameStateID::UI_Main_Home);
    auto second =
        MainBaseUIRouter::languageSetting().openLanguageSettingPopupAsync(GameStateID::UI_Main_Home);
    EXPECT_FALSE(second.isCompleted());
    game.tap(LANGUAGES, "closeButton");
    EXPECT_TRUE(second.value());
    // Closing the popup answers the second request alone; the first stays open, so nobody should
    // wait on it.
    EXPECT_FALSE(first.isCompleted());
}

}
