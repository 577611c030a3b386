// Where on the map monsters and bosses appear.
#include "battle/map/dungeonchunkcomponent.h"
#include "battle/map/dungeonworldinstance.h"
#include "battle/monsters/huntingground.h"
#include "battle/monsters/surroundings.h"

using namespace Tavik;

namespace {

// The fixture is its own map context: `map` is built from `*this` and asks it for the stage and
// the view's corner, which is read from the camera afresh at each call.
struct Spawning : HuntingGround, IChunkMapContext {
    std::string stageId() const override { return "stage_1"; }
    Vec2 viewCorner() const override { return camera->view().min(); }

    // With the camera on the middle of the first chunk.
    void open(ChunkType type) {
        DungeonInfo dungeon;
        dungeon.chunkAssetPaths.push_back("Dungeon/OrchardChunk");
        auto pool = Pool::TemplatePoolManager::preloadAsset<DungeonChunkComponent>(dungeon.chunkAssetPaths[0],
                                                                                   0, true, false);
        frames(2);
        // The type goes onto the pooled template before the map is prepared, so that the chunks
        // made from it can carry it. Preloading must therefore come first.
        pool.value()->getTemplate()->chunkType = type;
        map.initialize(dungeon, runtime::createObject("World"));
        map.prepareDungeon();
        middle = map.defaultChunkSize() / 2;
        camera->transform().setAt(middle);
        hero.setPosition(middle);
        map.showNearChunk(camera->view().size());
    }
    Ref<MonsterUnit> spawnBeside(Vec2 way, bool ignoresOverlap = false,
                                 const std::string& id = "monster_rat") {
        MonsterSpawnParam param(true, false, false, ignoresOverlap, {});
        param.centerPos = middle;
        param.spawnPos = middle + way;
        return spawn(id, param);
    }

    DungeonWorldInstance map{*this};
    Vec2 middle;
};

}

TEST_F(Spawning, MonstersAppearOutOfViewAndClearOfEachOther) {
    open(ChunkType::Omnidirectional);
    // The order of these calls counts. The offset is refused at first, granted once overlap is
    // ignored, and refused again after a rat has come of it, even with overlap ignored. A wisp
    // still gets in without the flag.
    EXPECT_FALSE(spawnBeside({1, 0}));
    EXPECT_TRUE(spawnBeside({1, 0}, true));
    EXPECT_FALSE(spawnBeside({1, 0}, true));
    EXPECT_TRUE(spawnBeside({1, 0}, false, "monster_wisp"));
    EXPECT_FALSE(spawnBeside({500, 0}));
    EXPECT_TRUE(Surroundings::isShown(middle));
    EXPECT_FALSE(Surroundings::isShown(middle + map.defaultChunkSize()));

    auto first = spawnBeside({4, 0}), second = spawnBeside({4, 0});
    ASSERT_TRUE(first && second);
    // Both asked for the same point, so the second had to be moved: two radii is the distance at
    // which their circles just touch.
    EXPECT_GE(distance(placeOf(first), placeOf(second)), 2 * first->colliderRadius());
    EXPECT_FALSE(camera->view().contains(placeOf(second)));

    MonsterConfig nobody{.monsterId = "monster_none"};
    EXPECT_EQ(MonsterFactory::create(nobody, {}), UnitEntity());
}

TEST_F(Spawning, WhoIsBuriedByAChunkMovesOnOrLeaves) {
    open(ChunkType::Omnidirectional);
    // The second one stands 500 units off, where `spawnBeside` was refused a place, so there is no
    // chunk around it to move it within.
    auto outside = spawnBeside({4, 0}), nowhere = spawn(middle + Vec2{500, 0}, {"Idle"});
    Vec2 before = placeOf(outside);
    map.chunkAt(middle)->onMonsterEnterChunk({outside->object(), nowhere->object(), hero.object()});
    EXPECT_GT(distance(placeOf(outside), before), 0.2f);
    EXPECT_FALSE(outside->inPool());
    EXPECT_TRUE(nowhere->inPool());
}

TEST_F(Spawning, ABossTakesTheMiddleOfALaneOrRoom) {
    Vec2 place{3, 4};
    EXPECT_THROW(MonsterFactory::getBossSpawnPosition(place, {}), Exception);
    struct Case {
        ChunkType type;
        Vec2 offset, fromMiddle;
    };
    for (auto [type, offset, fromMiddle] : {Case{ChunkType::Omnidirectional, {0, 6}, {1, 1}},
                                            {ChunkType::Horizontal, {0, 6}, {1, 6}},
                                            {ChunkType::Vertical, {}, {0, 3.5f}},
                                            {ChunkType::Room, {}, {0, 2.5f}}}) {
        open(type);
        // `place` is both input and result, so it is set anew for each case. From (1, 1), a
        // Horizontal chunk keeps x and takes y from the offset, 0 + 6 = 6, while a Vertical one
        // brings x back to 0. An Omnidirectional chunk ignores the offset.
        place = middle + Vec2{1, 1};
        MonsterFactory::getBossSpawnPosition(place, offset);
        EXPECT_EQ(place - middle, fromMiddle);
        map.clear();
    }
}
