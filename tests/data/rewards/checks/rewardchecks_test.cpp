/*
 * Checks that the reward tables are sound: rewards, products, cards, banners and missions. Most
 * tests start from one faultless row, alter a few members and demand exactly one fault, or none
 * for an empty change. Rows that others refer to must be loaded before the altered table is
 * checked, because the whole set of tables is examined each time. The helper empties its own table
 * at the end, so a later step that needs such a row loads it again.
 */
#include "data/rewards/checks/rewardchecks.h"

#include "data/rewards/gachainfo.h"
#include "data/rewards/missiongroupinfo.h"
#include "data/rewards/rewardboxinfo.h"
#include "data/rewards/shop/popupbundledisplayinfo.h"
#include "data/rewards/shop/shopslotinfo.h"
#include "data/rewards/shop/subscriptioninfo.h"
#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/gearinfo.h"
#include "data/table/changed.h"
#include "data/table/loadtable.h"

namespace Tavik {

namespace {

// This row is faultless only while a reward group and a reward box named "gear" are loaded, so a
// test that uses it has to fill those tables first.
constexpr const char* BANNER = R"json({"gachaId": "gear", "category": "gear", "displayGroup": "steel",
    "rewardGroupId": "gear", "gachaCostInfos": [{"id": "x1", "dropCount": 1, "costs": ["HardCurrency(5)"]}],
    "guaranteePools": [{"rewardBoxId": "gear", "triggerDrawCount": 10}]})json";
// Besides its own test, this row serves as the product behind the subscription and the pop-up
// bundle, both of which refer to "gold", and as a pool entry of the daily shop.
constexpr const char* PRODUCT = R"json({"productId": "gold", "cost": ["HardCurrency(5)"],
    "rewards": ["GiveCurrency(SoftCurrency, quantity=100)"]})json";
// The mission pays 20 points while "q" asks for 40, and still the unchanged row passes here:
// weighing points against what missions pay is done by checkAllIsInReach, not by this check.
constexpr const char* DAILY = R"json({"id": "daily", "type": "Daily", "pointKey": "DailyPoint",
    "missions": [{"id": "m", "type": "CountAfterUnlock", "objectiveKey": "loginDays", "requirement": 1,
                  "rewards": ["GiveCurrency(DailyPoint, quantity=20)"]}],
    "pointMissions": [{"id": "p", "requirement": 20, "rewards": ["GiveAccountExp(quantity=5)"]},
                      {"id": "q", "requirement": 40, "rewards": ["GiveAccountExp(quantity=5)"]}]})json";

List<std::string> faults() {
    TableReport report;
    // Faults are filtered by their wording, so a check whose message contains "the game needs"
    // cannot be tested through this helper.
    checkRewardTables(report);
    // Rows that the game asks for by name are missing from every table here.
    ListExtension::removeWhere(report.faults,
                               [](auto& fault) { return fault.find("the game needs") != fault.npos; });
    return report.faults;
}

// Changes one row and tells the only fault that this makes.
template <class TRow>
void expectFaults(const char* row, std::initializer_list<std::pair<const char*, std::string>> cases) {
    // A change names only the members to replace. Lists are replaced as a whole: {"cost": []}
    // leaves no cost at all, and a changed "missions" must spell out its mission completely.
    for (auto& [changes, fault] : cases) {
        loadTable<TRow>("[" + changed(row, changes) + "]");
        // The whole list is compared, so a change that causes a second fault fails as well. The
        // expected text starts with the table's own prefix: for a box, Reward/RewardBoxInfo is put
        // before ["box"].rewardInfos[0] and the rest.
        EXPECT_EQ(faults(), fault.empty() ? List<std::string>()
                                          : List<std::string>{std::string(TRow::DATA_PREFIX) + fault});
    }
    // Without this the last altered row would stay loaded and its fault would show up in whatever
    // the same test checks next.
    loadTable<TRow>("[]");
}

}

