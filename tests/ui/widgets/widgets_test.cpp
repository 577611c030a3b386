// The widgets, against places that were worked out by hand.
#include <gtest/gtest.h>

#include "driver/driver.h"
#include "runtime/canvas/controls/selection.h"
#include "runtime/scene.h"
#include "ui/widgets/layouts.h"
#include "ui/widgets/rearranging.h"
#include "ui/widgets/rectfollowing.h"

using namespace Tavik;
using runtime::ScrollView, runtime::Selection;

namespace {

struct Widgets : testing::Test {
    Driver driver;

    // A box of 400 by 400 at the upper left, with children that are 100 by 100.
    SceneObject& group(const std::string& part, int children) {
        // The part is the inside of a JSON object, without a comma at its end, as one is added
        // after it.
        std::vector<std::string> kids(children, R"({"box": [0, 0, 100, 100]})");
        return driver.show(R"({"box": [0, 0, 400, 400], )" + part + R"(, "kids": [)" + joinText(kids, ",") +
                           "]}");
    }
    static Vec2 middleOf(const SceneObject& object) {  // from the upper left
        // World heights grow upwards from the bottom of a screen 1280 high, so they are turned
        // round here. A middle at (50, 1230) becomes (50, 50). Rounding keeps small float errors
        // out of the exact comparisons.
        Vec2 middle = worldRect(object.rectTransform()).center();
        return {std::round(middle.x), std::round(1280 - middle.y)};
    }
};

}

TEST_F(Widgets, TheGridPlacesItsLastChild) {
    // It has no braces, so that the cases can append further settings, each with a comma in front.
    const std::string THREE =
        R"("constraint": "FixedColumnCount", "constraintCount": 3, "alignment": "UpperCenter")";
    // Three columns take 300 of the 400, so they start at 50, and a seventh child alone in row
    // three is at 100, or at 200 when that row is centred. From the right, the eighth of eight is
    // at 150. With gap and padding, three columns fit, and the fifth child is at 5 + 110 + 50 =
    // 165 and 5 + 120 + 50 = 175. At half scale eight fit in a row, so the tenth is at 75, 75. A
    // count of 0 works as one column.
    const struct {
        std::string settings;
        int children;
        Vec2 last;
    } CASES[] = {
        {THREE, 7, {100, 250}},
        {THREE + R"(, "alignFinalRow": true)", 7, {200, 250}},
        {THREE + R"(, "alignFinalRow": true)", 6, {300, 150}},
        {THREE + R"(, "alignFinalRow": true, "startCorner": "UpperRight")", 8, {150, 250}},
        {THREE + R"(, "startCorner": "LowerLeft")", 7, {100, 50}},
        {R"("gap": [10, 20], "padding": [5, 5, 5, 5])", 5, {165, 175}},
        {R"("childScale": [0.5, 0.5, 1], "childPivot": [0, 1])", 10, {75, 75}},
        {R"("constraint": "FixedRowCount", "startAxis": "Vertical", "alignFinalRow": true, "alignment": "MiddleLeft")",
         5,
         {250, 100}},
        {R"("constraint": "FixedColumnCount", "constraintCount": 0)", 2, {50, 150}},
    };
    for (auto& [settings, children, last] : CASES) {
        SceneObject& grid = group(R"("ZephGridLayoutGroup": {)" + settings + "}", children);
        EXPECT_EQ(middleOf(grid.child(children - 1)), last) << settings;
        // The size stays 100 even where childScale is 0.5, as the scale changes the room a child
        // takes and not its rect.
        EXPECT_EQ(grid.child(0).rectTransform().size(), (Vec2{100, 100})) << settings;
    }
}

TEST_F(Widgets, TheAdaptiveGridFillsItsRootAlsoAfterThatHadNoSize) {
    // The root starts with a width of 0, so the grid is first laid out without room, and must
    // recover once there is some.
    SceneObject& root = driver.show(R"({"box": [0, 0, 0, 500], "kids": [{"box": ["wide top"],
        "AdaptiveGridLayoutGroup": {"constraint": "FixedColumnCount", "constraintCount": 4, "gap": [20, 20]}}]})");
    root.rectTransform().setSize({680, 500});
    driver.step(5);
    auto& grid = driver.get<UI::AdaptiveGridLayoutGroup>("View");
    // Four cells of 100 and three gaps of 20 need 460. The root offers 680, so all is scaled by
    // 680 / 460 = 1.478, which gives cells of 147.83 and gaps of 29.57.
    EXPECT_NEAR(grid.cell.y, 147.83f, 0.01f);
    EXPECT_NEAR(grid.gap.x, 29.57f, 0.01f);
}

