// Between them, the game's stages use all that a stage can do.
#include <gmock/gmock.h>

#include <set>

#include "battle/map/dungeonchunkcomponent.h"
#include "battle/monsters/monstermovement.h"
#include "data/battle/stages/dungeoninfo.h"
#include "data/battle/stages/stageinfo.h"
#include "players/battle/battlefield.h"
#include "runtime/assets/assets.h"

using namespace Tavik;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

using Names = std::set<std::string>;

// Collects the enumerator names of Enum that do not occur in used. The comparison is by text, so a
// name in a stage's data counts only if it is spelled exactly as the enumerator.
template <class Enum> Names missingIn(const Names& used) {
    Names missing;
    for (auto& kind : runtime::enumNames<Enum>())
        if (!used.contains(std::string(kind.name))) missing.emplace(kind.name);
    return missing;
}

// Judges a map by its first chunk path alone, so a kind of chunk that stands later in the list
// does not count. The list must not be empty.
ChunkType chunkTypeOf(const StageInfo& stage) {
    auto& path = DungeonInfo::manager().get(stage.mapId)->chunkAssetPaths[0];
    return runtime::Assets::get<SceneObject>("Templates/" + path)->get<DungeonChunkComponent>()->chunkType;
}

}

TEST(StageVariety, EveryKindOfChunkPatternMovementAndEventIsUsed) {
    Battlefield::loadGame();
    Names chunks, patterns, movements, events;
    auto note = [&](const auto& spawn) {
        patterns.emplace(runtime::enumName(spawn.pattern));
        // The first entry names the movement and the later ones are its parameters, as in "Dash",
        // "30", "60". A spawn without any counts as FollowPlayer.
        movements.insert(spawn.movement.empty() ? "FollowPlayer" : spawn.movement[0]);
    };
    for (auto& stage : StageInfo::manager().values()) {
        chunks.emplace(runtime::enumName(chunkTypeOf(*stage)));
        for (auto& wave : stage->waveInfos) note(wave);
        for (auto& event : stage->eventInfos) {
            note(event);
            events.emplace(runtime::enumName(event.eventType));
        }
    }
    // These matches are exact: the test fails when a kind drops out of the stages, and also when a
    // stage begins to use one of the names listed as left over.
    EXPECT_THAT(missingIn<ChunkType>(chunks), IsEmpty());
    // What is left are names that do nothing by themselves: two flags, a pattern without a spawner, no event.
    EXPECT_THAT(missingIn<SpawnPattern>(patterns), UnorderedElementsAre("Wall", "DropCenter"));
    EXPECT_THAT(missingIn<MonsterMoveBehaviorComponent::MovementType>(movements),
                UnorderedElementsAre("Shoot"));
    EXPECT_THAT(missingIn<StageEventType>(events), UnorderedElementsAre("None"));
}