TEST(RewardChecks, FindRewardsThatGiveNothing) {
    // Needed so that "cap" is a known gear id; "hat" is left out on purpose for the case of an
    // unknown one.
    loadTable<GearInfo>(R"([{"gearId": "cap"}])");
    constexpr const char* BOX = R"json({"boxId": "box"})json";
    // The first case shows one valid reward of four kinds. After that each case breaks one rule:
    // the index in the message counts from 0, so "Unknown" in second place is reported as [1].
    // Arguments left out count as failures, not as defaults: no grade, no quantity and no days are
    // each refused. The last case changes nothing but the id, and this id alone demands 14 rewards
    // where the row has none.
    expectFaults<RewardBoxInfo>(
        BOX,
        {
            {R"json({"rewardInfos": ["GiveGear(cap, grade=10, quantity=1)", "GiveEnergy(Stamina, quantity=1)",
                                 "GiveAdsFreeForDays(card, days=3)", "GiveLifetimePrivilege"]})json",
             ""},
            {R"json({"rewardInfos": ["GiveLifetimePrivilege", "Unknown"]})json",
             R"json(["box"].rewardInfos[1]: it gives nothing)json"},
            {R"json({"rewardInfos": ["GiveGear(hat, grade=10, quantity=1)"]})json",
             R"json(["box"].rewardInfos[0]: Gear/GearInfo has no row "hat")json"},
            {R"json({"rewardInfos": ["GiveGear(cap, quantity=1)"]})json",
             R"json(["box"].rewardInfos[0]: a grade from 10 on is needed)json"},
            {R"json({"rewardInfos": ["GiveCurrency(SoftCurrency)"]})json",
             R"json(["box"].rewardInfos[0]: a quantity above 0 is needed)json"},
            {R"json({"rewardInfos": ["GiveCurrency(Shells, quantity=1)"]})json",
             R"json(["box"].rewardInfos[0]: "Shells" is no currency)json"},
            {R"json({"rewardInfos": ["GiveEnergy(9999, quantity=1)"]})json",
             R"json(["box"].rewardInfos[0]: "9999" is no energy)json"},
            {R"json({"rewardInfos": ["GiveAdsFreeForDays(card)"]})json",
             R"json(["box"].rewardInfos[0]: days above 0 are needed)json"},
            {R"json({"rewardInfos": ["GiveExtraPatrolEarningForDays(card, days=3)"]})json",
             R"json(["box"].rewardInfos[0]: a percentage above 0 is needed)json"},
            {R"json({"boxId": "NewbieLoginBonus_1"})json",
             R"json(["NewbieLoginBonus_1"].rewardInfos: 14 rewards expected)json"},
        });
}

TEST(RewardChecks, FindBoxesThatOpenThemselves) {
    // The group closes the circle: box "a" gives a group that holds "b", and "b" gives "a" again.
    // References must therefore be followed through groups as well as directly from box to box.
    loadTable<RewardGroupInfo>(R"([{"groupId": "all", "rewardBoxes": [{"boxId": "b", "weight": 1}]}])");
    loadTable<RewardBoxInfo>(R"json([
        {"boxId": "a", "rewardInfos": ["GiveRandomRewardGroup(all, quantity=1)"]},
        {"boxId": "b", "rewardInfos": ["GiveAllRewardBox(a, weight=1)"]},
        {"boxId": "c", "rewardInfos": ["GiveAllRewardBox(a)"]}])json");
    // Box "c" leads into the circle but never back to itself, so it is not faulted. The search has
    // to end even when it starts outside a circle that it then enters.
    EXPECT_EQ(faults(),
              (List<std::string>{R"(Reward/RewardBoxInfo["a"].rewardInfos: they lead back to this box)",
                                 R"(Reward/RewardBoxInfo["b"].rewardInfos: they lead back to this box)"}));
}

