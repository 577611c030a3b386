/*
 * Turns reward texts into changes of the player's save and checks both the save and the list of
 * what was dispatched. The fixture loads a small chapter table and enters the main menu, then its
 * helpers parse the texts, redeem them as a shop product and print each dispatched reward as one
 * line. Other tests reach the same service through record lists, missions, patrol hours and
 * purchases. What cannot be granted is looked for in the log or in the error message of the
 * result.
 */
#include "data/rewards/extrarewardstatus.h"
#include "data/rewards/rewardboxinfo.h"
#include "data/rewards/shop/productinfo.h"
#include "data/rewards/shop/queriesoftest.h"
#include "data/roster/playerprogressinfo.h"
#include "data/table/loadtable.h"
#include "mainbase/economy.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/rewards/rewardservice.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

using namespace Currency;
using testing::ElementsAre;

// The patrol checks rest on these numbers: an hour is worth 120 gold, 10 exp and 20 essence, but
// only a tenth of a gear.
struct Rewarding : Economy {
    Rewarding() {
        loadTable<ChapterInfo>(R"([{"chapterId": 1, "stages": [{"stageId": "stage_1", "patrolGold": 120,
          "patrolExp": 10, "patrolEssence": 20, "blueprintStack": 0.5, "gearStack": 0.1}]}])");
        loadTable<PlayerProgressInfo>(R"([{"level": 1, "nextLvExp": 1000}])");
        enterMainMenu();
    }
    // Bound before the constructor body runs, so the service is fetched before the tables are
    // loaded.
    RewardService& rewards = MainBaseServices::reward();

    static Rewards parse(const List<std::string>& texts) {
        Rewards all;
        // value() is taken without a check, so every text given here has to parse.
        for (auto& text : texts) all.push_back(makePtr<RewardInfo>(RewardInfo::fromText(text).value()));
        return all;
    }
    static List<std::string> lines(const RewardService::Result& result) {
        // A reward without an item id leaves two spaces in its line, as in "GiveAccountExp  x9
        // G10".
        return ListExtension::map(result.dispatchedRewards, [](auto& line) {
            return formatText("{0} {1} x{2} G{3}", line.rewardType, line.itemId(), line.count(),
                              line.grade());
        });
    }
    List<std::string> grant(const List<std::string>& texts) {
        return lines(rewards.redeemShopProductReward(parse(texts)));
    }
};

// Rewards of the same currency end up in one line: 5 gold plus two patrol hours of 120 make 245.
// The gacha ticket is dispatched as a plain item.
TEST_F(Rewarding, EachKindGoesToItsPlaceInOneWrite) {
    // Reset here because only the writes of the grant itself are to be counted.
    writes = 0;
    EXPECT_THAT(
        grant({"GiveCurrency(SoftCurrency, quantity=5)", "GiveCharacter(character_1, grade=20, quantity=2)",
               "GiveGear(Core1, grade=30, quantity=2)", "GiveGachaTicket(ticket_gear, quantity=3)",
               "GivePatrolGold(quantity=2)", "GiveAccountExp(quantity=9)",
               "GiveEnergy(Stamina, quantity=4)"}),
        ElementsAre("GiveCurrency SoftCurrency x245 G10", "GiveCharacter character_1 x2 G20",
                    "GiveGear Core1 x2 G30", "GiveItem ticket_gear x3 G10", "GiveAccountExp  x9 G10",
                    "GiveEnergy Stamina x4 G10"));
    EXPECT_EQ(writes, 1);
    restart();
    EXPECT_EQ(amountOf(GOLD), 1145);
    // Three characters are there from the start, so the two new ones sit at indices 3 and 4.
    EXPECT_THAT(playerSave().dormitory->characters()[4].toText(),
                testing::MatchesRegex(R"(\[G20\] character_1 \(lv.01\) : [A-Za-z0-9]{20})"));
    EXPECT_EQ(playerSave().armoury->gears[2].getTime, now.unixMilliseconds());
    EXPECT_EQ(countOf("ticket_gear"), 3);
    EXPECT_EQ(playerSave().progress->playerExp.value(), 10u);
    // The 4 come on top of a full 30, so a granted amount may exceed the maximum.
    EXPECT_EQ(MainBaseServices::energy().getEnergy(EnergyService::STAMINA), 34);
    EXPECT_THAT((std::array{counter("characterReceiveCount"), counter("characterGrade"),
                            counter("gearReceiveCount"), counter("gearGrade")}),
                ElementsAre(2, 20, 2, 30));
}

// A reward that fails must not stop the ones after it: the ticket comes last and is still granted.
TEST_F(Rewarding, WhatCannotBeGrantedIsLoggedAndSkipped) {
    EXPECT_THAT(grant({"GiveGear(Hat, grade=10, quantity=1)", "GiveCurrency(Shells, quantity=2)",
                       "GiveAllRewardBox(nothing)", "GiveItem(ticket_gear, quantity=1)"}),
                ElementsAre("GiveItem ticket_gear x1 G10"));
    // Records carry just a type and a count, which lets an undefined type through and leaves the
    // stamina bonus without the source id it needs.
    rewards.redeemFromRewardRecordList(
        {{ProductRewardCommandType(77), 1}, {ProductRewardCommandType::GiveExtraMaxStaminaForDays, 1}});
    for (auto line : {"GearInfo not found: Hat", "add Shells x 2 failed", "RewardBoxInfo not found: nothing",
                      "Unknown reward type 77", "apply_ExtraMaxStaminaForDays: sourceId is null or empty"})
        EXPECT_TRUE(log.has(line)) << line;
    // An empty list is an error for a mission but not for a record list.
    EXPECT_EQ(rewards.redeemMissionReward({}).errorMessage, "rewards is null or empty");
    EXPECT_FALSE(rewards.redeemFromRewardRecordList({}).hasError);
}

