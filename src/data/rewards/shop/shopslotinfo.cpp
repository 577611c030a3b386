/*
 * Prepares a slot's pool once its table has loaded: lightest product first, each given the shop's
 * category and a daily limit.
 */
#include "data/rewards/shop/shopslotinfo.h"

#include <algorithm>

namespace Tavik {

void VoDailyShopProductInfo::postProcessParse(VoProduct::Category fixedCategory) {
    category = fixedCategory;
    purchaseLimitType = VoProduct::PurchaseLimitType::PerDay;
    if (cost.empty()) LogUtil::logError(formatText("{0} has no cost", productId));
    // Three costs give 3; a product without any stays in the pool with 0.
    maxBuy = std::uint32_t(cost.size());
}

void IShopProductSlot::sortPoolWeight() {
    // Stable, so products of equal weight keep the order of the table.
    std::ranges::stable_sort(productPool, {}, [](auto& product) { return product->poolWeight; });
}

void IShopProductSlot::postProcess(VoProduct::Category category) {
    sortPoolWeight();
    for (auto& product : productPool) product->postProcessParse(category);
}

}
