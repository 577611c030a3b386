// Where characters stand, and what of them is painted.
#include <gtest/gtest.h>

#include "basics/log.h"
#include "runtime/draw/camera.h"
#include "runtime/draw/output/screen.h"
#include "runtime/packages.h"
#include "runtime/runtime.h"
#include "runtime/scene.h"
#include "runtime/text/worldtext.h"
#include "support/gameassets.h"

using namespace runtime;

namespace {

// Lays out texts with the fonts of the game. Tests change the style first and then call set(),
// which reads it at that moment.
class TextTest : public testing::Test {
protected:
    // The fonts come from the assets, so the root has to be set before the first text is measured.
    void SetUp() override {
        registerRuntime();
        Assets::setRoot(gameAssets());
    }
    // A side of zero means no limit in that direction: {width, 0} wraps but may grow in height.
    TextLayout set(std::string_view text, Vec2 box = {}) {
        TextLayout layout;
        layout.set(text, style, box);
        return layout;
    }
    // What stands in each line, without blanks; "#" for a sprite.
    static std::vector<std::string> linesOf(const TextLayout& layout) {
        // Derives the lines from the positions, as a check that does not rely on the layout's own
        // count.
        std::vector<std::string> lines;
        float baseline = 0;
        for (auto& item : layout.items()) {
            // y grows upwards, so a glyph below the last baseline begins a new line. A baseline of
            // 0 means that no glyph has come yet. Sprites are not compared, as they need not stand
            // on the baseline.
            if (lines.empty() || (item.glyph && baseline != 0 && item.at.y < baseline)) lines.emplace_back();
            if (item.glyph) baseline = item.at.y;
            lines.back() += item.sprite ? "#" : item.glyph->text;
        }
        return lines;
    }
    static std::string textOf(const TextLayout& layout) {
        auto lines = linesOf(layout);
        return joinText(lines, "/");
    }
    TextStyle style;
};

}

TEST_F(TextTest, WrapsAtWords) {
    // The box is exactly as wide as its first two words, so a rounding error would already show as
    // a wrong break.
    float width = measureText("one two", style).x;
    const std::pair<const char*, const char*> CASES[] = {
        {"one two", "onetwo"},
        {"one two three", "onetwo/three"},
        {"one two    three", "onetwo/three"},  // blanks hang over the edge
        {"one two\nthree", "onetwo/three"},
        {"one<br>two", "one/two"},
        {"one two\xC2\xA0x", "one/twox"},  // a blank that holds together
        {"half-witted", "half-/witted"},
        {"🦇🦇🦇🦇🦇", "🦇🦇🦇/🦇🦇"},
        {"", ""},
    };
    for (auto& [text, lines] : CASES) EXPECT_EQ(textOf(set(text, {width, 0})), lines) << text;

    // A word that is too long is broken anywhere, and no line is wider than the box.
    auto layout = set("incomprehensibilities", {width, 0});
    EXPECT_GT(layout.lineCount(), 1);
    // Breaking inside the word must keep to the limit, other than for blanks, which may hang over.
    EXPECT_LE(layout.size().x, width);
    // A box narrower than any letter holds one in each line.
    EXPECT_EQ(textOf(set("abc", {1, 0})), "a/b/c");

    // Without wrapping the width of the box no longer breaks the line.
    style.wraps = false;
    EXPECT_EQ(textOf(set("one two three", {width, 0})), "onetwothree");
}

TEST_F(TextTest, FitsIntoTheSizeThatItWasMeasuredTo) {
    for (float size : {7.0f, 13.3f, 36.0f, 90.0f})
        for (auto* text : {"Wave 12", "AVAVA To Ty", "<b>Level</b> <size=150%>3</size>", "two\nlines"}) {
            style.size = size;
            Vec2 wanted = measureText(text, style);
            // The measured size is used as the box, with odd sizes such as 13.3 among them. If
            // measuring and laying out rounded differently, the last word would slip into a second
            // line.
            auto layout = set(text, wanted);
            EXPECT_EQ(layout.size(), wanted) << text;
            EXPECT_EQ(layout.lineCount(), std::string_view(text).starts_with("two") ? 2 : 1) << text << size;
        }
    style.size = 20;
    float line = measureText("x", style).y;
    // A width of 1 breaks at the blank, which makes two lines.
    EXPECT_FLOAT_EQ(measureText("a b", style, 1).y, 2 * line);  // for a width that is not its own
    // A break at the end opens one more line, which counts though nothing stands in it.
    EXPECT_FLOAT_EQ(measureText("a\n", style).y, 2 * line);
    EXPECT_EQ(measureText("", style), Vec2());
    // 40 is twice the style's 20, and one such letter doubles the height of the whole line.
    EXPECT_FLOAT_EQ(measureText("x<size=40>y", style).y, 2 * line);  // the largest letter counts
}

