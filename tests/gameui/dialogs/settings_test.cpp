// The settings and the choice of a language.
#include "gameui/settings/gamesettingpopup.h"
#include "gameui/settings/languagepopup.h"
#include "gameui/sharedscreens.h"
#include "ui/panel/registry.h"
#include "ui/text/languagemanager.h"

namespace Tavik::test {

using testing::ElementsAre;

struct SettingsPopups : SharedScreens {
    std::vector<std::string> heard;
    // Declared after heard, so the handlers are released before the vector they write to.
    RegistrationGroup handles;
    template <class... A> void listen(IVoEvent<A...>& event, std::string name) {
        // The fold starts from the name and appends each argument as a number: true gives "music
        // 1", and an event without arguments gives the bare name. The name is captured by copy
        // because the handler outlives this call.
        handles += event.register_(
            [this, name](const A&... value) { heard.push_back((name + ... + toText(int(value)))); });
    }
};

TEST_F(SettingsPopups, TheSettingsTellWhatThePlayerChangesAndNothingElse) {
    auto& popup = UIPanelElementManager::getPopupPanel<GameSettingPopup>("MainBase");
    listen(popup.bgmToggleChangedEvent(), "music ");
    listen(popup.soundEffectToggleChangedEvent(), "sound ");
    listen(popup.qualityDropdownChangedEvent(), "quality ");
    auto values = makePtr<GameSettingPopup::Param>();
    // Index 1 is "High" and 0 is "Low". The music is not set here and starts switched off, so its
    // first tap reports 1, while the sound, which starts on, reports 0.
    values->quality = 1;
    values->soundEffect = true;
    popup.showPanel(values);
    game.pass(0.3);
    EXPECT_EQ(game.text(popup.PATH, "dropdown"), "High");
    EXPECT_EQ(game.text(popup.PATH, "version"), "Version 1.0");
    EXPECT_FALSE(game.isShown(popup.PATH, "UIE_Button_Language") ||
                 game.isShown(popup.PATH, "UIE_Button_Debug"));

    game.tap(popup.PATH, "UIE_Toggle_BGM/toggle");
    game.tap(popup.PATH, "UIE_Toggle_Sound/toggle");
    game.choose(popup.PATH, "dropdown", "Low");
    // A value set by code changes the dropdown but raises no event, so "quality 0" from the
    // player's choice stays the last entry.
    popup.setQualityDropdownValue(1);
    game.tap(popup.PATH, "closeButton");
    EXPECT_FALSE(popup.enabled());

    // Opened without values, the popup keeps its last state: music on, sound off and the quality
    // that was set by code.
    popup.showPanel();
    game.pass(0.3);
    EXPECT_TRUE(game.isShown(popup.PATH, "UIE_Toggle_BGM/on") &&
                game.isShown(popup.PATH, "UIE_Toggle_Sound/off"));
    EXPECT_EQ(game.text(popup.PATH, "dropdown"), "High");
    EXPECT_THAT(heard, ElementsAre("music 1", "sound 0", "quality 0"));
}

TEST_F(SettingsPopups, WhoDevelopsAlsoGetsTheLanguageAndTheDebugPage) {
    // Set before the popup is built and initialized, so that the two extra buttons are there when
    // it is shown. The popup is the test's own and not the shared one.
    game.settings.develop = true;
    LanguageManager::setLanguage("German");
    GameSettingPopup popup;
    popup.initialize(popup.PATH);
    listen(popup.languageLanguageClickedEvent(), "language");
    listen(popup.debugButtonClickedEvent(), "debug");
    popup.showPanel();
    game.tap(popup.PATH, "UIE_Button_Language/button");
    game.tap(popup.PATH, "UIE_Button_Debug/button");
    EXPECT_THAT(heard, ElementsAre("language", "debug"));
}

TEST_F(SettingsPopups, ThePickedLanguageIsToldAndThenMarked) {
    auto& popup = UIPanelElementManager::showPopupPanel<LanguagePopup>("MainBase", GameStateID::UI_Main_Home);
    popup.setLanguageList({"English", "German"});
    popup.setLanguageValue(0);
    handles += popup.languageChangedEvent().register_([&](int index) {
        // Reads the button's colour while the event is running: still gray, so listeners are told
        // before the pick is marked. Afterwards the blue mark has moved from row 0 to row 1.
        heard.push_back(game.sprite(popup.PATH, formatText("listView/{0}/buttonBg", index)));
    });
    game.tap(popup.PATH, "=Deutsch");
    EXPECT_THAT(heard, ElementsAre("gray button"));
    EXPECT_EQ(game.sprite(popup.PATH, "listView/0/buttonBg"), "gray button");
    EXPECT_EQ(game.sprite(popup.PATH, "listView/1/buttonBg"), "blue button");
    // Closing also empties the list, so the languages have to be set again before the next use.
    game.tap(popup.PATH, "closeButton");
    EXPECT_TRUE(popup.listView.empty());
}

}
