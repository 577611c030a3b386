/*
 * Checks the rules that battle tables have to keep before they can be played, by loading small
 * tables and comparing the faults that are reported. The fixture loads a set in which rows name
 * each other and no fault is found; a test then loads one or two tables again with something
 * broken and runs checkBattleTables over the whole set. Faults are collected as texts that begin
 * with the table, the row and the field. The last test calls the cell readers directly, though
 * some of these look up names in the loaded tables as well.
 */
#include "data/battle/battlechecks.h"

#include <gtest/gtest.h>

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
#include "data/table/changed.h"
#include "data/table/loadtable.h"
#include "data/table/localizationinfo.h"

namespace Tavik {

namespace {

// A complete level that passes by itself. Tests write down just the fields that differ, and
// changed() lays them over this text.
constexpr const char* ATTACK_LEVEL = R"json({"level": 1, "castProbability": 1, "emitCount": 1,
    "hitBox": "Circle(1)", "hitLimit": 1, "lifetime": 2, "projectileSpeed": 9, "orbitType": "Project"})json";
// Makes a skill with one level, so the faults of its level stand under levelInfo[0].
std::string attackSkill(const std::string& id, const char* changes = "{}") {
    return R"({"skillId": ")" + id + R"(", "levelInfo": [)" + changed(ATTACK_LEVEL, changes) + "]}";
}

constexpr const char* STAGE = R"({"stageId": "stage_1", "mapId": "meadow", "equipmentPoolId": "pool",
    "eventInfos": [{"eventId": "end", "startTime": 9, "eventType": "DungeonEnd"}]})";

// The smallest battle that passes: each test breaks one thing.
struct BattleChecks : testing::Test {
    // The tables hang together: the bow casts "arrow", the boots and the pool are tied to "fast"
    // and "boots", and the stage names the pool and the meadow. Renaming a row here breaks those
    // that name it, and then each test that expects a single fault.
    BattleChecks() {
        loadTable<AttackSkillInfo>("[" + attackSkill("arrow") + "]");
        loadTable<DynamicSkillInfo>(R"([{"skillId": "fast", "levelInfo": [{"level": 1, "cooldown": [0],
            "condition": [{"type": "DefaultOnce"}],
            "action": [{"type": "AddModifier", "param": ["MoveSpeed", "PercentAdd", "10%"]}]}]}])");
        loadTable<WeaponInfo>(
            R"([{"weaponId": "bow", "levelInfos": [{"level": 1, "attackSkills": ["arrow;1"]}]}])");
        loadTable<SupplyInfo>(
            R"([{"supplyId": "boots", "levelInfos": [{"level": 1, "skills": ["fast;1"]}]}])");
        // "main_weapon" is no row of WeaponInfo and still passes, while the supplies are listed by
        // their own identifiers.
        loadTable<StageEquipmentPoolInfo>(R"([{"id": "pool", "weaponIds": [{"equipmentId": "main_weapon"}],
            "supplyIds": [{"equipmentId": "boots", "weight": 1}]}])");
        loadTable<MonsterInfo>(R"([{"monsterId": "bat", "assetPath": "Monsters/Bat"}])");
        loadTable<PickupsInfo>(R"([
            {"pickupId": "coin", "assetPath": "a", "type": "Gold"},
            {"pickupId": "bigCoinBag", "assetPath": "a", "type": "Gold"},
            {"pickupId": "richCoinBag", "assetPath": "a", "type": "Gold"},
            {"pickupId": "healBox", "assetPath": "a", "type": "Food"},
            {"pickupId": "exp", "assetPath": "a", "type": "Exp", "value": 1},
            {"pickupId": "muchExp", "assetPath": "a", "type": "Exp"}])");
        loadTable<DungeonInfo>(R"([
            {"dungeonId": "meadow", "worldAssetPath": "world", "chunkAssetPaths": ["chunk"]},
            {"dungeonId": "school", "worldAssetPath": "world", "chunkAssetPaths": ["chunk"]}])");
        loadTable<DungeonLevelInfo>(
            R"([{"level": 1, "expToNextLevel": 5}, {"level": 2, "expToNextLevel": 9}])");
        loadTable<ChapterInfo>(R"([{"chapterId": 1, "stages": [{"stageId": "stage_1"}]}])");
        loadStage("{}");
    }
    // Loads the whole table anew, so changes from an earlier call are gone. The tutorial's stage
    // is added each time without the changes and plays on "school", which stage_1 may not use.
    static void loadStage(const char* changes) {
        loadTable<StageInfo>("[" + changed(STAGE, changes) + "," +
                             changed(STAGE, R"({"stageId": "stage_Tutorial", "mapId": "school"})") + "]");
    }
    // Uses a new report for each run. The check goes on after a fault, so the list holds all that
    // it found and in its order.
    static List<std::string> faults() {
        TableReport report;
        checkBattleTables(report);
        return report.faults;
    }
    // Compares the whole list, so a broken field must not bring further faults along with it.
    static void expectOnly(const std::string& fault) { EXPECT_EQ(faults(), List<std::string>{fault}); }
};

}

