// What stands on the game's own fields.
#include <gtest/gtest.h>

#include "battle/bosses/bossunit.h"
#include "battle/map/dungeonchunkcomponent.h"
#include "data/battle/monsterinfo.h"
#include "data/battle/stages/dungeoninfo.h"
#include "data/battle/stages/stageinfo.h"
#include "players/battle/battlefield.h"
#include "runtime/assets/assets.h"
#include "runtime/physics/collider.h"

using namespace Tavik;

namespace {

auto templateOf(const std::string& path) { return runtime::Assets::get<SceneObject>("Templates/" + path); }

float widthOfWidestBoss(const StageInfo& stage) {
    float width = 0;
    for (auto& event : stage.eventInfos)
        if (event.eventType == StageEventType::Boss || event.eventType == StageEventType::MiniBoss) {
            auto boss = templateOf(MonsterInfo::manager().get(event.enemy)->assetPath);
            width = std::max(width, 2 * boss->get<BossUnit>()->colliderRadius());
        }
    return width;
}

// Of the round things on a field of such chunks, also across their edges.
float narrowestGap(SceneObject& chunk) {
    Vec2 size = chunk.get<DungeonChunkComponent>()->chunkSize;
    auto things = chunk.getAllInChildren<runtime::CircleCollider>(true);
    float narrowest = INFINITY;
    for (std::size_t i = 0; i < things.size(); ++i)
        for (std::size_t j = 0; j < i; ++j) {
            Vec2 between = things[i]->transform().at() - things[j]->transform().at();
            between = {std::remainder(between.x, size.x), std::remainder(between.y, size.y)};
            narrowest = std::min(narrowest, between.length() - things[i]->radius() - things[j]->radius());
        }
    return narrowest;
}

}

// A boss slides round one thing, but knows no way round two. Caught out of view, he would stop the clock.
TEST(Scenery, LetsEveryBossThrough) {
    constexpr float SPARE = 0.1f;
    Battlefield::loadGame();
    for (auto& stage : StageInfo::manager().values())
        for (auto& path : DungeonInfo::manager().get(stage->mapId)->chunkAssetPaths)
            EXPECT_GT(narrowestGap(*templateOf(path)), widthOfWidestBoss(*stage) + SPARE) << stage->stageId;
}
