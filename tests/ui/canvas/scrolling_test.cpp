// A list of thirty buttons under fingers, the wheel and keys.
#include <gtest/gtest.h>

#include "driver/driver.h"
#include "runtime/canvas/controls/scrollview.h"
#include "runtime/canvas/controls/selection.h"
#include "ui/element/controls.h"

using namespace Tavik;
using runtime::Axis, runtime::ScrollView, runtime::Selection;

namespace {

// A window 500 high on 3,000.
struct Scrolling : testing::Test {
    Driver driver;
    UIElement panel;
    // Declared after the panel they are built on, so they are destroyed before it.
    std::vector<std::unique_ptr<ButtonElement>> buttons;
    std::string clicked;
    Ref<ScrollView> list;

    Scrolling() {
        // Each row carries the name of its button element, which is how the tests find the view
        // and the element of the same button.
        std::vector<std::string> rows;
        for (int i = 0; i < 30; ++i) {
            std::string name = "b" + toText(i);
            buttons.push_back(std::make_unique<ButtonElement>(panel, name));
            // The name is captured by value, since the loop's string is gone by the time of a
            // click.
            buttons.back()->setLeftClick([this, name] { clicked += name + " "; });
            rows.push_back(R"({"box": [0, 0, 300, 100], "ZephNamespaceScope": {}, "Selectable": {},
                               "ViewButtonBinder": {}, "name": ")" +
                           name + "\"}");
        }
        driver.show(R"({"box": "fill", "ZephScope": {}, "kids": [
            {"name": "bar", "box": [320, 400, 20, 500], "Scrollbar": {"handle": "@handle"},
             "kids": [{"name": "handle", "box": "fill"}]},
            {"name": "list", "box": [0, 400, 300, 500], "ScrollView": {"content": "@all", "verticalScrollbar": "@^/bar"},
             "ViewScrollRectBinder": {"canChangeVerticalPosition": true, "canChangeVerticalScroll": true},
             "kids": [{"name": "all", "box": ["wide top"], "Column": {}, "kids": [)" +
                        joinText(rows, ",") + "]}]}]}",
                    panel);
        list = driver.get<ScrollView>("View");
    }
    // How far the content's top stands above the window's: 0 at the start, up to 3,000 - 500 =
    // 2,500 at the end, and below 0 when pulled down past the start.
    float pulled() { return driver.rect("View", "all").max().y - driver.rect("View", "list").max().y; }
};

}

TEST_F(Scrolling, ATapClicksOneButtonAndADragNone) {
    driver.tap("View", "b3");
    driver.drag("View", "b4", {0, 400});
    driver.pass(1);
    // The list follows the finger one to one and does not glide on after this drag.
    EXPECT_NEAR(pulled(), 400, 0.1f);
    // b3 covers 300 to 400 of the content and the window now begins at 400, so it is just out of
    // sight, while b8, at 800 to 900, is the last one inside.
    EXPECT_FALSE(driver.canTap("View", "b3"));
    driver.tap("View", "b8");
    EXPECT_EQ(clicked, "b3 b8 ");
    // The press on b4 turned into a drag, and the button must not stay scaled from it.
    EXPECT_EQ(driver.at("View", "b4").transform().localScale().x, 1);
}

TEST_F(Scrolling, ItGlidesOnUntilAFingerStopsIt) {
    driver.swipe("View", "b4", {0, 200});
    driver.pass(0.2);
    float before = pulled();
    // The finger moved 200, so at least as much again comes from gliding.
    EXPECT_GT(before, 400);
    driver.press({100, 600});
    // The finger stays down without moving, and the list must not creep on under it.
    driver.pass(0.5);
    EXPECT_EQ(pulled(), before);
}

TEST_F(Scrolling, BeyondItsEndsItGivesWayAndSpringsBack) {
    driver.press({100, 800});
    for (float y = 780; y >= 400; y -= 20) driver.move({100, y});
    // The finger went down by 400, but past its end the list follows by less than 150.
    EXPECT_LT(pulled(), -20);
    EXPECT_GT(pulled(), -150);
    driver.release({100, 400});
    driver.pass(1);
    // The top is 1 and the bottom 0, and the spring must land on it exactly.
    EXPECT_EQ(list->normalizedPosition().y, 1);

    list->isElastic = false;
    driver.press({100, 800});
    driver.move({100, 500});
    EXPECT_NEAR(pulled(), 0, 0.1f);
}

TEST_F(Scrolling, WheelBarAndLogicMoveItAndAllAreTold) {
    float told = -1;
    auto listening = list->changed.listen([&](Vec2 at) { told = at.y; });
    panel.setProperty("posY", 0.5f);
    EXPECT_FLOAT_EQ(told, 0.5f);
    // Half of the 2,500 that can be scrolled.
    EXPECT_NEAR(pulled(), 1250, 0.1f);
    driver.turnWheel("View", "list", -100);
    EXPECT_EQ(told, 0);
    EXPECT_NEAR(driver.rect("View", "handle").y, driver.rect("View", "bar").y, 0.1f);
    driver.drag("View", "handle", {0, 500});
    EXPECT_EQ(told, 1);
    // With scrolling switched off from the logic, the drag must not be told; otherwise 200 of
    // 2,500 would have brought the value down to 0.92.
    panel.setProperty("scrollVertical", false);
    driver.drag("View", "b2", {0, 200});
    EXPECT_EQ(told, 1);
}

TEST_F(Scrolling, ContentThatGetsShortReturnsToTheTop) {
    driver.scrollTo("View", "b29");
    // Two rows of 100 are left in a window of 500, so there is nothing to scroll: the position
    // falls back to the top and the bar hides.
    for (int i = 2; i < 30; ++i) buttons[i]->setEnabled(false);
    driver.step();
    EXPECT_NEAR(pulled(), 0, 0.1f);
    EXPECT_EQ(list->normalizedPosition(), (Vec2{0, 1}));
    EXPECT_FALSE(driver.isShown("View", "bar"));
}

TEST_F(Scrolling, ItKeepsItsPlaceWhileItsPopupHasNoSize) {
    list->setNormalizedPosition(Axis::Vertical, 0.5f);
    // At scale 0 the window and its content measure nothing on the screen, and the position must
    // not be worked out anew from that.
    driver.at("View").transform().setLocalScale({0, 0, 1});
    driver.step(2);
    EXPECT_FLOAT_EQ(list->normalizedPosition().y, 0.5f);
}

TEST_F(Scrolling, KeysAndPadsWalkThroughItButNotBehindAPopup) {
    driver.pressKey("down");  // begins in the middle of the screen
    // The middle of the screen is 640 from the top and the list starts at 400, so the point is 240
    // into the content, within b2.
    EXPECT_EQ(Selection::selected()->name, "b2");
    for (int i = 0; i < 8; ++i) driver.pressKey("<Gamepad>/dpdown");
    driver.pressKey("<Gamepad>/a");
    EXPECT_EQ(clicked, "b10 ");
    // b10 starts at 1,000, beyond the first 500, so the list must have scrolled along with the
    // selection.
    EXPECT_TRUE(driver.canTap("View", "b10"));

    driver.show(
        R"({"box": "fill", "PointerShield": {}, "kids": [{"name": "ok", "box": [0, 0, 99, 99], "Selectable": {}}]})");
    // b10 was still selected when the popup came; this key must not click it again from behind the
    // shield.
    driver.pressKey("return");
    driver.pressKey("up");
    EXPECT_EQ(clicked, "b10 ");
    EXPECT_EQ(Selection::selected()->name, "ok");
}
