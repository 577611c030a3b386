/*
 * Shows labels with text, timer, typewriter and material binders and reads back what they display
 * in two languages. The fixture answers localization keys from a small table, waits for the
 * language and font settings, and starts in English. Properties set on the element reach the
 * binders, while stepping the driver moves time on and lets pending changes arrive. A language
 * change reaches FontManager through the event before the change, so fonts and their materials
 * follow along with the texts. Templates and time spans are also checked by calling their helpers
 * directly.
 */
#include "runtime/canvas/image.h"
#include "runtime/time/time.h"
#include "support/testfolder.h"
#include "ui/graphics/looks.h"
#include "ui/text/fontmanager.h"
#include "ui/text/languagemanager.h"
#include "ui/text/textbinder.h"
#include "ui/text/timers/timerformat.h"

namespace Tavik::test {

struct Texts : Looks {
    Texts() {
        // The function looks up the current language at each call, so one key gives another text
        // after a change. The comparison serves as the index, 0 for English and 1 for German, and
        // at() throws for a key that the table lacks.
        LocalizationKey::setGetFunction([](const std::string& key) {
            static const std::map<std::string, std::array<std::string, 2>> TABLE{
                {"level", {"Level {level}", "Stufe {level}"}},
                {"owner", {"{name} has {thing}", "{thing} hat {name}"}},
                {"bow", {"a bow", "Einen Bogen"}},
                {"locked", {"Locked until {level}", "Gesperrt bis {level}"}},
                {"ends", {"Ends in ", "Endet in "}},
                {"clock", {"MM:SS", "M \\Min."}},
                {"timeFormatter_daySeparator", {"d ", "T "}},
                {"timeFormatter_hourSeparator", {"h ", "Std "}},
                {"timeFormatter_minuteSeparator", {"m ", "Min "}},
                {"timeFormatter_secondSeparator", {"s", "s"}},
                {"timeFormatter_millisecondSeparator", {"ms", "ms"}}};
            return TABLE.at(key)[LanguageManager::currentLanguage()->key == "German"];
        });
        FontManager::instance().initialize();
        auto languages = *LanguageManager::loadSettingsAsync();
        auto fonts = *FontManager::loadFontSettingAssetAsync();
        // Both loads must have succeeded before a language is set, because the choice of language
        // and of its fonts rests on these settings.
        driver.waitFor([&] { return languages.isSuccess() && fonts.isSuccess(); });
        // Registered before the first setLanguage(), so that FontManager hears that call too. The
        // handle is a member and thus lasts as long as the fixture.
        fontChanges = LanguageManager::preLanguageChangeEvent().register_(FontManager::changeLanguage);
        LanguageManager::setLanguage("English");
    }
    static ZephSdfTextView& labelOf(const SceneObject& object) { return *object.get<ZephSdfTextView>(); }
    Registration fontChanges;
};

// Covers plain variables, a variable that is itself a key, states that share a text, and timers
// that take their prefix or pattern from the localized text. Going back to English must give
// exactly the first result, so nothing of the German texts may stick.
TEST_F(Texts, AScreenFollowsTheLanguageThereAndBack) {
    set("level", "7");
    set("name", "Wren");
    set("thing", LocalizationKey{"bow"});
    set("state", "locked");
    set("countdown", 7530.0);
    set("countdownEnable", true);
    auto& view = show(R"("kids": [
        {"use": "UI/Kit/Title", "Label": {"localizationKey": "level"}},
        {"name": "body", "box": "fill", "ViewTextBinder": {}, "Label": {"localizationKey": "owner", "fontTag": 1}},
        {"use": "UI/Kit/Text", "ViewStatefulLocalizedTextBinder": {"texts": {"hidden, locked": "locked"}}},
        {"use": "UI/Kit/Caption", "Label": {"localizationKey": "ends"}, "ViewTextBinder": null,
         "ViewTimerBinder": {"canSetActive": false, "keepText": true, "timerFormat": "Largest2DayHourMinSec"}},
        {"use": "UI/Kit/Caption", "Label": {"localizationKey": "clock"}, "ViewTextBinder": null,
         "ViewTimerBinder": {"canSetActive": false, "keepText": true, "timerFormat": "Custom"}},
        {"use": "UI/Kit/Caption", "Label": {"text": "{name}!"}}])");
    driver.step(2);
    // 7530 seconds are 2 h 5 min 30 s. The format with the two largest units drops the seconds,
    // while the clock pattern shows the minutes within the hour, and the little time that has
    // passed turns 30 into 29.
    Calls english{"Level 7", "Wren has a bow", "Locked until 7", "Ends in 2h 5m ", "05:29", "Wren!"};
    EXPECT_EQ(driver.texts("View"), english);
    EXPECT_EQ(labelOf(*view.find("body")).look.style.font->name, "Body");

