/*
 * Checks how the stored entry becomes a player's save and is written back, above all when it is
 * damaged, incomplete or refused by the disk. Most tests build an entry from FULL_SAVE, change it,
 * and hand it to Save::load(), which starts from empty preferences, creates the gateway and sorts
 * the result into an Outcome. The preferences, the gateway instance, the log and the count of
 * writes are shared state, so load() resets them before each start. Later tests cover the
 * gathering of writes by OneWrite and the separate entry that holds a battle's result.
 */
#include <nlohmann/json.hpp>
#include <random>

#include "mainbase/adventure/adventureservice.h"
#include "mainbase/economy.h"
#include "mainbase/login/dailyloginservice.h"
#include "mainbase/save/fullsave.h"
#include "mainbase/save/localplayerdatagateway.h"
#include "mainbase/save/refusedsave.h"
#include "mainbase/wallet/walletservice.h"
#include "runtime/store/files.h"
#include "runtime/store/preferences.h"
#include "support/germannumbers.h"
#include "support/testfolder.h"

namespace Tavik {

using runtime::Json, runtime::Preferences;

namespace {

using Texts = std::vector<std::pair<std::string, std::string>>;

// The parts go in by the order of the list, which the encoded entry keeps; a different order gives
// a different entry for the same save.
std::string entryOf(const Texts& texts) {
    SaveDocument document;
    for (auto& [name, text] : texts) document.add(name, text);
    return document.encode();
}

// The full save with another text for one part, or without the part.
std::string entryWith(const std::string& part, std::optional<std::string> text) {
    Texts texts;
    // The condition drops the part only when there is no text, so *text is read only when it has a
    // value. A name that is not in FULL_SAVE changes nothing: the entry is then the full save.
    for (auto& element : FULL_SAVE)
        if (element.first != part || text)
            texts.emplace_back(element.first, element.first == part ? *text : element.second);
    return entryOf(texts);
}

// Every member and every item, at any depth.
void collectPlaces(const Json& json, const Json::json_pointer& at, std::vector<Json::json_pointer>& places) {
    // Numbers, strings, booleans and nulls end the recursion. For arrays, items() gives the index
    // as the key, so one pointer form serves both, as in /gears/0/level. A parent comes before its
    // children, and the root itself is not in the list.
    if (!json.is_structured()) return;
    for (auto& [key, member] : json.items()) {
        places.push_back(at / key);
        collectPlaces(member, at / key, places);
    }
}

// FAILED means that the game did not start and left the entry alone. NEW_PLAYER means that the
// entry was overwritten, which is allowed only after a copy was made. The two LOADED outcomes keep
// the entry and differ by whether a copy was made as well.
struct Save : Economy {
    enum Outcome { LOADED, LOADED_WITH_COPY, NEW_PLAYER, FAILED };
    static constexpr auto COPY = "GRUVA_PlayerData_unreadable1";

    // Starts the game on that entry, and checks that its text is safe whatever comes of it.
    Outcome load(const std::string& entry) {
        // Emptied so that no copy from an earlier load is taken for one of this load, and so that
        // a new copy gets the number 1 that COPY names. The instance must go too, or
        // getOrCreateInstance() would return the old one without reading the entry.
        Preferences::get() = {};
        PlayerDataGateway::setInstance({});
        setStoredEntry(entry);
        // Cleared after the entry is in place, so that log and writes tell only what the loading
        // did.
        log.clear();
        writes = 0;
        try {
            PlayerDataGateway::getOrCreateInstance();
        } catch (const Exception& reason) {
            EXPECT_NE(reason.message(), "");
            // A half-loaded instance left behind here could be saved later and replace the entry
            // that the player still needs.
            EXPECT_FALSE(PlayerDataGateway::instance());
            EXPECT_EQ(storedEntry(), entry);
            EXPECT_EQ(writes, 0);
            return FAILED;
        }
        // The whole entry is compared, so a cut or changed copy does not count as one.
        bool isCopied = Preferences::get().text(COPY) == entry;
        if (storedEntry() == entry) return isCopied ? LOADED_WITH_COPY : LOADED;
        EXPECT_TRUE(isCopied) << "overwritten without a copy: " << entry;
        return NEW_PLAYER;
    }