TEST(RewardChecks, FindProductsThatNobodyCanBuy) {
    // An advert may stand first in the costs, so the index [1] points at the price of 0.5, which
    // is below 1. IAP names a product that must exist and carry both a store id and a product
    // type; with just one of them the fault remains. A limit per account without maxBuy means
    // nobody can buy. For dates, 9999999 days are more than 27,000 years and pass the year 10000,
    // while 30-2-2026 has the right form but is no real day. A condition without parameters is
    // read as an empty text and refused.
    expectFaults<VoProductInfo>(
        PRODUCT,
        {
            {"{}", ""},
            {R"json({"cost": []})json", R"json(["gold"].cost: a cost is needed)json"},
            {R"json({"cost": ["Ads", "HardCurrency(0.5)"]})json",
             R"json(["gold"].cost[1]: a price from 1 on is needed)json"},
            {R"json({"cost": ["OutOfStock"]})json", R"json(["gold"].cost[0]: nobody can pay it)json"},
            {R"json({"cost": ["IAP(gems, 1)"]})json", R"json(["gold"].cost[0]: no product "gems")json"},
            {R"json({"cost": ["IAP(gold, 1)"], "androidStoreId": "a"})json",
             R"json(["gold"].cost[0]: the product needs iapProductType and androidStoreId)json"},
            {R"json({"cost": ["IAP(gold, 1)"], "androidStoreId": "a", "iapProductType": "Consumable"})json",
             ""},
            {R"json({"purchaseLimitType": "PerAccount"})json",
             R"json(["gold"].maxBuy: nobody can buy it)json"},
            {R"json({"rewards": []})json", R"json(["gold"].rewards: a reward is needed)json"},
            {R"json({"category": "MonthCard"})json",
             R"json(["gold"].rewards: GiveSubscription with the product's own id expected)json"},
            {R"json({"displayCondition": [{"type": "DateUtc", "param": ["1-1-2026", "9999999"]}]})json",
             R"json(["gold"].displayCondition[0].param: 0 or more days expected, which end before the year 10000)json"},
            {R"json({"displayCondition": [{"type": "DateUtc", "param": ["30-2-2026", "3"]}]})json",
             R"json(["gold"].displayCondition[0].param: "30-2-2026" is no day as in 24-12-2026)json"},
            {R"json({"displayCondition": [{"type": "LoginDaysGreaterOrEqual"}]})json",
             R"json(["gold"].displayCondition[0].param: "" is no whole number)json"},
            {R"json({"displayCondition": [{"type": "ProductPurchased", "param": ["gems"]}]})json",
             R"json(["gold"].displayCondition[0].param: no product "gems")json"},
            {R"json({"displayCondition": [{"type": 13}]})json",
             R"json(["gold"].displayCondition[0].type: there is no such type)json"},
        });

    // The same row is placed in the shop and in a slot's pool, which causes two faults at once, so
    // expectFaults with its single fault does not fit. The ids collide across the two tables, and
    // the pool's one product has no poolWeight, so nothing can be drawn.
    loadTable<VoProductInfo>(std::string("[") + PRODUCT + "]");
    loadTable<VoDailyShopSlotInfo>(std::string(R"([{"slotIndex": 3, "productPool": [)") + PRODUCT + "]}]");
    EXPECT_EQ(faults(),
              (List<std::string>{
                  R"(VoDailyShopSlotInfo["3"].productPool[0].productId: another product has the same id)",
                  R"(VoDailyShopSlotInfo["3"].productPool: no product can be drawn)"}));
}

TEST(RewardChecks, FindCardsAndBundlesThatGiveNothing) {
    // The id is what brings in the special rules. The ordinary product above passes without a
    // category, a limit or this reward, but under this id the category, the single sale and the
    // reward are fixed.
    constexpr const char* PRIVILEGE = R"json({"productId": "lifetime_privilege", "category": "Account",
        "purchaseLimitType": "PerAccount", "maxBuy": 1, "cost": ["HardCurrency(5)"],
        "rewards": ["GiveLifetimePrivilege"]})json";
    expectFaults<VoProductInfo>(
        PRIVILEGE, {
                       {"{}", ""},
                       {R"json({"category": "Bundle"})json",
                        R"json(["lifetime_privilege"].category: Account expected)json"},
                       {R"json({"maxBuy": 2})json",
                        R"json(["lifetime_privilege"].maxBuy: it is sold once for each account)json"},
                       {R"json({"rewards": ["GiveAccountExp(quantity=5)"]})json",
                        R"json(["lifetime_privilege"].rewards: GiveLifetimePrivilege expected)json"},
                   });

    // The call above emptied the product table at its end. Both the subscription and the bundle
    // below refer to "gold", so the product has to return before they are checked.
    loadTable<VoProductInfo>(std::string("[") + PRODUCT + "]");
    // A subscription shares its id with the product that sells it, hence the fault for "card",
    // which no product row has.
    expectFaults<VoSubscriptionInfo>(
        R"json({"subscriptionId": "gold", "durationInDays": 30, "purchaseReward": ["GiveAccountExp(quantity=5)"],
                "dailyClaimReward": ["GiveAccountExp(quantity=5)"]})json",
        {
            {"{}", ""},
            {R"json({"subscriptionId": "card"})json",
             R"json(["card"].subscriptionId: VoProductInfo has no row "card")json"},
            {R"json({"durationInDays": 0})json",
             R"json(["gold"].durationInDays: a number above 0 expected)json"},
            {R"json({"dailyClaimReward": []})json",
             R"json(["gold"].dailyClaimReward: a reward is needed)json"},
        });
    // The pop-up condition is checked against the chapter table as well. This test loads no
    // chapter, so "7" is unknown there.
    expectFaults<VoPopUpBundleDisplayInfo>(
        R"json({"productId": "gold"})json",
        {
            {"{}", ""},
            {R"json({"productId": "gems"})json", R"json(["gems"].productId: no product "gems")json"},
            {R"json({"popUpCondition": [{"type": "ChapterClear", "param": ["7"]}]})json",
             R"json(["gold"].popUpCondition[0].param: ChapterInfo has no row "7")json"},
        });
}

