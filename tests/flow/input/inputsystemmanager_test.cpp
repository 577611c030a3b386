/*
 * Feeds simulated keys, a stick and pointer taps through the runtime and checks what the shared
 * input manager makes of them. The fixture registers for presses and ultimates, and its helpers
 * run a runtime step after setting input, because the manager's answer is read after that step.
 * The state given to setInputSystemState decides whether input becomes movement, a press, an
 * ultimate or nothing.
 */
#include "flow/input/inputsystemmanager.h"

#include <gtest/gtest.h>

#include "runtime/input/input.h"
#include "runtime/runtime.h"

using namespace Tavik;
using runtime::Input, runtime::Runtime;

namespace {

struct PlayerInput : testing::Test {
    InputSystemManager& input = InputSystemManager::instance();
    std::vector<Vec2> presses;
    int ultimates = 0;
    // Declared after presses and ultimates, so both registrations are destroyed before the members
    // their callbacks write to.
    Registration onPress = input.onPointerDownEvent.register_([this](Vec2 at) { presses.push_back(at); });
    Registration onUltimate = input.onUltimateInput.register_([this] { ++ultimates; });

    static void tap(int times) {
        while (times-- > 0) {
            Input::press({30, 40});
            Runtime::step();
            Input::release({30, 40});
            Runtime::step();
        }
    }
    Vec2 movementBy(std::string control, Vec2 value) {
        Input::set(control, value);
        Runtime::step();
        return input.getMovementInput();
    }
};

TEST_F(PlayerInput, MovesAtFullSpeedOrNotAtAllAndOnlyInABattle) {
    EXPECT_EQ(movementBy("<Keyboard>/w", {1, 0}), Vec2());
    input.setInputSystemState(InputSystemState::Dungeon);
    // W is still held from the first check, so A joins it: left and up make (-1, 1), which is
    // scaled to length 1, about (-0.7071, 0.7071).
    Vec2 diagonal = movementBy("<Keyboard>/a", {1, 0});
    EXPECT_NEAR(diagonal.x, -0.7071f, 1e-3f);
    EXPECT_NEAR(diagonal.y, 0.7071f, 1e-3f);
    // Both keys are let go first, or they would mix with the stick. A stick pushed by 0.3 then
    // gives 1, since only its direction counts.
    movementBy("<Keyboard>/w", {});
    movementBy("<Keyboard>/a", {});
    EXPECT_NEAR(movementBy("<Gamepad>/leftStick", {0.3f, 0}).x, 1, 1e-5f);
    input.setInputSystemState(InputSystemState::MainMenu);
    EXPECT_EQ(input.getMovementInput(), Vec2());
}

TEST_F(PlayerInput, ATapIsAPressInTheMenuAndThreeAreTheUltimateInABattle) {
    using enum InputSystemState;
    // Entering the same states twice must not double the handling: three taps still make one
    // ultimate.
    for (auto state : {MainMenu, Dungeon, MainMenu, Dungeon}) input.setInputSystemState(state);
    tap(3);
    EXPECT_EQ(ultimates, 1);
    input.setInputSystemState(MainMenu);
    tap(3);
    EXPECT_EQ(ultimates, 1);
    EXPECT_EQ(presses, std::vector<Vec2>(3, {30, 40}));
    input.setInputSystemState(None);
    tap(1);
    EXPECT_EQ(presses.size(), 3u);
}

}
