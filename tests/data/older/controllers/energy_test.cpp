/*
 * Moves a clock of its own and checks how energies grow with time. start() sets an amount and a
 * saved record, the test changes now and lets the controller update, and the result is read from
 * two places: the amount from the inventory, the next tick from the energy map. Table values apply
 * unless the record brings its own.
 */
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "core/time/synchronizedtime.h"
#include "data/older/controllers/zephenergycontroller.h"
#include "data/older/controllers/zephinventorycontroller.h"
#include "data/older/restart.h"
#include "data/table/infomanager.h"
#include "data/table/loadtable.h"
#include "runtime/runtime.h"
#include "runtime/sceneobject.h"
#include "runtime/time/clock.h"

using namespace ZephGameEngine;
using runtime::DeviceClock, runtime::Json, runtime::LogCapture, runtime::Runtime;

namespace {

class EnergyTest : public testing::Test {
protected:
    const DateTime noon = DateTime(2026, 12, 25, 12);
    DateTime now = noon;
    ZephInventoryController& inventory = ZephInventoryController::instance();
    ZephEnergyController& energies = ZephEnergyController::instance();

    void SetUp() override {
        DeviceClock::replace([this] { return now; });
        // The game's synchronized time is set to the same moment as the device clock, so both
        // begin at noon.
        ZephEngineBridge::SynchronizedTime::synchronize(now);
        Tavik::resetTable<ZephEnergyInfo>();
        auto info = makePtr<ZephEnergyInfo>();
        info->id = "stamina";
        // In milliseconds: one unit a minute, up to the cap of 5.
        info->regenTime = 60'000;
        info->maxCap = 5;
        ZephEnergyInfo::manager().setInfos({info});
    }
    // The clock's function holds this fixture, so it must go before the fixture does.
    void TearDown() override { DeviceClock::replace({}); }

    static Json profile(const std::string& energies) {
        return Json::parse(R"({"stackables": {"energies": {)" + energies + "}}}");
    }
    // The first initialize drops the energy of the case before. Otherwise setting the amount would
    // act on that energy and plan a tick; now the record meets an amount that is already in place.
    void start(const std::string& record, int amount) {
        energies.initialize(profile(""));
        inventory.setStackableItemAmount("energy", "stamina", amount);
        energies.initialize(profile(R"("energy-stamina": )" + record));
    }
    // With false the amount is read as it stands. Reading with true would first bring in the
    // growth that is due.
    int amount() const { return inventory.getStackableItemAmount("energy", "stamina", false); }
    // Seconds after noon, or "never".
    std::string nextTick() {
        // An empty DateTime means that no growth is planned.
        DateTime next = energies.energyMap().get("stamina")->nextTick;
        return next == DateTime() ? "never" : toText((next - noon).totalSeconds());
    }
};

}

TEST_F(EnergyTest, GrowsByOneInEachPeriodUpToTheCap) {
    const std::string due = formatText(R"({{"nextTick": {0}}})", noon.unixMilliseconds());
    const std::string slow =
        formatText(R"({{"nextTick": {0}, "max": 9, "regenTime": 100000000}})", noon.unixMilliseconds());
    struct Case {
        const char* what;
        std::string record;
        int amount;
        double seconds;  // after noon
        int newAmount;
        std::string nextTick;
    };
    // With a tick due at noon, 150 seconds hold the ticks at 0, 60 and 120, so 1 becomes 4 and the
    // next is at 180. From 3 it would be 6, which the cap cuts to 5. An amount of 8 is above the
    // cap already and is left alone.
    for (auto& c : {
             Case{"nothing planned yet", "{}", 3, 0, 3, "60"},
             {"not due", due, 3, -1, 3, "0"},
             {"due at this moment", due, 3, 0, 4, "60"},
             {"two periods and a half later", due, 1, 150, 4, "180"},
             {"more than fits", due, 3, 150, 5, "never"},
             {"a year later", due, 0, 31e6, 5, "never"},
             {"a moment too early for the third period", slow, 0, 199'999.9999999, 3, "300000"},
             {"full, and still planned", due, 5, 0, 5, "never"},
             {"above the cap", due, 8, 99, 8, "never"},
             {"no time to grow", R"({"regenTime": -1})", 3, 99, 3, "never"},
         }) {
        start(c.record, c.amount);
        now = noon + TimeSpan::fromSeconds(c.seconds);
        energies.updateEnergy("stamina");
        EXPECT_EQ(amount(), c.newAmount) << c.what;
        EXPECT_EQ(nextTick(), c.nextTick) << c.what;
        // The next start() plans from the current time, so it has to begin at noon again.
        now = noon;
    }
}

TEST_F(EnergyTest, ANewCapCanFillUp) {
    start("{}", 5);
    EXPECT_EQ(nextTick(), "never");
    // With false the new cap only makes room, and growth is planned from now; with true, below,
    // the energy is filled up at once.
    energies.updateMax("stamina", 8, false);
    EXPECT_EQ(amount(), 5);
    EXPECT_EQ(nextTick(), "60");
    energies.updateMax("stamina", 10, true);
    EXPECT_EQ(amount(), 10);
    EXPECT_EQ(nextTick(), "never");
    energies.updateMax("mana", 10, true);
    // An energy that was never set up gets no amount.
    EXPECT_EQ(inventory.getStackableItemAmount("energy", "mana", true), 0);

    // What is spent begins to grow at once.
    inventory.setStackableItemAmount("energy", "stamina", 9);
    EXPECT_EQ(nextTick(), "60");
}

TEST_F(EnergyTest, RunsBySecondsOfGameTimeUntilTheGameStartsAgain) {
    start("{}", 3);
    energies.updateEnergies();
    now = noon + TimeSpan::fromSeconds(60);
    for (int i = 0; i < 4; ++i) Runtime::step(0.3);
    // The tick is due by the clock, but an update has to come round before it counts: not yet
    // after 4 x 0.3 = 1.2 s of game time, but by 1.8 s.
    EXPECT_EQ(amount(), 3);
    for (int i = 0; i < 2; ++i) Runtime::step(0.3);
    EXPECT_EQ(amount(), 4);

    onBeforeRestartGame().fire();
    now = noon + TimeSpan::fromSeconds(600);
    for (int i = 0; i < 9; ++i) Runtime::step(0.3);
    EXPECT_EQ(amount(), 4);
    // After the restart no update runs by itself, so the amount stayed at 4. This read asks for
    // the due growth and gets the cap.
    EXPECT_EQ(inventory.getStackableItemAmount("energy", "stamina", true), 5);
}

TEST_F(EnergyTest, AProfileWithoutEnergiesLeavesNone) {
    LogCapture log;
    start("{}", 3);
    EXPECT_ANY_THROW(energies.initialize(Json::object()));
    // The old energies are gone even though initialize failed.
    EXPECT_TRUE(energies.energyMap().empty());
    energies.initialize(profile(R"("energy-mana": {})"));
    // An energy without a table entry is logged and left out.
    EXPECT_TRUE(energies.energyMap().empty());
    EXPECT_TRUE(log.has("Key not found in ConfigInfoManager`2: mana"));
}