TEST_F(BattleChecks, PassWhatCanBePlayed) { EXPECT_EQ(faults(), List<std::string>()); }

TEST_F(BattleChecks, FindSkillsThatCastEachOtherForEver) {
    // "spark" starts "smoke" and "smoke" starts "spark" again, whether on expiry or on emission.
    // "arrow" leads into this circle but is not part of it, so just the two are reported. A
    // reference counts with or without a level behind the semicolon.
    loadTable<AttackSkillInfo>("[" + attackSkill("arrow", R"({"subEmitter_OnHit": "spark"})") + "," +
                               attackSkill("spark", R"({"subEmitter_OnExpire": "smoke"})") + "," +
                               attackSkill("smoke", R"({"subEmitter_OnEmit": "spark;1"})") + "]");
    EXPECT_EQ(faults(), (List<std::string>{
                            R"(Dungeon/AttackSkillInfo["spark"]: its sub-emitters lead back to it)",
                            R"(Dungeon/AttackSkillInfo["smoke"]: its sub-emitters lead back to it)",
                        }));
}

TEST_F(BattleChecks, FindAttacksThatDoNotWorkAsMeant) {
    // Each pair is a change to the level and the fault it must bring; an empty text means that it
    // passes. A second hit needs a hitCooldown, and a speed of 0 is a fault just when the skill
    // aims at a target.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"hitLimit": 2})", ".hitCooldown: it would hit the same foe every frame"},
        {R"({"hitLimit": 2, "hitCooldown": 1})", ""},
        {R"({"projectileSpeed": 0, "directionSpace": "Target"})",
         ".projectileSpeed: its projectiles stand still"},
        {R"({"projectileSpeed": 0})", ""},  // a blast
    };
    for (auto& [changes, fault] : cases) {
        loadTable<AttackSkillInfo>("[" + attackSkill("arrow", changes) + "]");
        List<std::string> expected;
        // An empty text stays out of the list, so the case then expects no fault at all.
        if (*fault)
            expected.push_back(std::string(R"(Dungeon/AttackSkillInfo["arrow"].levelInfo[0])") + fault);
        EXPECT_EQ(faults(), expected);
    }
}

TEST_F(BattleChecks, FindSkillsThatAWeaponWouldKeep) {
    loadTable<AttackSkillInfo>("[" + attackSkill("arrow") + "," + attackSkill("star") + "]");
    // Level 2 has both "arrow" and "star", but the final form lists "star" alone. Leaving a skill
    // out does not take it away, so the form has to name "arrow" too.
    loadTable<WeaponInfo>(R"([{"weaponId": "bow", "levelInfos": [{"level": 1, "attackSkills": ["arrow;1"]},
        {"level": 2, "attackSkills": ["arrow;1", "star"]}], "finalForm": [{"attackSkills": ["star;2"]}]}])");
    expectOnly(
        R"(WeaponInfo["bow"].finalForm[0].attackSkills: "arrow" is missing and would stay at its level)");
}

