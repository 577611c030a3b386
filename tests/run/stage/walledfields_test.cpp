// Whole stages in corridors and rooms, whose walls are long boxes.
#include "battle/map/dungeonchunkcomponent.h"
#include "battle/monsters/crowd.h"
#include "battle/units/walls.h"
#include "run/stage/arenapost.h"
#include "run/testbattle.h"
#include "runtime/layers.h"
#include "runtime/physics/collider.h"

using namespace Tavik;
using namespace testing;
using enum StageEventType;

namespace {

// The first chunk lies between 0 and 20, and its walls reach one unit into it.
struct WalledField : TestBattle, WithParamInterface<ChunkType> {
    // The same two flags decide which walls are built and which bounds isInside checks, so the two
    // cannot disagree about the chunk type.
    const bool isNarrow = hasWallsLeftAndRight(GetParam()), isLow = hasWallsAboveAndBelow(GetParam());

    WalledField() {
        emptyTheStage();
        replaceTemplate<DungeonChunkComponent>("Dungeon/OrchardChunk", [this](SceneObject& root) {
            auto& floor = root.add<DungeonChunkComponent>();
            floor.chunkAssetPath = "Dungeon/OrchardChunk";
            floor.chunkType = GetParam();
            // A wall one unit thick with its middle at 9.5 covers 9 to 10 from the chunk's middle.
            // In a chunk from 0 to 20 that is 19 to 20, and 0 to 1 on the other side, hence the 1
            // and 19 in isInside.
            for (float side : {-9.5f, 9.5f}) {
                if (isNarrow) addWall(root, {side, 0}, {1, 20});
                if (isLow) addWall(root, {0, side}, {20, 1});
            }
        });
    }
    static void addWall(SceneObject& root, Vec2 middle, Vec2 size) {
        SceneObject& wall = SceneObject::makeTemplate("wall", &root);
        wall.layer = runtime::layerOf("Wall");
        wall.transform().setLocalPosition({middle, 0});
        wall.add<runtime::BoxCollider>().setSize(size);
    }

    // An axis without walls is not limited, so in a corridor one may go any distance along it.
    bool isInside(const SceneComponent& thing) const {
        auto [x, y] = thing.transform().at();
        return (!isNarrow || (x > 1 && x < 19)) && (!isLow || (y > 1 && y < 19));
    }
};

}

INSTANTIATE_TEST_SUITE_P(, WalledField, Values(ChunkType::Horizontal, ChunkType::Vertical, ChunkType::Room),
                         [](auto& info) { return toText(info.param); });

TEST_P(WalledField, HasNoPostsOfAnArenaBeyondItsWalls) {
    StageEventInfo& arena = addEvent(0, BossWall, {}, "arena_post");
    // The lead is put at 4, 4 below, and 7.2 to the side of that is -3.2, past the wall's inner
    // face at 1. A post there has to stay hidden.
    std::tie(arena.pattern, arena.totalSpawn, arena.spawnRadius) =
        std::tuple(SpawnPattern::SquareWall, 72, 7.2f);
    start();
    lead().setPosition(Vec2{4, 4});
    pass(1);
    int standing = 0;
    for (auto& post : monsters())
        for (auto& view : post->object().getAllInChildren<ArenaPost>()) {
            // A post scaled to nothing counts as hidden and may be anywhere.
            bool isShown = view->transform().localScale().x > 0;
            EXPECT_TRUE(!isShown || isInside(*view));
            standing += isShown;
        }
    // Without this the test would also pass if no post were shown at all.
    EXPECT_GT(standing, 20);
}

