/*
 * Holds one whole save as constant data: pairs of a part's name and the text stored for it. The
 * tests put the pairs into a SaveDocument in this order, encode it as the stored entry, load that
 * and compare what is written back. Single parts are also swapped, left out or damaged on the way,
 * so the broken saves are made from this list too. The first pair, playerId, is plain text; the
 * others are JSON, and tests that parse the parts skip playerId by name.
 */
#pragma once
// A save in which every field is in use, part by part as the first version of the game has written it.
// Never change these texts: players have such saves, and every later version must still read them.
#include <string>
#include <utility>
#include <vector>

namespace Tavik {

// A vector and not a map, since the order of the parts is compared too. Some values stand at an
// edge: 18446744073709551610 is 5 below the largest unsigned 64-bit number and fits no signed one,
// 0.1 has no exact binary form, and supportCharacterKeys holds a key, a null and an empty string.
// The scale of times differs: getTime has thirteen digits in armoury and ten in dormitory.
// guaranteeRecordKeys and guaranteeRecordValues belong together by position, so 1 goes with 3 and
// 0 with 11. The five lists of stock are present even when empty, as a missing one is logged.
inline const std::vector<std::pair<std::string, std::string>> FULL_SAVE = {
    {"playerId", "newbie"},
    {"selectedTeam",
     R"({"characterKey":"c1","supportCharacterKeys":["c2",null,""],"gears":["","g1","","",""],"version":3})"},
    {"progress",
     R"({"playerLevel":7,"playerExp":42,"talentProgress":5,"talentSkillProgress":2,"tutorialProgress":9999,)"
     R"("loginRecord":{"loginCount":4,"lastLoginTime":1797346800000},"dailyLoginProgress":4,)"
     R"("createDate":1797000000000})"},
    {"achievement", R"({"achievementRecords_key":["loginDays","huge"],"achievementRecords_value":[)"
                    R"({"key":"loginDays","progress":4},{"key":"huge","progress":18446744073709551610}]})"},
    {"adventure",
     R"({"stagePlayRecords":[{"totalPlayCount":3,"totalClearCount":1,"completeRate":0.1,"bestResult":)"
     R"({"surviveTime":301.5,"killCount":812,"reviveCount":1},"stageId":"stage_1"}],)"
     R"("chapterPlayRecords":[{"hasCleared":true,"chapterId":1}],"selectedStage":"stage_2",)"
     R"("selectedChapter":2,"selectedDifficulty":2,"selectedMissionMode":2,)"
     R"("lastPatrolRedeemTime":1797340000000,"lastPatrolStackUpdateTime":1797339600000,)"
     R"("patrolBlueprintStack":2.75,"patrolGearStack":0.12,"isRatingShown":true,)"
     R"("lastFirstClearedChapterStageInfo":{"chapterId":1,"stageId":"stage_1"}})"},
    {"armoury", R"({"gears":[{"key":"g1","gearId":"Gloves1","level":6,"grade":31,"exp":2,)"
                R"("getTime":1797100000000,"status":3,"isValid":true,"isLocked":true,"isEquipped":true}]})"},
    {"dormitory",
     R"({"characters":[{"key":"c1","cardId":"character_22","level":9,"grade":20,"exp":1,"getTime":1797000000,)"
     R"("status":5},{"key":"c2","cardId":"character_24","level":1,"grade":10,"exp":0,"getTime":1797000001,)"
     R"("status":7}]})"},
    {"gacha", R"({"records":[{"gachaId":"gacha_gear_1","totalDrawCount":23,"guaranteeRecordKeys":[1,0],)"
              R"("guaranteeRecordValues":[3,11]}]})"},
    {"inventory", R"({"items":[{"itemId":"blueprint_chip","count":12},{"itemId":"ticket_gear","count":0}]})"},
    {"mission",
     R"({"groupRecords_key":["achievement"],"groupRecords_value":[{"key":"achievement","missions":[)"
     R"({"key":"pocket_money","state":4,"progress":700,"completeCount":2,"lastUpdated":639329436000000000}]}]})"},
    {"purchase", R"({"purchases":[{"productID":"month_card_n","purchaseCount":2}]})"},
    {"wallet", R"({"currencies":[{"key":-8090,"enAmount":1937480223082337420,"expireTime":5}]})"},
    {"shop", R"({"stockHouse":{"Shop_Daily":[{"id":"a","inStockCount":2}],"Shop_Daily_Extra":[],)"
             R"("Discount_Daily":[],"Discount_Weekly":[{"id":"b","inStockCount":1}],"Discount_Monthly":[]},)"
             R"("discountShop":{"progress":3,"progressQuota":1,"claimedProgresses":[0,2]},)"
             R"("promotionStatus":[{"id":"bundle","dailyDisplayCount":1,"expiryUnixTime":1797400000000}],)"
             R"("isFreeDailyPrivilegeGemClaimed":true,"accumulatedPrivilegeGem":60})"},
    {"energy", R"({"energies":[{"key":9999,"amount":12,"updateTime":1797368400000}]})"},
    {"subscription",
     R"({"subscriptions":[{"subsId":"month_card_n","expiryUnixTimeMS":1799000000000,)"
     R"("isDailyRewardClaimed":true}],)"
     R"("adsFreeStatus":{"_sources":[{"sourceId":"card","value":true,"expiryUnixTimeMS":1799000000000}]},)"
     R"("extraPatrolEarningScaler":{"_sources":[{"sourceId":"card","value":0.1,)"
     R"("expiryUnixTimeMS":1799000000000}]},)"
     R"("extraQuickPatrolCount":{"_sources":[{"sourceId":"card","value":2,"expiryUnixTimeMS":1799000000000}]},)"
     R"("extraMaxStamina":{"_sources":[{"sourceId":"card","value":20,"expiryUnixTimeMS":1799000000000}]}})"},
};

}