TEST_F(BattleChecks, FindASupplyThatIsNeverOffered) {
    // "map" is a good row in itself; it fails because the pool of the fixture offers the boots and
    // nothing else.
    loadTable<SupplyInfo>(R"([{"supplyId": "boots", "levelInfos": [{"level": 1, "skills": ["fast;1"]}]},
        {"supplyId": "map", "levelInfos": [{"level": 1, "skills": ["fast;1"]}]}])");
    expectOnly(R"(SupplyInfo["map"]: no "supplyIds" of Dungeon/StageEquipmentPoolInfo names it)");
}

TEST_F(BattleChecks, AskATextWithNumbersForTheCooldown) {
    // Loads "fast" with a cooldown of 3 seconds and the given numbers for its text. The 12 belongs
    // to the kills, so ["12", "3"] passes and ["12"] leaves the cooldown untold.
    auto load = [](const char* numbers) {
        loadTable<DynamicSkillInfo>(R"([{"skillId": "fast", "levelInfo": [{"level": 1, "cooldown": [3],
            "descParam": )" + std::string(numbers) +
                                    R"(, "condition": [{"type": "EveryKillCount", "param": ["12"]}],
            "action": [{"type": "AddBuff", "param": ["MoveSpeed", "PercentAdd", "10%", "1"]}]}]}])");
    };
    load(R"(["12", "3"])");
    EXPECT_EQ(faults(), List<std::string>());
    load(R"(["12"])");
    expectOnly(R"(Dungeon/DynamicSkillInfo["fast"].levelInfo[0].descParam: )"
               "the text must tell the cooldown of 3 seconds");
}

// An ultimate acts when the player casts it; every other skill needs a condition.
TEST_F(BattleChecks, AskUltimatesForNoCondition) {
    // Naming "fast" as an ultimate is enough to break it: its DefaultOnce condition, right for the
    // boots, would now let it act without a cast.
    loadTable<CharacterCardInfo>(R"([{"cardId": "archer", "ultimateSkillId": "fast"}])");
    expectOnly(R"(Dungeon/DynamicSkillInfo["fast"].levelInfo[0].condition[0]: )"
               "None expected, or the ultimate also acts when nobody casts it");
}

TEST_F(BattleChecks, RefuseAPrizeThatNobodyCarries) {
    // The box has to exist here, or the missing row would be reported instead. The fault is that a
    // DungeonEnd brings no monster that could drop it.
    loadTable<RewardBoxInfo>(R"([{"boxId": "box"}])");
    loadStage(R"({"eventInfos": [{"eventId": "end", "startTime": 9, "eventType": "DungeonEnd",
                                 "materialDrops": ["box", "100", "1"]}]})");
    expectOnly(R"(Dungeon/StageInfo["stage_1"].eventInfos[0].materialDrops: no monster would leave them)");
}

TEST_F(BattleChecks, TellWhatAStageLacks) {
    // The changes are laid over the stage, and a list replaces the old one: a case that gives its
    // own eventInfos loses the DungeonEnd. That is why a lone Boss without the option "final"
    // cannot be won, and why the cases about other events bring a DungeonEnd along. "Final" counts
    // like "final", so that case is left with the missing start time as its one fault.
    const std::pair<const char*, std::string> cases[] = {
        {R"({"waveInfos": [{"waveId": "w", "endTime": 9, "enemy": "cat", "interval": 1, "maximum": 5}]})",
         R"(.waveInfos[0].enemy: Dungeon/MonsterInfo has no row "cat")"},
        {R"({"waveInfos": [{"waveId": "w", "endTime": 9, "enemy": "bat", "interval": 1, "maximum": 5,
                           "minimum": 6}]})",
         ".waveInfos[0].minimum: more than the maximum"},
        {R"({"waveInfos": [{"waveId": "w", "endTime": 9, "enemy": "bat", "interval": 1, "maximum": 5,
                           "pattern": "Square"}]})",
         ".waveInfos[0].pattern: only Normal follows the player"},
        {R"({"mapObjectInfos": [{"mapObjectId": "m", "assetPath": "barrel", "interval": 1},
                               {"mapObjectId": "m", "assetPath": "barrel", "interval": 1}]})",
         R"(.mapObjectInfos[1]: "m" stands twice)"},
        {R"({"eventInfos": [{"eventId": "b", "eventType": "Boss", "startTime": 1, "enemy": "bat",
                            "totalSpawn": 1}]})",
         R"(.eventInfos: it cannot be won: add a DungeonEnd or a Boss with the option "final")"},
        {R"({"eventInfos": [{"eventId": "b", "eventType": "Boss", "enemy": "bat", "totalSpawn": 1,
                            "options": ["Final"]}]})",
         ".eventInfos: one must come after the start"},
        {R"({"eventInfos": [{"eventId": "b", "eventType": "MiniBoss", "startTime": 1, "enemy": "bat",
                            "totalSpawn": 1, "pattern": "Ring"}, {"eventId": "e", "eventType": "DungeonEnd"}]})",
         ".eventInfos[0].pattern: only Normal and Boss make bosses; the fight would never end"},
        {R"({"eventInfos": [{"eventId": "m", "eventType": "DungeonMapObject", "options": ["barrel"]},
                           {"eventId": "e", "eventType": "DungeonEnd", "startTime": 1}]})",
         ".eventInfos[0].options: no map object of the stage has this template"},
        {R"({"equipmentPoolId": "pond"})",
         R"(.equipmentPoolId: Dungeon/StageEquipmentPoolInfo has no row "pond")"},
        {R"({"rewardBoxId": "crate"})", R"(.rewardBoxId: Reward/RewardBoxInfo has no row "crate")"},
        {R"({"mapId": "school"})", ".mapId: only the tutorial plays there"},
    };
    for (auto& [changes, fault] : cases) {
        // Starts from the plain stage again, so the cases do not add up.
        loadStage(changes);
        expectOnly(R"(Dungeon/StageInfo["stage_1"])" + fault);
    }
}