TEST_F(Widgets, TheSkewedColumnLeans) {
    SceneObject& column =
        group(R"("SkewedVerticalLayoutGroup": {"m_degree": 45, "m_ignoreParentAnchor": true})", 2);
    // At 45 degrees each step down of 100 is also a step of 100 to the left. The lowest child
    // stands at the left edge, and the one above it is moved to the right.
    EXPECT_EQ(middleOf(column.child(0)), (Vec2{150, 50}));
    EXPECT_EQ(middleOf(column.child(1)), (Vec2{50, 150}));
}

TEST_F(Widgets, ALayoutImageTakesRoomOnlyWithASprite) {
    driver.show(R"({"box": [], "Row": {"controlsWidth": true}, "kids": [
        {"name": "empty", "box": [], "LayoutImage": {"m_PreferredWidth": 70}},
        {"box": [], "LayoutImage": {"sprite": "UI/Kit[white]", "m_PreferredWidth": 200}}]})");
    // The empty image asks for 70 but has no sprite, so only the 200 of the other count. Once it
    // has one, the row grows to 270.
    EXPECT_EQ(driver.rect("View").width, 200);
    driver.get<UI::LayoutImage>("View", "empty").sprite = Assets::get<Sprite>("UI/Kit[white]");
    driver.step();
    EXPECT_EQ(driver.rect("View").width, 270);
}

TEST_F(Widgets, TwoControlsShareOneHighlight) {
    driver.show(R"({"box": "fill", "kids": [{"name": "glow", "box": [0, 0, 10, 10]},
        {"name": "a", "box": [100, 0, 100, 100], "HoverGraphic": {"graphic": "@^/glow", "relocate": true}},
        {"name": "b", "box": [300, 0, 100, 100], "HoverGraphic": {"graphic": "@^/glow", "relocate": true}}]})");
    SceneObject &glow = driver.at("View", "glow"), &a = driver.at("View", "a"), &b = driver.at("View", "b");
    EXPECT_FALSE(glow.isActive());
    // The shared glow is moved to whichever control is hovered, and goes when the pointer leaves.
    driver.hover("View", "b");
    EXPECT_EQ(middleOf(glow), middleOf(b));
    driver.move({0, 0});
    EXPECT_FALSE(glow.isActive());

    // From here on a holds the glow by being selected, so it stays when the pointer leaves.
    // Switching b off and on must not take it away, and it has to follow when a moves.
    Selection::select(a);
    driver.hover("View", "a");
    driver.move({0, 0});
    b.setActive(false);
    b.setActive(true);
    a.transform().setAt({500, 500});
    driver.step();
    EXPECT_TRUE(glow.isActive());
    EXPECT_EQ(middleOf(glow), middleOf(a));
    // A control that is switched off gives up the glow, even while it is selected.
    a.setActive(false);
    EXPECT_FALSE(glow.isActive());
}

TEST_F(Widgets, ASelectedGraphicMayStay) {
    // The object a starts inactive and is woken by EnableOnCreated. Its two SelectedGraphics stand
    // in a list under add, because a JSON object cannot well hold the same key twice.
    driver.show(R"({"box": "fill", "EnableOnCreated": {"objectsToEnable": ["@a"]}, "kids": [
        {"name": "a", "active": false, "box": [], "kids": [{"name": "goes"}, {"name": "stays", "active": false}], "add": [
            {"SelectedGraphic": {"graphic": "@goes"}}, {"SelectedGraphic": {"graphic": "@stays", "dontDisableOnDeselect": true}}]}]})");
    auto shown = [&] {
        return std::pair(driver.at("View", "goes").isActive(), driver.at("View", "stays").isActive());
    };
    // The object goes is active in the description, so it is the component that hides it until a
    // is selected.
    EXPECT_EQ(shown(), std::pair(false, false));
    Selection::select(driver.at("View", "a"));
    EXPECT_EQ(shown(), std::pair(true, true));
    Selection::select({});
    EXPECT_EQ(shown(), std::pair(false, true));
}

