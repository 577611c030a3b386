#include "data/battle/battlechecks.h"

#include <set>

#include "basics/names.h"
#include "data/battle/attackskillinfo.h"
#include "data/battle/cellforms.h"
#include "data/battle/dynamicskillinfo.h"
#include "data/battle/monsterinfo.h"
#include "data/battle/pickupsinfo.h"
#include "data/battle/stages/chapterinfo.h"
#include "data/battle/stages/dungeoninfo.h"
#include "data/battle/stages/stageequipmentpoolinfo.h"
#include "data/battle/stages/stageinfo.h"
#include "data/battle/supplyinfo.h"
#include "data/battle/weaponinfo.h"
#include "data/rewards/rewardboxinfo.h"
#include "data/roster/characters/charactercardinfo.h"

namespace Tavik {

namespace {

// --- skills, weapons and supplies

constexpr std::pair<SubDeployerType, const char*> SUB_EMITTERS[] = {
    {SubDeployerType::OnEmit, "subEmitter_OnEmit"},
    {SubDeployerType::OnExpire, "subEmitter_OnExpire"},
    {SubDeployerType::OnHit, "subEmitter_OnHit"},
};

// Whether the skill casts `target`, itself or through the skills that it casts. `seen` are those already
// asked.
bool reaches(const AttackSkillInfo& skill, const std::string& target, std::set<std::string>& seen) {
    for (auto& level : skill.levelInfo)
        for (auto& [type, field] : SUB_EMITTERS) {
            auto& id = level.getSubEmitterByType(type).id;
            if (id == target) return true;
            Info<AttackSkillInfo> next;
            if (seen.insert(id).second && AttackSkillInfo::manager().tryGetValue(id, next) &&
                reaches(*next, target, seen))
                return true;
        }
    return false;
}

void checkAttackLevel(const AttackSkillLevelInfo& level, const Place& at) {
    // What is aimed must fly; a blast or a light may stay where it is.
    bool flies = level.orbitType == SkillOrbitType::Project && level.directionSpace != DirectionType::World;
    at("hitBox").requireNone(cells::faultInHitBox(level.hitBox));
    at("orbitType").require(level.orbitType != SkillOrbitType::None, "it never casts");
    at("emitCount").require(level.emitCount > 0, "it never casts");
    at("castProbability").require(level.castProbability > 0, "it never casts");
    at("lifetime").require(level.lifetime > 0, "its projectiles vanish at once");
    at("projectileSpeed").require(level.projectileSpeed > 0 || !flies, "its projectiles stand still");
    at("hitCooldown")
        .require(level.hitCooldown > 0 || level.hitLimit == 1, "it would hit the same foe every frame");
    for (auto& [type, field] : SUB_EMITTERS)
        if (auto& sub = level.getSubEmitterByType(type); !sub.isNullOrEmpty())
            at(field).requireRow<AttackSkillInfo>(sub.id);
}

void checkAttackSkill(const AttackSkillInfo& skill, const Place& at) {
    std::set<std::string> seen;
    at.require(!reaches(skill, skill.skillId, seen), "its sub-emitters lead back to it");
    requireLevels(skill.levelInfo, at("levelInfo"));
    at("levelInfo").each(skill.levelInfo, checkAttackLevel);
}

void checkDynamicSkill(const DynamicSkillInfo& skill, const Place& at) {
    bool isUltimate = ListExtension::any(CharacterCardInfo::manager().values(),
                                         [&](auto& card) { return card->ultimateSkillId == skill.skillId; });
    requireLevels(skill.levelInfo, at("levelInfo"));
    at("levelInfo").each(skill.levelInfo, [&](const DynamicSkillLevelInfo& level, const Place& at) {
        auto checkPart = [](auto& part, const Place& at) { at.requireNone(cells::faultIn(part)); };
        at("condition").each(level.condition, [&](const DynamicSkillCondition& condition, const Place& at) {
            if (!isUltimate) return checkPart(condition, at);
            at.require(condition.type == DynamicSkillCondition::Type::None,
                       "None expected, or the ultimate also acts when nobody casts it");
        });
        at("action").each(level.action, checkPart);
        at("condition")
            .require(level.condition.size() == level.action.size(), "one for each action expected");
        at("cooldown").require(level.cooldown.size() == level.action.size(), "one for each action expected");
    });
}

template <class TSkill> void checkSkills(const List<SkillLevelPair>& skills, const Place& at) {
    requireDifferent(skills, &SkillLevelPair::id, at);
    at.each(skills, [](const SkillLevelPair& skill, const Place& at) { at.requireRow<TSkill>(skill.id); });
}

// A skill that the next level does not list goes on as it was.
void requireSkillsOf(const IEquipmentLevelInfo& before, const IEquipmentLevelInfo& level, const Place& at) {
    for (auto& skill : before.skills)
        at("attackSkills")
            .require(ListExtension::any(level.skills, [&](auto& other) { return other.id == skill.id; }),
                     formatText("\"{0}\" is missing and would stay at its level", skill.id));
}

void checkWeapon(const WeaponInfo& weapon, const Place& at) {
    auto checkLevel = [](const IEquipmentLevelInfo& level, const Place& at) {
        checkSkills<AttackSkillInfo>(level.skills, at("attackSkills"));
    };
    if (weapon.nameKey.hasValue()) at("weaponId").requireText(weapon.id() + "_desc");
    requireLevels(weapon.levelInfos, at("levelInfos"));
    at("levelInfos").each(weapon.levelInfos, checkLevel);
    at("finalForm").each(weapon.finalForm, checkLevel);

    for (std::size_t i = 1; i < weapon.levelInfos.size(); ++i)
        requireSkillsOf(weapon.levelInfos[i - 1], weapon.levelInfos[i], at("levelInfos")[i]);
    at("finalForm").each(weapon.finalForm, [&](const FinalForm& form, const Place& at) {
        if (!weapon.levelInfos.empty()) requireSkillsOf(weapon.levelInfos.back(), form, at);
    });
}

void checkSupply(const SupplyInfo& supply, const Place& at) {
    at("supplyId").requireText(supply.id());
    at("supplyId").requireText(supply.id() + "_desc");
    requireLevels(supply.levelInfos, at("levelInfos"));
    at("levelInfos").each(supply.levelInfos, [](const IEquipmentLevelInfo& level, const Place& at) {
        checkSkills<DynamicSkillInfo>(level.skills, at("skills"));
    });
}

void checkPool(const StageEquipmentPoolInfo& pool, const Place& at) {
    at("weaponIds").each(pool.weaponIds, [](const StageEquipmentPoolItem& item, const Place& at) {
        if (item.equipmentId != StageEquipmentPoolInfo::MAIN_WEAPON_TAG)
            at("equipmentId").requireRow<WeaponInfo>(item.equipmentId);
    });
    bool canDraw = false;
    at("supplyIds").each(pool.supplyIds, [&](const StageEquipmentPoolItem& item, const Place& at) {
        at("equipmentId").requireRow<SupplyInfo>(item.equipmentId);
        at("weight").require(item.weight >= 0, "less than nothing");
        canDraw |= item.weight > 0;
    });
    at("supplyIds").require(canDraw, "no supply can be drawn");
}

// --- monsters and pick-ups

void checkMonster(const MonsterInfo& monster, const Place& at) {
    at("assetPath").require(!monster.assetPath.empty(), "a template is needed");
}

void checkPickup(const PickupsInfo& pickup, const Place& at) {
    static constexpr std::pair<std::string_view, PickupItemType> FIXED[] = {
        {"coin", PickupItemType::Gold},
        {"bigCoinBag", PickupItemType::Gold},
        {"richCoinBag", PickupItemType::Gold},
        {"healBox", PickupItemType::Food},
    };
    for (auto& [id, type] : FIXED)
        at("type").require(pickup.pickupId != id || pickup.type == type, toText(type) + " expected");
    at("assetPath").require(!pickup.assetPath.empty(), "a template is needed");
    if (pickup.type == PickupItemType::Treasure)
        at("value").require(pickup.value == 1 || pickup.value == 2, "1 for items or 2 for gold expected");
}

// The one of the smallest value serves only amounts that are too large for the others.
void checkExperience(TableReport& report) {
    auto& pickups = PickupsInfo::manager();
    Place{report, std::string(PickupsInfo::DATA_PREFIX)}.require(
        pickups.count() == 0 || pickups.cacheExpInfos.size() >= 2, "two rows of the type Exp are needed");
}

// --- places, chapters and stages

void checkDungeon(const DungeonInfo& dungeon, const Place& at) {
    at("worldAssetPath").require(!dungeon.worldAssetPath.empty(), "a scene is needed");
    at("chunkAssetPaths").require(!dungeon.chunkAssetPaths.empty(), "a piece of the map is needed");
}

void checkDungeonLevel(const DungeonLevelInfo& row, const Place& at) {
    if (row.level != 1) at("level").requireRow<DungeonLevelInfo>(row.level - 1);
    at("expToNextLevel").require(row.expToNextLevel > 0, "a number above 0 expected");
}

void checkChapter(const ChapterInfo& chapter, const Place& at) {
    at("chapterId").require(chapter.isValid() || chapter.isDev(), "a number above 0 expected");
    if (chapter.chapterId > 1) at("chapterId").requireRow<ChapterInfo>(chapter.chapterId - 1);
    at("stages").require(!chapter.stages.empty(), "a stage is needed");
    at("stages").each(chapter.stages, [&](const ChapterStage& stage, const Place& at) {
        bool isFirst = chapter.chapterId == 1 && &stage == &chapter.stages.front();
        at("stageId").require(!isFirst || stage.stageId.value() == "stage_1", "\"stage_1\" expected");
        at("stageId").require(stage.stageId.value() != "stage_Tutorial", "the tutorial is in no chapter");
        at("stageId").requireRow<StageInfo>(stage.stageId);
    });
}

void checkDrop(const std::string& pickupId, const Place& at) { at.requireRow<PickupsInfo>(pickupId); }

void checkWave(const WaveInfo& wave, const Place& at) {
    at("enemy").requireRow<MonsterInfo>(wave.enemy);
    at("endTime").require(wave.endTime > wave.startTime, "it ends before it starts");
    at("interval").require(wave.interval > 0, "a number above 0 expected");
    at("maximum").require(wave.maximum > 0, "a number above 0 expected");
    at("minimum").require(wave.minimum <= wave.maximum, "more than the maximum");
    at("pattern").require(wave.pattern == SpawnPattern::Normal, "only Normal follows the player");
    at("movement").requireNone(cells::faultInMovement(wave.movement));
}

void checkEvent(const StageEventInfo& event, const Place& at) {
    at("eventType").require(event.eventType != StageEventType::None, "nothing would happen");
    if (event.eventType <= StageEventType::BossWall) {
        at("enemy").requireRow<MonsterInfo>(event.enemy);
        at("totalSpawn").require(event.totalSpawn > 0, "no monster would come");
    }
    bool isFight = event.eventType == StageEventType::MiniBoss || event.eventType == StageEventType::Boss;
    at("pattern").require(
        !isFight || event.pattern == SpawnPattern::Normal || event.pattern == SpawnPattern::Boss,
        "only Normal and Boss make bosses; the fight would never end");
    at("drops").each(event.drops, checkDrop);
    at("materialDrops").requireNone(cells::faultInMaterialDrops(event.materialDrops));
    at("materialDrops")
        .require(event.materialDrops.empty() || event.eventType < StageEventType::BossWall,
                 "no monster would leave them");
    at("movement").requireNone(cells::faultInMovement(event.movement));
    at("options").requireNone(cells::faultInOptions(event));
}

void checkMapObject(const MapObjectInfo& object, const Place& at) {
    at("assetPath").require(!object.assetPath.empty(), "a template is needed");
    at("interval").require(object.interval > 0, "a number above 0 expected");
    at("drops").each(object.drops, checkDrop);
}

// An event can only place what the stage's map objects have loaded.
void checkPlacedObject(const StageInfo& stage, const StageEventInfo& event, const Place& at) {
    if (event.eventType != StageEventType::DungeonMapObject || event.options.empty()) return;
    auto isLoaded = [&](auto& object) { return object.assetPath == event.options[0]; };
    at("options").require(std::ranges::any_of(stage.mapObjectInfos, isLoaded),
                          "no map object of the stage has this template");
}

bool winsStage(const StageEventInfo& event) {
    auto isFinal = [](auto& option) { return equalsIgnoringCase(option, "final"); };
    return event.eventType == StageEventType::DungeonEnd ||
           (event.eventType == StageEventType::Boss && std::ranges::any_of(event.options, isFinal));
}

void checkStage(const StageInfo& stage, const Place& at) {
    at("mapId").requireRow<DungeonInfo>(stage.mapId);
    at("equipmentPoolId").requireRow<StageEquipmentPoolInfo>(stage.equipmentPoolId);
    if (!stage.rewardBoxId.empty()) at("rewardBoxId").requireRow<RewardBoxInfo>(stage.rewardBoxId);

    requireDifferent(stage.waveInfos, &WaveInfo::waveId, at("waveInfos"));
    requireDifferent(stage.eventInfos, &StageEventInfo::eventId, at("eventInfos"));
    requireDifferent(stage.mapObjectInfos, &MapObjectInfo::mapObjectId, at("mapObjectInfos"));
    at("waveInfos").each(stage.waveInfos, checkWave);
    at("eventInfos").each(stage.eventInfos, checkEvent);
    at("mapObjectInfos").each(stage.mapObjectInfos, checkMapObject);
    at("eventInfos").each(stage.eventInfos, [&](const StageEventInfo& event, const Place& at) {
        checkPlacedObject(stage, event, at);
    });

    at("eventInfos")
        .require(std::ranges::any_of(stage.eventInfos, winsStage),
                 "it cannot be won: add a DungeonEnd or a Boss with the option \"final\"");
    // Experience is paid by how much of the time until the last event was survived.
    auto startsLater = [](auto& event) { return event.startTime > 0; };
    at("eventInfos")
        .require(std::ranges::any_of(stage.eventInfos, startsLater), "one must come after the start");
}

// The screens of the tutorial are in its scene.
void checkTutorialScene(TableReport& report) {
    Info<StageInfo> tutorial;
    if (!StageInfo::manager().tryGetValue("stage_Tutorial", tutorial)) return;
    eachRow<StageInfo>(report, [&](const StageInfo& stage, const Place& at) {
        at("mapId").require(&stage == tutorial.get() || stage.mapId != tutorial->mapId,
                            "only the tutorial plays there");
    });
}

}

void checkBattleTables(TableReport& report) {
    eachRow<AttackSkillInfo>(report, checkAttackSkill);
    eachRow<DynamicSkillInfo>(report, checkDynamicSkill);
    eachRow<WeaponInfo>(report, checkWeapon);
    eachRow<SupplyInfo>(report, checkSupply);
    eachRow<StageEquipmentPoolInfo>(report, checkPool);
    eachRow<MonsterInfo>(report, checkMonster);
    eachRow<PickupsInfo>(report, checkPickup);
    eachRow<DungeonInfo>(report, checkDungeon);
    eachRow<DungeonLevelInfo>(report, checkDungeonLevel);
    eachRow<ChapterInfo>(report, checkChapter);
    eachRow<StageInfo>(report, checkStage);

    requireRows<PickupsInfo>(report, {"coin", "bigCoinBag", "richCoinBag", "healBox"});
    requireRows<ChapterInfo>(report, {1});
    requireRows<StageInfo>(report, {"stage_1", "stage_Tutorial"});
    checkExperience(report);
    checkTutorialScene(report);
}

}