TEST(RewardChecks, FindBannersThatDoNotWork) {
    loadTable<GearInfo>(R"([{"gearId": "cap"}])");
    // The boxes differ in what a banner may do with them. "gear" can be drawn from; "light" has a
    // second reward without weight; "plans" is weighted but gives a random blueprint. Having them
    // loaded is no fault in itself, as the unchanged banner shows: they matter once a guarantee
    // names them.
    loadTable<RewardBoxInfo>(R"json([
        {"boxId": "gear", "rewardInfos": ["GiveGear(cap, grade=10, quantity=1, weight=1)"]},
        {"boxId": "light", "rewardInfos": ["GiveGear(cap, grade=10, quantity=1, weight=1)",
                                           "GiveGear(cap, grade=20, quantity=1)"]},
        {"boxId": "plans", "rewardInfos": ["GiveRandomBlueprint(quantity=1, weight=1)"]}])json");
    loadTable<RewardGroupInfo>(R"([{"groupId": "gear", "rewardBoxes": [{"boxId": "gear", "weight": 1}]}])");
    // Of the guarantees, the rarer must come first: with 10 before 50, both are due at draw 50 and
    // the one for 10 would be kept, so the better one would never be given. Costs are tried as
    // alternatives, and an advert in last place would leave no other way to pay. A condition on
    // something the game does not count, here Vip, could never open the banner.
    expectFaults<VoGachaInfo>(
        BANNER,
        {
            {"{}", ""},
            {R"json({"displayGroup": ""})json", R"json(["gear"].displayGroup: a page is needed)json"},
            {R"json({"conditions": "DayOfWeek(1);"})json",
             R"json(["gear"].conditions: Condition String is NULL)json"},
            {R"json({"conditions": "NOT(Vip(1))"})json",
             R"json(["gear"].conditions: the game counts nothing for Vip(: the banner would never open)json"},
            {R"json({"guaranteePools": [{"rewardBoxId": "light", "triggerDrawCount": 10}]})json",
             R"json(["gear"].guaranteePools[0].rewardBoxId: a reward in "light" has no weight)json"},
            {R"json({"guaranteePools": [{"rewardBoxId": "plans", "triggerDrawCount": 10}]})json",
             R"json(["gear"]: "plans" gives what the page cannot show)json"},
            {R"json({"guaranteePools": [{"rewardBoxId": "gear", "triggerDrawCount": 10},
                                        {"rewardBoxId": "gear", "triggerDrawCount": 50}]})json",
             R"json(["gear"].guaranteePools: the rarer one must stand first: of two that are due, only the first is kept)json"},
            {R"json({"guaranteePools": [{"rewardBoxId": "gear"}]})json",
             R"json(["gear"].guaranteePools[0].triggerDrawCount: a number above 0 expected)json"},
            {R"json({"gachaCostInfos": [{"dropCount": 1, "costs": ["HardCurrency(5)", "Ads(Gacha_Gear_Ad)"]}]})json",
             R"json(["gear"].gachaCostInfos[0].costs[1]: an advert cannot be the last way to pay)json"},
            {R"json({"gachaCostInfos": [{"dropCount": 1, "costs": ["Gold(5)"]}]})json",
             R"json(["gear"].gachaCostInfos[0].costs[0]: "Gold(5)" is no cost)json"},
        });
}

