/*
 * Opens hidden windows of several sizes and compares where the fitters put things with rectangles
 * worked out by hand. A test sets the window and its safe part, steps the driver so that the
 * layout can follow, and then reads the result, often in pixels. Window, safe frame and drag
 * threshold are shared by the whole program, so each test sets those it depends on. The last tests
 * drag a list and watch how the header above it gives way.
 */
#include "runtime/draw/output/screen.h"
#include "runtime/time/time.h"
#include "ui/fitting/fitters.h"
#include "ui/fitting/fixtures.h"
#include "ui/fitting/growableheight.h"
#include "ui/fitting/safeframeui.h"
#include "ui/fitting/screenaspectfitter.h"
#include "ui/graphics/looks.h"

namespace Tavik::test {

using runtime::Canvas, runtime::CanvasScaler;

struct Fitting : Looks {
    // Rectangles come in canvas units, whose size depends on the window. Whole pixels make them
    // comparable with the window's own numbers.
    Rect pixelsOf(const char* path) {
        Rect box = driver.rect("View", path);
        auto pixels = [](float units) { return std::round(units * Canvas::pixelsPerUnit()); };
        return {pixels(box.x), pixels(box.y), pixels(box.width), pixels(box.height)};
    }
    void showOnScreen(const std::string& kids, const std::string& more = "") {
        driver.show(R"({"box": "fill", "CanvasScaler": {}, )" + more + R"("kids": [)" + kids + "]}");
    }
};

TEST_F(Fitting, AnAreaKeepsItsShapeWithinTheSafePartOfAnyScreen) {
    showOnScreen(R"({"name": "band", "box": "fill", "ScreenAspectFitter": {}},
                    {"name": "long", "box": "fill", "ScreenAspectFitter": {"isControlHeight": false, "safeBottomHeight": 10}})");
    // The area may be at most three quarters as wide as it is high and at most three times as high
    // as wide. In the third case 2048 * 0.75 = 1536, which leaves 32 at each side. In the last,
    // 600 * 3 = 1800 of the 2000 units that are free, so it begins at 50 + 100 = 150.
    const struct {
        Vec2 screen;
        Rect safe, area;
    } cases[] = {
        {{1080, 2400}, {0, 0, 1080, 2400}, {0, 0, 1080, 2400}},
        {{1536, 2048}, {0, 0, 1536, 2048}, {0, 0, 1536, 2048}},
        {{1600, 2048}, {0, 0, 1600, 2048}, {32, 0, 1536, 2048}},
        {{1600, 2048}, {100, 48, 1000, 1900}, {100, 48, 1000, 1900}},
        {{600, 2100}, {0, 50, 600, 2000}, {0, 150, 600, 1800}},
    };
    for (auto& [screen, safe, area] : cases) {
        Screen::openHidden(int(screen.x), int(screen.y));
        Screen::setSafeArea(safe);
        driver.step(2);
        EXPECT_EQ(pixelsOf("band"), area) << screen.x << " " << safe.x;
    }
    // Still on the last screen: this one does not limit its height, and its own bottom margin of
    // 10 replaces the 50. The top stays at 2050, so the height is 2040.
    EXPECT_EQ(pixelsOf("long"), (Rect{0, 10, 600, 2040}));
    EXPECT_EQ(driver.get<CanvasScaler>("View").match, 0);
}

TEST_F(Fitting, TheFrameStaysUntilTheLastFitterGoesAndOneThatReturnsCatchesUp) {
    auto& frame = SafeFrameUI::instance();
    ScreenAspectFitter::setSafeFrame(&frame);
    showOnScreen(R"({"name": "a", "box": "fill", "ScreenAspectFitter": {}},
                    {"name": "b", "box": "fill", "ScreenAspectFitter": {}})");
    driver.at("View", "a").setActive(false);
    EXPECT_TRUE(frame.enabled());
    // The frame is shared, so it goes only when no fitter is left.
    driver.at("View", "b").setActive(false);
    EXPECT_FALSE(frame.enabled());

    // The window changes while no fitter is active, so the free area is the whole screen. The one
    // that returns must notice the change by itself.
    Screen::openHidden(2000, 1000);
    driver.step(2);
    EXPECT_EQ(ScreenAspectFitter::freeScreen(), (Rect{0, 0, 2000, 1000}));
    driver.at("View", "a").setActive(true);
    driver.step();
    EXPECT_TRUE(frame.enabled());
    // The height of 1000 allows a width of 750, which leaves (2000 - 750) / 2 = 625 at the left.
    EXPECT_EQ(pixelsOf("a"), (Rect{625, 0, 750, 1000}));
    EXPECT_EQ(ScreenAspectFitter::freeScreen(), pixelsOf("a"));
}

TEST_F(Fitting, WhatIsScreenWideReachesTheSidesOfTheWindowWhereverItsPanelGoes) {
    Screen::openHidden(2560, 1280);
    SceneObject& panel = driver.show(R"({"box": ["high", 0, 0, 720, 0], "kids": [
        {"name": "shade", "box": "fill", "ScreenWide": {}, "kids": [{"name": "glow", "box": ["right high", 0, 0, 100, 0]}]},
        {"name": "land", "box": ["wide bottom", 0, 20, 0, 50], "ScreenWide": {}}]})");
    // Allows a single frame for catching up, and looks at a child as well, since what hangs on the
    // right edge has to move out with its parent.
    auto expectSides = [&](float width) {
        driver.step();
        EXPECT_EQ(pixelsOf("shade"), (Rect{0, 0, width, 1280}));
        EXPECT_EQ(pixelsOf("shade/glow").max().x, width);
        EXPECT_EQ(pixelsOf("land"), (Rect{0, 20, width, 50}));
    };
    expectSides(2560);
    // The panel moves, but its wide children have to make up for it and stay at the sides of the
    // window.
    panel.rectTransform().setOffset({900, 0});
    expectSides(2560);
    // The scale passes through 0, where no width could reach the sides, and the children must
    // recover from that at the next scale.
    for (float scale : {0.5f, 0.0f, 1.2f}) {  // it grows in
        panel.transform().setLocalScale({scale, 1, 1});
        driver.step();
    }
    expectSides(2560);
    panel.transform().setLocalScale({1, 1, 1});
    Screen::openHidden(720, 1280);
    expectSides(720);
}

