/*
 * Checks how objects come to stand on the map, by chance or by a stage event, and what they leave
 * when broken. Each test first fills the stage's row with kinds and events and then calls start().
 * After that it lets time pass and reads the factory's list of standing objects, the drops and the
 * log.
 */
#include "battle/drops/dropitemfactory.h"
#include "data/battle/pickupsinfo.h"
#include "run/stage/mapobjects/mapobjectfactory.h"
#include "run/testbattle.h"
#include "runtime/draw/camera.h"

using namespace Tavik;
using namespace testing;

namespace {

struct MapObjects : TestBattle {
    MapObjects() { emptyTheStage(); }
    void addKind(const std::string& name, float interval, float probability) {
        row().mapObjectInfos.push_back({name, "MapObject/" + name, interval, probability, {"coin"}});
    }
    static const auto& standing() { return MapObjectFactory::MapObjectUnits(); }
    // Leads to the manager's own entry, so a change made here is what the game finds when it looks
    // up the id.
    static PickupsInfo& pickup(const std::string& id) {
        return const_cast<PickupsInfo&>(*PickupsInfo::manager().get(id));
    }
};

}

TEST_F(MapObjects, AppearOutOfViewByTheirChanceUntilTheBattleStops) {
    addKind("Crate", 1, 100);
    addKind("Pumpkin", 0.1f, 0);
    start();
    pass(10.5f);
    // One try a second for 10.5 seconds allows ten crates at most. Pumpkins are tried ten times as
    // often, but at a chance of 0 none may appear.
    EXPECT_THAT(standing().size(), AllOf(Ge(4u), Le(10u))) << "none is put where no floor is shown";
    for (auto& crate : standing()) {
        EXPECT_THAT(crate->object().name, StartsWith("Crate"));
        EXPECT_FALSE(Camera::main()->view().contains(crate->transform().at()));
        EXPECT_THAT(fromLead(*crate).length(), AllOf(Ge(10), Le(20)));
    }
    // Kept apart from the list, which ending the stage empties. Afterwards the handle is either
    // null or points to an inactive object.
    auto first = standing()[0];
    stage().endStage(nullptr);
    EXPECT_THAT(standing(), IsEmpty());
    EXPECT_FALSE(first && first->object().isActive());
}

TEST_F(MapObjects, TheLeadBreaksOneAndFindsWhatItHeld) {
    // With this interval and a chance of 0 none comes by itself, so the only pumpkin is the one
    // that the event sets down.
    addKind("Pumpkin", 999, 0);
    addEvent(0.5f, StageEventType::DungeonMapObject, {"MapObject/Pumpkin", "offset", "0", "-4"})
        .drops.assign({"coin"});
    start();
    pass(0.6f);
    ASSERT_EQ(standing().size(), 1u);
    pass(3);
    EXPECT_THAT(standing(), IsEmpty());
    auto& coins = DropItemFactory::instance().getItemListByType(PickupItemType::Gold);
    ASSERT_EQ(coins.size(), 1u);
    // The coin lies where the pumpkin stood, four below the lead, and breaking it is not counted
    // as a kill.
    EXPECT_THAT(fromLead(*coins[0]), IsAt(Vec2{0, -4}));
    EXPECT_EQ(hud.kills, "");
}

TEST_F(MapObjects, HoldOneOfTheUnlockedDropsByWeight) {
    addKind("Crate", 999, 0);
    row().mapObjectInfos[0].drops = {"coin", "healBox", "magnet", "gone"};
    // Weights of 3 and 1 make coins three quarters of 200, about 150, and the bounds leave 24
    // either way. The magnet's higher unlock level keeps it out.
    pickup("coin").rarity = 3;
    pickup("healBox").rarity = 1;
    pickup("coin").unlockLevel = pickup("healBox").unlockLevel = 1;
    pickup("magnet").unlockLevel = 2;
    start();
    frames(2);
    std::map<std::string, int> held;
    for (int i = 0; i < 200; ++i) {
        auto crate = MapObjectFactory::instance()->create(row().mapObjectInfos[0]);
        for (auto& drop : crate->entity.getRef<DropItemComponentData>().dropItems) ++held[drop->pickupId];
        MapObjectFactory::recycle(crate);
    }
    // The heal boxes make up the remainder to 200, which shows that each crate holds exactly one
    // drop.
    EXPECT_THAT(held, ElementsAre(testing::Pair("coin", AllOf(Gt(125), Lt(175))),
                                  testing::Pair("healBox", 200 - held["coin"])));
    EXPECT_TRUE(log->has("Drop item info not found: gone"));
}

TEST_F(MapObjects, OneThatIsNotLoadedIsSkipped) {
    addEvent(0, StageEventType::DungeonMapObject, {"MapObject/Barrel"});
    // Falls in the same moment as the faulty event, to show that the events after it still run.
    addEvent(0, StageEventType::DungeonWarning, {"goes on"});
    start();
    frames(2);
    EXPECT_TRUE(log->has("\"MapObject/Barrel\" is not loaded"));
    EXPECT_THAT(hud.warnings, ElementsAre("goes on"));
}
