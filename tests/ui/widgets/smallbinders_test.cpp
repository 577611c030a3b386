// The binders and elements that each do one small thing.
#include "runtime/canvas/label.h"
#include "runtime/canvas/layout/grid.h"
#include "runtime/canvas/layout/stack.h"
#include "runtime/figures/figurerenderer.h"
#include "runtime/time/time.h"
#include "ui/animation/skeletongraphic.h"
#include "ui/controls/busybutton.h"
#include "ui/element/sequence.h"
#include "ui/element/states.h"
#include "ui/graphics/canvasbinders.h"
#include "ui/graphics/looks.h"
#include "ui/graphics/statefulobjects.h"
#include "ui/text/timers/timertext.h"
#include "ui/widgets/refreshlayout.h"

namespace Tavik::test {

using runtime::Image;
using SmallBinders = Looks;

// The state travels from the view's group to the picture and from the picture to the tint, which
// the view itself does not list.
TEST_F(SmallBinders, AStateReachesColoursAndPicturesThroughTheirGroup) {
    show(R"("VoStatefulGroupBinder": {"subStatefulUIObjects": ["@picture"]}, "kids": [
        {"name": "picture", "box": "fill", "Image": {}, "VoStatefulUIImage": {"sprites": {"a, b": "UI/Kit[dot]", "b,": "UI/Kit[knob]"},
                                                               "subStatefulUIObjects": ["@^/tint"]}},
        {"name": "tint", "box": "fill", "Image": {}, "VoStatefulUIColor": {"colors": {"a, b,": "#ff0000"}, "fallback": "#0000ff"}}])");
    driver.step();
    const Color red{1, 0, 0, 1}, blue{0, 0, 1, 1};
    // Both sprite keys hold b, and dot must win. Case counts, so "B" finds nothing. The empty
    // state finds the picture's key "b,", which ends in a comma, but not the colours' key "a, b,",
    // so the tint takes its fallback, blue.
    for (auto [state, sprite, color] : {std::tuple("b", "dot", red), {"B", "", blue}, {"", "knob", blue}}) {
        set("state", state);
        // An image that is switched off counts as having no sprite.
        EXPECT_EQ(driver.get<Image>("View", "picture").enabled() ? driver.sprite("View", "picture") : "",
                  sprite);
        EXPECT_EQ(driver.get<Image>("View", "tint").color, color) << state;
    }
}

TEST_F(SmallBinders, PropertiesReachTheCanvasItsPartsAndTheirMaterial) {
    auto& view =
        show(R"("Canvas": {}, "ViewCanvasBinder": {}, "RayCastTargetBinder": {"graphics": ["@a"]}, "kids": [
        {"name": "a", "box": "fill", "Image": {}, "ViewSiblingIndexBinder": {}, "ViewMaterialBinder": {"canChangeParameter": true}},
        {"name": "b", "box": "fill", "SlicedFilledImage": {}, "ZephNamespaceScope": {}, "ViewBehaviorBinder": {},
         "ViewSlicedFillImageColorBinder": {"canSetActive": false}}])");
    // This feeds the object b, whose scope gives no Namespace, so the name here has to agree with
    // the object's.
    UIElement b{element, "b"};
    driver.step();
    auto& picture = driver.get<Image>("View", "a");
    auto& bar = driver.get<Image>("View", "b");
    set("canvas_sortingOrder", 5);
    set("canvas_enable", false);
    set("raycastTarget", false);
    set("setSiblingIndex", 1);
    set("singleMaterialParameter", MaterialParameter("_Glow", true));
    // A string is no value the binder can put into a material, so it logs instead. The expectation
    // has to stand before the call that logs. The true that was set earlier stays, and reads as
    // the number 1 below.
    driver.log.expect("Unknown Parameter Type");
    set("singleMaterialParameter", MaterialParameter("_Glow", std::string("much")));
    // Both changes go through b's own element, and the checks below follow without a frame in
    // between.
    b.setProperty("color", Color{1, 0, 0, 1});
    b.setEnabled(false);

    EXPECT_EQ(view.get<runtime::Canvas>()->order, 5);
    EXPECT_FALSE(view.get<runtime::Canvas>()->enabled() || picture.raycastTarget);
    EXPECT_EQ(picture.object().siblingIndex(), 1);
    EXPECT_EQ(picture.material->values.number(runtime::propertyId("_Glow")), 1);
    EXPECT_EQ(bar.color, (Color{1, 0, 0, 1}));
    // With canSetActive off, disabling the element switches off just the image and leaves its
    // object active.
    EXPECT_TRUE(bar.object().isActive() && !bar.enabled());
}

