/*
 * Walks a hero over a map made of chunks and checks which chunks are shown and where a spawn may
 * lie. The position in hero drives it: viewCorner derives the view from it, and frameAt reports
 * its chunk to the map. A test of the map calls open once, which readies template and map, then
 * frameAt, and only then asks isShown or the chunk itself. The numbers rest on chunks of 20 by 20
 * units, with chunk {1, 1} spanning 0 to 20 on both axes.
 */
#include <gtest/gtest.h>

#include "battle/map/dungeonchunkcomponent.h"
#include "battle/map/dungeonworldinstance.h"
#include "battle/presentation/emptyfield.h"
#include "battle/units/crowdbody.h"
#include "battle/units/gloamrunlayerid.h"
#include "battle/units/walls.h"
#include "data/battle/stages/dungeoninfo.h"
#include "platform/assets/templatepoolmanager.h"
#include "runtime/draw/output/screen.h"
#include "runtime/draw/spriterenderer.h"

using namespace Tavik;
using runtime::Runtime;

namespace {

constexpr Vec3 VIEW{11.25f, 20, 1};

struct WorldMap : EmptyField, IChunkMapContext {
    Vec2 hero;
    std::string stageId() const override { return "stage_1"; }
    Vec2 viewCorner() const override { return hero - VIEW.xy() / 2; }

    DungeonWorldInstance map{*this};

    // The shape is set on the template, after two steps for the preload to finish and before the
    // map is prepared, so that the chunks made from it take it over.
    void open(ChunkType type, const std::string& land = "Orchard") {
        DungeonInfo dungeon;
        dungeon.chunkAssetPaths.push_back("Dungeon/" + land + "Chunk");
        auto pool = Pool::TemplatePoolManager::preloadAsset<DungeonChunkComponent>(dungeon.chunkAssetPaths[0],
                                                                                   0, true, false);
        Runtime::steps(2);
        pool.value()->getTemplate()->chunkType = type;
        map.initialize(dungeon, runtime::createObject("World"));
        map.prepareDungeon();
    }
    ChunkPosition heroChunk() const {
        return map.chunksGridQuadTree().getChunkPositionFromWorldPosition(hero);
    }
    void frameAt(Vec2 place) {
        hero = place;
        Runtime::step();
        map.updatePlayerEnterOtherChunk(heroChunk(), VIEW);
    }
    bool isShown(Vec2 point) const {
        DungeonWorldInstance::Chunk chunk;
        return map.tryGetChunk(ChunkPosition::of(point, map.defaultChunkSize()), chunk) &&
               chunk->isShowed() && chunk->chunkWorldPos() == chunk->bounds().center();
    }
};

struct WorldMapShapes : WorldMap, testing::WithParamInterface<ChunkType> {};

}

TEST_F(WorldMap, IsWholeAndBoundedAlongASpiral) {
    open(ChunkType::Omnidirectional);
    EXPECT_EQ(map.size(), 25);
    // Eight steps of 2.5 units cross one chunk. After each leg the way turns a quarter left, {2.5,
    // 0} to {0, 2.5}, and the legs measure 1, 1, 2, 2 and so on up to 14, 14 chunks.
    Vec2 way{2.5f, 0};
    for (int leg = 2; leg < 30; ++leg, way = {-way.y, way.x})  // 210 chunks, eight frames for each
        for (int frame = 0; frame < leg / 2 * 8; ++frame) {
            frameAt(hero + way);
            // The view of 11.25 by 20 units is no larger than a chunk, so its corners reach into
            // every chunk it touches.
            for (Vec2 corner : {Vec2{0, 0}, {1, 0}, {0, 1}, {1, 1}, {0.5f, 0.5f}})
                ASSERT_TRUE(isShown(viewCorner() + VIEW.xy() * corner)) << hero.x << ", " << hero.y;
            ASSERT_LE(map.showingChunkEntities().size(), 20);
        }
    EXPECT_GT(map.size(), 200);

    auto copy = map.get(heroChunk())->currentChunkComponent();
    map.clear();
    EXPECT_TRUE(copy->inPool());
    EXPECT_TRUE(map.empty() && map.showingChunkEntities().empty());
}

TEST_F(WorldMap, HidesWhatIsMoreThanTwoChunksAway) {
    open(ChunkType::Omnidirectional, "Village");
    // These are chunks 1, 2 and 3. The last is two away from the first, which must still be shown;
    // x 70 lies in chunk 4 and hides it.
    for (float x : {10, 30, 50}) frameAt({x, 10});
    EXPECT_TRUE(isShown({10, 10}));
    frameAt({70, 10});
    EXPECT_FALSE(isShown({10, 10}));
    frameAt({510, 10});
    EXPECT_TRUE(isShown(hero)) << "also after a leap";
}

