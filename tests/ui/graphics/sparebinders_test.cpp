// Binders and tweens that are there for whoever makes the next panel.
#include "runtime/animation/clipplayer.h"
#include "runtime/canvas/image.h"
#include "runtime/canvas/layout/sizes.h"
#include "runtime/scene.h"
#include "support/testfolder.h"
#include "ui/graphics/looks.h"
#include "ui/lists/appearing/tweens.h"
#include "ui/text/zephtext.h"
#include "ui/widgets/rearranging.h"

namespace Tavik::test {

using runtime::Image, runtime::RawImage;

struct SpareBinders : Looks {};

TEST_F(SpareBinders, AStateTintsAGraphicAndChoosesItsMaterial) {
    // The materials have to be written before the view is shown, since its binders name them.
    const TestAssets files;
    for (std::string name : {"glow", "late", "frost"})
        files.write(name + ".material.json", R"({"name": ")" + name + R"("})");
    // "hot" is listed for two materials and the first entry counts, so "late" must never be seen.
    // Only "hot" has a tint of its own; the other states take the fallback.
    auto& view = show(R"("Image": {"color": "#0000ff"},
        "ViewStatefulCanvasRendererColorBinder": {"colors": {"hot": "#ff0000"}, "fallbackColor": "#00ff00"},
        "ViewStatefulImageMaterialBinder": {"materials": {"hot, warm": "glow", "hot": "late"}},
        "kids": [{"name": "raw", "box": "fill", "RawImage": {},
                  "ViewStatefulRawImageMaterialBinder": {"materials": {"cold": "frost"}}}])");
    // An empty name stands for no material, which is what a state without an entry leaves behind.
    auto materialOf = [](const runtime::Graphic& graphic) {
        return graphic.material ? graphic.material->name : "";
    };
    const Color red{1, 0, 0, 1}, green{0, 1, 0, 1}, blue{0, 0, 1, 1};
    const struct {
        std::string state;
        Color tint;
        std::string material, rawMaterial;
    } cases[] = {{"hot", red, "glow", ""}, {"cold", green, "", "frost"}, {"warm", green, "glow", ""}};

    auto& image = *view.get<Image>();
    for (auto& expected : cases) {
        SCOPED_TRACE(expected.state);
        set("state", expected.state);
        EXPECT_EQ(image.rendererColor, expected.tint);
        // The tint goes to the renderer's colour, and the blue of the image itself must stay as it
        // was in each state.
        EXPECT_EQ(image.color, blue);
        EXPECT_EQ(materialOf(image), expected.material);
        EXPECT_EQ(materialOf(*view.child(0).get<RawImage>()), expected.rawMaterial);
    }
}

TEST_F(SpareBinders, AFitterTakesTheShapeOfEachPictureAndKeepsItWithoutOne) {
    // The ratio of 99 fits no picture here, so a binder that does nothing is noticed.
    auto& view =
        show(R"("Image": {}, "AspectRatioFitter": {"ratio": 99}, "ViewAspectFittedImageBinder": {})");
    auto hill = Assets::get<Sprite>("UI/Kit[hill]");
    // With a square picture a ratio turned upside down would pass unseen.
    ASSERT_NE(hill->rect().width, hill->rect().height);
    // The second turn takes the picture away. The image loses its sprite but the ratio must still
    // be that of the hill.
    for (auto& sprite : {hill, Ptr<Sprite>()}) {
        set("sprite", sprite);
        EXPECT_EQ(view.get<Image>()->sprite, sprite);
        EXPECT_FLOAT_EQ(view.get<runtime::AspectRatioFitter>()->ratio,
                        hill->rect().width / hill->rect().height);
    }
}

TEST_F(SpareBinders, AColourFadesEitherWayAndNeverBeyondItsEnds) {
    // The curve runs from -1 to 2 on purpose. Unclamped it would begin at 0.25 - 0.5 = -0.25 and
    // end at 0.25 + 2 * 0.5 = 1.25.
    auto& view = show(R"("Image": {"color": "#ff0000"},
                         "ColorAlphaTween": {"startAlpha": 0.25, "lerpCurve": [[0, -1], [1, 2]]})");
    auto& tween = *view.get<UI::ColorAlphaTween>();
    auto& color = view.get<Image>()->color;
    auto told = tween.onTweenFinishEvent.register_([this] { calls.push_back("end"); });
    // Forwards the alpha goes from `startAlpha` to the 0.75 given to `start`; in reverse the same
    // two ends change places.
    for (auto [reverse, first, last] : {std::tuple(false, 0.25f, 0.75f), {true, 0.75f, 0.25f}}) {
        tween.start(0.75f, reverse);
        EXPECT_EQ(color.a, first);
        driver.pass(0.5);
        // Halfway the curve is at 0.5, which gives 0.25 + 0.5 * 0.5 = 0.5 in either direction.
        EXPECT_NEAR(color.a, 0.5f, 0.06f);
        driver.pass(0.6);
        EXPECT_EQ(color, (Color{1, 0, 0, last}));
    }
    tween.resetTween();
    // One end for each of the two fades. Resetting a tween that has finished must not tell a
    // third.
    EXPECT_EQ(calls, Calls(2, "end"));
}

TEST_F(SpareBinders, AFlightToAPointSetsOutFromWhereItsTargetIs) {
    auto& view = show(R"("PositionToTween": {"target": "@coin"}, "kids": [{"name": "coin"}])");
    auto& tween = *view.get<UI::PositionToTween>();
    auto& coin = view.child(0).transform();
    // The coin is moved after the view is shown, so the flight has to read its position when it
    // starts and not before.
    coin.setPosition({10, 20, 0});
    tween.start({110, 20, 0});
    driver.pass(0.4);
    EXPECT_EQ(coin.position(), Vec3(110, 20, 0));
    tween.start({0, 0, 0});
    // Long enough to have left, too short to arrive: the first flight was given 0.4.
    driver.pass(0.1);
    EXPECT_LT(coin.position().x, 110);
    tween.resetTween();
    driver.pass(0.4);
    // The reset puts the coin back to where this second flight set out, and no later frame may
    // carry it on.
    EXPECT_EQ(coin.position(), Vec3(110, 20, 0));
}

TEST_F(SpareBinders, NeighboursMakeRoomForWhatGrows) {
    auto& view = show(R"("Row": {"usesChildScale": true}, "kids": [
        {"name": "a", "box": [0, 0, 100, 100], "LayoutScaleTweenBinder": {"tweenId": "go", "scaleCurveX": [[0, 1], [0.1, 2]]}},
        {"name": "b", "box": [0, 0, 100, 100], "LayoutUniformScaleTweenBinder": {"tweenId": "go", "scaleCurve": [[0, 1], [0.1, 1.5]]}},
        {"name": "c", "box": [0, 0, 100, 100]}])");
    // Measured from the left edge of the row, so that the result does not hang on where the row's
    // own origin lies.
    float before = view.child(2).transform().localPosition().x - view.rectTransform().rect().x;
    set("playTween", "go");
    driver.pass(0.3);
    // "a" grows from 100 to 200 and "b" from 100 to 150, so "c" is pushed along by 100 + 50.
    EXPECT_FLOAT_EQ(view.child(2).transform().localPosition().x - view.rectTransform().rect().x,
                    before + 150);
}