// The last two arguments are the channel and the seconds of rest. Gold and gems share channel 0
// and rest for a second, while other has channel 1 and no rest.
TEST_F(SmallBinders, BusyButtonsOfOneChannelRestTogether) {
    BusyButtonElement gold{element, "gold", 0, 1}, gems{element, "gems", 0, 1}, other{element, "other", 1, 0};
    // The name is copied into the callback, since the loop's own variable is gone by the time a
    // button is tapped.
    for (auto [button, name] : {std::pair(&gold, "gold"), {&gems, "gems"}, {&other, "other"}})
        button->setBusyLeftClick([this, name = name] { calls.push_back(name); });
    show(
        R"("Row": {}, "kids": [{"use": "UI/Kit/Pressable", "name": "gold"}, {"use": "UI/Kit/Pressable", "name": "gems"},
                                {"use": "UI/Kit/Pressable", "name": "other"}])");
    // Gold's first tap puts channel 0 to rest, which swallows the taps on gems and the second one
    // on gold. Both taps on other count.
    for (auto* name : {"gold", "gems", "other", "other", "gold"}) driver.tap("View", name);
    driver.pass(1);
    driver.tap("View", "gems");
    EXPECT_EQ(calls, (Calls{"gold", "other", "other", "gems"}));
}

TEST_F(SmallBinders, ALongPressSurvivesASlowDragAndBeginsAnewAfterAQuickMove) {
    listen("leftClickCallback");
    listen("leftLongPressCallback");
    show(R"("Selectable": {}, "ViewDraggableLongPressBinder": {})");
    driver.step();
    Vec2 at = driver.rect("View").center();
    // Neither the 0.6 seconds before the move nor the 0.5 after it make a long press, only both
    // together. So the callback tells whether the press lived through the move. Six strides of 30
    // end 180 away, six of 5 end 30 away.
    auto holdAndMove = [&](float stride) {
        driver.press(at);
        driver.pass(0.6);
        for (int i = 1; i <= 6; ++i) driver.move(at + Vec2{stride * float(i), 0});
        driver.pass(0.5);
        driver.release(at);
    };
    holdAndMove(30);
    // Only long presses are counted, as a click from this drag would not matter; the list is then
    // emptied for the exact comparison below.
    EXPECT_EQ(std::ranges::count(calls, "leftLongPressCallback"), 0);
    calls.clear();
    holdAndMove(5);
    driver.hold("View", "", 2.5);
    driver.tap("View");
    // The slow drag and the long hold give two long presses in all. Letting go after them adds no
    // click; the only one comes from the tap.
    EXPECT_EQ(calls, (Calls{"leftLongPressCallback", "leftLongPressCallback", "leftClickCallback"}));
}

TEST_F(SmallBinders, ALayoutWorksOnlyForAMomentAfterEachRefresh) {
    RefreshLayoutGroupElement layout{element};
    layout.refreshLayout();
    show(
        R"("Row": {}, "RefreshLayoutGroupBinder": {}, "kids": [{"name": "a", "box": [0, 0, 50, 50]}, {"name": "b", "box": [0, 0, 50, 50]}])");
    // These frames use up the refresh that was asked for before the view existed, so the layout is
    // at rest when the gap changes.
    driver.step(10);
    auto gap = [&] { return driver.rect("View", "b").center().x - driver.rect("View", "a").center().x; };
    driver.get<runtime::Row>("View").gap = 30;
    driver.step(10);
    // The boxes are 50 wide and touch, so their centres are 50 apart. The new gap of 30 has no
    // effect until the next refresh, which makes it 80.
    EXPECT_EQ(gap(), 50);
    layout.refreshLayout();
    driver.step(10);
    EXPECT_EQ(gap(), 80);
}

TEST_F(SmallBinders, ATimerTextHidesWhenItsTimeIsUp) {
    TimerTextElement timer;
    auto text = [&] { return timer.getProperty<std::string>("text"); };
    // One tick takes a minute off 30 hours, which leaves 29h 59m in the default format.
    timer.setRemainTime(TimeSpan::fromHours(30));
    timer.tickTimePerMinute();
    EXPECT_EQ(text(), "29h 59m");
    // The function turns the time into text, and the pattern puts that text in place of {0}.
    timer.setRemainTime(
        TimeSpan::fromSeconds(1), [](TimeSpan left) { return DateTimeUtil::toMMSS(left); }, "In {0}");
    auto last = text();
    EXPECT_TRUE(last.starts_with("In 00"));
    timer.tickTimePerSecond();
    // The tick uses up the last second. The element is disabled but keeps its last text, rather
    // than showing zero.
    EXPECT_TRUE(!timer.enabled() && text() == last);
    // Setting a time enables the element again. A pattern without {0} is shown as it stands, and
    // no function is needed.
    timer.setRemainTime(TimeSpan::fromHours(1), {}, "Soon");
    EXPECT_TRUE(timer.enabled() && text() == "Soon");
}

