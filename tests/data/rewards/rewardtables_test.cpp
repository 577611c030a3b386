/*
 * One JSON document with sample entries for the reward, mission and shop tables is handed to
 * expectRoundTrip. The entries fill their members with values other than zero, false or empty, so
 * that a member which gets lost on the way cannot pass for a default. Whoever adds a member to one
 * of these types should give it such a value here as well.
 */
#include "data/table/roundtrip.h"

namespace Tavik {

// The members stand without the braces around them, because two tables use them: once as a whole
// product, and once in the pool of a shop slot, where poolWeight follows as a further member of
// the same object.
static const std::string PRODUCT =
    R"json("productId": "gems", "productDescId": "gems_desc", "category": "Bundle",
    "cost": ["IAP(gems, 0.90)", "Item(ticket, 2)"], "displayCondition": [{"type": "StageClear", "param": ["s"]}],
    "confirmType": "ShowDetailPopUp", "purchaseLimitType": "PerAccount", "maxBuy": 3, "iconPath": "icon",
    "showRewardPreview": true, "rewards": ["GiveCurrency(HardCurrency, quantity=10)"], "displayPriority": 4,
    "theme": "SkyBlue", "effect": "Shiny", "discountTagValue": 0.5, "androidStoreId": "a", "iosStoreId": "b",
    "iapProductType": "Subscription")json";

TEST(RewardTables, KeepEveryMemberInItsPlace) {
    // Neighbours of the same type, such as the images of a banner, have different values, so that
    // two swapped members show. The requirement of 4000000000 is larger than a signed 32-bit
    // number can hold, and so checks the width of that member.
    expectRoundTrip(R"json({
"VoGachaInfo": {
    "gachaId": "stars", "category": "gear", "displayGroup": "page", "displayGroupTabImage": "a",
    "displayImage": "b", "banner": "c", "poster": "d", "rewardGroupId": "group", "pickupsId": ["Gloves1"],
    "conditions": "DayOfWeek(1)", "purchaseLimit": 5,
    "guaranteePools": [{
        "rewardBoxId": "box", "guaranteeType": "grade", "conditionValue": 1, "triggerDrawCount": 2,
        "resetOnConditionFulfill": true, "promptMessage": "prompt"}],
    "gachaCostInfos": [{"id": "x10", "dropCount": 10, "costs": ["HardCurrency(50)"]}]},
"Mission/MissionGroupInfo": {
    "id": "daily", "hidden": true, "type": "Custom", "unlockTime": "2026-12-24 18:30:00", "duration": 5,
    "pointKey": "DailyPoint",
    "missions": [{
        "id": "m", "order": 1, "category": "Shop", "description": "desc", "hidden": true, "unlockId": "n",
        "objectiveKey": "loginDays", "requirement": 4000000000, "rewards": ["GiveAccountExp(quantity=1)"],
        "type": "AccLoop"}],
    "pointMissions": [{"id": "p", "requirement": 2, "rewards": ["GiveItem(a, quantity=1)"], "pointKey": "x"}]},
"RewardGroupInfo": {"groupId": "group", "rewardBoxes": [{"boxId": "box", "weight": 0.5}]},
"Reward/RewardBoxInfo": {
    "boxId": "box", "iconPath": "icon", "colorState": "Orange", "rewardInfos": ["GiveItem(a, weight=1)"]},
"VoLimitedDiscountAchievementInfo": {
    "index": 1, "requiredPurchaseDayCount": 2, "rewards": ["GiveLifetimePrivilege"]},
"VoPopUpBundleDisplayInfo": {
    "productId": "gems", "popUpCondition": [{"type": "NotAutoPopUp", "param": ["x"]}], "title": "title",
    "characterImage1": "a", "characterImage2": "b", "characterImage3": "c", "itemImage1": "d",
    "itemImage2": "e", "itemImage3": "f", "discountTagValue": 0.25, "desc1": "g", "desc2": "h",
    "remainDurationInHour": 1.5, "expireRewards": ["GiveEnergy(Stamina, quantity=5)"]},
"VoSubscriptionInfo": {
    "subscriptionId": "card", "durationInDays": 30, "purchaseReward": ["GiveItem(a)"],
    "dailyClaimReward": ["GiveItem(b)"], "rewardDesc": ["line"]},
"VoProductInfo": {)json" +
                    PRODUCT + R"json(},
"VoDailyShopSlotInfo": {"slotIndex": 1, "productPool": [{)json" +
                    PRODUCT + R"json(, "poolWeight": 7}]}
})json");
}

}