TEST_F(TextTest, UnderstandsTagsAndShowsAllElseAsItStands) {
    LogCapture quiet;
    const std::pair<const char*, const char*> CASES[] = {
        {"<color=red>a</color><color=#ff8800>b</color>c", "abc"},
        {"<size=25>LV</size>12", "LV12"},
        {"<sprite name=\"icon_coin\">5", "#5"},
        {"<b>a<size=50%>b</b>c</size>", "abc"},  // crossed
        {"a</color></size></b>", "a"},           // never opened
        {"<color=red>a", "a"},                   // never closed
        {"<color=nocolor>a", "<color=nocolor>a"},
        {"<color=#12>a", "<color=#12>a"},
        {"<size=-5>a", "<size=-5>a"},
        {"<size=nan>a", "<size=nan>a"},
        {"<size=99999999>a", "<size=99999999>a"},
        {"<sprite name=\"nothing\">", "<spritename=\"nothing\">"},
        {"<sprite name=\"", "<spritename=\""},
        {"a<b", "a<b"},
        {"1<2>3", "1<2>3"},
        {"<", "<"},
        {"<>", "<>"},
        {"\xFF<b>x\xC3", "\uFFFDx\uFFFD"},  // damaged
    };
    // What is no valid tag stays in the text letter by letter. Its blanks are missing in the
    // expected texts because linesOf() does not see them.
    for (auto& [text, shown] : CASES) EXPECT_EQ(textOf(set(text)), shown) << text;

    auto layout = set("<color=#ff8800>a</color>b<size=200%>c");
    // Tags do not count as characters, so three are left.
    EXPECT_EQ(layout.characterCount(), 3);
    EXPECT_TRUE(layout.items()[0].colored);
    EXPECT_EQ(layout.items()[0].color.toText(), "#ff8800");
    // After the closing tag the letter has no color of its own again and is left to that of the
    // text.
    EXPECT_FALSE(layout.items()[1].colored);
    EXPECT_EQ(layout.items()[2].size, 2 * style.size);

    style.hasTags = false;
    EXPECT_EQ(textOf(set("<b>me</b>")), "<b>me</b>");
}

// In whichever table a version of the font keeps that.
TEST_F(TextTest, BringsLettersTogetherThatLeaveRoom) {
    for (const char* font : {"Fonts/Body", "Fonts/Title"}) {
        style.font = Assets::get<Font>(font);
        auto width = [&](const char* text) { return measureText(text, style).x; };
        // The pair has to be narrower than its letters by more than a twentieth of the size, at
        // size 20 by more than 1. Two H leave no room between them and must stay exactly twice as
        // wide as one.
        EXPECT_LT(width("To"), width("T") + width("o") - 0.05f * style.size) << font;
        EXPECT_FLOAT_EQ(width("HH"), 2 * width("H")) << font;
    }
}

TEST_F(TextTest, StandsWhereItsBoxSays) {
    // The box is larger than the text, so each alignment gives a different corner.
    Vec2 size = measureText("ab", style), box{300, 200};
    struct Case {
        TextAlign align;
        TextAnchor anchor;
        Vec2 corner;  // the lower left one of the text
    };
    const Case CASES[] = {{TextAlign::Left, TextAnchor::Bottom, {0, 0}},
                          {TextAlign::Center, TextAnchor::Middle, (box - size) / 2},
                          {TextAlign::Right, TextAnchor::Top, box - size}};
    for (auto& c : CASES) {
        style.align = c.align, style.anchor = c.anchor;
        auto inBox = set("ab", box), atPoint = set("ab");
        EXPECT_NEAR(inBox.items()[0].at.x, c.corner.x, 0.01f);
        // Letters stand on the baseline, which lies above the lower edge by the font's descent
        // times the size.
        EXPECT_NEAR(inBox.items()[0].at.y, c.corner.y + Font::main()->descent * style.size, 0.01f);
        // Without a box, it stands at the point as it would at that edge of a box.
        Vec2 edge{box.x * float(c.align) / 2, box.y * float(c.anchor == TextAnchor::Top      ? 1
                                                            : c.anchor == TextAnchor::Middle ? 0.5f
                                                                                             : 0)};
        // The edge is the point of the box that the alignment names, such as (150, 100) for the
        // middle. Moved there, the text without a box must cover the one inside.
        EXPECT_NEAR(distance(inBox.items()[0].at, atPoint.items()[0].at + edge), 0, 0.01f);
    }
}

