#include "data/battle/battlechecks.h"

#include <set>

#include "data/battle/attackskillinfo.h"
#include "data/battle/cellforms.h"
#include "data/battle/chapterinfo.h"
#include "data/battle/dungeoninfo.h"
#include "data/battle/dynamicskillinfo.h"
#include "data/battle/monsterinfo.h"
#include "data/battle/pickupsinfo.h"
#include "data/battle/stageequipmentpoolinfo.h"
#include "data/battle/stageinfo.h"
#include "data/battle/supplyinfo.h"
#include "data/battle/weaponinfo.h"

namespace Tavik {

namespace {

// A cell of a row, with the questions that most rules ask about one.
template <class TRow> struct Cell {
    TableReport& report;
    const TRow& row;
    std::string field;

    Cell operator[](std::size_t index) const { return {report, row, formatText("{0}[{1}]", field, index)}; }
    Cell operator()(std::string_view part) const { return {report, row, formatText("{0}.{1}", field, part)}; }

    void require(bool holds, const std::string& why) const { report.require(holds, row, field, why); }
    void requireNone(const std::string& fault) const { require(fault.empty(), fault); }
    template <class TOther> void names(const std::string& id) const {
        report.requireRow<TOther>(row, field, id);
    }
    template <class TOther> void nameAll(const List<std::string>& ids) const {
        for (std::size_t i = 0; i < ids.size(); ++i) (*this)[i].template names<TOther>(ids[i]);
    }
};

// Calls the rule for every row of a table, with a function that makes the row's cells.
template <class TRow> void eachRow(TableReport& report, auto rule) {
    for (auto& info : TRow::manager().values())
        rule(*info, [&, &row = *info](std::string_view field) {
            return Cell<TRow>{report, row, std::string(field)};
        });
}

// Rows that the game asks for by name. A table that is still empty is not asked.
template <class TRow> void requireRows(TableReport& report, std::initializer_list<typename TRow::Key> keys) {
    for (auto& key : keys)
        if (TRow::manager().count() > 0 && !TRow::manager().containsKey(key))
            report.faults.push_back(formatText("{0}: the row \"{1}\" is missing", TRow::DATA_PREFIX, key));
}

void checkLevels(const auto& cell, const auto& levels) {
    cell.require(!levels.empty(), "a level is needed");
    for (std::size_t i = 0; i < levels.size(); ++i)
        cell[i]("level").require(levels[i].level == int(i) + 1, formatText("{0} expected", i + 1));
}

template <class TSkill> void checkSkills(const auto& cell, const List<SkillLevelPair>& skills) {
    std::set<std::string> seen;
    for (std::size_t i = 0; i < skills.size(); ++i) {
        cell[i].template names<TSkill>(skills[i].id);
        cell[i].require(seen.insert(skills[i].id).second, "\"" + skills[i].id + "\" stands twice");
    }
}

// --- skills, weapons and supplies

constexpr std::pair<SubDeployerType, const char*> SUB_EMITTERS[] = {
    {SubDeployerType::OnEmit, "subEmitter_OnEmit"},
    {SubDeployerType::OnExpire, "subEmitter_OnExpire"},
    {SubDeployerType::OnHit, "subEmitter_OnHit"},
};

// Whether the skill casts `target`, itself or through the skills that it casts.
bool reaches(const AttackSkillInfo& skill, const std::string& target, std::set<std::string>& seen) {
    for (auto& level : skill.levelInfo)
        for (auto& [type, name] : SUB_EMITTERS) {
            auto& id = level.getSubEmitterByType(type).id;
            if (id == target) return true;
            Info<AttackSkillInfo> next;
            if (seen.insert(id).second && AttackSkillInfo::manager().tryGetValue(id, next) &&
                reaches(*next, target, seen))
                return true;
        }
    return false;
}

void checkAttackSkills(TableReport& report) {
    eachRow<AttackSkillInfo>(report, [](auto& skill, auto cell) {
        checkLevels(cell("levelInfo"), skill.levelInfo);
        std::set<std::string> seen;
        cell("levelInfo").require(!reaches(skill, skill.skillId, seen), "its sub-emitters lead back to it");

        for (std::size_t i = 0; i < skill.levelInfo.size(); ++i) {
            auto& level = skill.levelInfo[i];
            auto at = cell("levelInfo")[i];
            at("hitBox").requireNone(cells::faultInHitBox(level.hitBox));
            at("orbitType").require(level.orbitType != SkillOrbitType::None, "None never casts");
            at("emitCount").require(level.emitCount > 0, "it never casts");
            at("castProbability").require(level.castProbability > 0, "it never casts");
            at("lifetime").require(level.lifetime > 0, "its projectiles vanish at once");
            at("projectileSpeed")
                .require(level.projectileSpeed > 0 || level.orbitType != SkillOrbitType::Project,
                         "its projectiles stand still");
            for (auto& [type, name] : SUB_EMITTERS)
                if (auto& sub = level.getSubEmitterByType(type); !sub.isNullOrEmpty())
                    at(name).template names<AttackSkillInfo>(sub.id);
        }
    });
}

void checkDynamicSkills(TableReport& report) {
    eachRow<DynamicSkillInfo>(report, [](auto& skill, auto cell) {
        checkLevels(cell("levelInfo"), skill.levelInfo);
        for (std::size_t i = 0; i < skill.levelInfo.size(); ++i) {
            auto& level = skill.levelInfo[i];
            auto at = cell("levelInfo")[i];
            at("condition")
                .require(level.condition.size() == level.action.size(), "as many as actions expected");
            at("cooldown")
                .require(level.cooldown.size() == level.action.size(), "as many as actions expected");
            for (std::size_t j = 0; j < level.condition.size(); ++j)
                at("condition")[j].requireNone(cells::faultIn(level.condition[j]));
            for (std::size_t j = 0; j < level.action.size(); ++j)
                at("action")[j].requireNone(cells::faultIn(level.action[j]));
        }
    });
}

void checkEquipment(TableReport& report) {
    eachRow<WeaponInfo>(report, [](auto& weapon, auto cell) {
        checkLevels(cell("levelInfos"), weapon.levelInfos);
        for (std::size_t i = 0; i < weapon.levelInfos.size(); ++i)
            checkSkills<AttackSkillInfo>(cell("levelInfos")[i]("attackSkills"), weapon.levelInfos[i].skills);
        for (std::size_t i = 0; i < weapon.finalForm.size(); ++i)
            checkSkills<AttackSkillInfo>(cell("finalForm")[i]("attackSkills"), weapon.finalForm[i].skills);
    });
    eachRow<SupplyInfo>(report, [](auto& supply, auto cell) {
        checkLevels(cell("levelInfos"), supply.levelInfos);
        for (std::size_t i = 0; i < supply.levelInfos.size(); ++i)
            checkSkills<DynamicSkillInfo>(cell("levelInfos")[i]("skills"), supply.levelInfos[i].skills);
    });
    eachRow<StageEquipmentPoolInfo>(report, [](auto& pool, auto cell) {
        for (std::size_t i = 0; i < pool.weaponIds.size(); ++i)
            if (auto& id = pool.weaponIds[i].equipmentId; id != StageEquipmentPoolInfo::MAIN_WEAPON_TAG)
                cell("weaponIds")[i].template names<WeaponInfo>(id);
        int weight = 0;
        for (std::size_t i = 0; i < pool.supplyIds.size(); ++i) {
            auto& item = pool.supplyIds[i];
            cell("supplyIds")[i].template names<SupplyInfo>(item.equipmentId);
            cell("supplyIds")[i]("weight").require(item.weight >= 0, "0 or more expected");
            weight += item.weight;
        }
        cell("supplyIds").require(weight > 0, "no supply can be drawn");
    });
}

// --- monsters and pick-ups

void checkPickups(TableReport& report) {
    requireRows<PickupsInfo>(report, {"coin", "bigCoinBag", "richCoinBag", "healBox"});
    static constexpr std::pair<std::string_view, PickupItemType> TYPES[] = {
        {"coin", PickupItemType::Gold},
        {"bigCoinBag", PickupItemType::Gold},
        {"richCoinBag", PickupItemType::Gold},
        {"healBox", PickupItemType::Food},
    };
    eachRow<PickupsInfo>(report, [](auto& pickup, auto cell) {
        cell("assetPath").require(!pickup.assetPath.empty(), "a template is needed");
        for (auto& [id, type] : TYPES)
            if (pickup.pickupId == id) cell("type").require(pickup.type == type, toText(type) + " expected");
        if (pickup.type == PickupItemType::Treasure)
            cell("value").require(pickup.value == 1 || pickup.value == 2,
                                  "1 for items or 2 for gold expected");
    });
    // The last row serves only what is too large for all others.
    if (PickupsInfo::manager().count() > 0 && PickupsInfo::manager().cacheExpInfos.size() < 2)
        report.faults.push_back(formatText("{0}: two rows of type Exp are needed", PickupsInfo::DATA_PREFIX));
}

void checkMonsters(TableReport& report) {
    eachRow<MonsterInfo>(report, [](auto& monster, auto cell) {
        cell("assetPath").require(!monster.assetPath.empty(), "a template is needed");
    });
}

// --- places, chapters and stages

void checkDungeons(TableReport& report) {
    eachRow<DungeonInfo>(report, [](auto& dungeon, auto cell) {
        cell("worldAssetPath").require(!dungeon.worldAssetPath.empty(), "a scene is needed");
        cell("chunkAssetPaths").require(!dungeon.chunkAssetPaths.empty(), "a chunk of the map is needed");
    });
    eachRow<DungeonLevelInfo>(report, [](auto& level, auto cell) {
        cell("level").require(level.level == 1 || DungeonLevelInfo::manager().containsKey(level.level - 1),
                              "the level before it is missing");
        cell("expToNextLevel").require(level.expToNextLevel > 0, "a number above 0 expected");
    });
}

void checkChapters(TableReport& report) {
    requireRows<ChapterInfo>(report, {1});
    eachRow<ChapterInfo>(report, [](auto& chapter, auto cell) {
        auto& id = chapter.chapterId;
        cell("chapterId").require(chapter.isValid() || chapter.isDev(), "a number above 0 expected");
        cell("chapterId")
            .require(id <= 1 || ChapterInfo::manager().containsKey(id - 1),
                     "the chapter before it is missing");
        cell("stages").require(!chapter.stages.empty(), "a stage is needed");
        if (id == 1 && !chapter.stages.empty())
            cell("stages")[0].require(chapter.stages[0].stageId.value() == "stage_1",
                                      "the adventure begins with stage_1");
        for (std::size_t i = 0; i < chapter.stages.size(); ++i) {
            auto& stageId = chapter.stages[i].stageId.value();
            cell("stages")[i]("stageId").template names<StageInfo>(stageId);
            cell("stages")[i]("stageId").require(stageId != "stage_Tutorial",
                                                 "the tutorial is in no chapter");
        }
    });
}

// Reports every id that stands twice in the list.
template <class TItem> void checkUnique(const auto& cell, const List<TItem>& items, std::string TItem::*id) {
    std::set<std::string> seen;
    for (std::size_t i = 0; i < items.size(); ++i)
        cell[i].require(seen.insert(items[i].*id).second, "\"" + items[i].*id + "\" stands twice");
}

void checkWave(const WaveInfo& wave, const auto& at) {
    at("enemy").template names<MonsterInfo>(wave.enemy);
    at("endTime").require(wave.endTime > wave.startTime, "it ends before it starts");
    at("interval").require(wave.interval > 0, "a number above 0 expected");
    at("maximum").require(wave.maximum > 0 && wave.minimum <= wave.maximum, "less than the minimum");
    at("pattern").require(wave.pattern == SpawnPattern::Normal, "only Normal follows the player");
    at("movement").requireNone(cells::faultInMovement(wave.movement));
}

void checkEvent(const StageInfo& stage, const StageEventInfo& event, const auto& at) {
    at("eventType").require(event.eventType != StageEventType::None, "nothing would happen");
    if (event.eventType <= StageEventType::BossWall) {
        at("enemy").template names<MonsterInfo>(event.enemy);
        at("totalSpawn").require(event.totalSpawn > 0, "no monster would come");
    }
    at("drops").template nameAll<PickupsInfo>(event.drops);
    at("materialDrops").requireNone(cells::faultInMaterialDrops(event.materialDrops));
    at("movement").requireNone(cells::faultInMovement(event.movement));
    at("options").requireNone(cells::faultInOptions(event));
    if (event.eventType == StageEventType::DungeonMapObject && !event.options.empty()) {
        auto isTemplate = [&](auto& object) { return object.assetPath == event.options[0]; };
        at("options")[0].require(std::ranges::any_of(stage.mapObjectInfos, isTemplate),
                                 "no map object of the stage has this template");
    }
}

bool winsStage(const StageEventInfo& event) {
    auto isFinal = [](auto& option) { return runtime::equalsIgnoringCase(option, "final"); };
    return event.eventType == StageEventType::DungeonEnd ||
           (event.eventType == StageEventType::Boss && std::ranges::any_of(event.options, isFinal));
}

void checkStages(TableReport& report) {
    requireRows<StageInfo>(report, {"stage_1", "stage_Tutorial"});
    eachRow<StageInfo>(report, [](auto& stage, auto cell) {
        cell("mapId").template names<DungeonInfo>(stage.mapId);
        cell("equipmentPoolId").template names<StageEquipmentPoolInfo>(stage.equipmentPoolId);
        checkUnique(cell("waveInfos"), stage.waveInfos, &WaveInfo::waveId);
        checkUnique(cell("eventInfos"), stage.eventInfos, &StageEventInfo::eventId);
        checkUnique(cell("mapObjectInfos"), stage.mapObjectInfos, &MapObjectInfo::mapObjectId);

        for (std::size_t i = 0; i < stage.waveInfos.size(); ++i)
            checkWave(stage.waveInfos[i], cell("waveInfos")[i]);
        for (std::size_t i = 0; i < stage.eventInfos.size(); ++i)
            checkEvent(stage, stage.eventInfos[i], cell("eventInfos")[i]);
        for (std::size_t i = 0; i < stage.mapObjectInfos.size(); ++i) {
            auto& object = stage.mapObjectInfos[i];
            auto at = cell("mapObjectInfos")[i];
            at("assetPath").require(!object.assetPath.empty(), "a template is needed");
            at("interval").require(object.interval > 0, "a number above 0 expected");
            at("drops").template nameAll<PickupsInfo>(object.drops);
        }

        cell("eventInfos")
            .require(std::ranges::any_of(stage.eventInfos, winsStage),
                     "it cannot be won: add a DungeonEnd or a Boss with the option \"final\"");
        // Rewards are paid by how much of the time until the last event was survived.
        auto startsLater = [](auto& event) { return event.startTime > 0; };
        cell("eventInfos")
            .require(std::ranges::any_of(stage.eventInfos, startsLater),
                     "one event must come after the start");
    });
}

// The tutorial's screens hang in its scene.
void checkTutorialScene(TableReport& report) {
    Info<StageInfo> tutorial;
    if (!StageInfo::manager().tryGetValue("stage_Tutorial", tutorial)) return;
    eachRow<StageInfo>(report, [&](auto& stage, auto cell) {
        cell("mapId").require(&stage == tutorial.get() || stage.mapId != tutorial->mapId,
                              "only the tutorial plays there");
    });
}

}

void checkBattleTables(TableReport& report) {
    for (auto check : {checkAttackSkills, checkDynamicSkills, checkEquipment, checkPickups, checkMonsters,
                       checkDungeons, checkChapters, checkStages, checkTutorialScene})
        check(report);
}

}
