/*
 * Plays clips, animator states and tweens on small views and checks where they end and what they
 * tell. A test shows a view from a piece of its tree, starts a movement by setting a property to
 * its name, and lets the driver pass time. The callbacks it listens to gather in `calls`, whose
 * order and number show which ends were told. Curves are pairs of time and value, so [[0, 1],
 * [0.5, 0]] goes from 1 to 0 in half a second, and the times passed are chosen to fall before or
 * after such an end.
 */
#include "runtime/canvas/canvas.h"
#include "runtime/canvas/image.h"
#include "runtime/time/time.h"
#include "ui/animation/tweens.h"
#include "ui/graphics/looks.h"

namespace Tavik::test {

// CLIPS has three kinds of entry: a clip from the kit, one written out that shrinks the view in
// half a second, and a name without a clip.
struct Moves : Looks {
    static constexpr auto CLIPS = R"("ViewAnimationBinder": {"allowAnimationEndCallback": true, "settings": {
        "in": "UI/Kit[grow]", "out": {"tracks": {"scale": [[0, 1], [0.5, 0]]}}, "nothing": null}})";
    static float scaleOf(const SceneObject& view) { return view.transform().localScale().x; }
};

TEST_F(Moves, ClipsTellTheirEndsAlsoWhenCutShortOrMissing) {
    auto& view = show(CLIPS);
    listen<std::string>("animationEndCallback");
    set("animationSkip", "out");
    // "unknown" tells nothing. "nothing" has no clip and "hidePanel" no entry, but both are told
    // at once, so nobody waits for them in vain. "out" begins to play.
    for (auto* key : {"unknown", "nothing", "hidePanel", "out"}) set("animationPlay", key);
    driver.pass(0.3);
    set("animationPlay", "out");  // goes on
    // 0.3 and 0.3 seconds are more than the half second of "out". Had the second request started
    // it anew, its end would not be told yet.
    driver.pass(0.3);
    EXPECT_EQ(calls, (Calls{"nothing", "hidePanel", "out"}));
    set("animationPlay", "in");
    set("animationSkip", "in");
    // Skipping puts the view at the end of the clip at once. The time that passes next must not
    // tell that end a second time.
    EXPECT_EQ(scaleOf(view), 1);
    driver.pass(0.5);
    EXPECT_EQ(calls, (Calls{"nothing", "hidePanel", "out", "in"}));
}

TEST_F(Moves, TheEndOfAClipMayStartTheNext) {
    auto& view = show(CLIPS);
    element.setCallback<std::string>("animationEndCallback", [&](const std::string& key) {
        calls.push_back(key);
        // The next clip is asked for while the end of the first is still being told. The scale of
        // 0 shows that it has really played.
        if (key == "in") set("animationPlay", "out");
    });
    set("animationPlay", "in");
    driver.pass(1);
    EXPECT_EQ(calls, (Calls{"in", "out"}));
    EXPECT_EQ(scaleOf(view), 0);
}

// What differs between the three ways to move a view: its tree, the property that starts it and
// the callback that tells its end.
struct Vocabulary {
    const char *view, *play, *callback;
};
// The same tests for each way. "out" is the name of the clip, the state and the tween alike, and
// each takes half a second, on which the times below rest.
struct Unseen : Looks, testing::WithParamInterface<Vocabulary> {
    void SetUp() override {
        show(GetParam().view);
        // The end of an animator state is told without a name, the others with one, so the
        // listener must have the fitting type.
        std::string_view(GetParam().play) == "animatorState" ? listen(GetParam().callback)
                                                             : listen<std::string>(GetParam().callback);
    }
    void play() { set(GetParam().play, "out"); }
};
INSTANTIATE_TEST_SUITE_P(
    All, Unseen,
    testing::Values(Vocabulary{Moves::CLIPS, "animationPlay", "animationEndCallback"},
                    Vocabulary{
                        R"("ViewAnimatorBinder": {"callbackOnFinish": true}, "Animator": {"controller": {
                                   "states": {"out": {"clip": {"tracks": {"x": [[0.5, 1]]}}}}}})",
                        "animatorState", "animationEndCallback"},
                    Vocabulary{R"("UniformScaleTweenBinder": {"tweenId": "out", "scaleCurve": [[0.5, 1]]})",
                               "playTween", "tweenEndCallback"}),
    [](auto& info) { return info.param.play; });

TEST_P(Unseen, NobodyWaitsForAnObjectThatIsOrBecomesInactive) {
    element.setEnabled(false);
    play();
    driver.step();
    // On an inactive object the end is told after one step, though nothing could play.
    EXPECT_EQ(calls.size(), 1u);

    element.setEnabled(true);
    driver.pass(1);
    play();
    driver.pass(0.1);
    // Only 0.1 of the 0.5 seconds have passed, and the end is told all the same. Otherwise code
    // that waits for it would wait for ever.
    element.setEnabled(false);
    driver.step();
    EXPECT_EQ(calls.size(), 2u);
}

