/*
 * Drives the battle clock and the per-frame errands by hand, with fixed steps of the runtime.
 * DungeonTime only moves between enable and disable, and a pause also stops the game's own time
 * and physics. Tasks and errands count their runs, so each test can tell in which step something
 * happened.
 */
#include "battle/clock/dungeontime.h"

#include <gtest/gtest.h>

#include "battle/clock/errands.h"
#include "runtime/physics/physics.h"
#include "runtime/runtime.h"

using namespace Tavik;
using runtime::Runtime;

TEST(DungeonTime, StandsStillBeforeABattleAndInItsPauses) {
    int runs = 0;
    DungeonTime::dungeonScheduler().addTask(0.95, [&] { ++runs; });
    Runtime::steps(20, 0.1);
    EXPECT_EQ(DungeonTime::time(), 0);

    DungeonTime::enable();
    Runtime::steps(5, 0.1);
    DungeonTime::pause(true);
    // A scale set during a pause is kept for later and does not end the pause.
    DungeonTime::setTimeScale(0.5f);
    Runtime::steps(20, 0.1);
    EXPECT_EQ(DungeonTime::getClock().deltaTime(), 0);
    EXPECT_EQ(DungeonTime::timeScale(), 0.5f);
    EXPECT_EQ(Time::timeScale(), 0);
    EXPECT_TRUE(Physics::isHalted());

    DungeonTime::resume();
    // At half speed 8 steps add 0.4 to the 0.5 from before the pause, just short of 0.95; two more
    // reach 1.0.
    Runtime::steps(8, 0.1);
    EXPECT_EQ(runs, 0);
    Runtime::steps(2, 0.1);
    EXPECT_EQ(runs, 1);
    EXPECT_FALSE(Physics::isHalted());
}

TEST(DungeonTime, TheEndOfABattleDropsItsTasksAndFreesTheGame) {
    int runs = 0, ends = 0;
    DungeonTime::onDungeonDisable().AddListener([&] { ++ends; });
    DungeonTime::enable();
    DungeonTime::dungeonScheduler().addTask(1, [&] { ++runs; });
    Runtime::steps(5, 0.1);
    DungeonTime::pause(true);
    // Ending a paused battle must also give the game its normal speed back.
    DungeonTime::disable();
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(Time::timeScale(), 1);

    DungeonTime::enable();
    Runtime::steps(20, 0.1);
    EXPECT_EQ(runs, 0);
    // The clock goes on from 0.5 instead of starting again, yet the task due at 1 is gone.
    EXPECT_NEAR(DungeonTime::time(), 2.5f, 1e-4f);
}

namespace {

// Starts a follower with its last step.
struct Countdown {
    int left, followers;
    int* steps;

    // True asks for another step. The follower is started from within a step, while the errands
    // are being worked through.
    bool step() {
        ++*steps;
        if (--left > 0) return true;
        if (followers == 0) throw Exception("burnt down");
        Errands<Countdown>::start({2, followers - 1, steps});
        return false;
    }
};

}

TEST(Errands, StepOnceAFrameAndMayStartOthersOrThrow) {
    runtime::LogCapture log;
    int steps = 0;
    Errands<Countdown>::start({2, 1, &steps});
    // start() takes the first step at once: 1. The next frame takes the second and the follower's
    // first: 3. Then the follower's last step throws: 4, and nothing is left to run.
    for (int expected : {1, 3, 4, 4}) {
        EXPECT_EQ(steps, expected);
        Runtime::step();
    }
    EXPECT_EQ(log.count("burnt down"), 1);
}
