/*
 * Tests the parts of a save as plain objects, without an entry or a gateway: characters,
 * currencies, energies, counters, missions, the team, adventure records, stock and purchases. Each
 * test changes a part through its methods and checks the returned value, the stored records, and
 * often the log or the events. The energy tests share one kind of energy, its data and the record
 * that the last call filled in, and move the fixture's clock between calls.
 */
#include "data/rewards/missiongroupinfo.h"
#include "mainbase/economy.h"

namespace Tavik {

using testing::ElementsAre;

struct SaveParts : Economy {};

TEST_F(SaveParts, CharactersKnowTheirPlaces) {
    DormitoryData dormitory;
    for (auto key : {"a", "b", "c", "a"}) {
        CharacterRecord character(key, "card", 0, 1, 10);
        dormitory.addRecord(character);
    }
    // The second "a" is refused, which leaves three characters at the places 0, 1 and 2.
    EXPECT_EQ(log.count("CharacterRecord already exist"), 1);
    int replaced = 0;
    auto handle = dormitory.charactersChangedEvent()->register_([&](auto&) { ++replaced; });

    // A copy, which keeps its index 2 when the removal of "b" moves the stored character to 1.
    // updateRecord() must therefore go by the key and correct the index.
    auto c = dormitory.characters()[2];
    EXPECT_TRUE(dormitory.removeRecord(dormitory.characters()[1]));
    EXPECT_EQ(dormitory.characters()[1].indexOfDormitory, 1);
    EXPECT_EQ(replaced, 1);

    EXPECT_TRUE(dormitory.updateRecord(c));
    EXPECT_TRUE(log.has("CharacterRecord index not match"));
    EXPECT_EQ(dormitory.characters()[1].indexOfDormitory, 1);
    EXPECT_FALSE(dormitory.updateRecord({"b", "card", 0, 1, 10}));
    // A search that fails also overwrites c with an invalid record, so the old value cannot be
    // used by mistake.
    EXPECT_FALSE(dormitory.tryGetCharacter("b", c));
    EXPECT_FALSE(c.isValid());
}

TEST_F(SaveParts, NoCurrencyGoesBelowZero) {
    WalletData wallet;
    CurrencyRecord total;
    EXPECT_FALSE(wallet.addCurrencyAmount(7, -1, total));
    // Adding 0 is refused as well, so neither call creates a record.
    EXPECT_FALSE(wallet.addCurrencyAmount(7, 0, total));
    EXPECT_EQ(wallet.currencies.size(), 0);
    EXPECT_TRUE(wallet.addCurrencyAmount(7, 500, total));
    // 500 - 501 would be -1, so nothing is taken; the next line can still take all 500.
    EXPECT_FALSE(wallet.addCurrencyAmount(7, -501, total));
    EXPECT_TRUE(wallet.addCurrencyAmount(7, -500, total));
    EXPECT_EQ(wallet.currencies[0].amount(), 0);
    EXPECT_EQ(CurrencyRecord().amount(), 0);
}

struct Energies : Economy {
    // At most 30 points, one for each 1,200,000 ms, which is 20 minutes; the last number is how
    // many points come at a time.
    EnergyInfo info{EnergyType::time, 30, 1'200'000, 1};
    EnergyData data;
    EnergyRecord record;