TEST_F(BattleChecks, AskForRowsThatTheGameNames) {
    // Chapters have to follow each other without a gap; the missing 2 is reported at the row after
    // it.
    loadTable<ChapterInfo>(R"([{"chapterId": 1, "stages": [{"stageId": "stage_1"}]},
                               {"chapterId": 3, "stages": [{"stageId": "stage_1"}]}])");
    expectOnly(R"(ChapterInfo["3"].chapterId: ChapterInfo has no row "2")");
    // Tables without rows are let through, so a set that is still being filled gives no faults.
    loadTable<ChapterInfo>("[]");
    loadTable<PickupsInfo>("[]");
    EXPECT_EQ(faults(), List<std::string>());
    // One row is enough to have the table checked: now the rows that the game names are missed and
    // the coin's type is held against it.
    loadTable<PickupsInfo>(R"([{"pickupId": "coin", "assetPath": "a", "type": "Food"}])");
    EXPECT_EQ(faults().size(), 5u);
}

TEST_F(BattleChecks, AskForTextsOnceThereAreSome) {
    // Without weapons there are no texts to ask for them, which leaves the supply and the chapter.
    loadTable<WeaponInfo>("[]");
    // The first text switches the check on for all tables. "Boots" serves as the name of "boots",
    // so case does not matter, and just the description is reported.
    loadTable<LocalizationInfo>(R"([{"key": "Boots", "extraData": {}}])");
    loadTable<ChapterInfo>(
        R"([{"chapterId": 1, "nameLocalizationKey": "dawn", "stages": [{"stageId": "stage_1"}]}])");
    EXPECT_EQ(faults(), (List<std::string>{
                            R"(SupplyInfo["boots"].supplyId: no text for "boots_desc")",
                            R"(ChapterInfo["1"].nameLocalizationKey: no text for "dawn")",
                        }));
}