TEST_F(Fitting, TheFittersOfOneRule) {
    Screen::openHidden(1800, 3200);
    Screen::setSafeArea(Rect{0, 200, 1800, 2800});
    showOnScreen(R"({"name": "safe", "box": "fill", "UISafeArea": {}})",
                 R"("ChangeCanvasMatch": {}, "DragThresholdFitter": {}, )");
    EXPECT_NEAR(*driver.get<CanvasScaler>("View").match, 0.2083, 1e-4);
    // The threshold is kept in canvas units, so it is multiplied back to compare it as 13 pixels.
    EXPECT_NEAR(runtime::Gestures::dragThreshold * Canvas::pixelsPerUnit(), 13, 1e-3);
    EXPECT_EQ(pixelsOf("safe"), (Rect{0, 200, 1800, 2800}));
}

TEST_F(Fitting, AShapeIsGivenUpWhileItIsTooWideForItsParent) {
    SceneObject& parent = show(R"("kids": [{"name": "picture", "box": "fill", "DisableRatioFitter": {},
                                           "AspectRatioFitter": {"mode": "HeightControlsWidth", "ratio": 4}}])");
    driver.step(2);
    // The shape would be wider than the parent, so the picture just fills the parent's 600. With
    // the parent at 1000 by 200 the shape fits again, 4 * 200 = 800, and it has to come back by
    // itself.
    EXPECT_EQ(driver.rect("View", "picture").width, 600);
    parent.rectTransform().setSize({1000, 200});
    driver.step(3);
    EXPECT_EQ(driver.rect("View", "picture").width, 800);
}