    // Reading goes through getEnergy(), which credits the points due by now and refreshes record;
    // updateTime() shows what the last call left there.
    int amount() {
        data.getEnergy(1, info, record);
        return record.amount;
    }
    bool use(int cost) { return data.useEnergy(1, cost, info, record); }
    DateTime updateTime() const { return DateTime::fromUnixMilliseconds(record.updateTime); }
};

TEST_F(Energies, StaminaComesBackPointByPoint) {
    ASSERT_TRUE(use(5));
    // The time stored is when the energy will be full: 5 points at 20 minutes each.
    EXPECT_EQ(updateTime(), now + TimeSpan::fromMinutes(100));
    wait(0.5);
    EXPECT_EQ(amount(), 26);
    ASSERT_TRUE(use(5));
    // Half an hour gave one point and 10 minutes towards the next. 9 points are missing after this
    // use, so 180 - 10 = 170 minutes remain.
    EXPECT_EQ(updateTime(), now + TimeSpan::fromMinutes(170));
    EXPECT_FALSE(use(22));
    data.addEnergy(1, 3, info, record);
    EXPECT_EQ(amount(), 24);
    wait(24);
    EXPECT_EQ(amount(), 30);
}

TEST_F(Energies, WhatLiesAboveTheMaximumIsSpentAtItsWorth) {
    data.addEnergy(1, 3, info, record);
    // An unused kind starts full, so 30 + 3 = 33 points are there before this use.
    ASSERT_TRUE(use(2));
    EXPECT_EQ(amount(), 31);
    ASSERT_TRUE(use(3));
    EXPECT_EQ(amount(), 28);
    wait(1 / 3.0);
    EXPECT_EQ(amount(), 29);
}

TEST_F(Energies, AClockThatIsSetBackTakesNothingAndStopsNothing) {
    constexpr double YEAR = 365 * 24;
    for (double hours : {48.0, YEAR}) {
        data.energies.clear();
        wait(hours);
        ASSERT_TRUE(use(20));
        // The time of fullness now lies up to a year ahead. The 10 points must stay, and the next
        // ones must count from the new clock: one hour gives 3.
        wait(-hours);
        EXPECT_EQ(amount(), 10);
        wait(1);
        EXPECT_EQ(amount(), 13);
    }
    for (auto type : {EnergyType::perDay, EnergyType::perWeek}) {
        info = {type, 3, 0, 3};
        data.energies.clear();
        wait(YEAR);
        ASSERT_TRUE(use(2));
        wait(-YEAR);
        EXPECT_EQ(amount(), 1);
        wait(7 * 24);
        EXPECT_EQ(amount(), 3);
    }
}

TEST_F(Energies, StaminaGoesOnWhenTheMaximumFalls) {
    info.max = 50;
    ASSERT_TRUE(use(25));
    info.max = 30;
    // Worked out from the time of fullness alone, the 25 points missing from 50 would leave 30 -
    // 25 = 5.
    EXPECT_EQ(amount(), 25);
    wait(1);
    EXPECT_EQ(amount(), 28);
}

TEST_F(Energies, AKindWithoutARecordPaysAnyCost) {
    EXPECT_TRUE(use(31));
    EXPECT_EQ(record.amount, -1);
}

TEST_F(Energies, DailyAndWeeklyKindsRefillOnceForEachPeriodThatHasBegun) {
    info = {EnergyType::perDay, 9, 0, 3};
    ASSERT_TRUE(use(8));
    EXPECT_EQ(updateTime(), DateTime(2026, 12, 16));
    now = DateTime(2026, 12, 17, 10);
    // Two days have begun since the use, the 16th and the 17th, so 1 + 2 * 3 = 7.
    EXPECT_EQ(amount(), 7);
    EXPECT_EQ(updateTime(), DateTime(2026, 12, 18));

    // The 3600 moves the start of the week by an hour, to Monday at 1:00.
    info = {EnergyType::perWeek, 9, 3600, 1};
    now = DateTime(2026, 12, 20, 23);
    EXPECT_EQ(amount(), 8);
    EXPECT_EQ(updateTime(), DateTime(2026, 12, 21, 1));
}

TEST_F(SaveParts, CountersAddUpOrKeepTheHighest) {
    using enum UpdateType;
    using Change = AchievementData::Change;
    AchievementData counters;
    EXPECT_EQ(counters.updateRecord("a", 10, Increment), (Change{10, 0}));
    EXPECT_EQ(counters.updateRecord("a", 5, Increment), (Change{15, 10}));
    // A Change holds the new value and then the old one; 3 is below 15, so both are 15.
    EXPECT_EQ(counters.updateRecord("a", 3, Highest), (Change{15, 15}));
    EXPECT_EQ(counters.updateRecord("a", 19, Highest), (Change{19, 15}));
    EXPECT_EQ(counters.getRecord("b"), 0u);
}

TEST_F(SaveParts, MissionsStartAnewByTheirTypeAndThatOfTheirGroup) {
    using enum MissionRecordState;
    MissionGroupInfo group;
    group.id = "g";
    group.missions.resize(2);
    group.missions[1].type = MissionType::AccLoop;
    MissionData data;
    data.resetMissionProgress(group);
    // Resetting a group without a record does not create one.
    EXPECT_EQ(data.groupRecords.size(), 0);

    Ptr<MissionGroupRecord> record;
    // record points to the stored group, so the lambda sees what each reset does.
    data.getOrCreateMissionGroupRecord("g", record);
    auto statesAs = [&](MissionGroupType type) {
        group.type = type;
        data.resetMissionProgress(group);
        return EnumerableExtension::toList(record->missions, [](auto& mission) { return mission.state; });
    };
    EXPECT_THAT(statesAs(MissionGroupType::Daily), ElementsAre(InProgress, Looping));
    EXPECT_THAT(statesAs(MissionGroupType::Newbee), ElementsAre(NotStarted, Looping));
    EXPECT_EQ(record->missions[0].lastUpdated, now.ticks());
}

TEST_F(SaveParts, SupportSlotsGrowAndTellOfRealChanges) {
    TeamData team;
    int told = 0;
    auto handle = team.supportCharKeyChangedEvent().register_([&](auto&) { ++told; });
    // Slot 3 makes the list four long with empty places before it. The repeated key tells nobody,
    // and 13 and -1 are ignored.
    for (int slot : {3, 3, 13, -1}) team.setSupportCharacter(slot, "k", true);
    team.setSupportCharacter(0, "quiet", false);
    EXPECT_THAT(team.supportCharacterKeys(), ElementsAre("quiet", std::nullopt, std::nullopt, "k"));
    EXPECT_EQ(team.getSupportCharacterKey(5), "");
    EXPECT_EQ(told, 1);
}

TEST_F(SaveParts, AdventureRecordsAreFoundByTheirIds) {
    AdventureData data;
    // True means added, false replaced, and no value that the id was refused, as with blanks or
    // chapter 0.
    EXPECT_EQ(data.setStageRecord(StagePlayRecord("s"), false), true);
    EXPECT_EQ(data.setStageRecord(StagePlayRecord("s"), false), false);
    EXPECT_EQ(data.setStageRecord(StagePlayRecord("  "), false), std::nullopt);
    EXPECT_EQ(data.setChapterRecord({0}, false), std::nullopt);
    ChapterPlayRecord greatest;
    data.setChapterRecord({-1}, false);
    EXPECT_FALSE(data.getGreatestChapterRecord(greatest));
    for (int id : {3, 7, 5}) data.setChapterRecord({id}, false);
    EXPECT_TRUE(data.getGreatestChapterRecord(greatest));
    EXPECT_EQ(greatest.chapterId, 7);

    data.setPatrolBlueprintStack(0.125, false);
    data.setPatrolGearStack(0.375, false);
    // Both numbers are exact halves in binary and go to the even digit: 12.5 hundredths become 12,
    // and 37.5 become 38.
    EXPECT_EQ(data.patrolBlueprintStack(), 0.12);
    EXPECT_EQ(data.patrolGearStack(), 0.38);
}

TEST_F(SaveParts, StockRunsOutAndPromotionsExpire) {
    using enum CustomStockType;
    ShopData shop;
    shop.stockHouse.setStocks(Discount_Weekly, {{"a", 2}});
    std::uint32_t left = 9;
    EXPECT_FALSE(shop.stockHouse.consumeStock(Shop_Daily, "a", left));
    // Any looks through the lists for the id and finds it in Discount_Weekly.
    EXPECT_TRUE(shop.stockHouse.consumeStock(Any, "a", left));
    EXPECT_EQ(left, 1u);
    EXPECT_TRUE(shop.stockHouse.consumeStock(Discount_Weekly, "a", left));
    EXPECT_FALSE(shop.stockHouse.consumeStock(Discount_Weekly, "a", left));

    // The id is the expiry as text, so the second 999 does not add another promotion. At 1000, the
    // ones with 999 and 1000 go, 0 stands for no expiry, and 1001 stays.
    for (int expiry : {999, 0, 1000, 1001, 999}) {
        auto status = makePtr<PromotionShowStatus>(toText(expiry));
        status->expiryUnixTime = expiry;
        shop.setPromotionStatus(status);
    }
    ShopData::Promotions removed;
    // The list is walked from its end, so 1000 comes before 999; the next call appends to the same
    // list.
    EXPECT_TRUE(shop.removeExpiredPromotionStatus(1000, &removed));
    EXPECT_TRUE(shop.removePromotionStatus("0", &removed));
    EXPECT_THAT(ListExtension::map(removed, [](auto& status) { return status->id; }),
                ElementsAre("1000", "999", "0"));
    EXPECT_TRUE(shop.getPromotionStatusRef("1001"));
}

TEST_F(SaveParts, PurchasesAreCountedByProduct) {
    PurchaseData data;
    // The empty id is ignored, so "p" is counted twice and nothing else is recorded.
    for (auto id : {"p", "", "p"}) data.addPurchaseRecord(id);
    PurchaseRecord record;
    int index = 0;
    EXPECT_TRUE(data.tryGetPurchaseRecord("p", record, index));
    EXPECT_EQ(record.purchaseCount, 2u);
    EXPECT_FALSE(data.tryGetPurchaseRecord("", record, index));
    EXPECT_TRUE(log.has("PurchaseData Added: p 1") && log.has("PurchaseData Updated: p 2"));
}

}