TEST_F(WorldMap, TellsOfMonstersUnderAWallThatAppears) {
    open(ChunkType::Omnidirectional);
    frameAt({10, 10});
    Vec2 trunk = Walls::in({0, 0, 20, 20})[0]->bounds().center();
    auto monsterAt = [](Vec2 place) {
        auto& monster = runtime::createObject("Rat");
        monster.layer = GloamrunLayerID::LayerID().MonsterLayer;
        monster.transform().setAt(place);
        monster.add<CrowdBody>();
        return Ref(monster);
    };
    // Chunks repeat every 20 units, so 40 further on the same trunk will stand over this monster.
    // The other one, in the corner of that chunk, is under no wall and must not be told of.
    auto buried = monsterAt(trunk + Vec2{40, 0});
    monsterAt({40.5f, 0.5f});
    List<DungeonChunkEntity::Monsters> heard;
    auto handle =
        DungeonChunkEntity::monsterEnterChunkEvent().register_([&](auto& all) { heard.push_back(all); });
    for (int i = 0; i < 3; ++i) frameAt({50, 10});
    EXPECT_EQ(heard, List<DungeonChunkEntity::Monsters>{{buried}});
}

TEST_F(WorldMap, MovesASpawnPointOffAWall) {
    open(ChunkType::Omnidirectional);
    frameAt({10, 10});
    const Vec2 trunk = Walls::in({0, 0, 20, 20})[0]->bounds().center();
    Vec2 point = trunk;
    auto attempt = [&](ChunkPosition at, bool stays) {
        return map.get(at)->trySetSpawnPoint(point, {}, 0.3f, {}, GloamrunLayerID::LayerID().WallMask, stays);
    };
    EXPECT_FALSE(attempt({1, 1}, true));
    EXPECT_EQ(point, trunk);
    // One try may fail even when the point is free to move, so up to nine are made; reaching ten
    // counts as failure.
    int tries = 1;
    while (tries < 10 && !attempt({1, 1}, false)) ++tries;
    EXPECT_LT(tries, 10);
    EXPECT_GE((point - trunk).length(), 0.69f);
    EXPECT_GT(point.length(), trunk.length());
    EXPECT_FALSE(attempt({3, 3}, true)) << "it is not shown";
}

TEST_F(WorldMap, TheGroundFillsTheViewInTheColourOfItsLand) {
    runtime::Screen::openHidden(9, 16);
    auto ground = AssetManager::loadTemplateAsync<SpriteRenderer>("Dungeon/VillageGround");
    frames(2);
    auto& copy = runtime::instantiate(*ground.value(), &camera->object());
    EXPECT_EQ(runtime::Screen::picture().at(0, 0), 0xFF24445Cu);
    runtime::destroy(copy.object());
    EXPECT_EQ(runtime::Screen::picture().at(0, 0), 0xFF000000u);
}

TEST_P(WorldMapShapes, ShowOnlyTheirFieldAndKeepSpawnsOffItsWalls) {
    ChunkType type = GetParam();
    bool isNarrow = hasWallsLeftAndRight(type), isLow = hasWallsAboveAndBelow(type);
    open(type);
    frameAt({1, 1});
    EXPECT_TRUE(isShown({1, 1}));
    EXPECT_EQ(isShown({-1, 1}), !isNarrow);
    EXPECT_EQ(isShown({1, -1}), !isLow);

    auto chunk = map.get({1, 1});
    Vec2 point;
    EXPECT_TRUE(chunk->tryGetSafePosition({25, -3}, 0.5f, point));
    // A closed side keeps the point 1.5 units from the border, the 0.5 asked for and 1 for the
    // wall: 25 becomes 18.5 and -3 becomes 1.5. An open side leaves the coordinate alone, even
    // outside the chunk.
    EXPECT_EQ(point, (Vec2{isNarrow ? 18.5f : 25, isLow ? 1.5f : -3}));

    point = {};
    chunk->getNewSpawnPosition(point, {}, {}, {0, 0, 30, 40});
    // With walls left and right the spawn lies above or below at half of 40; with walls only above
    // and below it lies to a side at half of 30. The shape without walls leaves x at zero. The
    // other coordinate stays within half a chunk.
    EXPECT_EQ(std::abs(isNarrow ? point.y : point.x), isNarrow ? 20 : isLow ? 15 : 0);
    EXPECT_LE(std::abs(isNarrow ? point.x : point.y), 10);

    chunk->chunkType = ChunkType(4);
    EXPECT_THROW(chunk->getNewSpawnPosition(point, {}, {}, {}), ArgumentOutOfRangeException);
}
INSTANTIATE_TEST_SUITE_P(All, WorldMapShapes,
                         testing::Values(ChunkType::Omnidirectional, ChunkType::Horizontal,
                                         ChunkType::Vertical, ChunkType::Room));
