/*
 * Checks the gacha banners: their page, conditions, guarantees, costs and the boxes that they draw
 * from. Each banner passes through checkBanner, which hands its guarantee pools and draw options
 * to smaller checks. Costs are judged against the catalogue, so that has to be filled before. The
 * tutorial banner is then compared with the page of characters whose place it takes.
 */
#include "data/rewards/checks/gachachecks.h"

#include <algorithm>

#include "basics/names.h"
#include "data/rewards/checks/rewardrules.h"
#include "data/rewards/gachainfo.h"
#include "data/rewards/rewardboxinfo.h"
#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/gearinfo.h"

namespace Tavik::RewardChecks {

namespace {

using VoProduct::CostType;
using enum ProductRewardCommandType;

constexpr std::string_view TUTORIAL_BANNER = "gacha_character_tut", TUTORIAL_PAGE = "gacha_tutCharacter",
                           CHARACTER_PAGE = "gacha_normalCharacter";

void checkGuarantee(const GachaGuaranteePool& pool, const Place& at) {
    requireDraws(pool.rewardBoxId, at("rewardBoxId"));
    at("triggerDrawCount").require(pool.triggerDrawCount > 0, ABOVE_0);
    // The type only matters for a pool that starts anew when its condition is met; for other pools
    // the result is not looked at.
    auto type = enumParse<GachaGuaranteeType>(pool.guaranteeType, true);
    at("guaranteeType")
        .require(!pool.resetOnConditionFulfill || (type && enumDefined(*type)), "rare or grade expected");
}

void checkDrawOption(const GachaCostInfo& option, const Catalogue& catalogue, const Place& at) {
    at("dropCount").require(option.dropCount > 0, ABOVE_0);
    at("costs").require(!option.costs.empty(), "a cost is needed");
    at("costs").each(option.costs, [&](const std::string& text, const Place& at) {
        auto cost = ProductCost::fromText(text);
        // There is no cost to look into, so the checks below are left out for this text.
        if (!cost) return at.require(false, "\"" + text + "\" is no cost");
        checkCost(*cost, catalogue, at);
        if (cost->costType != CostType::Ads) return;
        isEnergy(cost->costParam, at);
        // The addresses are compared, not the texts, so this is about the place in the list. An
        // advert that is the only cost is also the last one and is refused.
        at.require(&text != &option.costs.back(), "an advert cannot be the last way to pay");
    });
}

void checkBanner(const VoGachaInfo& banner, const Catalogue& catalogue, const Place& at) {
    // The tutorial banner is known by its id, because its category must be the name of its page
    // instead of "character".
    bool isForCharacters =
        equalsIgnoringCase(banner.category, "character") || banner.gachaId == TUTORIAL_BANNER;
    at("displayGroup").require(!banner.displayGroup.isNullOrEmpty(), "a page is needed");
    if (!banner.displayGroup.isNullOrEmpty()) at("displayGroup").requireText(banner.displayGroup);
    at("rewardGroupId").requireRow<RewardGroupInfo>(banner.rewardGroupId);
    at("pickupsId").require(!isForCharacters || !banner.pickupsId.empty(), "a character to show is needed");
    at("pickupsId").each(banner.pickupsId, isForCharacters ? isRow<CharacterCardInfo> : isRow<GearInfo>);
    try {
        // The answer does not matter here. The call is made to see whether the conditions make it
        // throw, and the text of the exception then becomes the fault.
        banner.isAvailable();
    } catch (const std::exception& e) {
        at("conditions").require(false, e.what());
    }
    for (std::string keyword : {"Statistics_", "Vip("})
        at("conditions")
            .require(banner.conditions.find(keyword) == std::string::npos,
                     formatText("the game counts nothing for {0}: the banner would never open", keyword));
    at("guaranteePools").require(banner.guaranteePools.size() <= 2, "the page shows up to two");
    at("guaranteePools").each(banner.guaranteePools, checkGuarantee);
    // The counts must go down or stay equal: 50 before 10 passes, 10 before 50 does not.
    at("guaranteePools")
        .require(std::ranges::is_sorted(banner.guaranteePools, std::greater(),
                                        &GachaGuaranteePool::triggerDrawCount),
                 "the rarer one must stand first: of two that are due, only the first is kept");
    at("gachaCostInfos")
        .require(banner.gachaCostInfos.size() == 1 || banner.gachaCostInfos.size() == 2,
                 "one or two expected, as the page has two buttons");
    at("gachaCostInfos").each(banner.gachaCostInfos, [&](auto& option, const Place& at) {
        checkDrawOption(option, catalogue, at);
    });

    // A draw for characters shows nothing else, and the page lists the chances by item id.
    auto isShown = [&](auto& reward) {
        // An empty entry fails for both kinds of banner.
        return reward &&
               (isForCharacters ? reward->rewardType == GiveCharacter : !reward->getItemId().empty());
    };
    List<std::string> boxes =
        ListExtension::map(banner.guaranteePools, [](auto& pool) { return pool.rewardBoxId; });
    // The boxes of the group join those of the guarantees, so both are looked into. A missing
    // group or box is passed over here, as its row was already asked for above.
    if (Info<RewardGroupInfo> group; RewardGroupInfo::manager().tryGetValue(banner.rewardGroupId, group))
        for (auto& box : group->rewardBoxes) boxes.push_back(box.boxId);
    for (auto& id : boxes)
        if (Info<RewardBoxInfo> box; RewardBoxInfo::manager().tryGetValue(id, box))
            at.require(std::ranges::all_of(box->rewardInfos, isShown),
                       "\"" + id + "\" gives what the page cannot show");
}

// The tutorial shows its own banner in the place of the first one for characters.
void checkTutorialBanner(TableReport& report) {
    auto& banners = VoGachaInfo::manager();
    requireRows<VoGachaInfo>(report, {std::string(TUTORIAL_BANNER)});
    Info<VoGachaInfo> tutorial;
    if (!banners.tryGetValue(std::string(TUTORIAL_BANNER), tutorial)) return;
    Place at{report, formatText("{0}[\"{1}\"]", VoGachaInfo::DATA_PREFIX, TUTORIAL_BANNER)};
    at("displayGroup")
        .require(tutorial->displayGroup == TUTORIAL_PAGE, formatText("{0} expected", TUTORIAL_PAGE));
    at("category").require(tutorial->category == TUTORIAL_PAGE, formatText("{0} expected", TUTORIAL_PAGE));

    auto& page = banners.getGachaListByDisplayGroup(std::string(CHARACTER_PAGE));
    at.require(ListExtension::any(
                   page, [](auto& banner) { return equalsIgnoringCase(banner->category, "character"); }),
               formatText("a banner of the category character is needed on the page {0}", CHARACTER_PAGE));
    // The comparison below takes the first option of both banners, so each list needs an entry. An
    // empty page has already failed the check for a banner of characters.
    if (page.empty() || page[0]->gachaCostInfos.empty() || tutorial->gachaCostInfos.empty()) return;
    auto& id = page[0]->gachaCostInfos[0].id;
    at("gachaCostInfos")[0]("id").require(tutorial->gachaCostInfos[0].id == id,
                                          formatText("\"{0}\" expected, as in {1}", id, page[0]->gachaId));
}

}

void checkBanners(TableReport& report, const Catalogue& catalogue) {
    eachRow<VoGachaInfo>(report, [&](auto& banner, const Place& at) { checkBanner(banner, catalogue, at); });
    checkTutorialBanner(report);
}

}
