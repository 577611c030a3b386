// The driver must not be able to do what a player cannot, nor overlook what goes wrong.
#include "driver/driver.h"

#include <gmock/gmock.h>

#include "runtime/time/clock.h"
#include "ui/element/controls.h"

using namespace Tavik;
using testing::HasSubstr, testing::ThrowsMessage;

TEST(Driver, SaysWhyItCannotPressSomething) {
    Driver driver;
    // Each child but the lid fails for one reason of its own. The lid has the same box as
    // "covered" and comes later, so it lies on top and takes the pointer.
    driver.show(R"({"box": "fill", "kids": [
        {"name": "covered", "box": [0, 0, 99, 99], "Selectable": {}},
        {"name": "lid", "box": [0, 0, 99, 99], "PointerShield": {}},
        {"name": "away", "box": [800, 0, 99, 99], "Selectable": {}},
        {"name": "flat", "box": [200, 0, 0, 99], "Selectable": {}},
        {"name": "faded", "box": [300, 0, 99, 99], "Selectable": {}, "GroupAlpha": {"alpha": 0}},
        {"name": "asleep", "box": [400, 0, 99, 99], "Selectable": {}, "active": false},
        {"name": "picture", "box": [500, 0, 99, 99]}]})");
    // The second text need only be a part of the message, which may say more around it.
    const std::pair<const char*, const char*> CASES[] = {{"covered", "covered by Canvas/View/lid"},
                                                         {"away", "off the screen"},
                                                         {"flat", "no size"},
                                                         {"faded", "hidden"},
                                                         {"asleep", "not active"},
                                                         {"picture", "nothing there hears"},
                                                         {"unknown", "no such thing"}};
    for (auto& c : CASES) {
        // Both ways of asking must agree: canTap answers false without throwing, and tap throws
        // with the reason.
        EXPECT_FALSE(driver.canTap("View", c.first));
        EXPECT_THAT([&] { driver.tap("View", c.first); }, ThrowsMessage<DriverError>(HasSubstr(c.second)));
    }
}

TEST(Driver, FindsByNamesNumbersAndTexts) {
    Driver driver;
    UIElement panel;
    // The veil is bound to this button by its namespace, not by its object name.
    ButtonElement shade(panel, "blocking");
    int closed = 0;
    shade.setLeftClick([&] { ++closed; });
    driver.show(R"({"box": "fill", "ZephScope": {}, "kids": [
        {"name": "veil", "box": "fill", "ZephNamespaceScope": {"Namespace": "blocking"}, "Selectable": {}, "ViewButtonBinder": {}},
        {"name": "paper", "box": ["middle", 0, 0, 600, 900], "PointerShield": {}, "kids": [
            {"name": "cards", "box": "fill", "kids": [
                {"box": [0, 100, 99, 99], "ZephScope": {}, "kids": [{"name": "title", "box": "fill", "Label": {"text": "c"}}]},
                {"box": [100, 0, 99, 99], "ZephScope": {}, "kids": [{"name": "title", "box": "fill", "Label": {"text": "1/2"}}]},
                {"box": [0, 0, 99, 99], "ZephScope": {}, "active": false},
                {"box": [0, 4, 99, 99], "ZephScope": {}, "kids": [{"name": "title", "box": "fill", "Label": {"text": "a"}}]}]}]}]})",
                panel);
    // Inactive children are neither counted nor numbered. The third of the four is inactive, so
    // cards/2 is the last one, with the text "a", and cards/3 finds nothing. The numbers follow
    // the order in the tree, not the places on the screen.
    EXPECT_EQ(driver.count("View", "cards"), 3);
    // A panel can be named with or without the "UI/" before it.
    EXPECT_EQ(driver.text("UI/View", "cards/0/title") + driver.text("View", "cards/2"), "ac");
    // After an equals sign the rest is a text to look for, so the slash in "1/2" is not taken as a
    // step in the path.
    EXPECT_EQ(driver.find("View", "=1/2"), driver.find("View", "cards/1/title"));
    EXPECT_FALSE(driver.find("View", "cards/3"));
    EXPECT_EQ(driver.shownPanels(), std::vector<std::string>{"View"});
    // The paper covers the middle of the veil and would swallow a tap there. It is 600 wide, so
    // the driver has to find a spot that is still free along the edges.
    driver.tap("View", "blocking");  // beside the paper
    EXPECT_EQ(closed, 1);
}

TEST(Driver, TapsOnAScreenOfAnotherSize) {
    // The button sits in the far corner, where a tap worked out for the usual screen size would
    // miss this smaller one.
    Driver driver(540, 1200);
    ButtonElement button;
    bool clicked = false;
    button.setLeftClick([&] { clicked = true; });
    driver.show(
        R"({"box": ["right top", 0, 0, 80, 80], "ZephScope": {}, "Selectable": {}, "ViewButtonBinder": {}})",
        button);
    driver.tap("View");
    EXPECT_TRUE(clicked);
}

TEST(Driver, KeepsTheTimeAndWaitsNoLongerThanItMay) {
    Driver driver;
    auto start = DeviceClock::utcNow();
    driver.passDays(2);
    // The condition never comes true, so the wait has to end by itself with an error instead of
    // hanging.
    EXPECT_THROW(driver.waitFor([] { return false; }, 4), DriverError);
    // The clock moves by the driver's time and not by the time the test takes: two days are 172800
    // seconds, and it ends 5 seconds beyond them.
    EXPECT_NEAR((DeviceClock::utcNow() - start).totalSeconds(), 2 * 86400 + 5, 0.1);
}

TEST(Driver, FailsOnFaultsInTheLogThatNobodyExpects) {
    Driver driver;
    // The expected text may be just a part of the line, so "planned" covers "as planned".
    driver.log.expect("planned");
    LogUtil::logError("as planned");
    LogUtil::logWarning("only a warning");
    // This step must pass, since the error was announced and a warning is no fault. The next fault
    // is thrown by the first step after it, not at the moment of logging.
    driver.step();
    runtime::Log::error("a surprise");
    EXPECT_THAT([&] { driver.step(); }, ThrowsMessage<DriverError>(HasSubstr("a surprise")));
}

TEST(Driver, FailsAtItsEndForALastFaultOrALineThatNeverCame) {
    // The fault shows in a destructor, which ends the process, so each case needs a death test.
    // The watch is a temporary and dies at the end of the statement.
    EXPECT_DEATH(LogWatch().expect("awaited"), "The log lacks: awaited");
    // The comma keeps the watch alive until the whole expression is done, so the error is logged
    // while it still watches.
    EXPECT_DEATH((LogWatch(), LogUtil::logError("last words")), "last words");
}