TEST_F(SpareBinders, AClipBeginsAnewWheneverItsObjectIsSwitchedOn) {
    // The player does not start by itself, so whatever is seen to move was started by the trigger.
    const std::string player =
        R"("ClipPlayer": {"playAutomatically": false, "clip": {"tracks": {"scale": [[0, 1], [1, 2]]}}})";
    const std::string trigger = R"("VoEnableAnimationTrigger": {})";
    // Both orders of the two components are tried, as the trigger may be set up before the player
    // it needs.
    for (auto& parts : {player + "," + trigger, trigger + "," + player}) {
        SCOPED_TRACE(parts);
        auto& star = show(R"("kids": [{"name": "star", "active": false, )" + parts + "}]").child(0);
        // The scale is 1 plus the time seen: 1.5, then 2 where the clip ends, then 1.5 again. The
        // last shows that the clip starts over instead of staying at its end.
        for (double seen : {0.5, 1.2, 0.5}) {
            star.setActive(true);
            driver.pass(seen);
            EXPECT_NEAR(star.transform().localScale().x, 1 + std::min(seen, 1.0), 0.06);
            star.setActive(false);
        }
    }
}

TEST_F(SpareBinders, ABoxIsArrangedAheadOfTheRestOnlyInAFrameOfScrolling) {
    auto& view = show(
        R"("ScrollView": {"content": "@content"}, "ScrollRectValueLayoutUpdate": {"layout": "@row"}, "kids": [
        {"name": "content", "box": [0, 0, 600, 900]},
        {"name": "row", "box": [0, 0, 600, 100], "Row": {}, "kids": [{"name": "first", "box": [0, 0, 100, 100]}]},
        {"name": "idle", "ScrollRectValueLayoutUpdate": {}}])");
    auto& update = *view.get<UI::ScrollRectValueLayoutUpdate>();
    auto& first = view.find("row/first")->transform();
    const Vec3 inLine = first.localPosition();
    // Pushes the box out of line and calls the late frame by hand. The driver runs no frame in
    // between, so only this call can have put it back.
    auto isPutBackInLine = [&] {
        first.setLocalPosition({77, 77, 0});
        update.onLateFrame();
        return first.localPosition() == inLine;
    };
    // Lets the first arranging settle, after which nothing has scrolled and the call must leave
    // the box alone.
    driver.step(2);
    EXPECT_FALSE(isPutBackInLine());
    // One scroll is good for one arranging: the first call uses it up and the second finds nothing
    // to do.
    view.get<runtime::ScrollView>()->changed.fire({});
    EXPECT_TRUE(isPutBackInLine());
    EXPECT_FALSE(isPutBackInLine());
    // Without a scroll view or a layout to serve, the component switches itself off.
    EXPECT_FALSE(view.find("idle")->get<UI::ScrollRectValueLayoutUpdate>()->enabled());
}

TEST_F(SpareBinders, TheOtherKindsOfTextFieldAndTimerBarWorkLikeTheirKin) {
    auto& view = show(R"("kids": [
        {"name": "plain", "box": [0, 0, 300, 80], "ZephText": {"text": "Lv {level}", "font": "Fonts/Title"}, "ViewTextBinder": {}},
        {"name": "field", "box": [0, 100, 300, 80], "Label": {}, "TextField": {"label": "@."}, "ViewSdfTextInputFieldBinder": {}},
        {"name": "bar", "box": [300, 0, 300, 80], "SlicedFilledImage": {}, "ViewTimerSlicedFilledImageBinder": {}}])");
    listen<std::string>("inputCallback");
    set("level", "7");
    set("countdown", 4.0);
    set("countdownEnable", true);
    driver.pass(1, 0.1);
    EXPECT_EQ(view.child(0).get<ZephText>()->text(), "Lv 7");
    // One of the four seconds has gone, and 3 / 4 of the bar is left.
    EXPECT_NEAR(view.child(2).get<Image>()->fillAmount, 0.75f, 0.03f);
    driver.type("View", "field", "ab");
    // The callback comes after each letter, with the whole text so far.
    EXPECT_EQ(calls, (Calls{"a", "ab"}));
}

}
