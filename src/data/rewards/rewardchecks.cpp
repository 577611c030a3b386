/*
 * Checks the tables of boxes, groups, products, subscriptions, gacha banners and missions against
 * each other and reports each broken rule with its place in the table. Boxes and groups come
 * first, then a catalogue of products by id is filled from the product table and the four kinds of
 * shop slots. The shop and gacha checks read that catalogue, because costs and conditions name
 * products by id, so it has to be complete before they start. A failed requirement does not end a
 * check, so the steps after it look rows up again and skip what is missing.
 */
#include "data/rewards/rewardchecks.h"

#include <algorithm>

#include "basics/names.h"
#include "core/datetimeutil.h"
#include "data/battle/chapterinfo.h"
#include "data/battle/stageinfo.h"
#include "data/rewards/gachainfo.h"
#include "data/rewards/missiongroupinfo.h"
#include "data/rewards/popupbundledisplayinfo.h"
#include "data/rewards/productrules.h"
#include "data/rewards/rewardboxinfo.h"
#include "data/rewards/shopslotinfo.h"
#include "data/rewards/subscriptioninfo.h"
#include "data/roster/charactercardinfo.h"
#include "data/roster/gearinfo.h"
#include "data/roster/iteminfo.h"

namespace Tavik {

namespace {

using VoProduct::CostType, VoProduct::PurchaseLimitType;
using RewardType = ProductRewardCommandType;
using enum ProductRewardCommandType;

constexpr const char* ABOVE_0 = "a number above 0 expected";

// --- rewards

void isCurrency(const std::string& name, const Place& at) {
    // The conversion answers with a key, and 0 counts as no currency.
    at.require(GameConfig::CurrencyKey::convertCurrencyNameToCurrencyKey(name) != 0,
               "\"" + name + "\" is no currency");
}
void isEnergy(const std::string& name, const Place& at) {
    // A plain number such as "2" is turned down even if it could be read as a value of the enum:
    // the tables must spell out the name.
    bool isName = enumParse<GameConfig::Energy::EnergyType>(name, true) && !parseNumber<int>(name);
    at.require(isName, "\"" + name + "\" is no energy");
}
void isSource(const std::string& id, const Place& at) { at.require(!id.empty(), "a name is needed"); }
// For types whose id does not matter. It lets each rule have a function to call, so checkReward
// needs no test for null.
void isNothing(const std::string&, const Place&) {}
template <class TRow> void isRow(const std::string& id, const Place& at) { at.requireRow<TRow>(id); }

// Everything in the box can be drawn.
void requireDraws(const std::string& boxId, const Place& at) {
    at.requireRow<RewardBoxInfo>(boxId);
    Info<RewardBoxInfo> box;
    // A missing box has been reported by requireRow, and there is nothing more to look at.
    if (!RewardBoxInfo::manager().tryGetValue(boxId, box)) return;
    // The test below is true for an empty list, so an empty box needs this test of its own.
    at.require(!box->rewardInfos.empty(), "\"" + boxId + "\" is empty");
    at.require(
        std::ranges::all_of(box->rewardInfos, [](auto& reward) { return reward && reward->getWeight() > 0; }),
        "a reward in \"" + boxId + "\" has no weight");
}

// What the id of a reward must be, and the numbers that it cannot do without.
struct RewardRule {
    RewardType type;
    // Called with the item id of the reward, and reports at the place of that reward.
    void (*checkId)(const std::string& id, const Place& at);
    // hasDays has a default, so the rules for types without a duration can leave it out.
    bool hasQuantity, hasDays = false;
};
// checkReward looks a type up here and refuses one that has no rule, so a new type of reward needs
// a row. GiveRandomRewardBox asks for a box that can be drawn from, while GiveAllRewardBox is
// content with a box that exists, since weights play no part when all of it is given.
constexpr RewardRule REWARD_RULES[] = {
    {GiveCurrency, isCurrency, true},
    {GiveCharacter, isRow<CharacterCardInfo>, true},
    {GiveGear, isRow<GearInfo>, true},
    {GiveRandomRewardBox, requireDraws, true},
    {GiveAllRewardBox, isRow<RewardBoxInfo>, false},
    {GiveRandomRewardGroup, isRow<RewardGroupInfo>, true},
    {GiveRandomBlueprint, isNothing, true},
    {GivePatrolGold, isNothing, true},
    {GiveSubscription, isRow<VoSubscriptionInfo>, false},
    {GiveItem, isRow<ItemInfo>, true},
    {GiveGachaTicket, isRow<ItemInfo>, true},
    {GiveAccountExp, isNothing, true},
    {GiveEnergy, isEnergy, true},
    {QueueBundlePopUp, isRow<VoPopUpBundleDisplayInfo>, false},
    {GiveExtraPatrolEarningForDays, isSource, false, true},
    {GiveExtraQuickPatrolCountForDays, isSource, true, true},
    {GiveExtraMaxStaminaForDays, isSource, true, true},
    {GiveAdsFreeForDays, isSource, false, true},
    {GiveLifetimePrivilege, isNothing, false},
};

// An empty reward is treated as Unknown, which has no rule, so the function returns before it
// reads anything from the reward. The other checks do not exclude each other: one reward can be
// reported for its id, its quantity and its days at once.
void checkReward(const Info<RewardInfo>& reward, const Place& at) {
    auto type = reward ? reward->rewardType : Unknown;
    auto* rule = std::ranges::find(REWARD_RULES, type, &RewardRule::type);
    if (rule == std::end(REWARD_RULES)) return at.require(false, "it gives nothing");
    rule->checkId(reward->getItemId(), at);
    at.require(!rule->hasQuantity || reward->getQuantity() > 0, "a quantity above 0 is needed");
    at.require(!rule->hasDays || reward->paramBlockInt.get(ProductRewardParamType::DaysInt) > 0,
               "days above 0 are needed");
    // The grade matters for characters and gear here. The other types pass with whatever grade
    // they have.
    at.require((type != GiveCharacter && type != GiveGear) || reward->getGrade() >= 10,
               "a grade from 10 on is needed");
    at.require(type != GiveExtraPatrolEarningForDays ||
                   reward->paramBlockInt.get(ProductRewardParamType::PercentageBase10000Int) > 0,
               "a percentage above 0 is needed");
}
// An empty list passes here. Where at least one reward must be given, requireRewards is the one to
// call.
void checkRewards(const Rewards& rewards, const Place& at) { at.each(rewards, checkReward); }
void requireRewards(const Rewards& rewards, const Place& at) {
    at.require(!rewards.empty(), "a reward is needed");
    checkRewards(rewards, at);
}

// An empty id matches a reward of that type with any id. Empty rewards in the list are passed
// over.
bool gives(const Rewards& rewards, RewardType type, std::string_view id) {
    return std::ranges::any_of(rewards, [&](auto& reward) {
        return reward && reward->rewardType == type && (id.empty() || reward->getItemId() == id);
    });
}

// --- boxes

// Whether one of the rewards opens that box, itself or through the boxes that it opens.
bool opens(const Rewards& rewards, const std::string& boxId, std::set<std::string>& seen) {
    // The id is compared with the wanted box before it goes into `seen`, so coming back to the
    // start is always noticed. If box A gives box B and B gives a group that holds A, the search
    // goes from B through the group to A and answers true. A box that was visited before is not
    // entered again, which ends the search when other boxes form a ring. A missing box is a dead
    // end.
    auto leadsThere = [&](const std::string& id) {
        Info<RewardBoxInfo> box;
        return id == boxId || (seen.insert(id).second && RewardBoxInfo::manager().tryGetValue(id, box) &&
                               opens(box->rewardInfos, boxId, seen));
    };
    return std::ranges::any_of(rewards, [&](auto& reward) {
        auto type = reward ? reward->rewardType : Unknown;
        if (type == GiveRandomRewardBox || type == GiveAllRewardBox) return leadsThere(reward->getItemId());
        // For a group it is enough that one of its boxes leads there, whatever its weight.
        Info<RewardGroupInfo> group;
        return type == GiveRandomRewardGroup &&
               RewardGroupInfo::manager().tryGetValue(reward->getItemId(), group) &&
               std::ranges::any_of(group->rewardBoxes, leadsThere, &RewardGroup::boxId);
    });
}

void checkBox(const RewardBoxInfo& box, const Place& at) {
    // Each box starts with an empty set. A ring of B and C that is reached from A is therefore not
    // reported at A, but at B and at C when their own turn comes.
    std::set<std::string> seen;
    at("rewardInfos").require(!opens(box.rewardInfos, box.boxId, seen), "they lead back to this box");
    checkRewards(box.rewardInfos, at("rewardInfos"));
    // A weight of 0 is fine at this point, because a box that is given as a whole or shown as a
    // calendar needs no weights. Boxes that are drawn from go through requireDraws, which wants
    // more than 0. Empty rewards are let through here, as checkRewards has reported them.
    at("rewardInfos").each(box.rewardInfos, [](auto& reward, const Place& at) {
        at.require(!reward || reward->getWeight() >= 0, "a weight below 0");
    });
}

void checkGroup(const RewardGroupInfo& group, const Place& at) {
    at("rewardBoxes").require(!group.rewardBoxes.empty(), "a box is needed");
    at("rewardBoxes").each(group.rewardBoxes, [](const RewardGroup& box, const Place& at) {
        // A group always draws from its boxes, so each box must be fit for a draw and not merely
        // exist.
        requireDraws(box.boxId, at("boxId"));
        // A box of weight 0 would still put its rewards into the rate table of the group, with a
        // chance of 0.
        at("weight").require(box.weight > 0, ABOVE_0);
    });
}

// Calendars show a reward for each day.
void checkCalendars(TableReport& report) {
    // The gear box must exist but has no fixed length, so it is missing from the list of days
    // below.
    requireRows<RewardBoxInfo>(report, {"MonthlyLoginBonus_1", "NewbieLoginBonus_1", "GearsBox_G10"});
    constexpr std::pair<const char*, std::size_t> DAYS[] = {{"MonthlyLoginBonus_1", 30},
                                                            {"NewbieLoginBonus_1", 14}};
    for (auto& [id, days] : DAYS) {
        Info<RewardBoxInfo> box;
        // A missing calendar was reported by requireRows above, so its length is not asked for.
        if (RewardBoxInfo::manager().tryGetValue(id, box))
            Place{report, formatText("{0}[\"{1}\"].rewardInfos", RewardBoxInfo::DATA_PREFIX, id)}.require(
                box->rewardInfos.size() == days, formatText("{0} rewards expected", days));
    }
}

// --- products

// Every product by its id, as the shop will find it.
using Catalogue = OrderedMap<std::string, const IProductInfo*>;

// The first product with an id keeps its place and a later one is reported where it stands. The
// catalogue stores the address of the product and does not own it, so the row must outlive the
// catalogue and must not be a temporary copy.
void addToCatalogue(Catalogue& catalogue, const IProductInfo& product, const Place& at) {
    if (catalogue.contains(product.productId.value()))
        return at("productId").require(false, "another product has the same id");
    catalogue.add(product.productId, &product);
}

// Checks one way to pay. For IAP the cost holds the id of another product, and it is that product
// which must have a type and a store id; the price in the cost is not looked at. Types without a
// case of their own are refused.
void checkCost(const ProductCost& cost, const Catalogue& catalogue, const Place& at) {
    switch (cost.costType) {
        case CostType::Item:
            at.requireRow<ItemInfo>(cost.costParam);
            // A cost in items needs a price just as the currencies do, so it shares their check.
            [[fallthrough]];
        case CostType::SoftCurrency:
        case CostType::HardCurrency:
            return at.require(cost.price >= Decimal(1), "a price from 1 on is needed");
        case CostType::IAP: {
            auto* product = catalogue.find(cost.costParam.value());
            at.require(product, "no product \"" + cost.costParam.value() + "\"");
            // A product that was not found has been reported one line above. The test for it here
            // keeps the null pointer from being followed.
            return at.require(!product || ((*product)->iapProductType != VoProduct::IAPProductType::None &&
                                           !(*product)->getStoreId().empty()),
                              "the product needs iapProductType and androidStoreId");
        }
        case CostType::Ads:
        case CostType::DailyClick:
            return;
        default:
            at.require(false, "nobody can pay it");
    }
}

void checkDaysOnOffer(const std::string& firstDay, int days, const Place& at) {
    // daysOnOffer throws when it cannot work with the day or the count, and that is turned into an
    // answer of yes or no.
    auto canLast = [&](int count) {
        try {
            VoProduct::daysOnOffer(firstDay, count);
            return true;
        } catch (const Exception&) {
            return false;
        }
    };
    // With 0 days only the date itself is put to the test. If that passes, a failure of the second
    // call must come from the number of days, and so each message names the right cause.
    if (!canLast(0)) return at.require(false, "\"" + firstDay + "\" is no day as in 24-12-2026");
    // The sign is tested first, so a negative count is never handed to daysOnOffer.
    at.require(days >= 0 && canLast(days), "0 or more days expected, which end before the year 10000");
}

void checkCondition(const ProductDisplayCondition& condition, const Catalogue& catalogue, const Place& at) {
    // A parameter that is not there reads as empty text. A list that is too short is thus reported
    // by the checks below and never read past its end.
    auto parameter = [&](std::size_t i) { return i < condition.param.size() ? condition.param[i] : ""; };
    auto isNumber = [&](std::size_t i) {
        at("param").require(parseNumber<std::int32_t>(parameter(i)).has_value(),
                            "\"" + parameter(i) + "\" is no whole number");
    };
    using enum ProductDisplayCondition::Type;
    switch (condition.type) {
        case ChapterClear:
            isNumber(0);
            // If the text is no number, isNumber has said so and the lookup goes on with 0.
            return at("param").requireRow<ChapterInfo>(parseNumber<std::int32_t>(parameter(0)).value_or(0));
        case StageClear:
            return at("param").requireRow<StageInfo>(parameter(0));
        case DateUtc:
            isNumber(1);
            // DateUtc takes two parameters, the first day and the number of days. A count that
            // cannot be read becomes 0 here, so the date is still checked.
            return checkDaysOnOffer(parameter(0), parseNumber<int>(parameter(1)).value_or(0), at("param"));
        case ProductPurchased:
        case ProductNotPurchased:
            // The product may come from the product table or from a shop slot, as the catalogue
            // holds both.
            return at("param").require(catalogue.contains(parameter(0)),
                                       "no product \"" + parameter(0) + "\"");
        case LoginDaysReachedCountFirst:
        case LoginDaysGreaterOrEqual:
        case DailyDisplayCountBelow:
            return isNumber(0);
        default:
            // Types without a case above have no parameters to check. They are accepted as long as
            // the enum knows them.
            at("type").require(enumDefined(condition.type), "there is no such type");
    }
}

void checkConditions(const List<ProductDisplayCondition>& conditions, const Catalogue& catalogue,
                     const Place& at) {
    at.each(conditions, [&](auto& condition, const Place& at) { checkCondition(condition, catalogue, at); });
}

void checkProduct(const IProductInfo& product, const Catalogue& catalogue, const Place& at) {
    at("productId").requireText(product.productId);
    // The description may be left out, but if it is named, its text must exist.
    if (!product.productDescId.isNullOrEmpty()) at("productDescId").requireText(product.productDescId);
    at("cost").require(!product.cost.empty(), "a cost is needed");
    at("cost").each(product.cost, [&](auto& cost, const Place& at) { checkCost(cost, catalogue, at); });
    // maxBuy counts only for a limit per account. Under another kind of limit a value of 0 passes.
    at("maxBuy").require(product.purchaseLimitType != PurchaseLimitType::PerAccount || product.maxBuy > 0,
                         "nobody can buy it");
    checkConditions(product.displayCondition, catalogue, at("displayCondition"));
    requireRewards(product.rewards, at("rewards"));
    // A month card and its subscription share one id: the product gives the subscription of its
    // own name, and checkSubscription asks for a product with the id of the subscription. Renaming
    // one of them means renaming the other.
    if (product.category == VoProduct::Category::MonthCard)
        at("rewards").require(gives(product.rewards, GiveSubscription, product.productId.value()),
                              "GiveSubscription with the product's own id expected");
}

void checkPrivilege(TableReport& report) {
    Info<VoProductInfo> product;
    // Nothing is reported here, because checkShops has already asked for this row before it calls
    // this function.
    if (!VoProductInfo::manager().tryGetValue("lifetime_privilege", product)) return;
    Place at{report, formatText("{0}[\"lifetime_privilege\"]", VoProductInfo::DATA_PREFIX)};
    at("category").require(product->category == VoProduct::Category::Account, "Account expected");
    at("maxBuy").require(product->purchaseLimitType == PurchaseLimitType::PerAccount && product->maxBuy == 1,
                         "it is sold once for each account");
    // The empty text stands for any id, so only the type of the reward is compared.
    at("rewards").require(gives(product->rewards, GiveLifetimePrivilege, ""),
                          "GiveLifetimePrivilege expected");
}

// Collects the products of one kind of slot and checks the weights of each pool. The products
// themselves wait for checkSlots, because a condition may name a product from a slot table that
// has not been read yet.
template <class TSlot> void addSlots(TableReport& report, Catalogue& catalogue) {
    eachRow<TSlot>(report, [&](const TSlot& slot, const Place& at) {
        int weight = 0;
        at("productPool").each(slot.productPool, [&](auto& product, const Place& at) {
            at("poolWeight").require(product->poolWeight >= 0, "0 or more expected");
            weight += product->poolWeight;
            addToCatalogue(catalogue, *product, at);
        });
        // Some products may weigh 0 as long as the pool as a whole does not: weights 0 and 5 pass,
        // 0 and 0 fail. An empty pool fails too, as its sum stays 0.
        at("productPool").require(weight > 0, "no product can be drawn");
    });
}
// The second pass over the pools, to be run once fillCatalogue has finished.
template <class TSlot> void checkSlots(TableReport& report, const Catalogue& catalogue) {
    for (auto [index, slot] : TSlot::manager().infos())
        Place{report, formatText("{0}[\"{1}\"].productPool", TSlot::DATA_PREFIX, index)}.each(
            slot->productPool,
            [&](auto& product, const Place& at) { checkProduct(*product, catalogue, at); });
}

void checkSubscription(const VoSubscriptionInfo& card, const Place& at) {
    // The other half of the shared id that checkProduct expects of a month card. The product must
    // be in the product table; one in a shop slot will not do.
    at("subscriptionId").requireRow<VoProductInfo>(card.subscriptionId);
    at("durationInDays").require(card.durationInDays > 0, ABOVE_0);
    requireRewards(card.purchaseReward, at("purchaseReward"));
    requireRewards(card.dailyClaimReward, at("dailyClaimReward"));
}

void checkBundle(const VoPopUpBundleDisplayInfo& bundle, const Catalogue& catalogue, const Place& at) {
    at("productId").require(catalogue.contains(bundle.productId), "no product \"" + bundle.productId + "\"");
    checkConditions(bundle.popUpCondition, catalogue, at("popUpCondition"));
    // A bundle may expire without giving anything, so an empty list is allowed, unlike the rewards
    // of a product.
    checkRewards(bundle.expireRewards, at("expireRewards"));
}

void fillCatalogue(TableReport& report, Catalogue& catalogue) {
    // The product table goes first. If a slot reuses one of its ids, the report therefore points
    // to the slot and not to the product table.
    eachRow<VoProductInfo>(report,
                           [&](auto& product, const Place& at) { addToCatalogue(catalogue, product, at); });
    addSlots<VoDailyShopSlotInfo>(report, catalogue);
    addSlots<VoDailyDiscountSlotInfo>(report, catalogue);
    addSlots<VoWeeklyDiscountSlotInfo>(report, catalogue);
    addSlots<VoMonthlyDiscountSlotInfo>(report, catalogue);
}

void checkShops(TableReport& report, const Catalogue& catalogue) {
    for (auto [id, product] : VoProductInfo::manager().infos())
        checkProduct(*product, catalogue,
                     {report, formatText("{0}[\"{1}\"]", VoProductInfo::DATA_PREFIX, id)});
    checkSlots<VoDailyShopSlotInfo>(report, catalogue);
    checkSlots<VoDailyDiscountSlotInfo>(report, catalogue);
    checkSlots<VoWeeklyDiscountSlotInfo>(report, catalogue);
    checkSlots<VoMonthlyDiscountSlotInfo>(report, catalogue);

    // These rows are asked for by name, since going through the rows that exist would never show
    // that one of them is gone.
    requireRows<VoProductInfo>(report, {"month_card_n", "month_card_s", "lifetime_privilege"});
    checkPrivilege(report);
    eachRow<VoSubscriptionInfo>(report, checkSubscription);
    requireRows<VoSubscriptionInfo>(report, {"month_card_n", "month_card_s"});
    eachRow<VoPopUpBundleDisplayInfo>(
        report, [&](auto& bundle, const Place& at) { checkBundle(bundle, catalogue, at); });
    eachRow<VoLimitedDiscountAchievementInfo>(report, [](auto& milestone, const Place& at) {
        at("index").require(milestone.index > 0, ABOVE_0);
        requireRewards(milestone.rewards, at("rewards"));
    });
}

// --- gacha

constexpr std::string_view TUTORIAL_BANNER = "gacha_character_tut", TUTORIAL_PAGE = "gacha_tutCharacter",
                           CHARACTER_PAGE = "gacha_normalCharacter";

void checkGuarantee(const GachaGuaranteePool& pool, const Place& at) {
    requireDraws(pool.rewardBoxId, at("rewardBoxId"));
    at("triggerDrawCount").require(pool.triggerDrawCount > 0, ABOVE_0);
    // The type matters only for a pool that resets when its condition is fulfilled, and other
    // pools may hold any text. Besides being readable, the value must be one that the enum
    // defines.
    auto type = enumParse<GachaGuaranteeType>(pool.guaranteeType, true);
    at("guaranteeType")
        .require(!pool.resetOnConditionFulfill || (type && enumDefined(*type)), "rare or grade expected");
}

// Checks one draw button: how many draws it makes and the ways to pay for them, which are written
// as text and must be readable before checkCost can judge them.
void checkDrawOption(const GachaCostInfo& option, const Catalogue& catalogue, const Place& at) {
    at("dropCount").require(option.dropCount > 0, ABOVE_0);
    at("costs").require(!option.costs.empty(), "a cost is needed");
    at("costs").each(option.costs, [&](const std::string& text, const Place& at) {
        auto cost = ProductCost::fromText(text);
        if (!cost) return at.require(false, "\"" + text + "\" is no cost");
        checkCost(*cost, catalogue, at);
        // The rest is about adverts. checkCost accepts them without a look at the parameter, so
        // the energy that it must name is checked here.
        if (cost->costType != CostType::Ads) return;
        isEnergy(cost->costParam, at);
        // Compares addresses and not texts, so an advert that stands twice is reported only at the
        // last position. An advert followed by a cost in items passes; an advert alone, or after
        // the items, does not. The entries must be taken by reference for this to work.
        at.require(&text != &option.costs.back(), "an advert cannot be the last way to pay");
    });
}

void checkBanner(const VoGachaInfo& banner, const Catalogue& catalogue, const Place& at) {
    // The tutorial banner has to be named, because checkTutorialBanner wants its category to be
    // the name of its page and not "character".
    bool isForCharacters =
        equalsIgnoringCase(banner.category, "character") || banner.gachaId == TUTORIAL_BANNER;
    at("displayGroup").require(!banner.displayGroup.isNullOrEmpty(), "a page is needed");
    if (!banner.displayGroup.isNullOrEmpty()) at("displayGroup").requireText(banner.displayGroup);
    at("rewardGroupId").requireRow<RewardGroupInfo>(banner.rewardGroupId);
    at("pickupsId").require(!isForCharacters || !banner.pickupsId.empty(), "a character to show is needed");
    // Both choices are functions of the same type, so the kind of banner decides in which table
    // the ids are looked up.
    at("pickupsId").each(banner.pickupsId, isForCharacters ? isRow<CharacterCardInfo> : isRow<GearInfo>);
    try {
        // Called only to see whether it throws on the conditions. Whether the banner is available
        // at the moment makes no difference, so the answer is dropped.
        banner.isAvailable();
    } catch (const std::exception& e) {
        at("conditions").require(false, e.what());
    }
    at("guaranteePools").require(banner.guaranteePools.size() <= 2, "the page shows up to two");
    at("guaranteePools").each(banner.guaranteePools, checkGuarantee);
    // The draw counts must not rise from one pool to the next: 50 before 10 passes, 10 before 50
    // fails, and two equal counts pass.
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
        return reward &&
               (isForCharacters ? reward->rewardType == GiveCharacter : !reward->getItemId().empty());
    };
    // A draw can end in a guaranteed box as well as in a box of the group, so both kinds are
    // gathered and held to the same rule.
    List<std::string> boxes =
        ListExtension::map(banner.guaranteePools, [](auto& pool) { return pool.rewardBoxId; });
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
    // The missing row was reported by requireRows, and all that follows reads from it.
    if (!banners.tryGetValue(std::string(TUTORIAL_BANNER), tutorial)) return;
    Place at{report, formatText("{0}[\"{1}\"]", VoGachaInfo::DATA_PREFIX, TUTORIAL_BANNER)};
    at("displayGroup")
        .require(tutorial->displayGroup == TUTORIAL_PAGE, formatText("{0} expected", TUTORIAL_PAGE));
    at("category").require(tutorial->category == TUTORIAL_PAGE, formatText("{0} expected", TUTORIAL_PAGE));

