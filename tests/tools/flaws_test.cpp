// What the tour finds in a panel that has one flaw of each kind.
#include <gmock/gmock.h>

#include "tour/tour.h"
#include "ui/element/sequence.h"
#include "ui/panel/panel.h"

namespace Tavik {

using testing::HasSubstr;

// Runs `visit` as a stop named "test" that promises to show the panel "View", and returns one line
// for each flaw. The language matters where texts and numbers are judged.
static std::vector<std::string> flawsAt(void (*visit)(Tour&), const char* language = "English") {
    return Tour::visit({"test", visit, {"View"}}, language);
}

// Each part must be found in a line of its own, in whatever order, and no line may be left over.
// So a test here fails on a flaw too many as well as on one too few.
static auto areTold(const std::vector<std::string>& parts) {
    std::vector<testing::Matcher<std::string>> lines;
    for (auto& part : parts) lines.push_back(HasSubstr(part));
    return testing::UnorderedElementsAreArray(lines);
}

TEST(Flaws, NamesThatOnlyOneSideKnowsAreFound) {
    auto visit = [](Tour& tour) {
        tour.startBare();
        // Neither `lost` nor `hidden` nor `spare` has a node in the tree below, but `lost` alone
        // is told: `hidden` is disabled and `spare` is listed as unshown on purpose.
        UIElement panel, lost{panel, "lost"}, hidden{panel, "hidden"}, bar{panel, "bar"},
            spare{panel, "spare"};
        ButtonElement picture{panel, "picture"};
        StaticUISequence<UIElement> cards{panel, "cards"};
        hidden.setEnabled(false);
        // A whole number, where the bar's view waits for another type.
        bar.setProperty("fillPercent", 1);
        picture.setLeftClick([] {});
        // No label asks for "gold", which is told. "later" is asked for by an inactive label, and
        // that is enough. "secret" is excused in the tree.
        for (auto* name : {"gold", "later", "secret"}) panel.setProperty(name, "1");
        // The card's template shows no price, so a value set on a single card of a list is checked
        // too.
        cards.addElement().setProperty("price", "2");
        // "{glod}" is the misspelt partner of "gold", and each side gives a line. The icon
        // "picture" is given a click it cannot take and never gets a sprite, so it gives two.
        // "blank" lacks a sprite as well, but its star excuses that. "deaf" is a button that no
        // element stands behind, so its callback and the state of its dot are both missed.
        tour.show(R"({"box": "fill", "ZephScope": {}, "OnPurpose": {"unshown": ["spare", "secret"]}, "kids": [
            {"use": "UI/Kit/Caption", "Label": {"text": "{glod}"}},
            {"use": "UI/Kit/Caption", "active": false, "Label": {"text": "{later}"}},
            {"use": "UI/Kit/Bar", "name": "bar"},
            {"use": "UI/Kit/Icon", "name": "picture"},
            {"use": "UI/Kit/Icon", "name": "blank", "OnPurpose": {"unset": ["*"]}},
            {"use": "UI/Kit/GoldButton", "name": "deaf", "kids": [{"use": "UI/Kit/Dot"}]},
            {"name": "cards", "box": "fill", "ZephNamespaceScope": {}, "ViewListBinder": {"subUITemplate": "@card"},
             "kids": [{"use": "UI/Kit/Card", "name": "card", "active": false, "ZephScope": {}}]}]})",
                  panel);
        tour.look("all");
    };
    EXPECT_THAT(flawsAt(visit), areTold({R"("gold" is set)", R"(waits for "glod")", R"("lost" has no view)",
                                         R"("bar.fillPercent" is set with another type)",
                                         R"("picture.leftClickCallback" is set)", "picture.(a picture)",
                                         "deaf.(a callback)", "deaf/dot.enable", R"("price" is set)"}));
}