TEST_F(BattleChecks, ReadTheLanguagesOfCells) {
    // The box must be loaded before the list below is made, as the calls in it run at once; the
    // drops name it, while "bow" and "arrow" come from the fixture.
    loadTable<RewardBoxInfo>(R"([{"boxId": "box"}])");
    using Condition = DynamicSkillCondition;
    using Action = DynamicSkillAction;
    using enum StageEventType;
    // Sets just the type and the options, since the meaning of the options depends on the type and
    // on nothing else that the cases need.
    auto event = [](StageEventType type, std::vector<std::string> options) {
        StageEventInfo event;
        event.eventType = type;
        event.options.assign(options.begin(), options.end());
        return cells::faultInOptions(event);
    };
    // Pairs what a reader answers with what is expected; an empty text means the cell is good.
    // Names are read without regard to case and blanks, so "rect( 2 )" passes. Parameters are read
    // in order, which gives different answers for one that is missing, one that is wrong and one
    // too many: "Dash" with two numbers lacks a third, and the 7 behind "IdleShoot" is left over.
    // A percentage on HealthRegenRate is refused because it starts at 0, and 5% of 0 adds nothing.
    const std::pair<std::string, std::string> cases[] = {
        {cells::faultInHitBox("Circle(1.5)"), ""},
        {cells::faultInHitBox("rect( 2 )"), ""},
        {cells::faultInHitBox("Cone(2, wide)"), "\"wide\" is not a number above 0"},
        {cells::faultInHitBox("Circle"), "a number above 0 is missing"},
        {cells::faultInHitBox("Star(1)"), "\"Star(1)\" is no Circle, Rect or Cone"},
        {cells::faultInHitBox("Circle(1"), "Invalid Command: Circle(1 (Parameter 'command')"},

        {cells::faultInMovement({}), ""},
        {cells::faultInMovement({"straight", "90"}), ""},
        {cells::faultInMovement({"DashShoot", "25", "12", "0.5", "0.8", "bow", "7"}), ""},
        {cells::faultInMovement({"Straight"}), ""},  // at the hero
        {cells::faultInMovement({"Dash", "12", "24"}), "a number is missing"},
        {cells::faultInMovement({"StraightShoot", "45", "spoon", "6"}), "\"spoon\" is not a weapon"},
        {cells::faultInMovement({"IdleShoot", "bow", "6", "7"}), "\"7\" is too much"},
        {cells::faultInMovement({"Fly", "1"}), "\"Fly\" is no movement"},

        {cells::faultIn(Condition{Condition::Type::EveryHitCount, {"5"}}), ""},
        {cells::faultIn(Condition{Condition::Type::EveryHitCount, {"0"}}),
         "\"0\" is not a whole number above 0"},
        {cells::faultIn(Condition{}), "None is never met"},

        {cells::faultIn(Action{Action::Type::AddBuff, {"attack", "FlatAdd", "20%", "3"}}), ""},
        {cells::faultIn(Action{Action::Type::AddModifier, {"Luck", "FlatAdd", "1"}}),
         "\"Luck\" is not a stat of heroes"},
        {cells::faultIn(Action{Action::Type::AddModifier, {"GoldGainScaler", "FlatAdd", "1"}}),
         "\"GoldGainScaler\" is not a stat of heroes"},
        {cells::faultIn(Action{Action::Type::AddModifier, {"HealthRegenRate", "PercentAdd", "5%"}}),
         "FlatAdd expected, as HealthRegenRate starts at 0"},
        {cells::faultIn(Action{Action::Type::CastAttackSkill, {"arrow;2", "UltimateSkill"}}), ""},
        {cells::faultIn(Action{Action::Type::CastAttackSkill, {"stone;2", "UltimateSkill"}}),
         "\"stone;2\" is not an attack skill"},
        {cells::faultIn(Action{Action::Type::DoCombatEffect, {"Heal", "5"}}), ""},
        {cells::faultIn(Action{Action::Type::AddWeapon, {"bow"}}), "AddWeapon does nothing"},

        {event(Boss, {"final", "offset", "1", "-2", "ignoreSpawnOverlap"}), ""},
        {event(Boss, {"finale"}), "\"finale\" is no option"},
        {event(DungeonCamera, {"zoom", "2"}), "\"zoom\" is not \"camera\""},
        {event(DungeonWarning, {}), "a name is missing"},
        {event(DungeonWarning, {"boss"}), ""},
        {event(DungeonMapObject, {"barrel", "offset", "1"}), "a number is missing"},
        {event(DungeonIndicator, {"circle", "3", "1.5", "0"}), ""},

        {cells::faultInMaterialDrops({"box", "50", "1", "box", "x", "1"}), "\"x\" is not a whole number"},
        {cells::faultInMaterialDrops({"coin", "50", "1"}), "\"coin\" is not a reward box"},
    };
    for (auto& [fault, expected] : cases) EXPECT_EQ(fault, expected);
}

}