TEST_P(WalledField, HoldsTheLeadAndAllWhoWalk) {
    // Row i of the movements goes with row i of the patterns, for one wave and one swarm each.
    const Texts movements[] = {{},
                               {"Straight", "40"},
                               {"Dash", "30", "60", "0.2", "1"},
                               {"SurroundShoot", "12", "weapon_spit", "7"}};
    const SpawnPattern patterns[] = {SpawnPattern::Ring, SpawnPattern::Square, SpawnPattern::Vertical,
                                     SpawnPattern::Horizontal};
    for (int i = 0; i < 4; ++i) {
        addWave(0, 60, 0.2f, 0, 15).movement.assign(movements[i].begin(), movements[i].end());
        // The swarms start at 1, 2, 3 and 4 seconds, so they come during the first direction,
        // which lasts about 20 * 0.25 = 5 seconds.
        StageEventInfo& swarm = addEvent(1 + float(i), MonsterSwarm, {"ignoreSpawnOverlap"});
        swarm.pattern = patterns[i];
        swarm.movement.assign(movements[i].begin(), movements[i].end());
        std::tie(swarm.totalSpawn, swarm.spawnRadius, swarm.spd) = std::tuple(12, 8.0f, 9.0f);
    }
    start();
    // A monster farther than this from the lead may be outside, so only those nearer to him are
    // held to the walls.
    constexpr float WHERE_WALLS_ARE_HIDDEN = 20;
    std::size_t most = 0;
    for (float degrees : {45.0f, 100.0f, 170.0f, 250.0f}) {
        // Seven units from the middle keeps both coordinates between 3 and 17, so he starts inside
        // and is then steered outward against the walls.
        lead().setPosition(Vec2{10, 10} + Vec2::fromAngle(degrees) * 7);
        Battlefield::steer(Vec2::fromAngle(degrees));
        for (int i = 0; i < 20; ++i) {
            play(0.25f);
            ASSERT_TRUE(isInside(lead())) << degrees;
            for (auto& monster : monsters())
                ASSERT_TRUE(isInside(*monster) || fromLead(*monster).length() > WHERE_WALLS_ARE_HIDDEN)
                    << monster->position().x << ", " << monster->position().y;
            most = std::max(most, monsters().size());
        }
        // The next direction thus begins with monsters that are being pushed and do not just walk
        // by themselves.
        MonsterInstanceManager::instance()->setKnockBackAllEnemy(0.5f);
    }
    EXPECT_GT(most, 40u);
}

TEST_P(WalledField, WhoTouchesAWallGoesAlongItAndNotThrough) {
    start();
    frames(2);
    // Across points at a wall that this chunk type has, and along runs beside it.
    Vec2 across = isNarrow ? Vec2{1, 0} : Vec2{0, 1}, along{across.y, across.x};
    Vec2 at = across * 18.7f + along * 14;
    // At 18.7 with a radius of 0.4 he already touches the face at 19. Twenty steps of 0.1 leave
    // him at 18.7 across, but bring him from 14 to 14 + 2 = 16 along.
    for (int i = 0; i < 20; ++i) at = Walls::slide(at, 0.4f, (across + along) * 0.1f);
    EXPECT_NEAR(dot(at, across), 18.7f, 0.05f);
    EXPECT_NEAR(dot(at, along), 16, 0.05f);
    EXPECT_LT(dot(Walls::slide(at, 0.4f, -across - along), across), 18) << "and he may leave it";
}

TEST_P(WalledField, StopsANewcomerFarFromTheCrowd) {
    start();
    Vec2 across = isNarrow ? Vec2{1, 0} : Vec2{0, 1}, middle{10, 10};
    Crowd& crowd = Crowd::get();
    auto addAt = [&](Vec2 place) { return crowd.add({.at = place, .radius = 0.4f, .owner = nullptr}); };
    // One step is taken with somebody in the middle alone, so the runner joins a crowd that has
    // already moved without him.
    int first = addAt(middle);
    crowd.step(FRAME);
    // He starts at 10 + 8 = 18, one unit from the wall's face, and runs straight at it.
    int runner = addAt(middle + across * 8);
    crowd[runner].velocity = across * 25;
    for (int i = 0; i < 7; ++i) crowd.step(FRAME);
    EXPECT_LT(dot(crowd[runner].at, across), 19);
    // The two have no owner who would take them out of the crowd, so the test does it.
    for (int id : {first, runner}) crowd.remove(id);
}

// The clock stands until he falls, so one who is shut out would hold the stage for ever.
TEST_P(WalledField, EveryBossGetsInside) {
    addEvent(0, MiniBoss, {}, "monster_ogre").totalSpawn = 6;
    addEvent(1, Boss, {"offset", "9", "9"}, "boss_owl").pattern = SpawnPattern::Boss;
    // addEvent sets no speed, and a boss who comes in outside has to walk to get in.
    for (auto& event : row().eventInfos) event.spd = 6;
    start();
    for (int fights = 0; fights < 2; ++fights) {
        while (fight().bossMonsters.empty()) play(0.25f);
        // The point must be pulled in on at least one axis. Lengths are compared because 90, 19
        // and 19, 90 are equally long, so one check serves walls on either axis.
        EXPECT_LT(BossFightController::clamInsideStageBoundary({90, 90}, 1).length(), Vec2(90, 19).length());
        play(6);
        // The loop runs over a copy, since a kill may change bossMonsters under it.
        for (UnitEntity boss : List<UnitEntity>(fight().bossMonsters)) {
            EXPECT_TRUE(isInside(unitOf(boss)))
                << unitOf(boss).position().x << ", " << unitOf(boss).position().y;
            kill(unitOf(boss));
        }
    }
}
