/*
 * Presses, drags and releases fingers on a joystick that fills its view and checks what arrives at
 * the gamepad's left stick. The fixture shows the joystick and puts a first finger down, so a test
 * starts with a press under way. pushedBy moves that finger to an offset from where it went down;
 * control lets the driver step and reads the stick in percent, rounded so that values can be
 * compared exactly.
 */
#include <gtest/gtest.h>

#include "battle/input/voscreenjoystick.h"
#include "client/packages.h"
#include "driver/driver.h"
#include "runtime/input/input.h"

using namespace Tavik;
using runtime::Input;

namespace {

struct ScreenJoystick : testing::Test {
    ScreenJoystick() {
        registerGame();
        auto& view = driver.show(R"({"box": ["fill"], "kids": [
            {"name": "stick", "box": ["fill"], "add": ["Image", "VoScreenJoyStick"]}]})");
        stick = view.getInChildren<VoScreenJoyStick>();
        Input::press(PRESSED_AT);
        driver.step(2);
    }
    Vec2 pushedBy(Vec2 drag) {
        Input::move(PRESSED_AT + drag);
        return control();
    }
    Vec2 control() {
        driver.step(2);
        Vec2 value = Input::value("<Gamepad>/leftStick");
        return Vec2{std::round(value.x * 100), std::round(value.y * 100)};  // in percent
    }

    static constexpr Vec2 PRESSED_AT{200, 300};
    Driver driver;
    Ref<VoScreenJoyStick> stick;
};

TEST_F(ScreenJoystick, FollowsTheFingerWithinItsRangeAndZones) {
    // A drag of 50 is full deflection: {15, 20} gives 30 and 40 percent, while {60, 80} is cut
    // back to length 1 in the same direction. {5, 5} is only 14 percent long and falls to zero.
    EXPECT_EQ(pushedBy({15, 20}), (Vec2{30, 40}));
    EXPECT_EQ(pushedBy({60, 80}), (Vec2{60, 80}));
    EXPECT_EQ(pushedBy({5, 5}), Vec2());
    stick->axisSnapZone = {0.3f, 0};
    // x is 10 / 50 = 0.2, below the snap zone of 0.3, and goes to zero; y keeps its 0.9.
    EXPECT_EQ(pushedBy({10, 45}), (Vec2{0, 90}));

    Vec2 letGoAt;
    auto handle = stick->registerPointerUp([&](Vec2 at) { letGoAt = at; });
    Input::release(PRESSED_AT + Vec2{10, 45});
    EXPECT_EQ(control(), Vec2());
    EXPECT_EQ(letGoAt, (PRESSED_AT + Vec2{10, 45}));
}

TEST_F(ScreenJoystick, TakesNoNoticeOfTheRightMouseButton) {
    EXPECT_EQ(pushedBy({-50, 0}), (Vec2{-100, 0}));
    Input::press(PRESSED_AT, Input::RIGHT_BUTTON);
    Input::release(PRESSED_AT, Input::RIGHT_BUTTON);
    EXPECT_EQ(control(), (Vec2{-100, 0}));
}

TEST_F(ScreenJoystick, RestsWhileItIsHiddenAndGoesOnUnderTheSameFinger) {
    auto hideWhile = [&](auto&& somethingHappens) {
        EXPECT_EQ(pushedBy({-50, 0}), (Vec2{-100, 0}));
        stick->object().setActive(false);
        EXPECT_EQ(control(), Vec2());
        somethingHappens();
        driver.step(2);
        stick->object().setActive(true);
        return control();
    };
    EXPECT_EQ(hideWhile([] { Input::move(PRESSED_AT + Vec2{0, 50}); }), (Vec2{0, 100}));
    EXPECT_EQ(hideWhile([] { Input::release(PRESSED_AT); }), Vec2());
    Input::press(PRESSED_AT);
    driver.step();
    // A finger is down again when the joystick reappears, but from a new press elsewhere, so the
    // old drag must not go on.
    EXPECT_EQ(hideWhile([&] {
                  Input::release(PRESSED_AT);
                  driver.step();
                  Input::press({600, 300});
              }),
              Vec2())
        << "that is another press";
}

TEST_F(ScreenJoystick, LeavesThePadAlone) {
    Input::release(PRESSED_AT);
    driver.step(2);
    Input::set("<Gamepad>/leftStick", {1, 0});
    stick->object().setActive(false);
    // The joystick is not held, so hiding it must not overwrite what the pad itself reports.
    EXPECT_EQ(control(), (Vec2{100, 0}));
}

TEST_F(ScreenJoystick, MindsOnlyTheFingerThatHoldsIt) {
    EXPECT_EQ(pushedBy({-50, 0}), (Vec2{-100, 0}));
    Input::press({500, 600}, 1);
    driver.step();
    Input::move({500, 900}, 1);
    EXPECT_EQ(control(), (Vec2{-100, 0}));
    Input::release({500, 900}, 1);
    EXPECT_EQ(control(), (Vec2{-100, 0}));
    EXPECT_EQ(pushedBy({0, 50}), (Vec2{0, 100}));

    Input::release(PRESSED_AT);
    Input::press({500, 600}, 1);
    driver.step();
    // The drag counts from where this finger went down, so 50 to the right is full deflection.
    Input::move({550, 600}, 1);
    EXPECT_EQ(control(), (Vec2{100, 0})) << "now it is free for another one";
}

}