TEST_F(SmallBinders, ATickerComesInAgainWhenAllOfItHasGone) {
    show(
        R"("kids": [{"name": "news", "box": ["left", 0, 0, 10, 40], "Label": {"text": "News", "wraps": false},
                      "TextScrollBinder": {"speed": 120}}])");
    auto& label = driver.get<runtime::Label>("View", "news");
    float leftmost = 0;
    // The label comes in again at exactly 600. The comparison is exact too, so it relies on the
    // binder putting the label there outright, and on seeing it before it moves on.
    driver.waitFor([&] {
        leftmost = std::min(leftmost, label.rectTransform().offset().x);
        return label.rectTransform().offset().x == 600;
    });
    // The label must have gone left by its whole width before it returned. It moves in steps, so
    // it may overshoot a little: at speed 120, a frame of a sixtieth of a second takes it 2
    // further.
    EXPECT_NEAR(leftmost, -label.preferredWidth(), 2);
}

// FromContentScope picks the template by the state of each entry, FromBinderScope by the state of
// the list as a whole.
TEST_F(SmallBinders, EachEntryGetsTheTemplateOfItsStateOrThatOfTheList) {
    StaticUISequence<StateControlElement<std::string>> list{element, "list"};
    for (std::string state : {"b", "a"}) list.addElement(state);
    list.setProperty("state", "a");
    // Both views name the namespace list, so they show the same entries although their objects are
    // called own and shared.
    auto listBy = [](std::string name, std::string mode) {
        return R"({"name": ")" + name +
               R"(", "box": "fill", "ZephNamespaceScope": {"Namespace": "list"}, "Row": {},
            "ViewStatefulTemplateListBinder": {"stateProvider": ")" +
               mode + R"(", "subUITemplates": [
              {"stateID": "a", "template": "@a"}, {"stateID": "b", "template": "@b"}]},
            "kids": [{"name": "a", "box": [0, 0, 50, 50], "Label": {"text": "A"}}, {"name": "b", "box": [0, 0, 50, 50], "Label": {"text": "B"}}]})";
    };
    show(R"("kids": [)" + listBy("own", "FromContentScope") + "," + listBy("shared", "FromBinderScope") +
         "]");
    driver.step(2);
    // The state changes before the two entries are added. In the shared view they therefore get
    // template b, while entries that are already there keep theirs.
    list.setProperty("state", "b");
    list.addElement(std::string("a"));
    list.addElement(std::string("unknown"));
    // This removes the entry with state b, and leaves a, a and unknown.
    list.removeElement(list[0]);
    driver.step(2);
    // No template has the state unknown, so the own view shows nothing for that entry. The shared
    // view does not look at entry states: the older entry keeps A and the two new ones are B.
    EXPECT_EQ(driver.text("View", "own"), "A A");
    EXPECT_EQ(driver.text("View", "shared"), "A B B");
}

TEST_F(SmallBinders, ALongListInAColumnPushesWhatFollowsIt) {
    StaticUISequence<UIElement> list{element, "list"};
    list.addElement();
    show(
        R"("ScrollView": {"content": "@all"}, "kids": [{"name": "all", "box": ["wide top"], "Column": {}, "kids": [
        {"name": "list", "box": ["wide top"], "ZephNamespaceScope": {}, "ViewInfiniteListLayoutGroupBinder": {"subUITemplate": "@row"},
         "kids": [{"name": "row", "box": [0, 0, 100, 40]}]},
        {"name": "footer", "box": [0, 0, 100, 20]}]}])");
    driver.step(3);
    float before = driver.rect("View", "footer").y;
    list.addElement();
    driver.step();
    // Heights grow upwards, so a footer pushed down by one row of 40 has a y that is 40 less.
    EXPECT_EQ(driver.rect("View", "footer").y, before - 40);
}