TEST_F(Widgets, AShelfPassesItsDragToThePageAndEndsItThere) {
    driver.show(R"({"box": [0, 0, 400, 400], "ScrollView": {"content": "@page"}, "kids": [
        {"name": "page", "box": ["wide top", 0, 0, 0, 1000], "kids": [
            {"name": "shelf", "box": [0, 200, 400, 200], "ScrollView": {"content": "@goods", "horizontal": true, "vertical": false},
             "ScrollViewMergeWithParentScrollView": {}, "ScrollViewDeselectOnDrag": {},
             "kids": [{"name": "goods", "box": [0, 0, 900, 200]}]}]}]})");
    Selection::select(driver.at("View", "goods"));
    // One drag moves both views, each along its own axis. The goods are 500 wider than the shelf,
    // so 100 makes 0.2. The page is 600 higher than its view, so 150 makes 0.25, counted down from
    // 1 at the top.
    driver.drag("View", "goods", {-100, 150});
    EXPECT_NEAR(driver.get<ScrollView>("View", "shelf").normalizedPosition().x, 0.2f, 0.001f);
    EXPECT_NEAR(driver.get<ScrollView>("View").normalizedPosition().y, 0.75f, 0.001f);
    // The page has to be told of the end of the drag as well as its start, or it would still count
    // as dragged.
    EXPECT_FALSE(driver.get<ScrollView>("View").isDragged());
    EXPECT_FALSE(Selection::selected());
}

TEST_F(Widgets, TheRearrangersWakeForAChangeAndSleepAgain) {
    SceneObject& view = group(R"("TransformSizeUpdate": {}, "TransformSizeChildUpdate": {})", 1);
    std::string awake;
    // Adds one sign for each of two frames: # if the component is still enabled after the frame, a
    // dot if it has gone to sleep.
    auto watch = [&](const SceneComponent& component) {
        for (int i = 0; i < 2; ++i) {
            driver.step();
            awake += component.enabled() ? '#' : '.';
        }
    };
    watch(*view.get<UI::TransformSizeUpdate>());
    view.rectTransform().setSize({10, 10});
    watch(*view.get<UI::TransformSizeUpdate>());
    runtime::destroy(view.child(0));
    watch(*view.get<UI::TransformSizeChildUpdate>());
    // Two frames of rest come first, then one frame awake and one asleep after the new size, and
    // the same after the loss of the child.
    EXPECT_EQ(awake, "..#.#.");
}

TEST_F(Widgets, FollowersTakeOverSizeAndPlace) {
    using namespace UI::Utils::RectFollowing;
    driver.show(R"({"box": "fill", "kids": [
        {"name": "target", "box": [100, 100, 200, 50], "RectFollowingTarget": {}},
        {"name": "line", "box": [0, 300, 10, 6], "rect": {"pivot": [0, 0.5]},
         "RectFollower": {"following": "@^/target", "followWidth": true}},
        {"name": "late", "box": [], "RectFollower": {"followWidth": true, "followHeight": true, "useDelay": true}}]})");
    auto& target = driver.get<RectFollowingTarget>("View");
    auto& late = driver.get<RectFollower>("View", "late");
    // The line takes x and width from the target but keeps its own height and level: 1280 - 300 -
    // 6 = 974, measured from the bottom.
    EXPECT_EQ(driver.rect("View", "line"), (Rect{100, 974, 200, 6}));
    // This follower was given nothing to follow yet, so the target does not know it and says so in
    // the log.
    target.unregister(late);
    EXPECT_TRUE(driver.log.has("Follow Target does not contain follower"));
    late.setFollowing(target);
    driver.step(6);

    target.rectTransform().setSize({300, 80});
    driver.step();
    // The target grows about its middle at 200, so its left edge goes from 100 to 50, and the line
    // goes along in the same frame. The one with useDelay still has the old width, and catches up
    // a frame later.
    EXPECT_EQ(driver.rect("View", "line"), (Rect{50, 974, 300, 6}));
    EXPECT_EQ(driver.rect("View", "late").width, 200);
    driver.step();
    EXPECT_EQ(driver.rect("View", "late"), driver.rect("View", "target"));

    // The target must cope with a follower that is gone when its size changes again. The one that
    // is left does its work and then switches itself off.
    runtime::destroy(late);
    target.rectTransform().setSize({10, 10});
    driver.step(3);
    EXPECT_FALSE(driver.get<RectFollower>("View", "line").enabled());
}