    void damageAtRandom(int saves);
};

}

TEST_F(Save, ANewPlayerGetsATeamGlovesAndGoldAndIsStoredAtOnce) {
    PlayerDataGateway::getOrCreateInstance();
    // Reads what was stored, not the save in memory, so the checks below also prove that it was
    // written without a call to save.
    auto stored = SaveDocument::decode(storedEntry());
    PlayerSaveData save(stored);
    EXPECT_EQ(save.toText(), "PlayerSaveData { playerId = newbie, version = 1 }");

    auto& characters = save.dormitory->characters();
    ASSERT_EQ(characters.size(), 3);
    EXPECT_THAT(characters[0].toText(),
                testing::MatchesRegex(R"(\[G20\] character_22 \(lv.02\) : [-0-9a-f]{36})"));
    EXPECT_THAT(characters[2].toText(), testing::StartsWith("[G10] character_26 (lv.01)"));
    for (auto& character : characters) EXPECT_EQ(int(character.status), 5);
    EXPECT_EQ(stored.text("selectedTeam"),
              formatText(R"({{"characterKey":"{0}","supportCharacterKeys":["{1}","{2}"],)"
                         R"("gears":["","","","",""],"version":0}})",
                         characters[0].key, characters[1].key, characters[2].key));
    EXPECT_EQ(save.armoury->gears[0].gearId, "Gloves1");
    EXPECT_EQ(save.wallet->currencies.size(), 5);
    EXPECT_EQ(save.wallet->currencies[0].amount(), 900);
    // The amount is not stored as a plain number: amount() gives 900, but the text does not show
    // it.
    EXPECT_THAT(stored.text("wallet"), testing::Not(testing::HasSubstr(":900,")));
    EXPECT_EQ(save.adventure->selectedStage(), "stage_1");
    EXPECT_EQ(save.progress->createDate(), now.unixMilliseconds());
}

TEST_F(Save, ANewPlayerComesBackAsHeWasStored) {
    PlayerDataGateway::getOrCreateInstance();
    auto first = SaveDocument::decode(storedEntry());
    ASSERT_EQ(load(storedEntry()), LOADED);
    EXPECT_EQ(log.count(), 5) << "only the five lists of stock are missing";
    auto second = SaveDocument::decode(currentEntry());

    // FULL_SAVE serves only for the names of the parts here; the texts compared are those of the
    // new player before and after loading.
    for (auto& [part, _] : FULL_SAVE) {
        if (part == "adventure") continue;
        EXPECT_EQ(second.text(part), first.text(part));
    }
    // The patrol alone reads a stored 0 as 1.
    auto adventure = Json::parse(first.text("adventure"));
    for (auto key :
         {"lastPatrolRedeemTime", "lastPatrolStackUpdateTime", "patrolBlueprintStack", "patrolGearStack"})
        adventure[key] = 1;
    // Compared as parsed JSON, where 1 equals 1.0, because the number put in above need not have
    // the spelling that the writer uses.
    EXPECT_EQ(Json::parse(second.text("adventure")), adventure);
}

TEST_F(Save, AFullSaveComesBackLetterForLetter) {
    ASSERT_EQ(load(entryOf(FULL_SAVE)), LOADED);
    EXPECT_EQ(log.count(), 0);
    auto written = SaveDocument::decode(currentEntry());
    // Part by part first, so that a failure names the part; the whole entry is compared after it.
    for (auto& [part, text] : FULL_SAVE) EXPECT_EQ(written.text(part), text);
    EXPECT_EQ(currentEntry(), storedEntry()) << "the order of the parts";
    // The gold comes from the enAmount 1937480223082337420 under the key -8090, so this also
    // checks that old amounts are still turned into the right number.
    EXPECT_EQ(amountOf(Currency::GOLD), 1234);
    // The index is not in the stored text; it is worked out from the place in the list while
    // loading.
    EXPECT_EQ(playerSave().dormitory->characters()[1].indexOfDormitory, 1);
}

TEST_F(Save, GermansSaveInTheSameLettersAsTheEnglish) {
    // Set before loading, so that reading and writing both run under it. With a decimal comma,
    // 301.5 would become 301,5, which is no JSON number.
    numberMarks() = GERMAN_NUMBERS;
    ASSERT_EQ(load(entryOf(FULL_SAVE)), LOADED);
    EXPECT_EQ(currentEntry(), entryOf(FULL_SAVE));
}

// Made by Python's base64: another order, blanks, elements that we do not know, one of each type, and most
// parts missing.
TEST_F(Save, AnEntryOfAnotherWriterLoads) {
    ASSERT_EQ(load("RAEAAAdfaWQAMDEyMzQ1Njc4OWFiAWEAMTIzNDU2NzgDYgAFAAAAAAVjAAMAAAAAeHl6BmQACGUAAQlmADEyMzQ1"
                   "Njc4CmcAC2gAXngAaQAMaQADAAAAZGIAMDEyMzQ1Njc4OWFiDWoABAAAAGYoKQAOawADAAAAc3kAD2wAEQAAAAQA"
                   "AABnKCkABQAAAAAQbQABAAAAEW4AMTIzNDU2NzgSbwAxMjM0NTY3OBNwADAxMjM0NTY3ODlhYmNkZWb/cQB/cgAQ"
                   "dmVyc2lvbgAHAAAAAmludmVudG9yeQAtAAAAeyAiaXRlbXMiOiBbeyJjb3VudCI6IDMsICJpdGVtSWQiOiAiw5Zs"
                   "In1dIH0AAnBsYXllcklkAAgAAABKw7xyZ2VuAARsYXRlcgAYAAAAATAAAAAAAAAA+D8DMQAFAAAAAAAA"),
              LOADED);
    EXPECT_EQ(countOf("Öl"), 3);
    EXPECT_EQ(playerSave().progress->playerLevel.value(), 1);
    EXPECT_EQ(SaveDocument::decode(currentEntry()).text("playerId"), "Jürgen");
}

TEST_F(Save, AnyTextSurvivesAsAKey) {
    // Quotes, backslashes and control characters must be escaped in JSON, and the last letter
    // takes more than one byte in UTF-8.
    const std::string odd = "a \"b\" \\ \n\t\x01 ö";
    PlayerDataGateway::getOrCreateInstance().playerSaveData().inventory->items.add({odd, 2});
    // currentEntry() is evaluated before load() drops the instance, so the added item is in the
    // text that is loaded.
    ASSERT_EQ(load(currentEntry()), LOADED);
    EXPECT_EQ(countOf(odd), 2);
}

TEST_F(Save, EachKindOfDamageEndsAsItShould) {
    struct Case {
        std::string part;
        std::optional<std::string> text;
        Outcome outcome;
    };
    // What is missing or null takes its default without a copy. Broken JSON, a wrong container, a
    // doubled id or lists of unequal length mostly end in FAILED, which leaves the entry as it is.
    // The outcome depends on the part as well: a string as a number fails in armoury but gives a
    // new player in progress. A sixth gear is copied because a team has five slots and would lose
    // it.
    const Case cases[] = {
        {"mission", std::nullopt, LOADED},
        {"wallet", "null", LOADED},
        {"armoury", R"({"gears":null})", LOADED},
        {"progress", "{}", LOADED},
        {"playerId", std::nullopt, FAILED},
        {"wallet", R"({"currencies":[)", FAILED},
        {"wallet", "[]", FAILED},
        {"armoury", R"({"gears":5})", FAILED},
        {"armoury", R"({"gears":[{"level":"high"}]})", FAILED},
        {"adventure", R"({"stagePlayRecords":[{"stageId":"a"},{"stageId":"a"}]})", FAILED},
        {"adventure", R"({"stagePlayRecords":[{}]})", FAILED},
        {"mission", R"({"groupRecords_key":["a"],"groupRecords_value":[]})", FAILED},
        {"mission", R"({"groupRecords_key":["a"],"groupRecords_value":[{"key":"a","missions":7}]})", FAILED},
        {"achievement", R"({"achievementRecords_key":["a","a"],"achievementRecords_value":[{},{}]})", FAILED},
        {"progress", R"({"playerLevel":"seven"})", NEW_PLAYER},
        {"progress", R"({"playerExp":-1})", NEW_PLAYER},
        {"adventure", R"({"selectedChapter":"one"})", NEW_PLAYER},
        {"gacha", R"({"records":"many"})", LOADED_WITH_COPY},
        {"mission", R"({"groupRecords_key":["a"]})", LOADED_WITH_COPY},
        {"shop", R"({"stockHouse":3})", LOADED_WITH_COPY},
        {"shop", R"({"stockHouse":{"Shop_Daily":{"id":"a"}}})", LOADED_WITH_COPY},
        {"selectedTeam", R"({"gears":["","","","","","sixth"]})", LOADED_WITH_COPY},
    };
    for (auto& [part, text, outcome] : cases)
        EXPECT_EQ(load(entryWith(part, text)), outcome) << part << ": " << text.value_or("missing");
    // In turn: foreign characters, a length that is no multiple of four, a letter after the
    // padding, too much padding, and padding before the end.
    for (auto noBase64 : {"not Base64!", "AAA", "AA=A", "A===", "AAAA=AAA"})
        EXPECT_EQ(load(noBase64), NEW_PLAYER) << noBase64;
    // This is valid Base64, but its three bytes are too few for a document. The decoding succeeds
    // and the document fails, which is another outcome than above.
    EXPECT_EQ(load("AAAA"), FAILED);
}

TEST_F(Save, WhatIsMissingHasItsDefault) {
    // Gives the part as it would be written after loading, with the defaults filled in. Each call
    // clears the log, so a check of the log must directly follow the call it belongs to.
    auto reread = [&](const std::string& part, const std::string& text) {
        EXPECT_EQ(load(entryWith(part, text)), LOADED);
        return SaveDocument::decode(currentEntry()).text(part);
    };
    EXPECT_EQ(reread("selectedTeam", R"({"gears":["a","b"]})"),
              R"({"characterKey":"","supportCharacterKeys":[],"gears":["a","b","","",""],"version":0})");
    EXPECT_TRUE(log.has("SerializationException: characterKey"));
    // A missing discountShop has a quota of 0, while the empty object in the next check gets 1.
    // That next save also loses the list "Any", which is no list of the stock house, without a
    // copy.
    EXPECT_THAT(reread("shop", "{}"), testing::HasSubstr(R"("progressQuota":0)"));
    EXPECT_THAT(reread("shop", R"({"discountShop":{},"stockHouse":{"Any":[]}})"),
                testing::StartsWith(R"({"stockHouse":{},"discountShop":{"progress":0,"progressQuota":1,)"));
    EXPECT_THAT(reread("adventure", "{}"), testing::HasSubstr(R"("selectedStage":"","selectedChapter":1,)"));
    EXPECT_TRUE(log.has("AdventureData: SerializationException lastFirstClearedChapterStageInfo"));
    // An empty dormitory still gives one character, and its index of -1 tells that it has no place
    // in the list.
    EXPECT_THAT(reread("dormitory", R"({"characters":[]})"), testing::HasSubstr("default_character_card"));
    EXPECT_EQ(playerSave().dormitory->characters()[0].indexOfDormitory, -1);
    reread("wallet", R"({"currencies":[{"key":-8090}]})");
    EXPECT_EQ(amountOf(Currency::GOLD), 0);
    reread("gacha", R"({"records":[{"guaranteeRecordKeys":[1]}]})");
    EXPECT_EQ(playerSave().gacha->records[0].getGuaranteeRecord(1), 0);
}

TEST_F(Save, NoKeyThatIsMissingNullOrOfAnotherTypeDoesHarm) {
    for (auto& [part, text] : FULL_SAVE) {
        if (part == "playerId") continue;
        const auto whole = Json::parse(text);
        std::vector<Json::json_pointer> places;
        collectPlaces(whole, Json::json_pointer(), places);
        for (auto& place : places) {
            SCOPED_TRACE(part + place.to_string());
            // A patch of one operation. Removing an array item moves the later ones up, so paired
            // lists can end with unequal lengths; the test allows FAILED but not the loss of the
            // save.
            auto without = whole.patch(Json::array({{{"op", "remove"}, {"path", place.to_string()}}}));
            EXPECT_NE(load(entryWith(part, without.dump())), NEW_PLAYER);

            auto changed = whole;
            changed[place] = nullptr;
            // No outcome is demanded for null, as it depends on the place; the checks inside
            // load() are the test.
            load(entryWith(part, changed.dump()));

            // The new value must have a wrong type everywhere. A null gets 7 because the null
            // among supportCharacterKeys stands where a string would be valid; lists, objects and
            // booleans get "seven".
            changed[place] = whole[place].is_string() || whole[place].is_null() ? Json(7) : Json("seven");
            // Loading without a copy would mean that a value was dropped and nobody could get it
            // back.
            EXPECT_NE(load(entryWith(part, changed.dump())), LOADED);
        }
    }
}

// From a later version, a wrong clock or a fault: he may lose what the number told, but never his home page.
TEST_F(Save, NoNumberKeepsThePlayerOut) {
    constexpr std::int64_t LAST = std::numeric_limits<std::int64_t>::max();
    auto comeHome = [this](const std::string& part, const Json& changed) {
        // The services of the round before belong to a save that load() is about to drop, so they
        // go first.
        MainBaseServices::unregisterServices();
        if (load(entryWith(part, changed.dump())) == FAILED) return;  // he is asked
        enterMainMenu();
        service<DailyLoginService>().doPlayerLogin();
        screens->closePopups();
        service<AdventureService>().getRecentAdventureInfo();
    };
    for (auto& [part, text] : FULL_SAVE) {
        if (part == "playerId") continue;
        const auto json = Json::parse(text);
        std::vector<Json::json_pointer> places;
        collectPlaces(json, Json::json_pointer(), places);
        std::erase_if(places, [&](auto& place) { return !json[place].is_number(); });
        // The two extremes make sums of times and counts overflow if the code adds to them
        // carelessly; the smallest is written as -LAST - 1 because its positive counterpart does
        // not fit the type.
        for (std::int64_t number : {std::int64_t{0}, std::int64_t{-1}, std::int64_t{99},
                                    std::int64_t{1'000'000}, LAST, -LAST - 1}) {
            auto allChanged = json;
            for (auto& place : places) {
                auto changed = json;
                // One statement feeds two tests: changed has this number alone, while allChanged
                // collects them and is tried after the loop with every number replaced.
                changed[place] = allChanged[place] = number;
                ASSERT_NO_THROW(comeHome(part, changed)) << part << place.to_string() << " " << number;
            }
            ASSERT_NO_THROW(comeHome(part, allChanged)) << part << " " << number;
        }
    }
}

TEST_F(Save, AnEntryThatIsCutOffNeverLoads) {
    const auto whole = entryOf(FULL_SAVE);
    // Padding can stand only in the last group of four, so a cut after a multiple of four leaves
    // valid Base64 with a document that is too short: length 8 is FAILED. Any other length, such
    // as 9, is no Base64 and gives a new player.
    for (std::size_t length = 1; length < whole.size(); ++length)
        ASSERT_EQ(load(whole.substr(0, length)), length % 4 == 0 ? FAILED : NEW_PLAYER) << length;
}

// Half of the changes hit the stored text, the others the JSON inside of it.
void Save::damageAtRandom(int saves) {
    // The fixed seed lets a failing run be repeated with the same build.
    std::mt19937 random(5);
    // Makes one to three changes, each putting zero to two copies of one letter in place of zero
    // to two characters, so it inserts, deletes or overwrites. The check of the size keeps the
    // remainder from dividing by zero, and replace() clips a count that runs past the end.
    auto damage = [&](std::string text, std::string_view letters) {
        for (int changes = 1 + random() % 3; changes > 0 && text.size() > 1; --changes)
            text.replace(random() % text.size(), random() % 3, random() % 3,
                         letters[random() % letters.size()]);
        return text;
    };
    std::map<Outcome, int> outcomes;
    // Stops at the first failure, so that the log does not fill with later ones.
    for (int i = 0; i < saves && !HasFailure(); ++i) {
        auto& [part, text] = FULL_SAVE[random() % FULL_SAVE.size()];
        auto outcome = load(i % 2 ? damage(entryOf(FULL_SAVE), "ABCXYZabcxyz0189+/= ")
                                  : entryWith(part, damage(text, R"(0189-.eE"{}[],:n \)")));
        ++outcomes[outcome];
        // FAILED is tested first because there is no instance then whose entry could be taken. In
        // the other cases the repaired or new save must load without a further copy.
        EXPECT_TRUE(outcome == FAILED || load(currentEntry()) == LOADED) << "what we write, we can read";
    }
    // Shows that the damage is neither too weak nor too strong: of 400 saves, more than 20 must
    // end in each of these three ways.
    for (auto outcome : {LOADED, NEW_PLAYER, FAILED}) EXPECT_GT(outcomes[outcome], saves / 20);
    std::printf("loaded %d, with a copy %d, new player %d, failed %d\n", outcomes[LOADED],
                outcomes[LOADED_WITH_COPY], outcomes[NEW_PLAYER], outcomes[FAILED]);
}

TEST_F(Save, RandomDamageDoesNoHarm) { damageAtRandom(400); }
// GoogleTest skips names that begin with DISABLED_ unless it is told to run them.
TEST_F(Save, DISABLED_MuchRandomDamageDoesNoHarm) { damageAtRandom(100'000); }

// The third entry equals the first, whose copy exists already, so it gets no number 3. Without
// that comparison, one damaged entry would take more room at each start.
TEST_F(Save, EachUnreadableEntryGetsACopyOfItsOwn) {
    for (auto damaged : {"first!", "second!", "first!"}) {
        setStoredEntry(damaged);
        LocalPlayerDataGateway::create();
    }
    EXPECT_EQ(Preferences::get().text(COPY), "first!");
    EXPECT_EQ(Preferences::get().text("GRUVA_PlayerData_unreadable2"), "second!");
    EXPECT_FALSE(Preferences::get().has("GRUVA_PlayerData_unreadable3"));
    EXPECT_TRUE(log.has("is kept as GRUVA_PlayerData_unreadable2"));
}

TEST_F(Save, AfterAFailedLoadEverybodyGetsTheReasonAndNobodyWrites) {
    // Created before the damaged entry is stored, so that the failure comes from loadPlayerData()
    // and the gateway remains at hand for the attempt to save.
    auto gateway = LocalPlayerDataGateway::create();
    const auto damaged = entryWith("wallet", "{");
    setStoredEntry(damaged);
    EXPECT_THROW(gateway->loadPlayerData(), SerializationException);
    EXPECT_THROW(gateway->savePlayerData(), InvalidOperationException);

    PlayerDataGateway::setInstance({});
    // The second attempt must fail with the same reason; an instance left by the first would be
    // returned as if it had loaded.
    for (int attempt = 0; attempt < 2; ++attempt)
        EXPECT_THAT(
            PlayerDataGateway::getOrCreateInstance,
            testing::ThrowsMessage<Exception>(testing::HasSubstr("\"wallet\" of the save is no JSON")));
    EXPECT_THROW(savePlayerData(), NullReferenceException);
    EXPECT_EQ(storedEntry(), damaged);
}

TEST_F(Save, ADeviceThatTakesNoSaveIsToldOnceAndGetsAllOfItLater) {
    PlayerDataGateway::getOrCreateInstance();
    TestFolder disk;
    Preferences::get().open(disk.path / "preferences");
    runtime::pretendFullDisk(true);
    // The gateway itself throws and shows nothing. The free savePlayerData() below does not throw
    // but tells the player.
    EXPECT_THROW(PlayerDataGateway::instance()->savePlayerData(), SaveRefusedException);
    EXPECT_EQ(screens->refusedSaves, 0);

    setAmount(Currency::GOLD, 5);
    // Five refused writes follow, three here, one of the battle's entry and one at the end of
    // OneWrite, and together they give one message.
    for (int i = 0; i < 3; ++i) savePlayerData();
    saveDungeonData();
    {
        OneWrite write;
        savePlayerData();
    }
    EXPECT_EQ(screens->refusedSaves, 1);
    screens->trySavingAgain();
    EXPECT_EQ(screens->refusedSaves, 2) << "he has asked for it";

    runtime::pretendFullDisk(false);
    screens->trySavingAgain();
    EXPECT_EQ(screens->refusedSaves, 2);
    // A second object opens the same file, so the checks see what reached the disk and not what
    // the first one holds in memory.
    Preferences onDisk;
    onDisk.open(Preferences::get().file());
    EXPECT_EQ(onDisk.text(LocalPlayerDataGateway::PLAYER_KEY), currentEntry());
    EXPECT_TRUE(onDisk.has(LocalPlayerDataGateway::DUNGEON_KEY));
}

TEST_F(Save, AnotherSaveIsCopiedIntoTheOneThatEverybodyHolds) {
    auto& gateway = PlayerDataGateway::getOrCreateInstance();
    auto& held = gateway.playerSaveData();
    std::string told;
    RegistrationGroup handles;
    handles += held.subscription.register_([&](auto&) { told += "subscription "; });
    handles += held.shop.register_([&](auto&) { told += "shop "; });
    handles += held.achievement.register_([&](auto&) { told += "achievement "; });
    handles += held.selectedTeam.register_([&](auto&) { told += "team "; });
    handles += held.progress.register_([&](auto&) { told += "progress "; });

    // Emptied before each save, so that it lists only the parts which that save changes. The order
    // expected is that of the copying, not that of the registrations above.
    told = "";
    gateway.savePlayerData(PlayerSaveData("fresh"));
    EXPECT_EQ(told, "progress team achievement subscription ") << "one empty shop equals another";
    told = "";
    gateway.savePlayerData(PlayerSaveData(SaveDocument::decode(entryOf(FULL_SAVE))));
    EXPECT_EQ(told, "progress team achievement shop subscription ");
    EXPECT_EQ(storedEntry(), entryOf(FULL_SAVE));
}

TEST_F(Save, OneWriteGathersAllWritesAndDropsThemAfterAnException) {
    PlayerDataGateway::getOrCreateInstance();
    // The inner OneWrite ends first but writes nothing by itself; its request passes to the outer
    // one, which writes once for both calls.
    auto trade = [&](bool fails) {
        OneWrite outer;
        {
            OneWrite inner;
            savePlayerData();
        }
        savePlayerData();
        if (fails) throw Exception("halfway");
    };
    writes = 0;
    trade(false);
    EXPECT_EQ(writes, 1);
    // The exception leaves through the outer OneWrite, which then drops the requests, so a trade
    // that stopped halfway is not stored. The count stays at 1.
    EXPECT_THROW(trade(true), Exception);
    { OneWrite ofNothing; }
    EXPECT_EQ(writes, 1);
}

TEST_F(Save, AnUnwantedWriteIsLeftOutAndTakesNoOtherWithIt) {
    PlayerDataGateway::getOrCreateInstance();
    // Requests made under an unwanted OneWrite vanish at its end. Nested, it must neither make the
    // outer one write nor cancel what the outer one has gathered before.
    auto leaveOut = [] {
        OneWrite write(/*isWanted=*/false);
        savePlayerData();
    };
    writes = 0;
    leaveOut();
    {
        OneWrite ofNothingElse;
        leaveOut();
    }
    EXPECT_EQ(writes, 0);
    {
        OneWrite write;
        savePlayerData();
        leaveOut();
    }
    EXPECT_EQ(writes, 1);
}

// --- the battle's entry

namespace {

// The order of the values is not that of the stored text: 60 is playerExp, 5 essenceAmount, 200
// goldAmount and 21 dungeonCharacterLevel. The keys of the rewards are the item's id and its
// grade, as in blueprint_chip_10.
DungeonResult aResult() {
    using enum ProductRewardCommandType;
    auto rewards = makePtr<DungeonResult::Rewards>();
    rewards->add("blueprint_chip_10", {"blueprint_chip", GiveItem, 3, 10, 1});
    rewards->add("ticket_gear_0", {"ticket_gear", GiveItem, 1, 0, 1});
    return {"stage_1", 1, true, 800, 2, 60, 5, 300.5f, 200, rewards, 21, 50};
}

// A gateway of its own reads the entry afresh, so nothing held in memory can stand in for what was
// stored. The result is null if the entry has none that can be read.
Ptr<DungeonResult> resultIn(const std::string& entry) {
    Preferences::get().setText(LocalPlayerDataGateway::DUNGEON_KEY, entry);
    return LocalPlayerDataGateway::create()->dungeonSaveData().getResult();
}

}

TEST_F(Save, ABattlesResultWaitsUntilItIsCleared) {
    auto stored = [] { return Preferences::get().text(LocalPlayerDataGateway::DUNGEON_KEY); };
    auto gateway = LocalPlayerDataGateway::create();
    gateway->dungeonSaveData().setResult(makePtr<DungeonResult>(aResult()));
    // setResult() changes only the memory; the entry is written here.
    gateway->saveDungeonData(gateway->dungeonSaveData());
    auto text = SaveDocument::decode(stored()).text("result");
    EXPECT_THAT(
        text,
        testing::StartsWith(
            R"({"stageId":"stage_1","chapterId":1,"isVictory":true,"killCounter":800,"bossKillCounter":2,)"
            R"("dungeonCharacterLevel":21,"goldAmount":200,"playerExp":60,"essenceAmount":5,"survivedTime":300.5,)"
            R"("rewards":{"blueprint_chip_10":{"rewardType":10,"paramBlockInt":{"values":[{"value":3,"type":1},)"
            R"({"value":10,"type":2},{"value":1,"type":4}]},"paramBlockString":{"values":[{"value":"blueprint_chip",)"
            R"("type":5}]},"itemId":"blueprint_chip","count":3,"grade":10,"level":1},)"));
    EXPECT_EQ(SerializationWriter::textOf(resultIn(stored())), text);

    gateway->dungeonSaveData().clearResult();
    gateway->saveDungeonData(gateway->dungeonSaveData());
    // A cleared result is stored as the text null and not left out, since an entry without the
    // part counts as damaged, as the next test shows.
    EXPECT_EQ(SaveDocument::decode(stored()).text("result"), "null");
    EXPECT_FALSE(resultIn(stored()));
    EXPECT_FALSE(log.has("unreadable"));
}

TEST_F(Save, ADamagedResultCostsTheBattleAtMost) {
    // In turn: no Base64, no document, a document without a result, and a result that is no JSON.
    for (auto& damaged : {std::string("?"), std::string("AAAA"), entryOf({}), entryOf({{"result", "{"}})}) {
        log.clear();
        EXPECT_FALSE(resultIn(damaged));
        EXPECT_TRUE(log.has("is kept as GRUVA_DungeonData_unreadable"));
    }
    // One field of a wrong type costs only itself: playerExp becomes 0 and goldAmount stays 9.
    // Missing rewards become an empty collection, not a null pointer.
    auto partly = resultIn(entryOf({{"result", R"({"stageId":"s","goldAmount":9,"playerExp":"much"})"}}));
    EXPECT_EQ(partly->goldAmount, 9);
    EXPECT_EQ(partly->playerExp, 0);
    EXPECT_TRUE(partly->rewards->empty());
}

TEST_F(Save, AnAdvertDoublesBlueprintsGoldAndEssence) {
    auto result = aResult();
    // The call doubles the result in place and returns only what it added, so the list shows 3
    // blueprints while the result then holds 6. The ticket is left as it was.
    auto added =
        ListExtension::map(result.doubleAdRewards(), [](auto& r) { return r.itemId() + toText(r.count()); });
    EXPECT_THAT(added, testing::ElementsAre("blueprint_chip3", "SoftCurrency200", "Essence5"));
    EXPECT_EQ(result.goldAmount, 400);
    EXPECT_EQ(result.essenceAmount, 10);
    EXPECT_EQ(result.rewards->get("blueprint_chip_10").count(), 6);
    EXPECT_EQ(result.rewards->get("ticket_gear_0").count(), 1);
}

}
