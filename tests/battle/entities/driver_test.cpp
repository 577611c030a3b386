// The driver of the unit systems.
#include <gmock/gmock.h>

#include "battle/stats/lifecomponents.h"
#include "battle/systems/unitawakesystem.h"
#include "battle/systems/unitsystemmanager.h"

using namespace Tavik;

namespace {

// Takes both roles, an awake system for ExpireComponentData and an updated system, and puts an
// entry in the shared diary for each callback, so that one string shows the order of calls across
// both systems.
struct Diarist : UnitAwakeSystem<ExpireComponentData>, IUnitUpdateSystem {
    Diarist(std::string name, std::string& diary) : name(name), diary(diary) {}
    void write(std::string_view what) {
        diary += formatText("{0} {1}, ", name, what);
        // Thrown after the entry is written, so a failing call still shows in the diary.
        if (fails) throw Exception(name + " fails");
    }
    void onEnable() override {
        UnitAwakeSystem::onEnable();
        write("on");
    }
    void onDisable() override { write("off"); }
    void update(float) override { write("works"); }
    void reset() override { write("ends"); }
    void onComponentSet(const UnitComponentDataEvent& event) override {
        write(toText(componentOf(event).lifetime));
    }
    void onComponentRemoved(const UnitComponentDataEvent&) override { write("misses"); }

    std::string name;
    std::string& diary;
    bool fails = false;
};

struct SystemDriver : testing::Test {
    UnitSystemManager& driver = UnitSystemManager::instance();
    UnitWorld world = UnitWorld::create();
    std::string diary;
    Ptr<Diarist> a = makePtr<Diarist>("a", diary), b = makePtr<Diarist>("b", diary);

    SystemDriver() {
        driver.addSystem(a, world);
        driver.addSystem(b, world);
    }
    UnitEntity spawn() { return world.createEntity({}, ExpireComponentData::getInstance(5)); }
};

TEST_F(SystemDriver, UpdatesInOrderAndSwitchesAgainstIt) {
    driver.update(1);
    driver.start();
    driver.start();
    driver.update(1);
    driver.stop();
    driver.update(1);
    driver.clear();
    // Starting, stopping and clearing go from the last added system to the first, updating from
    // the first to the last. The update before the start, the second start and the update after
    // the stop leave no entry.
    EXPECT_EQ(diary, "b on, a on, a works, b works, b off, a off, b ends, a ends, ");
}

TEST_F(SystemDriver, AFailingSystemStopsNobody) {
    runtime::LogCapture log;
    a->fails = b->fails = true;
    driver.start();
    driver.update(1);
    driver.update(1);
    EXPECT_EQ(diary, "b on, a on, a works, b works, a works, b works, ");
    // One from onEnable and two from the updates: a failed start does not keep the system from
    // being updated.
    EXPECT_EQ(log.count("a fails"), 3);
}

TEST_F(SystemDriver, AnAwakeSystemHearsOfItsComponentOnceFromEnablingToItsEnd) {
    spawn();
    for (bool on : {true, false, true, false}) UnitSystemManager::setEnable(*a, on);
    diary.clear();
    spawn().set(DeathComponentData::createInstance()).destroy();
    a->Dispose();
    spawn();
    // The last switch left the system disabled, yet it hears of the component until Dispose, and
    // though enabled twice it hears just once.
    EXPECT_EQ(diary, "a 5, a misses, a ends, ");
}

}
