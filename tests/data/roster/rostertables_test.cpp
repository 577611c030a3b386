/*
 * Checks the binary form of the roster tables, then the pictures that a character card hands out,
 * then the saved form of a character record. The table tests work on JSON or bytes given in place.
 * The picture tests share the fixture CardPictures, which writes a small asset folder, registers
 * loaders for it and loads three cards. Such a test asks a card for a picture, lets the runtime
 * take some steps and then looks at the future. The quality set in SpriteAtlasSystem is shared
 * state, so the order of setQuality calls and requests decides which picture is meant.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "data/records/characterrecord.h"
#include "data/roster/characters/characterassetconfig.h"
#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/characters/characterlevelinfo.h"
#include "data/table/loadtable.h"
#include "data/table/roundtrip.h"
#include "platform/assets/spriteatlassystem.h"
#include "runtime/runtime.h"
#include "support/testfolder.h"

namespace Tavik {

// The two grade steps cover both ends: the first names only its grade, the second sets all six
// members. In CharacterLevelInfo the numbers run from 1 to 5, so that a value under the wrong name
// can be told apart.
TEST(RosterTables, KeepEveryMemberInItsPlace) {
    expectRoundTrip(R"json({
"Character/CharacterCardInfo": {
    "cardId": "knight", "type": "Special", "rarity": "SuperRare", "personalId": "ann", "displayName": "name",
    "characterConfigPath": "Character/Knight", "speedBase": 9.5, "critRateBase": 0.05, "mainWeaponId": "sword",
    "ultimateSkillId": "storm", "ultimateType": "Summon", "ultGaugeBase": 60.5,
    "characterSkills": ["a", "b", "c"], "supportWeaponId": "bow"},
"Character/CharacterGradeConfigInfo": {
    "id": 1, "upgradeTable": [
        {"grade": 10},
        {"grade": 20, "costGrade": 10, "costCount": 2, "needSameCard": true, "gradeAttackBase": 3,
         "gradeHealthBase": 4}]},
"Character/CharacterLevelInfo": {
    "level": 1, "expToNextLevel": 2, "levelAttackBase": 3, "levelHealthBase": 4, "cumulativeExp": 5},
"Character/CharacterPersonalInfo": {
    "key": "ann", "realName": "name", "backgroundDescription": "text", "gender": "Other", "sexuality": "Other",
    "age": 1, "height": 2, "weight": 3, "bloodType": 4, "bust": 5, "waist": 6, "hip": 7},
"Gear/GearGradeInfo": {"grade": 11, "costTier": 10, "costCount": 2, "needSameKey": true},
"Gear/GearInfo": {
    "gearId": "Gloves1", "type": "Shoes", "rarity": "Legendary", "displayName": "name", "description": "text",
    "iconPath": "icon", "skillListId": "spark"},
"Gear/GearLevelInfo": {"level": 2, "costGold": 100, "costBlueprints": 3},
"Gear/GearSkillChartInfo": {"skillChartId": "chart", "description": "text", "skills": ["a;1", "-;0"]},
"Gear/GearStatInfo": {"grade": 10, "gearType": 4, "baseStat": 5, "growthStat": 6},
"ItemInfo": {
    "itemId": "ore", "displayName": "name", "iconPath": "icon", "type": "Ticket", "grade": 20, "params": ["x"]},
"PlayerProgressInfo": {"level": 1, "nextLvExp": 2},
"TalentInfo": {
    "level": 1, "cost": 2, "stat": ["armor(3)"],
    "skill": "a", "skillCost": 4, "skillIcon": "b"}
})json");
}

// The image of a step is 24 bytes; three of them, behind the flag, are always 0.
TEST(RosterTables, StoreStepsAsPlainMemory) {
    auto bytes = compileRows("Character/CharacterGradeConfigInfo", R"([{"id": 1, "upgradeTable": [
        {"grade": 20, "costGrade": 10, "costCount": 2, "needSameCard": true, "gradeAttackBase": 3,
         "gradeHealthBase": 4}]}])");
    // 1, 0, 0, 0 is the count of rows, and the single byte 2 the count of members in the row. Then
    // come id 1 and the count of steps, 1. The last 24 bytes are the step: 20, 10, 2, the flag
    // with its three zero bytes, 3 and 4. That makes 13 + 24 = 37 bytes, with the lowest byte of a
    // number first.
    EXPECT_EQ(bytes, (Bytes{1, 0, 0, 0, 2, 1, 0, 0, 0, 1, 0, 0, 0, 20, 0, 0, 0, 10, 0,
                            0, 0, 2, 0, 0, 0, 1, 0, 0, 0, 3, 0, 0, 0,  4, 0, 0, 0}));
}

// Files of today also hold what the game now computes; older ones lack the last members.
TEST(RosterTables, ReadFilesOfOtherAges) {
    auto load = [](const Bytes& bytes) {
        return BinaryRecordSerializer().deserialize<List<Ptr<CharacterLevelInfo>>>(bytes)[0];
    };
    // The byte after the row count says how many members follow, here 6: level 7, expToNextLevel
    // 10, levelAttackBase 1, levelHealthBase 2, cumulativeExp 3, and a sixth value, 10, that is
    // read past.
    Bytes row{1, 0, 0, 0, 6, 7, 0, 0, 0, 10, 0, 0, 0, 1, 0, 0, 0, 2, 0, 0, 0, 3, 0, 0, 0, 10, 0, 0, 0};
    EXPECT_EQ(load(row)->cumulativeExp, 3);
    // A count of 1 ends the row after its level, so a short row is no error.
    EXPECT_EQ(load({1, 0, 0, 0, 1, 7, 0, 0, 0})->level, 7);
    // With a count of 7 and only six values behind it, the read throws instead of giving a
    // half-filled row.
    row[4] = 7;
    EXPECT_THROW(load(row), SerializationException);
}

// --- pictures of characters

namespace {

// Draws nothing; the real ones come from files of their own kind.
struct CardPictures : testing::Test {
    // The members are built before this body runs, so the folder is there to be written to. The
    // cards stand for three cases: knight has a config file, plain names none, and lost names one
    // that does not exist.
    CardPictures() {
        AssetManager::initialize();
        // The config gives an icon portrait for SD only. The full-body portrait has one name for
        // both qualities, and its files differ by the ending @HD or @SD.
        write("Knight.character.json", R"({"chibiTemplate": "Chibi/Knight", "fullBodyPortrait": "Portrait",
            "cardIconSprite": "Fine", "cardIconSpriteSD": "Plain", "iconPortraitSD": "Small"})");
        for (auto name : {"Fine", "Plain", "Small", "Portrait@HD", "Portrait@SD"})
            write(std::string(name) + ".picture", "");
        runtime::Assets::addRecord<CharacterAssetConfig>(".character.json");
        // The loader holds a pointer to the fixture and notes each file it is called for, so a
        // test can see what was fetched and in which order.
        runtime::Assets::addKind<runtime::Sprite>(".picture", [this](const runtime::AssetFile& file) {
            loaded.push_back(file.name);
            return makePtr<runtime::Sprite>();
        });
        loadTable<CharacterCardInfo>(R"([
            {"cardId": "knight", "characterConfigPath": "Knight"}, {"cardId": "plain"},
            {"cardId": "lost", "characterConfigPath": "Nowhere"}])");
    }
    // The body of a destructor runs before the members go, so the manager is disposed while the
    // folder and the list of loaded files still exist.
    ~CardPictures() override { AssetManager::dispose(); }
    void write(const std::string& name, const char* text) { assets.write(name, text); }
    // The result of the lookup is dereferenced at once, so id must be one of the cards loaded
    // above.
    static const CharacterCardInfo& card(const char* id) { return *CharacterCardInfo::manager().get(id); }

    const TestAssets assets;
    std::vector<std::string> loaded;
    runtime::LogCapture log;
};

}

// The quality at the time of the request counts, not the one at the time of loading: portrait
// stays Portrait@HD although the quality is back at SD before the first step.
TEST_F(CardPictures, FollowTheQuality) {
    auto& knight = card("knight");
    auto icon = knight.getCardIconAsync();
    SpriteAtlasSystem::setQuality("HD");
    auto fine = knight.getCardIconAsyncFn()(), portrait = knight.getCharacterFullBodyPortrait();
    // Compares addresses: both calls must give the very same function object, not a copy.
    EXPECT_EQ(&knight.getCardIconAsyncFn(), &knight.getCardIconAsyncFn());
    SpriteAtlasSystem::setQuality("SD");
    auto small = knight.getCharacterCardPortrait();
    runtime::Runtime::steps(3);
    for (auto& picture : {icon, fine, portrait, small}) EXPECT_TRUE(picture.value());
    EXPECT_EQ(loaded, (std::vector<std::string>{"Plain.picture", "Fine.picture", "Portrait@HD.picture",
                                                "Small.picture"}));
    EXPECT_EQ(knight.getBattleChibiReferenceAsync().value().id, "Chibi/Knight");
    EXPECT_EQ(knight.getBattleChibiReference().id, "Chibi/Knight");
}

TEST_F(CardPictures, FailWithoutTheirFile) {
    auto reasonOf = [](const auto& future) {
        future.onFailure([](auto&) {});
        runtime::Runtime::steps(3);
        return runtime::messageOf(future.exception());
    };
    EXPECT_EQ(reasonOf(card("plain").getCardIconAsync()), "Idplain :CharacterConfigPath.isNullOrEmpty");
    EXPECT_EQ(reasonOf(card("plain").getBattleChibiReferenceAsync()),
              "Idplain :CharacterConfigPath.isNullOrEmpty");
    EXPECT_EQ(reasonOf(card("lost").getCharacterFullBodyPortrait()), "lost: cannot load Nowhere");
    SpriteAtlasSystem::setQuality("HD");
    // The config has no icon portrait for HD, so an empty name reaches the loader.
    EXPECT_EQ(reasonOf(card("knight").getCharacterCardPortrait()), "Cannot load \"\"");
    SpriteAtlasSystem::setQuality("UHD");
    // UHD adds no ending to the name, and only Portrait@HD and Portrait@SD were written.
    EXPECT_EQ(reasonOf(card("knight").getCharacterFullBodyPortrait()), "Cannot load \"Portrait\"");
}

TEST(CharacterRecord, SavesWhatLasts) {
    // After the card come the time 5, the level 3 and the grade 20; in the saved text the time
    // stands behind level and grade.
    CharacterRecord record("k", "knight", 5, 3, 20);
    record.setFlag(CharacterRecord::StatusFlag::Seen, true);
    record.isUpgradable = true;
    auto json = runtime::toJson(record);
    // Seen alone makes status 1. isUpgradable is not saved and reads back as false, yet the two
    // records are equal below, so equality does not count it.
    EXPECT_EQ(json.dump(),
              R"({"key":"k","cardId":"knight","level":3,"grade":20,"exp":0,"getTime":5,"status":1})");
    auto back = runtime::fromJson<CharacterRecord>(json, "save");
    EXPECT_EQ(back, record);
    EXPECT_EQ(back, "k");
    EXPECT_TRUE(back.isSeen());
    EXPECT_FALSE(back.isUpgradable);
}

}
