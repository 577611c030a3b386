/*
 * Plays battles and checks where the camera stands and what it shows while the lead moves or a
 * stage event zooms. startIn chooses the map's type, cameraWithLeadAt moves the lead and reads the
 * camera's place after three frames, and sizeOfTheGround measures the sprite below the camera.
 */
#include "runtime/draw/camera.h"
#include "battle/map/dungeonchunkcomponent.h"
#include "run/testbattle.h"
#include "runtime/draw/spriterenderer.h"

using namespace Tavik;
using namespace testing;

namespace {

struct BattleCamera : TestBattle {
    BattleCamera() { emptyTheStage(); }

    // Chunks are 20 wide and high; the first lies between 0 and 20.
    void startIn(ChunkType type) {
        preload();
        // The template exists only after preload(), and the type has to be set before start()
        // builds the map from it.
        Pool::TemplatePoolManager::getTemplate<DungeonChunkComponent>("Dungeon/OrchardChunk")->chunkType =
            type;
        start();
    }
    static Vec2 cameraWithLeadAt(Vec2 place) {
        lead().setPosition(place);
        frames(3);
        return camera().transform().at();
    }
    static Vec2 sizeOfTheGround() {
        auto ground = camera().object().getInChildren<SpriteRenderer>();
        return ground->sprite->size() * ground->transform().localScale().xy();
    }
};

}

TEST_F(BattleCamera, OnASpiralOfTwoHundredChunksTheViewIsAlwaysCovered) {
    startIn(ChunkType::Omnidirectional);
    auto map = world().worldInstance();
    constexpr int STEPS_A_CHUNK = 10;
    Vec2 at = lead().position().xy(), step{20.0f / STEPS_A_CHUNK, 0};
    int mostShown = 0;
    for (int leg = 0, chunks = 0; chunks < 200; ++leg, step = {-step.y, step.x}) {
        // Legs are 1, 1, 2, 2, 3, 3 and so on chunks long with a left turn after each, so the path
        // winds outwards over new ground. It ends after 210 chunks, the first full leg past 200.
        int length = leg / 2 + 1;
        chunks += length;
        for (int i = 0; i < length * STEPS_A_CHUNK; ++i) {
            lead().setPosition(at += step);
            frames();
            ASSERT_THAT(camera().transform().at(), IsAt(at));
            for (Vec2 corner : {Vec2{0, 0}, Vec2{0, 1}, Vec2{1, 0}, Vec2{1, 1}, Vec2{0.5f, 0.5f}}) {
                auto chunk = map->chunkAt(camera().viewportToWorldPoint(corner).xy());
                ASSERT_TRUE(chunk && chunk->isShowed()) << at.x << ", " << at.y;
            }
            mostShown = std::max(mostShown, map->showingChunkEntities().size());
        }
    }
    // Chunks left behind have to be hidden again, or this number would grow with the path.
    EXPECT_LE(mostShown, 25);
}

TEST_F(BattleCamera, KeepsTheViewBetweenTheWalls) {
    // Half of a view 11.25 wide, which goes with a height of 20.
    constexpr float HALF_WIDTH = 5.625f;
    startIn(ChunkType::Vertical);
    EXPECT_THAT(cameraWithLeadAt({1, 33}), IsAt(Vec2{HALF_WIDTH, 33}));
    EXPECT_THAT(cameraWithLeadAt({12, 30}), IsAt(Vec2{12, 30}));
    startIn(ChunkType::Horizontal);
    // The view is as high as the chunk, so only its middle, 10, keeps both edges inside.
    EXPECT_THAT(cameraWithLeadAt({33, 2}), IsAt(Vec2{33, 10}));
    startIn(ChunkType::Room);
    EXPECT_THAT(cameraWithLeadAt({19, 19}), IsAt(Vec2{20 - HALF_WIDTH, 10}));
    camera().cameraObject()->orthographicSize = 4;
    // With a half height of 4 the camera may rise to 20 - 4 = 16.
    EXPECT_THAT(cameraWithLeadAt({10, 19}), IsAt(Vec2{10, 16}));
}

TEST_F(BattleCamera, ZoomsOnceForAnEventAndTheGroundAlwaysFillsTheView) {
    // The start replaces this 5 by 10, as the ground's height of 20 shows.
    Camera::main()->orthographicSize = 5;
    StageEventInfo& zoom = addEvent(1, StageEventType::DungeonCamera, {"CAMERA", "2"});
    zoom.repeat = 3;
    zoom.interval = 1.5f;
    start();
    pass(0.5f);
    EXPECT_THAT(sizeOfTheGround(), IsAt(Vec2{11.25f, 20}));
    pass(1);
    // Half a second after the event the zoom from 10 to 12 is halfway.
    EXPECT_NEAR(camera().orthographicSize(), 11, 0.05f);
    pass(5);
    // The repeats due at 2.5 and 4 seconds add nothing, or the size would be above 12. The ground
    // has grown by the same 12 / 10: 11.25 to 13.5 and 20 to 24.
    EXPECT_EQ(camera().orthographicSize(), 12);
    EXPECT_THAT(sizeOfTheGround(), IsAt(Vec2{13.5f, 24}));
    EXPECT_EQ(camera().viewSize.z, 1);
}