TEST(Flaws, BadTextsAndSmallButtonsAreFound) {
    // Eight of the twelve children are told. The others pass: "1.250,5" has the German marks,
    // "Whatever else" and the button of 20 x 20 are excused, and a known key in a box with room is
    // as it should be. "15%" is told, as German puts a no-break space before the sign.
    auto visit = [](Tour& tour) {
        tour.startBare();
        UIElement panel;
        tour.show(R"({"box": "fill", "ZephScope": {}, "OnPurpose": {"unset": ["*"]}, "kids": [
            {"box": "fill", "Label": {"localizationKey": "no_such_key"}},
            {"box": "fill", "Label": {"text": "Lv {0}"}},
            {"box": "fill", "Label": {"text": "ui_common_confirm"}},
            {"box": "fill", "Label": {"text": "Whatever"}},
            {"box": "fill", "Label": {"text": "0.15"}},
            {"box": "fill", "Label": {"text": "1.250,5"}},
            {"box": "fill", "Label": {"text": "15%"}},
            {"box": "fill", "Label": {"text": "Whatever else"}, "OnPurpose": {"isUntranslated": true}},
            {"box": "fill", "Label": {"localizationKey": "ui_common_confirm"}},
            {"box": [0, 0, 40, 20], "Label": {"localizationKey": "Loading_InfoLoad"}},
            {"use": "UI/Kit/Pressable", "box": [0, 0, 200, 60]},
            {"use": "UI/Kit/Pressable", "box": [0, 0, 20, 20], "OnPurpose": {"isSmall": true}}]})",
                  panel);
        tour.look("all");
    };
    EXPECT_THAT(
        flawsAt(visit, "German"),
        areTold({"no table knows", "is not filled in", "is a key", R"("Whatever" is not translated)",
                 R"("0.15" is not translated)", R"("15%" is not translated)", "leaves its box", "200 x 60"}));
}

TEST(Flaws, WhatEndsInMidAirInAWideWindowIsFound) {
    // The tree is a column 720 wide, and what stops at its edge would be seen to end in a wider
    // window. The veil and the glow do. The moon is told where it lies inside a Clip, but not
    // where it stands free. ScreenWide and isNarrow each keep a filling picture from being told.
    auto visit = [](Tour& tour) {
        tour.startBare();
        tour.show(R"({"box": ["high", 0, 0, 720, 0], "ZephScope": {}, "kids": [
            {"name": "veil", "box": "fill", "Image": {"sprite": "UI/Kit[white]"}},
            {"name": "glow", "box": ["right high", 0, 0, 100, 0], "Image": {"sprite": "UI/Kit[white]"}},
            {"box": "fill", "Clip": {}, "kids": [
                {"name": "next card", "box": ["right", -50, 0, 100, 100], "Image": {"sprite": "LocalUI/Title[moon]"}}]},
            {"box": "fill", "ScreenWide": {}, "Image": {"sprite": "UI/Kit[white]"}},
            {"box": "fill", "Image": {"sprite": "UI/Kit[well]"}, "OnPurpose": {"isNarrow": true}},
            {"box": ["right", 0, 0, 100, 100], "Image": {"sprite": "LocalUI/Title[moon]"}}]})");
        tour.look("all");
    };
    EXPECT_THAT(flawsAt(visit), areTold({"veil: ends in mid-air", "glow: ends", "next card: ends"}));
}

TEST(Flaws, AStopMustShowItsPanels) {
    // The visit does nothing, so the promised "View" is never looked at.
    EXPECT_THAT(flawsAt([](Tour&) {}), areTold({"View: no look has shown it"}));
}

TEST(Flaws, AMissingSpriteIsFound) {
    auto visit = [](Tour& tour) {
        tour.startBare();
        SpriteElement picture;
        // The name comes from the code and not from the tree, so it is known only while the stop
        // runs.
        picture.setSpriteName("no such picture");
        tour.show(R"({"use": "UI/Kit/Icon", "ZephNamespaceScope": null, "ZephScope": {}})", picture);
        tour.look("all");
    };
    EXPECT_THAT(flawsAt(visit), areTold({"no such picture"}));
}

}