// The tutorial draws from its own banner by the button of the first one for characters.
TEST(RewardChecks, CompareTheBannerOfTheTutorial) {
    // The banners made below pick up "wren" and draw from box "all", so hero, box and group must
    // exist before any banner is checked.
    loadTable<CharacterCardInfo>(R"([{"cardId": "wren"}])");
    loadTable<RewardBoxInfo>(
        R"json([{"boxId": "all", "rewardInfos": ["GiveCharacter(wren, grade=10, quantity=1, weight=1)"]}])json");
    loadTable<RewardGroupInfo>(R"([{"groupId": "all", "rewardBoxes": [{"boxId": "all", "weight": 1}]}])");
    // Both banners come from this one template and differ in id, category, page and the id of
    // their cost option, the four things the cases depend on.
    auto banner = [](std::string id, std::string category, std::string page, std::string option) {
        return formatText(R"({"gachaId": "{0}", "category": "{1}", "displayGroup": "{2}",
            "rewardGroupId": "all", "pickupsId": ["wren"],
            "gachaCostInfos": [{"id": "{3}", "dropCount": 1, "costs": ["DailyClick"]}]})",
                          id, category, page, option);
    };
    const std::string at = R"(VoGachaInfo["gacha_character_tut"])";
    struct Case {
        const char *category, *option;
        List<std::string> faults;
    };
    // The tutorial's own option is always "x1", so the first case agrees. In the second the other
    // banner offers "x10", and the fault is put on the tutorial's banner, not on the other. In the
    // third the other banner is for gear: "wren" is no gear, and no character banner is left to
    // compare with, which makes two faults.
    const Case cases[] = {
        {"character", "x1", {}},
        {"character", "x10", {at + R"(.gachaCostInfos[0].id: "x10" expected, as in first)"}},
        {"gear",
         "x1",
         {R"(VoGachaInfo["first"].pickupsId[0]: Gear/GearInfo has no row "wren")",
          at + ": a banner of the category character is needed on the page gacha_normalCharacter"}},
    };
    for (auto& [category, option, expected] : cases) {
        // The tutorial's banner stands first in the table, yet it is not taken as the first one
        // for characters, since its category and page are different. Its comparison is reported
        // after the faults of the single rows, as the order in the third case shows.
        loadTable<VoGachaInfo>(
            "[" + banner("gacha_character_tut", "gacha_tutCharacter", "gacha_tutCharacter", "x1") + "," +
            banner("first", category, "gacha_normalCharacter", option) + "]");
        EXPECT_EQ(faults(), expected);
    }
}

TEST(RewardChecks, FindMissionsThatCannotBeDone) {
    // A daily mission has to count from its unlocking: left to the default type, accLevel would
    // count over the whole life of the account. Ids are shared between missions and point
    // missions, so a mission called "p" collides with the point mission "p". An unlockId is looked
    // up within the group alone. The group's points must be the first reward, so a mission that
    // gives just account experience is refused.
    expectFaults<MissionGroupInfo>(
        DAILY,
        {
            {"{}", ""},
            {R"json({"type": 6})json", R"json(["daily"].type: there is no such type)json"},
            {R"json({"missions": [{"id": "m", "objectiveKey": "accLevel", "requirement": 1,
                               "rewards": ["GiveCurrency(DailyPoint, quantity=20)"]}]})json",
             R"json(["daily"].missions[0].type: it would count the whole life of the account; CountAfterUnlock expected)json"},
            {R"json({"pointMissions": []})json", R"json(["daily"].pointMissions: two to five expected)json"},
            {R"json({"missions": [{"id": "m", "type": "CountAfterUnlock", "objectiveKey": "luck", "requirement": 1,
                               "rewards": ["GiveCurrency(DailyPoint, quantity=20)"]}]})json",
             R"json(["daily"].missions[0].objectiveKey: no counter "luck")json"},
            {R"json({"missions": [{"id": "m", "type": "CountAfterUnlock", "objectiveKey": "accLevel", "requirement": 1, "unlockId": "n",
                               "rewards": ["GiveCurrency(DailyPoint, quantity=20)"]}]})json",
             R"json(["daily"].missions[0].unlockId: no mission "n" in this group)json"},
            {R"json({"missions": [{"id": "p", "type": "CountAfterUnlock", "objectiveKey": "accLevel", "requirement": 1,
                               "rewards": ["GiveCurrency(DailyPoint, quantity=20)"]}]})json",
             R"json(["daily"].pointMissions[0].id: a mission has the same id)json"},
            {R"json({"missions": [{"id": "m", "type": "CountAfterUnlock", "objectiveKey": "accLevel", "requirement": 1,
                               "rewards": ["GiveAccountExp(quantity=20)"]}]})json",
             R"json(["daily"].missions[0].rewards: the group's points must come first)json"},
        });
}
}
