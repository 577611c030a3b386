/*
 * Checks the stored form of the battle tables: that rows written with their members filled in
 * survive the way through it, and that a record takes exactly the bytes its members need. The
 * first test hands one row for each listed table to expectRoundTrip, the second compiles two
 * nearly equal rows and compares their sizes. Together they guard the order of the members and
 * their widths, which a reader of packed data has to know in advance.
 */
#include "data/table/roundtrip.h"

namespace Tavik {

namespace {

// Each key names a table and its value is one row of it. In the wave and event records all numbers
// differ, such as hp 3, atk 4, spd 5.5 and exp 6, so two swapped members would show, and the
// fractions show when a member is cut to a whole number. A new member should get a value here that
// differs from its default and its neighbours. The raw string needs its "json" delimiter because
// the hit box text ends in a bracket followed by a quote, which would close a plain one.
constexpr const char* ROWS = R"json({
"Dungeon/AttackSkillInfo": {
    "displayName": "arrow_name", "skillId": "arrow",
    "levelInfo": [{
        "level": 1, "damageMultiplier": 1.5, "castFrequency": 0.8, "castDelay": 0.1, "castProbability": 0.5,
        "emitCount": 3, "emitDelay": 0.05, "hitLimit": 2, "hitCooldown": 0.2, "hitBox": "Rect(1,2)",
        "lifetime": 4.5, "projectileSpeed": 30.5, "travelDistance": 50.5, "emitRange": 1.5, "coneAngle": 90.5,
        "emitRandom": true, "orbitType": "Point", "positionSpace": "Local", "directionSpace": "TargetAlways",
        "emitOrigin": "HitTarget", "emitMode": "SequenceBurst", "ricochet": "Wall", "knockBackRange": 0.3,
        "subEmitter_OnEmit": "a;2", "subEmitter_OnExpire": "b;3", "subEmitter_OnHit": "c",
        "templatePath": "SkillTemplate/Arrow", "combatEffects": "Burn", "dismissOnUpgrade": true}]},
"ChapterInfo": {
    "chapterId": 1, "coverPath": "cover",
    "stages": [{
        "stageId": "stage_1", "playerExp": 1, "essence": 2, "stageGoldDrop": 3,
        "patrolGold": 4, "patrolExp": 5, "patrolEssence": 6, "blueprintStack": 0.5, "gearStack": 0.25}],
    "nameLocalizationKey": "name", "descLocalizationKey": "desc"},
"Dungeon/DungeonInfo": {
    "dungeonId": "meadow", "worldAssetPath": "world", "terrainBackGround": "grass",
    "chunkAssetPaths": ["a", "b"], "options": ["x"]},
"Dungeon/DungeonLevelInfo": {"level": 2, "expToNextLevel": 20, "cumulativeExp": 30},
"Dungeon/DynamicSkillInfo": {
    "skillId": "rage", "displayName": "rage_name",
    "levelInfo": [{
        "level": 1, "cooldown": [0.5], "action": [{"type": "NotifySkillCastEvent", "param": ["1"]}],
        "condition": [{"type": "OnReceiveHeal", "param": ["x"]}],
        "descriptionId": "rage_desc", "descParam": ["5"]}]},
"Dungeon/MonsterInfo": {"monsterId": "bat", "assetPath": "Monsters/Bat"},
"Dungeon/PickupsInfo": {
    "pickupId": "coin", "assetPath": "a", "iconPath": "b", "dropRateByLuck": true, "rarity": 1,
    "unlockLevel": 2, "type": "SupportCharacter", "value": 3, "name": "coin_name"},
"Dungeon/StageEquipmentPoolInfo": {
    "id": "pool", "weaponIds": [{"equipmentId": "main_weapon", "weight": 1}],
    "supplyIds": [{"equipmentId": "boots", "weight": 2}]},
"Dungeon/StageInfo": {
    "stageId": "stage_1", "mapId": "meadow", "equipmentPoolId": "pool", "firstWinRewardBoxId": "first",
    "rewardBoxId": "box", "dropRate": 0.1, "playerExp": 1, "essence": 2,
    "waveInfos": [{
        "waveId": "w", "startTime": 1.5, "endTime": 2.5, "enemy": "bat", "hp": 3, "atk": 4, "spd": 5.5, "exp": 6,
        "interval": 7.5, "knockBackResist": 8.5, "totalSpawn": 9, "minimum": 10, "maximum": 11,
        "estimateExp": 12, "comExp": 13, "pattern": "Boss", "movement": ["Straight", "90"]}],
    "eventInfos": [{
        "eventId": "e", "startTime": 1.5, "eventType": "DungeonDropItem", "enemy": "bat", "drops": ["coin"],
        "materialDrops": ["box", "50", "2"], "spawnRadius": 2.5, "hp": 3, "atk": 4, "spd": 5.5, "exp": 6,
        "interval": 7.5, "totalSpawn": 8, "repeat": 9, "knockBackResist": 10.5, "estimateExp": 11, "comExp": 12,
        "pattern": "HorizontalWall", "movement": ["Idle", "0"], "options": ["final"]}],
    "mapObjectInfos": [{
        "mapObjectId": "m", "assetPath": "barrel", "interval": 1.5, "probability": 2.5, "drops": ["coin"]}]},
"Dungeon/StageStatMultiplierInfo": {"stageId": "stage_1", "hp": 1.5, "atk": 2.5},
"SupplyInfo": {
    "supplyId": "boots", "iconPath": "a", "extraIconPath": "b", "templatePath": "c", "weaponConfigPath": "d",
    "levelInfos": [{"levelDesc": "desc", "level": 1, "skills": ["fast;1"]}]},
"WeaponInfo": {
    "weaponId": "bow", "displayName": "bow_name", "iconPath": "a",
    "levelInfos": [{"levelDesc": "desc", "level": 1, "attackSkills": ["arrow;1"]}],
    "finalForm": [{
        "index": 7, "displayName": "name", "displayDescription": "desc", "iconPath": "b",
        "condition": "CharacterLevel", "value": "5", "attackSkills": ["arrow;2"]}]}
})json";

}

TEST(BattleTables, KeepEveryMemberInItsPlace) { expectRoundTrip(ROWS); }

// A record's length, two empty texts, five bytes of its start and type, twelve numbers and four empty lists.
TEST(BattleTables, StoreNumbersWithoutGaps) {
    // The event is left empty, so its texts and lists take only their length fields and the size
    // does not depend on any content.
    auto one = compileRows("Dungeon/StageInfo", R"([{"stageId": "s", "eventInfos": [{}]}])");
    // Without events the row still stores an empty list, so the list's own count is in both sizes
    // and drops out of the difference.
    auto none = compileRows("Dungeon/StageInfo", R"([{"stageId": "s"}])");
    // The sum is 1 + 8 + 5 + 48 + 16 = 78 bytes. Padding the five bytes up to eight would give 81
    // and fail, and so would a member added to the event without a change here.
    EXPECT_EQ(one.size() - none.size(), 1u + 2 * 4 + 5 + 12 * 4 + 4 * 4);
}

}