TEST_F(TextTest, EndsWhereItsBoxEnds) {
    style.size = 20;
    float line = measureText("x", style).y, width = measureText("one two", style).x;
    // Room for two lines, each as wide as "one two".
    Vec2 box{width, 2 * line};
    // By default the text runs on below the box, and no line is lost.
    EXPECT_EQ(textOf(set("one two six seven eight", box)), "onetwo/six/seven/eight");
    style.overflow = TextOverflow::Truncate;
    EXPECT_EQ(textOf(set("one two six seven eight", box)), "onetwo/six");
    // What just fits is not cut, neither here nor with the ellipsis below.
    EXPECT_EQ(textOf(set("one two six", box)), "onetwo/six");
    style.overflow = TextOverflow::Ellipsis;
    EXPECT_EQ(textOf(set("one two six", box)), "onetwo/six");
    // The ellipsis goes to the end of the last line that fits and stands for all that follows.
    EXPECT_EQ(textOf(set("one two six seven eight", box)), "onetwo/six…");

    style.wraps = false;
    // Each line is shortened for itself: the first gets an ellipsis, and "abc" stays whole.
    auto layout = set("one two three four\nabc", box);
    EXPECT_LE(layout.size().x, width * 1.01f);
    EXPECT_TRUE(textOf(layout).starts_with("one") && textOf(layout).ends_with("…/abc")) << textOf(layout);
    // Even where the ellipsis itself does not fit it is shown, so that the text does not vanish
    // without a sign.
    EXPECT_EQ(textOf(set("abc", {1, 1})), "…");  // room for nothing
}

TEST_F(TextTest, TakesEachCharacterFromTheFontThatHasIt) {
    auto font = Font::main();
    EXPECT_FALSE(font->glyph("a", false).isPicture);
    // The bare heart is drawn as a letter. The next one is followed by an invisible selector that
    // asks for the picture.
    EXPECT_FALSE(font->glyph("❤", false).isPicture);
    EXPECT_TRUE(font->glyph("❤️", false).isPicture);  // asks for the picture
    EXPECT_TRUE(font->glyph("🦇", true).isPicture);
    EXPECT_NE(font->glyph("a", false).advance, font->glyph("a", true).advance);
    // Four characters made of many code points: a family held together by joiners, a flag of two
    // letters, a thumb with its skin tone, and an e with an accent of its own.
    EXPECT_EQ(set("👨‍👩‍👧🇩🇪👍🏽e\u0301").characterCount(), 4);

    LogCapture log;
    // A code point for private use that none of the fonts has. It is drawn as an empty box, and
    // asking twice is logged once.
    EXPECT_EQ(font->glyph("\U000E1234", false).text, "□");
    EXPECT_EQ(font->glyph("\U000E1234", false).text, "□");
    EXPECT_EQ(log.count("No font can draw"), 1);
}

TEST_F(TextTest, PaintsTheCharactersThatAreVisible) {
    Screen::openHidden(100, 100);
    // With this view the two boxes lie left and right of the middle of the picture, where the
    // pixels at 35 and 65 are taken.
    createObject("camera").add<Camera>().orthographicSize = 0.5f;
    auto& text = createObject("text").add<WorldText>();
    text.setText("██");  // filled boxes
    text.look.style.size = 40;
    text.setColor({1, 0, 0});
    auto colors = [] {
        // A step of no time paints the scene anew without moving anything on.
        Runtime::step(0);
        Pixels picture = Screen::picture();
        return std::pair(picture.at(35, 50), picture.at(65, 50));
    };
    constexpr std::uint32_t RED = 0xFFFF0000, BLACK = 0xFF000000;
    EXPECT_EQ(colors(), std::pair(RED, RED));
    text.look.maxVisibleCharacters = 1;
    // The second box is not painted, but the first stays where it was: hidden characters keep
    // their room.
    EXPECT_EQ(colors(), std::pair(RED, BLACK));
    // The limit of one still holds and now counts from the second character.
    text.look.firstVisibleCharacter = 1;
    EXPECT_EQ(colors(), std::pair(BLACK, RED));
    // The painted glyphs have to be made again after this, and the picture must come out the same.
    Sheets::empty();
    EXPECT_EQ(colors(), std::pair(BLACK, RED));
    text.object().transform().setAt({5, 0});
    EXPECT_EQ(colors(), std::pair(BLACK, BLACK));
    EXPECT_FALSE(text.isVisible());

    // Objects go before the screen is closed, and the step completes their destruction, so that
    // later tests find neither.
    Scene::get().destroyAll(true);
    Runtime::step(0);
    Screen::close();
}