TEST_F(Fitting, ABinderListensToTheScopeThatClaimsItAndABackingFadesWithItsContent) {
    // Both elements hold a "name", so the text shown tells which scope the binder listens to. The
    // row lies outside "other" in the tree and still shows its value, because the overrider claims
    // it by path.
    UIElement other{element, "other"};
    set("name", "near");
    other.setProperty("name", "far");
    show(R"("kids": [
        {"name": "other", "ZephNamespaceScope": {}, "VoScopeOverrider": {"bindersToOverride": ["@^/row/text"]}},
        {"name": "row", "box": [0, 0, 0, 50], "Row": {}, "GroupAlpha": {},
         "LayoutCanvasGroupAlphaChanger": {"contentObjects": ["@text"], "backgroundCanvas": "@.", "alphaEmptyContent": 0.25},
         "kids": [{"use": "UI/Kit/Caption", "name": "text", "Label": {"text": "{name}"}}]}])");
    EXPECT_EQ(driver.text("View"), "far");
    EXPECT_EQ(driver.get<runtime::GroupAlpha>("View").alpha, 1);
    // With its only content hidden the backing goes to the alpha for empty content.
    driver.at("View", "text").setActive(false);
    driver.step(2);
    EXPECT_EQ(driver.get<runtime::GroupAlpha>("View").alpha, 0.25f);
}

// Puts a header over a list whose height decides whether there is anything to scroll. The header
// changes between 800 and 450, either in one glide or along with the finger.
struct GrowableHeader : Looks {
    ViewGrowableMinHeightController& showHeader(bool glides, int listHeight) {
        driver.show(R"({"box": "fill", "kids": [
            {"name": "header", "box": [0, 0, 720, 100], "ViewGrowableMinHeightController": {"scrollRect": "@^/list",
             "autoSetMinHeight": )" +
                    std::string(glides ? "true" : "false") + R"(}},
            {"name": "list", "box": ["fill", 0, 280, 0, 0], "ScrollView": {"content": "@all"},
             "kids": [{"name": "all", "box": ["wide top", 0, 0, 0, )" +
                    toText(listHeight) + "]}]}]}");
        return driver.get<ViewGrowableMinHeightController>("View");
    }
};

TEST_F(GrowableHeader, ShrinksAndGrowsOnceInEachDrag) {
    auto& header = showHeader(true, 3000);
    EXPECT_EQ(runtime::layoutSizeOf(header.object(), runtime::Axis::Vertical).min, 800);
    driver.press({360, 500});
    // Moving up by small steps shrinks the header to its lowest height. Going back within the same
    // drag must not make it grow again, even after the time for a glide has passed.
    for (int y = 505; y < 650; y += 5) driver.move({360, float(y)});
    EXPECT_EQ(header.minHeight(), 450);
    for (int y = 650; y > 200; y -= 15) driver.move({360, float(y)});
    driver.release({360, 200});
    driver.pass(1);
    EXPECT_EQ(header.minHeight(), 450);

    // A new drag may turn it round, and 1 means fully grown.
    driver.drag("View", "list", {0, -200});
    driver.pass(0.5);
    EXPECT_EQ(header.normalizedMinHeight(), 1);
    // A height below the lowest is raised to it.
    header.setMinHeight(100);
    EXPECT_EQ(header.minHeight(), 450);
}

TEST_F(GrowableHeader, FollowsTheListWhereItDoesNotGlide) {
    auto& header = showHeader(false, 3000);
    driver.drag("View", "list", {0, 200});
    // The header has given way by about 100 of its 800 and stops there, instead of running on to
    // 450.
    EXPECT_NEAR(header.minHeight(), 700, 15);
}

TEST_F(GrowableHeader, StaysOverAListThatNeedsNoRoom) {
    // The content is only 500 high and fits below the header, so the drag must leave the header as
    // it is.
    auto& header = showHeader(true, 500);
    driver.drag("View", "list", {0, 200});
    driver.pass(0.5);
    EXPECT_EQ(header.minHeight(), 800);
}

}
