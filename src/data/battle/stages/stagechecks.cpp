/*
 * Checks the dungeon, level, chapter and stage tables, and reports faults at the place of the
 * field concerned. checkStageTables hands the rows of each table to a function for that kind of
 * row, which passes the entries of nested lists on to smaller checks under a narrower Place.
 * References to other tables are checked with requireRow. What no single row can show comes last:
 * rows that have to exist, and the map that the tutorial has to itself.
 */
#include "data/battle/stages/stagechecks.h"

#include "basics/names.h"
#include "data/battle/cellforms.h"
#include "data/battle/monsterinfo.h"
#include "data/battle/pickupsinfo.h"
#include "data/battle/stages/chapterinfo.h"
#include "data/battle/stages/dungeoninfo.h"
#include "data/battle/stages/stageequipmentpoolinfo.h"
#include "data/battle/stages/stageinfo.h"
#include "data/rewards/rewardboxinfo.h"

namespace Tavik {

namespace {

void checkDungeon(const DungeonInfo& dungeon, const Place& at) {
    at("worldAssetPath").require(!dungeon.worldAssetPath.empty(), "a scene is needed");
    at("chunkAssetPaths").require(!dungeon.chunkAssetPaths.empty(), "a piece of the map is needed");
}

void checkDungeonLevel(const DungeonLevelInfo& row, const Place& at) {
    // Each level asks for the one below it, so a gap shows up at the row after it: with levels 1,
    // 2 and 4, row 4 looks for 3 and is reported.
    if (row.level != 1) at("level").requireRow<DungeonLevelInfo>(row.level - 1);
    at("expToNextLevel").require(row.expToNextLevel > 0, "a number above 0 expected");
}

void checkChapter(const ChapterInfo& chapter, const Place& at) {
    at("chapterId").require(chapter.isValid() || chapter.isDev(), "a number above 0 expected");
    // The same chain as for levels, begun at 2, so chapter 1 and ids below it need no predecessor.
    if (chapter.chapterId > 1) at("chapterId").requireRow<ChapterInfo>(chapter.chapterId - 1);
    at("stages").require(!chapter.stages.empty(), "a stage is needed");
    at("stages").each(chapter.stages, [&](const ChapterStage& stage, const Place& at) {
        // Told by address and not by id, so only the first entry of chapter 1 is held to
        // "stage_1".
        bool isFirst = chapter.chapterId == 1 && &stage == &chapter.stages.front();
        at("stageId").require(!isFirst || stage.stageId.value() == "stage_1", "\"stage_1\" expected");
        at("stageId").require(stage.stageId.value() != "stage_Tutorial", "the tutorial is in no chapter");
        at("stageId").requireRow<StageInfo>(stage.stageId);
    });
}

void checkDrop(const std::string& pickupId, const Place& at) { at.requireRow<PickupsInfo>(pickupId); }

void checkWave(const WaveInfo& wave, const Place& at) {
    at("enemy").requireRow<MonsterInfo>(wave.enemy);
    // Equal times fail too, as such a wave would have no length.
    at("endTime").require(wave.endTime > wave.startTime, "it ends before it starts");
    at("interval").require(wave.interval > 0, "a number above 0 expected");
    at("maximum").require(wave.maximum > 0, "a number above 0 expected");
    // Both may be equal: 5 and 5 pass, 6 and 5 do not.
    at("minimum").require(wave.minimum <= wave.maximum, "more than the maximum");
    at("pattern").require(wave.pattern == SpawnPattern::Normal, "only Normal follows the player");
    at("movement").requireNone(cells::faultInMovement(wave.movement));
}

void checkEvent(const StageEventInfo& event, const Place& at) {
    at("eventType").require(event.eventType != StageEventType::None, "nothing would happen");
    // Other types may leave both fields empty, since no monster is made from them.
    if (spawnsMonsters(event.eventType)) {
        at("enemy").requireRow<MonsterInfo>(event.enemy);
        at("totalSpawn").require(event.totalSpawn > 0, "no monster would come");
    }
    // BossWall is left out: it only surrounds a fight, so it may use any pattern.
    bool isFight = event.eventType == StageEventType::MiniBoss || event.eventType == StageEventType::Boss;
    at("pattern").require(
        !isFight || event.pattern == SpawnPattern::Normal || event.pattern == SpawnPattern::Boss,
        "only Normal and Boss make bosses; the fight would never end");
    at("drops").each(event.drops, checkDrop);
    at("materialDrops").requireNone(cells::faultInMaterialDrops(event.materialDrops));
    // Stricter than the test for an enemy above: a BossWall brings monsters, but they cannot be
    // killed, so material drops are refused there as well.
    at("materialDrops")
        .require(event.materialDrops.empty() || spawnsPrey(event.eventType), "no monster would leave them");
    at("movement").requireNone(cells::faultInMovement(event.movement));
    // Takes the whole event, because what the options mean depends on its type.
    at("options").requireNone(cells::faultInOptions(event));
}

void checkMapObject(const MapObjectInfo& object, const Place& at) {
    at("assetPath").require(!object.assetPath.empty(), "a template is needed");
    at("interval").require(object.interval > 0, "a number above 0 expected");
    at("drops").each(object.drops, checkDrop);
}

// An event can only place what the stage's map objects have loaded.
void checkPlacedObject(const StageInfo& stage, const StageEventInfo& event, const Place& at) {
    // Without options there is no template to compare, and options[0] below must not be read.
    if (event.eventType != StageEventType::DungeonMapObject || event.options.empty()) return;
    auto isLoaded = [&](auto& object) { return object.assetPath == event.options[0]; };
    at("options").require(std::ranges::any_of(stage.mapObjectInfos, isLoaded),
                          "no map object of the stage has this template");
}

// Whether the event can end the stage in a win. The case of the option does not matter, so "Final"
// counts too, but on a MiniBoss it does not.
bool winsStage(const StageEventInfo& event) {
    auto isFinal = [](auto& option) { return equalsIgnoringCase(option, "final"); };
    return event.eventType == StageEventType::DungeonEnd ||
           (event.eventType == StageEventType::Boss && std::ranges::any_of(event.options, isFinal));
}

void checkStage(const StageInfo& stage, const Place& at) {
    at("mapId").requireRow<DungeonInfo>(stage.mapId);
    at("equipmentPoolId").requireRow<StageEquipmentPoolInfo>(stage.equipmentPoolId);
    if (!stage.rewardBoxId.empty()) at("rewardBoxId").requireRow<RewardBoxInfo>(stage.rewardBoxId);

    // Ids have to differ within their own list only; another stage, or another list of this one,
    // may use them again.
    requireDifferent(stage.waveInfos, &WaveInfo::waveId, at("waveInfos"));
    requireDifferent(stage.eventInfos, &StageEventInfo::eventId, at("eventInfos"));
    requireDifferent(stage.mapObjectInfos, &MapObjectInfo::mapObjectId, at("mapObjectInfos"));
    at("waveInfos").each(stage.waveInfos, checkWave);
    at("eventInfos").each(stage.eventInfos, checkEvent);
    at("mapObjectInfos").each(stage.mapObjectInfos, checkMapObject);
    // A second pass over the events, since this check needs the stage's map objects and checkEvent
    // sees nothing but the event.
    at("eventInfos").each(stage.eventInfos, [&](const StageEventInfo& event, const Place& at) {
        checkPlacedObject(stage, event, at);
    });

    at("eventInfos")
        .require(std::ranges::any_of(stage.eventInfos, winsStage),
                 "it cannot be won: add a DungeonEnd or a Boss with the option \"final\"");
    // Experience is paid by how much of the time until the last event was survived.
    auto startsLater = [](auto& event) { return event.startTime > 0; };
    // If all events came at 0, there would be no span of time to take a share of. A single one at
    // 0.5 is enough.
    at("eventInfos")
        .require(std::ranges::any_of(stage.eventInfos, startsLater), "one must come after the start");
}

// The screens of the tutorial are in its scene.
void checkTutorialScene(TableReport& report) {
    Info<StageInfo> tutorial;
    // Nothing to compare with then; the missing row itself is reported by requireRows in
    // checkStageTables.
    if (!StageInfo::manager().tryGetValue("stage_Tutorial", tutorial)) return;
    eachRow<StageInfo>(report, [&](const StageInfo& stage, const Place& at) {
        // The tutorial is exempted by address, so eachRow must pass the same object that the
        // manager hands out.
        at("mapId").require(&stage == tutorial.get() || stage.mapId != tutorial->mapId,
                            "only the tutorial plays there");
    });
}

}

void checkStageTables(TableReport& report) {
    eachRow<DungeonInfo>(report, checkDungeon);
    eachRow<DungeonLevelInfo>(report, checkDungeonLevel);
    eachRow<ChapterInfo>(report, checkChapter);
    eachRow<StageInfo>(report, checkStage);

    // The checks above run once per row and so cannot notice a row that is absent: an empty
    // chapter table would pass them all.
    requireRows<ChapterInfo>(report, {1});
    requireRows<StageInfo>(report, {"stage_1", "stage_Tutorial"});
    checkTutorialScene(report);
}

}