// Here no step lies between the request and the showing, so the movement must not be cut short as
// above. After 0.4 seconds it still plays, after 0.7 it has ended. The time scale of 0 must not
// hold it up.
TEST_P(Unseen, WhatIsAskedForJustBeforeTheObjectIsShownPlaysWholeEvenInAPause) {
    Time::setTimeScale(0);
    element.setEnabled(false);
    play();
    element.setEnabled(true);
    driver.pass(0.4);
    EXPECT_TRUE(calls.empty());
    driver.pass(0.3);
    EXPECT_EQ(calls.size(), 1u);
}

TEST_F(Moves, AnAnimatorEndsAnUnknownStateButTellsNothingAfterATrigger) {
    show(R"("ViewAnimatorBinder": {"callbackOnFinish": true, "canSetTrigger": true},
            "Animator": {"controller": {"states": {"wait": {"on": {"go": "gone"}}}}})");
    listen("animationEndCallback");
    set("animatorState", "unknown");
    driver.step(2);
    EXPECT_EQ(calls.size(), 1u);
    set("animatorState", "wait");
    driver.pass(0.2);
    set("animatorTrigger", "go");
    driver.pass(0.2);
    // Still the one call of the unknown state: neither "wait" nor the state "gone", to which the
    // trigger leads, has told an end.
    EXPECT_EQ(calls.size(), 1u);
}

TEST_F(Moves, TweensOfOneIdPlayTogetherAndResetEachInItsWay) {
    set("playTween", "go");
    listen<std::string>("tweenEndCallback");
    // "go" was set before there was a view and is played as soon as there is one. "other" fits no
    // tween and does not stop it.
    auto& view = show(R"("GroupAlpha": {}, "kids": [{"name": "glow"}],
        "ViewCanvasGroupAlphaTweenBinder": {"tweenId": "go", "alphaCurve": [[0, 0], [1, 1]]},
        "AnchoredDestPositionTweenBinder": {"tweenId": "go", "destination": [5, 7], "lerpCurve": [[0, 0], [2, 1]]},
        "RotationTweenBinder": {"tweenId": "go", "rotationCurveZ": [[0, 0], [0.2, 90]],
                                "triggerFinishCallback": false, "onTweenEnd": [{"hide": "@glow"}]})");
    set("playTween", "other");
    driver.pass(1.2);
    // After 1.2 seconds the alpha tween, which takes one, has told its end. The position needs
    // two. The rotation ended after 0.2 without a call, as its tree says, but its action has
    // hidden the glow.
    EXPECT_EQ(calls, Calls{"go"});
    EXPECT_EQ(view.transform().rotation().z, 90);
    EXPECT_FALSE(view.find("glow")->activeSelf());
    set("playTweenReset", "go");
    driver.pass(2);
    // On a reset the alpha goes back to its start, while the position jumps to its destination.
    // Neither tells an end.
    EXPECT_EQ(view.get<runtime::GroupAlpha>()->alpha, 0);
    EXPECT_EQ(view.rectTransform().offset(), (Vec2{5, 7}));
    EXPECT_EQ(calls, Calls{"go"});
}

TEST_F(Moves, AnActionMayStartATweenOnWhatItHasJustShown) {
    // The glow is inactive at first, and a tween on an inactive object ends at once, so it must be
    // shown before it is started. The two take 0.1 and 0.2 seconds, well within the 0.6.
    auto& view = show(R"("UniformScaleTweenBinder": {"tweenId": "go", "scaleCurve": [[0.1, 1]],
                          "onTweenEnd": [{"show": "@glow", "start": "@glow"}]},
                         "kids": [{"name": "glow", "active": false,
                                   "UniformScaleTweenBinder": {"tweenId": "glow", "scaleCurve": [[0, 0], [0.2, 3]]}}])");
    set("playTween", "go");
    driver.pass(0.6);
    EXPECT_EQ(scaleOf(*view.find("glow")), 3);
}

TEST_F(Moves, AStateWithAClipShowsItsChildAfterwardsUnlessAnotherOvertakesIt) {
    auto& view = show(R"("ViewAnimatedStatefulBinder": {"settings": {"open": "UI/Kit[grow]"}},
                         "kids": [{"name": "shut"}, {"name": "open", "active": false}])");
    // "shut" overtakes the clip of "open", whose end must then no longer show the child "open".
    for (auto* state : {"open", "shut"}) set("state", state);
    driver.pass(0.5);
    set("state", "open");
    driver.pass(0.1);
    // While the clip of "open" plays, the old child stays. The change comes with its end.
    EXPECT_TRUE(view.find("shut")->activeSelf());
    driver.pass(0.3);
    EXPECT_TRUE(view.find("open")->activeSelf());
}