    LanguageManager::setLanguage("German");
    set("level", "8");
    driver.step();
    // The order of the variables follows the German template, and the key in "thing" is translated
    // as well. In the pattern M \Min. the first M is the minutes, 5, and the backslash makes the
    // second a plain letter.
    EXPECT_EQ(driver.texts("View"), (Calls{"Stufe 8", "Einen Bogen hat Wren", "Gesperrt bis 8",
                                           "Endet in 2Std 5Min ", "5 Min.", "Wren!"}));
    set("level", "7");
    LanguageManager::setLanguage("English");
    driver.step();
    // The clock must still say 05:29, so all steps up to here have to fit into that one second.
    // Longer or additional steps would break this comparison.
    EXPECT_EQ(driver.texts("View"), english);

    destroy(view);
    driver.step();
    LanguageManager::setLanguage("German");  // reaches nothing that is gone
}

// follow() tells its listener the current language at once, which gives the first "English". Of
// the four calls after it only one is a change; it reaches the early listener first and then the
// follower.
TEST_F(Texts, AChangeOfLanguageIsToldTwiceAndOnlyWhereItIsOne) {
    auto before =
        LanguageManager::preLanguageChangeEvent().register_([&](const Language& from, const Language& to) {
            // The number is written with a comma here already, so the marks of the new language
            // are in force before the early listeners are called.
            calls.push_back(from->key + " to " + to->key + " " + localNumber(0.5));
        });
    auto after = LanguageManager::follow([&](const Language& now) { calls.push_back(now->key); });
    for (auto* key : {"English", "german", "German", "German"}) LanguageManager::setLanguage(key);
    EXPECT_EQ(calls, (Calls{"English", "English to German 0,5", "German"}));
    EXPECT_EQ(LanguageManager::getLanguageKeys(), (Calls{"", "English", "German"}));
    EXPECT_EQ(LanguageManager::convertToSupportedLanguage(SystemLanguage::German)->suffix, "_de");
    EXPECT_EQ(LanguageManager::convertToSupportedLanguage(SystemLanguage::Unknown)->key, "English");
    EXPECT_EQ(FontManager::getFontAssetGuidOfLanguage("German"), (Calls{"Fonts/Title", "Fonts/Body"}));
    // A language without font settings gives an empty result, whereas an unknown system language
    // falls back on English.
    EXPECT_FALSE(FontManager::getFontAssetGuidOfLanguage("Elvish"));
}

// The font's name without " SDF" is looked for among the system font files, so "Runes SDF" finds
// "Runes Bold.ttf" and passes over "Other.ttf". English gets no fallback.
TEST_F(Texts, FontsOfOtherLanguagesFallBackOnSystemFontsOfTheirName) {
    FontManager::fontPaths() = {"/fonts/Runes Bold.ttf", "/fonts/Other.ttf"};
    auto runes = makePtr<Font>();
    runes->name = "Runes SDF";
    FontManager::handleLocalizationFontLoaded("a", runes, ZephLanguage::english());
    EXPECT_TRUE(runes->fallbacks().empty());
    // Loading the same font twice must not add its fallback a second time.
    for (int i = 0; i < 2; ++i)
        FontManager::handleLocalizationFontLoaded("a", runes, {"Elvish", "_el", "Elvish"});
    ASSERT_EQ(runes->fallbacks().size(), 1u);
    EXPECT_EQ(runes->fallbacks()[0]->name, "Runes Bold_OS");
}

TEST_F(Texts, AMaterialThatCannotFollowItsFontStaysAndTheTextIsShown) {
    auto& label = labelOf(show(R"("Label": {"fontTag": 0})"));
    // Tag 0 stands for the title font, so putting the body font here by hand gives the language
    // change something to replace.
    label.look.style.font = Assets::get<Font>("Fonts/Body");
    label.material = makePtr<Material>();
    label.material->name = "Body Gold";
    // The new material name comes from swapping the font's name inside the old one: "Body Gold"
    // becomes "Title Gold", which does not exist here. The label keeps its old material and must
    // not stay hidden over the failed load.
    driver.log.expect("There is no font material Title Gold");
    LanguageManager::setLanguage("German");
    driver.step(2);
    EXPECT_TRUE(driver.log.has(R"(Material Failed: new="Title Gold", old="Body Gold")"));
    EXPECT_TRUE(label.enabled());
    EXPECT_EQ(label.material->name, "Body Gold");
}