TEST_F(SmallBinders, ALongGridInAColumnPushesWhatFollowsItRowByRow) {
    StaticUISequence<UIElement> list{element, "list"};
    list.initSequence(2);
    show(
        R"("ScrollView": {"content": "@all"}, "kids": [{"name": "all", "box": ["wide top"], "Column": {}, "kids": [
        {"name": "list", "box": ["wide top"], "ZephNamespaceScope": {}, "kids": [{"name": "cell", "box": [0, 0, 9, 9]}],
         "ViewInfiniteGridListLayoutGroupBinder": {"subUITemplate": "@cell", "cellSize": [200, 40], "spacing": [0, 10]}},
        {"name": "footer", "box": [0, 0, 100, 20]}]}])");
    auto footerAfter = [&](int entries) {
        list.initSequence(entries);
        driver.step(2);
        EXPECT_EQ(driver.count("View", "list"), entries);
        // The distance from the top of the view to the top of the footer, which is the height that
        // the list takes up.
        return driver.rect("View").max().y - driver.rect("View", "footer").max().y;
    };
    // Three cells of 200 fit side by side, so three entries make one row of 40. A fourth starts a
    // second row: 40 + 10 + 40 = 90. Without entries no height is left, not even a spacing.
    EXPECT_EQ(footerAfter(3), 40);
    EXPECT_EQ(footerAfter(4), 90);
    EXPECT_EQ(footerAfter(0), 0);

    footerAfter(3);
    // At a width of 400 only two cells fit, so the same three entries now need two rows, again 90
    // high.
    runtime::resize(driver.at("View").rectTransform(), {400, 200});
    driver.step(2);
    EXPECT_EQ(driver.rect("View", "list").height, 90);
}

TEST_F(SmallBinders, ALayoutCanBeMadeToPlaceItsChildrenAheadOfTheFrame) {
    auto& view = show(R"("Grid": {"cell": [50, 50]}, "ListBinderLayout": {},
                         "kids": [{"name": "a", "box": [0, 0, 9, 9]}])");
    Vec2 before = driver.rect("View", "a").center();
    view.get<runtime::Grid>()->padding = {10, 20, 0, 0};
    // Each call places the children along one axis at once, with no frame in between. The first
    // moves the child by the 10 at the left; its height changes only with the second, by the 20 at
    // the top, which is negative as y grows upwards.
    view.get<ListBinderLayout>()->updateLayoutHorizontal();
    EXPECT_EQ(driver.rect("View", "a").center() - before, Vec2(10, 0));
    view.get<ListBinderLayout>()->updateLayoutVertical();
    EXPECT_EQ(driver.rect("View", "a").center() - before, Vec2(10, -20));
}

TEST_F(SmallBinders, AFigurePlaysByKeysAndTellsOfItsEndsAlsoWhileTheGameRests) {
    SkeletonGraphicElement hero{element};
    hero.setSkeletonDataAsset(Assets::get<runtime::Figure>("Figures/Wren"));
    hero.setCallback<std::string, std::string>(
        "animationEventCallback", [&](auto& motion, auto& word) { calls.push_back(motion + " " + word); });
    hero.setCallback<std::string>("animationEndCallback",
                                  [&](const std::string& motion) { calls.push_back("end " + motion); });
    // This records the bare name of the motion, so an end, recorded above with "end " before it,
    // can be told from a completion.
    listen<std::string>("animationCompleteCallback");
    hero.setAnimation("fall");
    // Game time stands still from here on, so whatever plays below has to run on time that is not
    // scaled.
    Time::setTimeScale(0);
    show(
        R"("FigureImage": {}, "SkeletonGraphicBinder": {"canChangeSkeletonDataAsset": true, "allowAnimationEventCallback": true,
        "allowAnimationEndCallback": true, "allowAnimationCompleteCallback": true, "settings": [
        {"key": "fall", "animationName": "dead"}, {"key": "go", "animationName": "walk", "isLoop": true}]})");
    driver.pass(3, 0.1);
    // The key fall was set before the view existed and still plays. The callback gives the name of
    // the motion, dead, and not the key. It comes once, as this setting does not loop.
    EXPECT_EQ(std::exchange(calls, {}), Calls{"dead"});

    set("animationAdd", "nothing");
    // No setting has the key fly. The element is told so by the event noKey, and then of an end,
    // so that whoever waits for the end is not left waiting. Adding the unknown key nothing calls
    // nobody.
    hero.setAnimation("fly");
    EXPECT_EQ(calls, (Calls{"fly noKey", "end fly"}));
    set("animationAdd", "go");
    driver.pass(0.5);
    auto& image = driver.get<runtime::FigureImage>("View");
    EXPECT_EQ(image.actor.playing(0)->motion->name, "walk");
    // Without a figure the image is switched off.
    hero.setSkeletonDataAsset(nullptr);
    EXPECT_FALSE(image.enabled());
}

}
