// Zooming with two fingers and with the wheel.
#include "fixture.h"
#include "ui/controls/scrolling/binders.h"

using namespace Tavik;

namespace {

// Keeps the x of the first scale from each report, in order, so a test can check both the values
// and how many reports came.
struct Pinch : OneControl {
    std::vector<float> scales;

    Pinch() {
        using Scales = ViewPinchableScrollRectBinder::Scales;
        show(R"("PinchInputDetector": {}, "PinchableScrollRect": {"content": "@map", "upperScale": [3, 3, 3]},
                "ViewPinchableScrollRectBinder": {}, "kids": [{"name": "map", "box": ["middle", 0, 0, 800, 800]}])");
        element.setCallback<Scales>("scaleCallback",
                                    [this](const Scales& all) { scales.push_back(all[0].x); });
    }
    Rect map() { return driver.rect("View", "map"); }
};

}

TEST_F(Pinch, TwoFingersZoomAndTheLastOneScrollsOn) {
    driver.press({300, 640}, 0);
    driver.move({280, 640}, 0);
    driver.press({400, 640}, 1);
    driver.move({420, 640}, 1);
    // The map is 800 units wide with its local origin in the middle, so adding 400 measures from
    // its corner. The division by the current scale is already done, which lets line-up at any
    // later scale be worked out as corner plus offset times scale.
    Vec2 between = driver.at("View", "map").transform().toLocal({350, 640}).xy() + Vec2{400, 400};
    driver.move({450, 640}, 1);
    driver.pass(1);
    // The growth eases out: from 1.4 it adds 0.192 and then 0.1536, each a fifth of what is left
    // on the way to 2.36.
    const float STEPS[] = {1.2f, 1.4f, 1.592f, 1.7456f};
    for (int i = 0; i < 4; ++i) EXPECT_NEAR(scales.at(i), STEPS[i], 0.0001f);
    EXPECT_NEAR(map().x + between.x * scales.back(), 350, 0.1f);  // what lay between them has stayed

    // A third finger must neither zoom nor scroll while two are down.
    Rect before = map();
    driver.press({360, 500}, 2);
    driver.move({360, 560}, 2);
    driver.release({360, 560}, 2);
    EXPECT_EQ(map(), before);
    driver.release({280, 640}, 0);
    // Finger 1 was last at y 640, so going to 600 scrolls the map by 40 units.
    driver.move({450, 600}, 1);
    EXPECT_NEAR(map().y, before.y - 40, 0.1f);
}

TEST_F(Pinch, TheLogicScalesWithinTheLimitsAndResets) {
    Rect start = map();
    for (float part : {0.5f, 1.5f, -1.0f}) element.setProperty("scale", part);
    // A part runs over the range from 1 to 3: 0.5 gives 1 + 0.5 * 2 = 2. Parts beyond 0 and 1 are
    // clamped, so 1.5 gives 3 and -1 gives 1.
    EXPECT_EQ(scales, (std::vector<float>{2, 3, 1}));
    // The scale is already at its lower limit, so turning the wheel this way reports nothing.
    driver.turnWheel("View", "", -1);
    EXPECT_EQ(scales.size(), 3u);
    driver.turnWheel("View", "", 1);
    driver.pass(1);
    // Setting false leaves the zoom alone; only true takes the map back to its first rectangle.
    element.setProperty("scrollReset", false);
    EXPECT_GT(map().width, start.width);
    element.setProperty("scrollReset", true);
    EXPECT_EQ(map(), start);

    // At a width of 200 the map would leave half of the view bare, so even the lowest scale brings
    // it to 400.
    driver.at("View", "map").rectTransform().setSize({200, 800});
    element.setProperty("scale", 0.0f);
    EXPECT_EQ(map().size(), (Vec2{400, 800}));  // it covers the view
}