TEST_F(Texts, AStateChoosesTheMaterialThatIsNamedAfterTheFont) {
    // Each state maps to a suffix that is put after the font's name, so "rare" asks for "Title" +
    // " Gold".
    auto& label = labelOf(show(R"("Label": {"fontTag": 0},
        "ViewStatefulSdfTextMaterialBinder": {"materials": {"rare": " Gold", "odd": " Missing", "plain": ""}})"));
    const TestAssets materials;
    materials.write("Title Gold.material.json", "{}");
    driver.log.expect("There is no font material Title Missing");
    // The order matters. "odd" finds no material and keeps the one "rare" has set, so it proves
    // this only right after "rare". An empty suffix and an unlisted state both take the material
    // away.
    const std::pair<const char*, const char*> cases[] = {{"rare", "Title Gold"},
                                                         {"odd", "Title Gold"},
                                                         {"plain", ""},
                                                         {"rare", "Title Gold"},
                                                         {"unlisted", ""}};
    for (auto [state, material] : cases) {
        set("state", state);
        driver.step(2);
        EXPECT_EQ(label.material ? label.material->name : "", material) << state;
    }
}

TEST(TextTemplates, OnlyNamesInBracesAreVariables) {
    // A name runs from an opening brace to the next closing one, so "{{a}" has the name "{a".
    // Empty braces and a brace without a partner stay as text.
    for (auto [text, expected] : {std::pair{"a{b}c{d}", "a<b>c<d>"},
                                  {"{}x}{", "{}x}{"},
                                  {"{{a}", "<{a>"},
                                  {"{}{a}", "{}<a>"},
                                  {"", ""}}) {
        // Starts with an old piece to show that parsing empties the template first; otherwise
        // "old" would be in each result.
        TextTemplateHelper::Template pieces{"old"};
        TextTemplateHelper::parseVariables(text, pieces,
                                           [&](auto& name, int slot) { pieces[slot] = "<" + name + ">"; });
        EXPECT_EQ(TextTemplateHelper::writeTemplate(pieces), expected);
    }
}

TEST_F(Texts, ABinderThatBeginsWithoutVariablesShowsTextsAsTheyAre) {
    // Both labels get the same new text, but only the one whose first text had a variable looks
    // for variables in later texts. The other shows the braces as they are.
    auto& plain = labelOf(show(R"("Label": {}, "ViewTextBinder": {"canChangeText": true})"));
    auto& view = show(R"("Label": {"text": "{name}"}, "ViewTextBinder": {"canChangeText": true})");
    set("text", "Lv {level}");
    set("level", "3");
    EXPECT_EQ(plain.text(), "Lv {level}");
    EXPECT_EQ(labelOf(view).text(), "Lv 3");

    // Between markRestart() and restart() the binder hears no changes; restart() then reads the
    // current value, so level 4 is not lost.
    view.get<ViewTextBinder>()->markRestart();
    set("level", "4");
    EXPECT_EQ(labelOf(view).text(), "Lv 3");
    view.get<ViewTextBinder>()->restart();
    EXPECT_EQ(labelOf(view).text(), "Lv 4");

    // A variable takes text, so the int counts as null: it is logged and its place is left empty
    // instead of keeping the 4.
    driver.log.expect("Null value passed to Variable: level");
    set("level", 5);
    EXPECT_EQ(labelOf(view).text(), "Lv ");
}

TEST_F(Texts, SpansAreWrittenInEveryFormat) {
    using enum TimerFormat;
    struct Case {
        double seconds;
        TimerFormat format;
        const char *pattern, *expected;
    };
    // Whole seconds are cut off while fractions are rounded, so 9.99 gives "9" but "10.0". 86700 s
    // are 1 d 0 h 5 min, and the two largest units keep the zero hours. In a pattern a backslash
    // makes the next letter plain, and one at the very end vanishes.
    for (auto& c : {Case{9.99, SecondsFull, "", "9"},
                    {9.99, SecondsFrac1, "", "10.0"},
                    {1.05, SecondsFrac3Localized, "", "1.050s"},
                    {86700, Largest2DayHourMin, "", "1d 0h "},
                    {40, Largest3DayHourMin, "", "0m "},
                    {0, Largest3DayHourMinSec, "", "0s"},
                    {3723, Custom, "HH:MM:SS", "01:02:03"},
                    {190800, Custom, "D\\D HHh\\", "2D 05h"},
                    {7140, Custom, "HHHH MMM", "21 5959"}})
        EXPECT_EQ(TimerFormatter::format(TimeSpan::fromSeconds(c.seconds), c.format,
                                         TimerFormatter::parse(c.pattern)),
                  c.expected);
    EXPECT_THROW(TimerFormatter::format({}, Binder), NotSupportedException);

    LanguageManager::setLanguage("German");
    EXPECT_EQ(TimerFormatter::format(TimeSpan::fromSeconds(9.25), SecondsFrac2, {}), "9,25");
}

TEST_F(Texts, ACountdownGoesOnUnseenPausesWhenToldAndEndsOnce) {
    auto& view =
        show(R"("Label": {}, "ViewTimerBinder": {}, "Image": {}, "ViewTimerImageFillBinder": {"invert": true},
                         "kids": [{"name": "game", "box": "fill", "Label": {}, "ViewScaledTimerBinder": {}}])");
    // With the time scale at zero only the unscaled timers run, which tells the two kinds apart in
    // one view.
    Time::setTimeScale(0);
    driver.step();
    set("countdown", 10.0);
    set("countdownEnable", true);
    driver.pass(1.5, 0.1);
    element.setEnabled(false);
    driver.pass(4, 0.1);
    element.setEnabled(true);
    driver.step();
    // 1.5 s seen and 4 s unseen leave about 4.5 of 10, cut to "4". The scaled timer stands at 10,
    // and the inverted fill is 1 - 4.5 / 10 = 0.55.
    EXPECT_EQ(labelOf(view).text(), "4");
    EXPECT_EQ(labelOf(*view.find("game")).text(), "10");
    EXPECT_NEAR(view.get<runtime::Image>()->fillAmount, 0.55f, 0.01f);

    element.setEnabled(false);
    driver.pass(2, 0.1);
    set("remaining", 5.5);
    driver.pass(1, 0.1);
    element.setEnabled(true);
    driver.step();
    EXPECT_EQ(labelOf(view).text(), "4");

    set("countdownEnable", false);
    driver.pass(9, 0.1);
    set("countdownEnable", true);
    driver.step();
    EXPECT_EQ(labelOf(view).text(), "4");
    listen("timeUpCallback");
    // Nine seconds are twice what is left, so a binder that told its end again at zero would be
    // noticed.
    driver.pass(9, 0.1);
    EXPECT_EQ(labelOf(view).text(), "0");
    EXPECT_EQ(calls.size(), 2u);  // of the text and of the image
}

TEST_F(Texts, ATypewriterRestsAfterASentenceAndTellsEachEndOnce) {
    set("text", "");
    auto& label = labelOf(
        show(R"("Label": {}, "ViewTypeWriterBinder": {"charsPerSecond": 10, "animationEndCallback": true})"));
    driver.step(2);
    listen("animationEndCallback");
    set("text", "Hü. Go");
    // At ten characters a second two are due by now. They are counted as characters and not as
    // bytes, since ü takes two bytes in UTF-8.
    driver.pass(0.15, 0.05);
    EXPECT_EQ(label.text(), "Hü");
    // After 0.55 s all six characters would be there without the rest that follows the full stop.
    driver.pass(0.4, 0.05);
    EXPECT_EQ(label.text(), "Hü.");
    driver.pass(0.5, 0.05);
    EXPECT_EQ(label.text(), "Hü. Go");
    EXPECT_EQ(calls.size(), 1u);

    // A text set on the label itself also starts the typing anew. It is replaced before its end,
    // so it adds no call of its own.
    label.setText("Another text");
    EXPECT_EQ(label.text(), "");
    set("typewriterInstant", "At once");
    driver.pass(0.2);
    EXPECT_EQ(label.text(), "At once");
    EXPECT_EQ(calls.size(), 2u);

    set("text", "Hidden on the way");
    // Hiding the element completes the text at once and counts as its end, so whoever waits for
    // the callback is not left waiting.
    element.setEnabled(false);
    EXPECT_EQ(label.text(), "Hidden on the way");
    EXPECT_EQ(calls.size(), 3u);
}

TEST_F(Texts, EffectsChooseWhichCharactersAreSeen) {
    // The dots begin again after the last character, the typewriter starts from nothing and stays
    // at the end, and the mask moves a window of one character. Its left padding leaves out the
    // "a", and on turning back the "d" is seen twice.
    for (
        auto [effect, expected] :
        {std::pair{R"("SdfTextLoadingDotEffectBinder": {"wrapMode": "Loop"})", "a ab abc abcd a ab "},
         {R"("ViewSdfTextTypeWriterBinder": {"charsPerSecond": 1})", " a ab abc abcd abcd "},
         {R"("SdfTextCharacterScrollingMaskEffectBinder": {"interval": 1, "wrapMode": "PingPong", "paddingLR": [1]})",
          "b c d d c b "}}) {
        auto& label = labelOf(show(R"("Label": {"text": "abcd"}, )" + std::string(effect)));
        label.setText("abcd");
        std::string seen;
        // Half a second of offset puts each sample in the middle of a one second interval, away
        // from the moments of change.
        driver.pass(0.5, 0.1);
        for (int i = 0; i < 6; ++i, driver.pass(1, 0.1))
            seen +=
                label.text().substr(label.look.firstVisibleCharacter, label.look.maxVisibleCharacters) + " ";
        EXPECT_EQ(seen, expected);
    }
}

}