TEST_F(Rewarding, BoxesAreOpenedButNotWithoutEnd) {
    // The raw strings need the delimiter "json" because the reward texts contain a parenthesis
    // followed by a quote, which would end a plain one.
    loadTable<RewardBoxInfo>(R"json([
      {"boxId": "inner", "rewardInfos": ["GiveCurrency(Essence, quantity=2, weight=1)"]},
      {"boxId": "outer", "rewardInfos": ["GiveRandomRewardBox(inner, quantity=3)", "GiveItem(ticket_gear, quantity=1)"]},
      {"boxId": "endless", "rewardInfos": ["GiveAllRewardBox(endless)", "GiveAllRewardBox(endless)"]}])json");
    // Three draws from the inner box give 3 x 2 = 6 essence. The endless box yields nothing, yet
    // the box after it is opened as usual.
    EXPECT_THAT(grant({"GiveAllRewardBox(endless)", "GiveAllRewardBox(outer)"}),
                ElementsAre("GiveCurrency Essence x6 G10", "GiveItem ticket_gear x1 G10"));
    // The box names itself twice but is reported once.
    EXPECT_EQ(log.count("inside of itself"), 1);
}

// 200 single draws are gathered into one line per kind. The sum counts only blueprint items, so it
// would fall short of 200 if a draw gave something else.
TEST_F(Rewarding, BlueprintsAreOfAllKindsAndNothingElse) {
    EXPECT_EQ(grant({"GiveRandomBlueprint(quantity=200)"}).size(), 5u);
    int total = 0;
    for (auto& item : playerSave().inventory->items)
        total += item.itemId.starts_with("blueprint_") ? item.count : 0;
    EXPECT_EQ(total, 200);
}

// The count in a line is the quantity where the reward has one, otherwise the number of days.
TEST_F(Rewarding, BonusesForSomeDaysRaiseLimitsAndPatrols) {
    EXPECT_THAT(
        grant({"GiveExtraPatrolEarningForDays(card, percentageBase10000=1000, days=30)",
               "GiveExtraMaxStaminaForDays(card, quantity=20, days=30)",
               "GiveExtraQuickPatrolCountForDays(card, quantity=2, days=30)",
               "GiveAdsFreeForDays(card, days=7)"}),
        ElementsAre("GiveExtraPatrolEarningForDays card x30 G10", "GiveExtraMaxStaminaForDays card x20 G10",
                    "GiveExtraQuickPatrolCountForDays card x2 G10", "GiveAdsFreeForDays card x7 G10"));
    EXPECT_EQ(EnergyService::getMaxEnergyAmount(EnergyService::STAMINA), 50);
    auto& energy = MainBaseServices::energy();
    // The wait comes after each use, so 72 hours have passed when the loop ends and the 7 days
    // without ads are still running.
    for (int day = 1; day <= 3; ++day, wait(24)) EXPECT_TRUE(energy.useEnergy(1000, 5)) << "on day " << day;
    EXPECT_TRUE(playerSave().subscription->adsFreeStatus.currentValue());

    // 1000 of 10000 is a tenth more: 10 exp become 11 and 120 gold become 132, while essence stays
    // at 20. One hour is too short for a blueprint or a gear.
    auto quick = lines(rewards.redeemPatrolRewardByHours(1));
    EXPECT_THAT(quick, ElementsAre("GiveAccountExp  x11 G10", "GiveCurrency SoftCurrency x132 G10",
                                   "GiveCurrency Essence x20 G10"));
    // Ten hours at 0.1 fill one whole gear, which joins the one owned from the start.
    rewards.redeemPatrolRewardByHours(10);
    EXPECT_EQ(playerSave().armoury->gears.size(), 2);
}

TEST_F(Rewarding, OnlyAPaidProductOfTheShopIsRedeemed) {
    using enum VoPurchase::Request::MarketType;
    QueriesOfTest queries;
    auto product = makePtr<VoProductInfo>();
    product->rewards = parse({"GiveCurrency(HardCurrency, quantity=8)"});
    // Only "gems" is known; any other id gets a null product.
    queries->productInfo = [&](auto& id) { return id == "gems" ? product : nullptr; };
    auto redeem = [&](VoPurchase::Request request, bool isPaid = true) {
        VoPurchase::Result result(request, {});
        result.transactionSuccess = isPaid;
        return rewards.redeemFromPurchase(result).errorMessage;
    };
    // The payment is judged first, so even a known product is refused when unpaid. A blank id
    // counts as empty, and the same id under another market type finds no rewards.
    EXPECT_EQ(redeem({Shop, "gems"}, false), "Restored IAP Purchase failed");
    EXPECT_EQ(redeem({Shop, " "}), "ProductID is null or empty");
    EXPECT_EQ(redeem({Shop, "hat"}), "Unable to find any Info of hat");
    EXPECT_EQ(redeem({Gacha, "gems"}), "Reward is Empty");
    EXPECT_EQ(redeem({Shop, "gems"}), "");
    EXPECT_EQ(amountOf(GEMS), 8);
}

}
