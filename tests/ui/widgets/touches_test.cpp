/*
 * Checks what presses do to two short-lived things on the screen: an effect that appears where a
 * finger touches, and a tooltip that stands at a control. The effect runs for its duration and
 * then returns to its pool, while the tooltip stays until a press or the escape key takes it away.
 */
#include "ui/element/displays.h"
#include "ui/graphics/looks.h"
#include "ui/widgets/tooltipcontroller.h"
#include "ui/widgets/toucheffect.h"

namespace Tavik::test {

using Touches = Looks;

TEST_F(Touches, AnEffectAppearsUnderTheFingerAndGoesBackToItsPool) {
    SceneObject& view = driver.show(R"({"box": "fill", "TouchEffectController": {"effect": "@ripple"},
        "kids": [{"name": "ripple", "box": [0, 0, 40, 40], "active": false, "TouchEffect": {"duration": 0.5}}]})");
    driver.tapAt({100, 200});
    auto effect = view.getInChildren<TouchEffect>();
    EXPECT_EQ(effect->transform().at(), (Vec2{100, 200}));
    // The effect lasts 0.5 seconds: after 0.4 it is still out, and after 0.6 it is back.
    driver.pass(0.4);
    EXPECT_FALSE(effect->inPool());
    driver.pass(0.2);
    EXPECT_TRUE(effect->inPool() && !effect->object().isActive());
    // Recycling an effect that is already in the pool is reported in the log.
    driver.log.expect("already recycled");
    effect->recycle();
}

TEST_F(Touches, ATooltipStandsAtItsControlUntilTheNextPress) {
    driver.show(R"({"box": "fill", "kids": [{"name": "control", "box": [100, 100, 80, 80]},
        {"box": "fill", "TooltipController": {"tooltips": ["@plain"]},
         "kids": [{"use": "UI/Kit/Caption", "name": "plain", "ZephScope": {}, "Label": {"text": "{text}"}}]}]})");
    TextElement tip;
    tip.setText("Sharp");
    auto showTip = [&](const char* style) {
        TooltipController::instance()->showTooltip(style, tip.map(),
                                                   driver.at("View", "control").transform());
        driver.step(2);
        return driver.text("View");
    };
    // No tooltip is called fancy, so nothing appears. The control has no text of its own, so what
    // is read here can only come from a tooltip.
    EXPECT_EQ(showTip("fancy"), "");
    EXPECT_EQ(showTip("plain"), "Sharp");
    EXPECT_EQ(driver.rect("View", "plain").center(), driver.rect("View", "control").center());
    driver.tapAt({5, 5});
    EXPECT_EQ(driver.text("View"), "");
    EXPECT_EQ(showTip("plain"), "Sharp");
    driver.pressKey("escape");
    EXPECT_EQ(driver.text("View"), "");
}

}
