/*
 * Looks products up in the shop service's lists and turns their places there into paths of objects
 * in the shop views. The lists are fetched anew at each call, so a path holds only while the
 * offers stay as they are.
 */
#include "players/wares.h"

#include "data/rewards/shop/productrules.h"
#include "mainbase/purchase/purchaseservice.h"
#include "mainbase/shop/shopservice.h"

namespace Tavik::Wares {

using enum VoProduct::Category;

static auto onOffer(VoProduct::Category category) {
    return MainBaseServices::shop().getProductListByCategory(category, /*filterByDisplayCondition=*/true);
}

// Leans on the order of the enum: DiscountShop_Daily and whatever follows it count as bargains.
static bool isBargain(const IProductInfo& product) { return product.category >= DiscountShop_Daily; }

Info<IProductInfo> find(VoProduct::Category category, VoProduct::CostType costType) {
    for (auto& product : onOffer(category))
        if (VoProduct::getUpdatedCost(*product).costType == costType) return product;
    throw DriverError(formatText("Nothing of {0} is on offer for {1}.", category, costType));
}

int priceOf(const IProductInfo& product) { return VoProduct::getUpdatedCost(product).priceAsInt(); }

int timesBought(const IProductInfo& product) {
    return int(PurchaseService::getPurchaseRecord(product.productId).purchaseCount);
}

std::int64_t amountIn(const Rewards& rewards, std::string_view currency) {
    std::int64_t amount = 0;
    for (auto& reward : rewards)
        if (reward->rewardType == ProductRewardCommandType::GiveCurrency && reward->getItemId() == currency)
            amount += reward->getQuantity();
    return amount;
}

std::string cardOf(const IProductInfo& product) {
    auto neighbours = onOffer(product.category);
    auto isIt = [&](auto& other) { return other->productId == product.productId; };
    // The index in the filtered list is also the card's index in the view. A product that is no
    // longer on offer gets the size of the list.
    auto place = std::ranges::find_if(neighbours, isIt) - neighbours.begin();
    if (isBargain(product)) return formatText("UIE_SaleGroup/content/{0}", place);

    // Shelves with nothing on offer are not counted. With ChapterChest empty and Bundle filled, a
    // DailyShop product is on shelf 1.
    int shelf = 0;
    for (auto category : {ChapterChest, Bundle, DailyShop, HardCurrency, SoftCurrency}) {
        if (category == product.category) break;
        if (!onOffer(category).empty()) ++shelf;
    }
    return formatText("shelves/content/{0}/UIE_ListView_ItemToSale/{1}", shelf, place);
}

std::string bringIntoView(Game& game, const IProductInfo& product) {
    auto price = cardOf(product) + "/UIE_PriceTag";
    game.scrollTo(isBargain(product) ? "DiscountShopFSPopup" : "ShopPage", price);
    return price;
}

}
