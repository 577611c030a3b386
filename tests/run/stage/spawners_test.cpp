/*
 * Checks where each spawn pattern puts its monsters, relative to the lead. The battle is started
 * only to have a lead and a view; places() then calls a spawner directly, collects the positions
 * and clears the field, so that cases don't influence each other.
 */
#include "run/stage/spawning/monsterspawner.h"
#include "run/testbattle.h"

using namespace Tavik;
using namespace testing;
using enum SpawnPattern;

namespace {

struct Spawners : TestBattle {
    Spawners() {
        emptyTheStage();
        // Lies too far ahead to fire during the tests. Its row only supplies the settings that
        // places() starts from.
        addEvent(999, StageEventType::MonsterSwarm);
        start();
    }
    // Those who stand appear just where they are wanted.
    List<Vec2> places(SpawnPattern pattern, int count, const Texts& options = {}, float radius = 4) {
        SpawnerSetting setting = SpawnerSetting::of(row().eventInfos[0]);
        setting.isMovable = false;
        setting.spawnRadius = radius;
        setting.options.assign(options.begin(), options.end());
        List<UnitEntity> spawned;
        MonsterSpawnerFactory::instance()
            .create(pattern, setting)
            ->spawn(spawned, lead().position().xy(), count);
        List<Vec2> places;
        // Positions are copied before the monsters are recycled, since they can't be relied on
        // afterwards.
        for (UnitEntity monster : spawned) places.push_back(fromLead(unitOf(monster)));
        MonsterInstanceManager::instance()->recycleAll();
        return places;
    }
};

}

TEST_F(Spawners, EachPatternHasItsPlaces) {
    const struct {
        SpawnPattern pattern;
        int count;
        Texts options;
        List<Vec2> places;
    } cases[] = {
        {Ring, 1, {}, {{4, 0}}},
        {RingWall, 4, {}, {{4, 0}, {0, 4}, {-4, 0}, {0, -4}}},
        {Square, 3, {}, {}},
        {Square, 4, {}, {{-4, -4}}},
        {SquareWall, 8, {}, {{-4, -4}, {-4, 0}, {0, -4}, {0, 0}}},
        {Vertical, 2, {"spacing", "x"}, {{4, 0}, {4, 1}}},
        {Vertical, 5, {"LEFT", "right", "spacing", "1"}, {{-4, 0}, {-4, 2}, {4, 0}, {4, 2}, {4, -2}}},
        {VerticalWall, 3, {"left", "right"}, {{-4, 0}, {-4, 1}, {4, 0}}},
        {Horizontal, 3, {"top", "bottom"}, {{0, 4}, {0, -4}, {1, -4}}},
        {Horizontal, 1, {"top", "offset", "1", "2"}, {{1, 6}}},
        {Horizontal, 1, {"offset", "1"}, {{0, -4}}},
        {Horde, 5, {"Rect", "offset", "3", "0"}, {{2.5f, -0.5f}, {3.5f, -0.5f}, {2.5f, 0.5f}, {3.5f, 0.5f}}},
        {Horde, 1, {"rect", "offset", "x", "y"}, {{0, 0}}},
        {Horde, 2, {"Spiral", "offset", "3", "0"}, {{4, 0}, {3.96f, 0.746f}}},
        {Horde, 5, {"None"}, {}},
        {Boss, 2, {"offset", "0", "6"}, {{0, 6}, {0, 6}}},
    };
    for (auto& wanted : cases) {
        SCOPED_TRACE(toText(wanted.pattern) + " " + PrintToString(wanted.options));
        List<Vec2> found = places(wanted.pattern, wanted.count, wanted.options);
        // Stops on a wrong number, because the loop below uses one index for both lists. The order
        // of the places counts too.
        ASSERT_EQ(found.size(), wanted.places.size());
        for (std::size_t i = 0; i < found.size(); ++i) EXPECT_THAT(found[i], IsAt(wanted.places[i]));
    }
    // 16 is the outline of a square with five on each side: 4 × 5 less the four corners that two
    // sides share.
    EXPECT_EQ(places(Square, 20).size(), 16u);
    // A radius of 0 must still give usable places near the middle.
    EXPECT_THAT(places(Horde, 5, {"Spiral"}, 0), Each(Property(&Vec2::length, Lt(2))));
}

TEST_F(Spawners, ChancePutsThemAroundTheView) {
    // About 11.47, the distance from the middle of the view to its corners. On a circle of that
    // size nobody appears in sight, whatever the direction.
    float halfDiagonal = Vec2{5.625f, 10}.length();
    EXPECT_THAT(places(Normal, 10), Each(Property(&Vec2::length, FloatNear(halfDiagonal, 0.01f))));
    EXPECT_THAT(places(DropCenter, 3), Each(Property(&Vec2::length, FloatNear(halfDiagonal, 0.01f))));
    EXPECT_TRUE(log->has("<color=red>DropCenter</color> is not implemented yet"));

    // The pack's centre is random, so only its shape is checked: all lie within about 2 of the
    // first one, and none nearer to the lead than roughly half the view's width.
    List<Vec2> pack = places(Horde, 10);
    for (Vec2 place : pack) {
        EXPECT_LE((place - pack[0]).length(), 2.01f);
        EXPECT_GT(place.length(), 5.6f);
    }
}