    // The page that the tutorial stands in for needs at least one banner whose category is
    // "character", in upper or lower case.
    auto& page = banners.getGachaListByDisplayGroup(std::string(CHARACTER_PAGE));
    at.require(ListExtension::any(
                   page, [](auto& banner) { return equalsIgnoringCase(banner->category, "character"); }),
               formatText("a banner of the category character is needed on the page {0}", CHARACTER_PAGE));
    // The test for an empty page must come first, since the next one reads its first banner.
    // Missing draw options are reported by checkBanner, so there is nothing to compare and nothing
    // to add.
    if (page.empty() || page[0]->gachaCostInfos.empty() || tutorial->gachaCostInfos.empty()) return;
    auto& id = page[0]->gachaCostInfos[0].id;
    // Only the first draw option is compared, and against the first banner of the page. Changing
    // the id there means changing it for the tutorial too.
    at("gachaCostInfos")[0]("id").require(tutorial->gachaCostInfos[0].id == id,
                                          formatText("\"{0}\" expected, as in {1}", id, page[0]->gachaId));
}

// --- missions

// The counters that missions can follow.
constexpr std::string_view OBJECTIVES[] = {"loginDays",
                                           "accLevel",
                                           "talentTreeCount",
                                           "goldReceiveCount",
                                           "gemReceiveCount",
                                           "goldUsedAmountCount",
                                           "gemUsedAmountCount",
                                           "staminaPurchaseCount",
                                           "gachaCount",
                                           "mainStageEntryCount",
                                           "characterReceiveCount",
                                           "characterGrade",
                                           "characterLevelUpCount",
                                           "characterMergeCount",
                                           "gearReceiveCount",
                                           "gearGrade",
                                           "gearMergeCount",
                                           "gearLevelUpCount",
                                           "level100GearCount",
                                           "chapterUnlockCount",
                                           "chapterClearCount",
                                           "mainStageFirstClearCount",
                                           "dungeonKillCount",
                                           "bossKillCount",
                                           "highestDungeonKillCount",
                                           "dungeonLevelUpCount",
                                           "dungeonWinCount",
                                           "purchaseTimeCount",
                                           "iapPurchaseCount",
                                           "patrolCollectionCount",
                                           "quickPatrolCount"};

void checkMissionGroup(const MissionGroupInfo& group, const Place& at) {
    at("type").require(enumDefined(group.type), "there is no such type");
    bool hasPoints = group.id == "daily" || group.id == "weekly", isNewbie = group.id.starts_with("Newbie");
    // The daily, weekly and newbie groups must have a currency for their points. Another group may
    // leave the key empty, but a key that is given must be a currency.
    if (hasPoints || isNewbie || !group.pointKey.empty()) isCurrency(group.pointKey, at("pointKey"));

    // Taken from the type and not from the id, so the rule for counters below holds for each group
    // that is renewed, whatever it is called.
    bool isRenewed = group.type == MissionGroupType::Daily || group.type == MissionGroupType::Weekly;
    // Shared by the missions and the point missions, so an id can be used once in the whole group.
    // The missions fill it first, and a clash between the two is reported at the point mission.
    std::set<std::string> ids;
    at("missions").each(group.missions, [&](const MissionInfo& mission, const Place& at) {
        at("id").require(ids.insert(mission.id).second, "it stands twice");
        at("objectiveKey")
            .require(std::ranges::count(OBJECTIVES, mission.objectiveKey) > 0,
                     "no counter \"" + mission.objectiveKey + "\"");
        at("requirement").require(mission.requirement > 0, ABOVE_0);
        at("type").require(
            !isRenewed || (mission.type != MissionType::Normal && mission.type != MissionType::Highest),
            "it would count the whole life of the account; CountAfterUnlock expected");
        at("unlockId")
            .require(
                mission.unlockId.isNullOrEmpty() ||
                    ListExtension::any(group.missions,
                                       [&](auto& other) { return mission.unlockId.value() == other.id; }),
                "no mission \"" + mission.unlockId.value() + "\" in this group");
        requireRewards(mission.rewards, at("rewards"));
        bool isPaidFirst =
            !mission.rewards.empty() && gives({mission.rewards[0]}, GiveCurrency, group.pointKey);
        at("rewards").require(!hasPoints || isPaidFirst, "the group's points must come first");
        // In a newbie group the points may stand anywhere among the rewards, while the daily and
        // weekly groups need them in front.
        at("rewards").require(!isNewbie || gives(mission.rewards, GiveCurrency, group.pointKey),
                              "the group's points are missing");
    });

    at("pointMissions").each(group.pointMissions, [&](const PointMission& mission, const Place& at) {
        at("id").require(ids.insert(mission.id).second, "a mission has the same id");
        at("requirement").require(mission.requirement > 0, ABOVE_0);
        requireRewards(mission.rewards, at("rewards"));
    });
    auto count = group.pointMissions.size();
    at("pointMissions").require(!hasPoints || (count >= 2 && count <= 5), "two to five expected");
    // The first newbie group has stricter rules than the others, and they follow from here on.
    if (group.id != "Newbie1") return;
    at("pointMissions").require(count >= 1 && count <= 8, "one to eight expected");
    at("pointMissions")
        .require(count == 0 || gives(group.pointMissions.back().rewards, GiveCharacter, ""),
                 "the last one must give a character");
}

}

void checkRewardTables(TableReport& report) {
    eachRow<RewardBoxInfo>(report, checkBox);
    eachRow<RewardGroupInfo>(report, checkGroup);
    checkCalendars(report);
    // Holds pointers to rows of the tables, so it lives just for this run and is filled after
    // nothing but the box checks, which do not need it.
    Catalogue catalogue;
    fillCatalogue(report, catalogue);
    checkShops(report, catalogue);
    eachRow<VoGachaInfo>(report, [&](auto& banner, const Place& at) { checkBanner(banner, catalogue, at); });
    checkTutorialBanner(report);
    eachRow<MissionGroupInfo>(report, checkMissionGroup);
    // The checks above see only groups that exist, so the ones that must be there are listed by
    // id.
    requireRows<MissionGroupInfo>(report, {"daily", "weekly", "achievement", "Newbie1", "Newbie2", "Newbie3",
                                           "Newbie4", "Newbie5", "Newbie6", "Newbie7"});
}

}