TEST_F(Moves, AFlipBookWrapsAsItIsTold) {
    for (auto [mode, expected] :
         {std::pair{"Once", "cdppppp"}, {"Loop", "cdpcdpc"}, {"PingPong", "cdppdcc"}}) {
        auto& view =
            show(R"("Image": {}, "ViewSpriteSheetImageEnableAnimation": {"duration": 3, "wrapMode": ")" +
                 std::string(mode) + R"(", "sprites": ["UI/Kit[card]", "UI/Kit[dot]", "UI/Kit[pill]"]})");
        std::string seen;
        // Three sprites in three seconds give one second each. Starting at 0.5, each look falls in
        // the middle of a sprite, away from the changes.
        driver.pass(0.5, 0.1);
        for (int i = 0; i < 7; ++i, driver.pass(1, 0.1))
            seen += view.get<runtime::Image>()->sprite->name()[0];
        // The letters are those of card, dot and pill. "PingPong" shows the sprite at each turn
        // twice: c d p, p d c, c.
        EXPECT_EQ(seen, expected);
    }
}

TEST_F(Moves, APopupThatHasOnlyAClipForLeavingComesBackWhole) {
    listen<std::string>("animationEndCallback");
    auto& view = show(R"("ViewAnimationBinder": {"allowAnimationEndCallback": true,
                         "settings": {"hidePanel": {"tracks": {"scale": [[0, 1], [0.5, 0]]}}}})");
    // After 0.2 seconds the leaving is cut short and its end is not told. After 1.0 it is over and
    // is told. Both times "showPanel", which has no clip, must bring the scale back to 1.
    for (double leaving : {0.2, 1.0}) {
        set("animationPlay", "hidePanel");
        driver.pass(leaving);
        set("animationPlay", "showPanel");
        driver.pass(1);
        EXPECT_EQ(scaleOf(view), 1);
    }
    EXPECT_EQ(calls, (Calls{"showPanel", "hidePanel", "showPanel"}));
}

TEST_F(Moves, EachKindOfTweenEndsWithTheLastValueOfItsCurve) {
    auto& view = show(R"("Image": {}, "SpriteRenderer": {}, "ParticleSystem": {},
        "ViewAlphaTweenBinder": {"tweenId": "go", "alphaCurve": [[0, 1], [0.1, 0.25]]},
        "ViewImageFillTweenBinder": {"tweenId": "go", "fillCurve": [[0, 0], [0.2, 0.5]]},
        "SpriteRendererAlphaTweenBinder": {"tweenId": "go", "alphaCurve": [[0, 1], [0.1, 0.75]]},
        "ParticleMaxAlphaTweenBinder": {"tweenId": "go", "alphaCurve": [[0, 0.5]]},
        "ScaleTweenBinder": {"tweenId": "go", "scaleCurveY": [[0, 1], [0.3, 2]]},
        "AnchorMinMaxTweenBinder": {"tweenId": "go", "lerpCurve": [[0, 0], [0.1, 3]], "minDestination": [0.5, 0]},
        "kids": [{"name": "words", "box": "fill", "Label": {},
                  "ViewTextAlphaTweenBinder": {"tweenId": "go", "alphaCurve": [[0, 1], [0.1, 0]]}}])");
    listen<std::string>("tweenEndCallback");
    set("playTween", "go");
    driver.pass(0.4);
    // One call for each of the seven tweens. The longest takes 0.3 seconds, so all are over after
    // 0.4.
    EXPECT_EQ(calls, Calls(7, "go"));
    EXPECT_EQ(view.get<runtime::Image>()->color.a, 0.25f);
    EXPECT_EQ(view.get<runtime::Image>()->fillAmount, 0.5f);
    EXPECT_EQ(view.get<SpriteRenderer>()->color.a, 0.75f);
    // A curve with a single point sets its value without any movement.
    EXPECT_EQ(view.get<ParticleSystem>()->startColor.back().color.a, 0.5f);
    // Only y has a curve, so x and z keep their 1.
    EXPECT_EQ(view.transform().localScale(), Vec3(1, 2, 1));
    // The curve ends at 3, but the anchor stops at its destination, which is reached at 1.
    EXPECT_EQ(view.rectTransform().anchorMin(), Vec2(0.5f, 0));
    EXPECT_EQ(view.child(0).get<runtime::Graphic>()->color.a, 0);
}

}
