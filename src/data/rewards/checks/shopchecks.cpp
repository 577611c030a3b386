/*
 * Collects the products of the product table and of four slot tables in a catalogue by id, then
 * checks products, slots, subscriptions, bundles and milestones, and reports what is amiss at its
 * place in the table. fillCatalogue has to run over every table before checkShops starts, because
 * costs and conditions look up products that may stand in a later table. The catalogue holds plain
 * pointers to the products, so these must outlive it and stay where they are. checkProduct is the
 * common path for table rows and slot pools alike.
 */
#include "data/rewards/checks/shopchecks.h"

#include "basics/names.h"
#include "core/datetimeutil.h"
#include "data/battle/stages/chapterinfo.h"
#include "data/battle/stages/stageinfo.h"
#include "data/rewards/checks/rewardrules.h"
#include "data/rewards/shop/popupbundledisplayinfo.h"
#include "data/rewards/shop/productrules.h"
#include "data/rewards/shop/shopslotinfo.h"
#include "data/rewards/shop/subscriptioninfo.h"
#include "data/roster/iteminfo.h"

namespace Tavik::RewardChecks {

namespace {

using VoProduct::CostType, VoProduct::PurchaseLimitType;
using enum ProductRewardCommandType;

// The first product with an id keeps its entry. A later one is reported at its own place and left
// out, so lookups go on finding the first.
void addToCatalogue(Catalogue& catalogue, const IProductInfo& product, const Place& at) {
    if (catalogue.contains(product.productId.value()))
        return at("productId").require(false, "another product has the same id");
    catalogue.add(product.productId, &product);
}

// daysOnOffer throws for what it can't work out, and canLast turns that into false. Trying 0 days
// first tells a bad date from a bad count: if even 0 fails, the day itself is at fault and the
// count is not judged.
void checkDaysOnOffer(const std::string& firstDay, int days, const Place& at) {
    auto canLast = [&](int count) {
        try {
            VoProduct::daysOnOffer(firstDay, count);
            return true;
        } catch (const Exception&) {
            return false;
        }
    };
    if (!canLast(0)) return at.require(false, "\"" + firstDay + "\" is no day as in 24-12-2026");
    // A negative count stops at the first test, so daysOnOffer is not asked about it.
    at.require(days >= 0 && canLast(days), "0 or more days expected, which end before the year 10000");
}

void checkCondition(const ProductDisplayCondition& condition, const Catalogue& catalogue, const Place& at) {
    // A parameter that is missing reads as an empty text, so a list that is too short is not read
    // past its end.
    auto parameter = [&](std::size_t i) { return i < condition.param.size() ? condition.param[i] : ""; };
    auto isNumber = [&](std::size_t i) {
        at("param").require(parseNumber<std::int32_t>(parameter(i)).has_value(),
                            "\"" + parameter(i) + "\" is no whole number");
    };
    using enum ProductDisplayCondition::Type;
    switch (condition.type) {
        case ChapterClear:
            isNumber(0);
            // After a text that is no number the lookup still runs, with chapter 0, so one bad
            // parameter can lead to two messages.
            return at("param").requireRow<ChapterInfo>(parseNumber<std::int32_t>(parameter(0)).value_or(0));
        case StageClear:
            return at("param").requireRow<StageInfo>(parameter(0));
        case DateUtc:
            isNumber(1);
            // The first parameter is the day, the second the number of days; both are reported
            // under "param".
            return checkDaysOnOffer(parameter(0), parseNumber<int>(parameter(1)).value_or(0), at("param"));
        case ProductPurchased:
        case ProductNotPurchased:
            // The catalogue also holds the products of the slot pools, so a condition may name one
            // of those.
            return at("param").require(catalogue.contains(parameter(0)),
                                       "no product \"" + parameter(0) + "\"");
        case LoginDaysReachedCountFirst:
        case LoginDaysGreaterOrEqual:
        case DailyDisplayCountBelow:
            return isNumber(0);
        // A type that exists but has no case above passes with its parameters unread. Only a value
        // outside the enum is reported.
        default:
            at("type").require(enumDefined(condition.type), "there is no such type");
    }
}

// The inner `at` hides the outer one, so a message points to the single condition and not to the
// list.
void checkConditions(const List<ProductDisplayCondition>& conditions, const Catalogue& catalogue,
                     const Place& at) {
    at.each(conditions, [&](auto& condition, const Place& at) { checkCondition(condition, catalogue, at); });
}

void checkProduct(const IProductInfo& product, const Catalogue& catalogue, const Place& at) {
    at("productId").requireText(product.productId);
    // A product may go without a description, but a key that is given must have its text.
    if (!product.productDescId.isNullOrEmpty()) at("productDescId").requireText(product.productDescId);
    at("cost").require(!product.cost.empty(), "a cost is needed");
    at("cost").each(product.cost, [&](auto& cost, const Place& at) { checkCost(cost, catalogue, at); });
    // Only a limit for each account makes maxBuy 0 a mistake; under the other limit types the
    // number is not looked at.
    at("maxBuy").require(product.purchaseLimitType != PurchaseLimitType::PerAccount || product.maxBuy > 0,
                         "nobody can buy it");
    checkConditions(product.displayCondition, catalogue, at("displayCondition"));
    requireRewards(product.rewards, at("rewards"));
    // A month card is tied to its subscription by a shared id: the reward must name the product's
    // own id, and checkSubscription asks for a product under each subscriptionId.
    if (product.category == VoProduct::Category::MonthCard)
        at("rewards").require(gives(product.rewards, GiveSubscription, product.productId.value()),
                              "GiveSubscription with the product's own id expected");
}

void checkPrivilege(TableReport& report) {
    Info<VoProductInfo> product;
    // A missing row is passed over here, since checkShops already asks for it by name with
    // requireRows.
    if (!VoProductInfo::manager().tryGetValue("lifetime_privilege", product)) return;
    Place at{report, formatText("{0}[\"lifetime_privilege\"]", VoProductInfo::DATA_PREFIX)};
    at("category").require(product->category == VoProduct::Category::Account, "Account expected");
    at("maxBuy").require(product->purchaseLimitType == PurchaseLimitType::PerAccount && product->maxBuy == 1,
                         "it is sold once for each account");
    at("rewards").require(gives(product->rewards, GiveLifetimePrivilege, ""),
                          "GiveLifetimePrivilege expected");
}

// Runs while the catalogue is being filled, so it checks only what needs no other product: the
// weights. The rest waits for checkSlots.
template <class TSlot> void addSlots(TableReport& report, Catalogue& catalogue) {
    eachRow<TSlot>(report, [&](const TSlot& slot, const Place& at) {
        int weight = 0;
        at("productPool").each(slot.productPool, [&](auto& product, const Place& at) {
            at("poolWeight").require(product->poolWeight >= 0, "0 or more expected");
            // The sum decides whether a draw is possible. Weights 3 and 0 give 3 and pass, while 0
            // and 0 give 0 and are reported, as is an empty pool.
            weight += product->poolWeight;
            addToCatalogue(catalogue, *product, at);
        });
        at("productPool").require(weight > 0, "no product can be drawn");
    });
}
// The second pass over the pools that addSlots went through, now with the full catalogue. Places
// are put together by hand from the table's prefix and the row's key.
template <class TSlot> void checkSlots(TableReport& report, const Catalogue& catalogue) {
    for (auto [index, slot] : TSlot::manager().infos())
        Place{report, formatText("{0}[\"{1}\"].productPool", TSlot::DATA_PREFIX, index)}.each(
            slot->productPool,
            [&](auto& product, const Place& at) { checkProduct(*product, catalogue, at); });
}

void checkSubscription(const VoSubscriptionInfo& card, const Place& at) {
    at("subscriptionId").requireRow<VoProductInfo>(card.subscriptionId);
    at("durationInDays").require(card.durationInDays > 0, ABOVE_0);
    requireRewards(card.purchaseReward, at("purchaseReward"));
    requireRewards(card.dailyClaimReward, at("dailyClaimReward"));
}

// The product may come from any table in the catalogue. The expiry rewards go through checkRewards
// and not requireRewards, so a bundle may have none.
void checkBundle(const VoPopUpBundleDisplayInfo& bundle, const Catalogue& catalogue, const Place& at) {
    at("productId").require(catalogue.contains(bundle.productId), "no product \"" + bundle.productId + "\"");
    checkConditions(bundle.popUpCondition, catalogue, at("popUpCondition"));
    checkRewards(bundle.expireRewards, at("expireRewards"));
}

}

void checkCost(const ProductCost& cost, const Catalogue& catalogue, const Place& at) {
    switch (cost.costType) {
        case CostType::Item:
            at.requireRow<ItemInfo>(cost.costParam);
            // An item cost needs a price as well as a known item, so it goes on into the check for
            // currencies. A price of 0.5 is reported, 1 passes.
            [[fallthrough]];
        case CostType::SoftCurrency:
        case CostType::HardCurrency:
            return at.require(cost.price >= Decimal(1), "a price from 1 on is needed");
        case CostType::IAP: {
            // find gives a pointer to the catalogue's entry, which is itself a pointer, hence the
            // double step to the product below.
            auto* product = catalogue.find(cost.costParam.value());
            at.require(product, "no product \"" + cost.costParam.value() + "\"");
            // `!product ||` keeps a missing product from being dereferenced, and from a second
            // message after the one above.
            return at.require(!product || ((*product)->iapProductType != VoProduct::IAPProductType::None &&
                                           !(*product)->getStoreId().empty()),
                              "the product needs iapProductType and androidStoreId");
        }
        // These are not paid with a price, so neither price nor costParam is looked at.
        case CostType::Ads:
        case CostType::DailyClick:
            return;
        default:
            at.require(false, "nobody can pay it");
    }
}

// The order settles who is blamed for a shared id: the product table goes first, so a slot's
// product that repeats one of its ids is the one reported.
void fillCatalogue(TableReport& report, Catalogue& catalogue) {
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

    // The month cards are asked for twice, here as products and below as subscriptions, because
    // each needs both rows.
    requireRows<VoProductInfo>(report, {"month_card_n", "month_card_s", "lifetime_privilege"});
    checkPrivilege(report);
    eachRow<VoSubscriptionInfo>(report, checkSubscription);
    requireRows<VoSubscriptionInfo>(report, {"month_card_n", "month_card_s"});
    eachRow<VoPopUpBundleDisplayInfo>(
        report, [&](auto& bundle, const Place& at) { checkBundle(bundle, catalogue, at); });
    eachRow<VoLimitedDiscountAchievementInfo>(report, [](auto& milestone, const Place& at) {
        // Milestones count from 1, so an index left at 0 is reported.
        at("index").require(milestone.index > 0, ABOVE_0);
        requireRewards(milestone.rewards, at("rewards"));
    });
}

}
