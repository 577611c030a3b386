#pragma once
// What the rules of products ask about the player and the store. The services that know it put their
// functions here when they start; until then the answers are those for a player who has done nothing yet.
#include <functional>

#include "data/rewards/productcost.h"
#include "data/rewards/productstock.h"

namespace Tavik {

struct IProductInfo;

struct ProductQueries {
    static ProductQueries& current() {
        static auto* const queries = new ProductQueries;
        return *queries;
    }

    // The catalogue: every product of every table. None, with an error in the log, for an unknown id.
    std::function<Ptr<const IProductInfo>(const std::string& productId)> productInfo = [](auto&) {
        return nullptr;
    };

    // The shop: how many are in stock in any of its lists, and the promotion of a bundle, if it has one.
    std::function<std::uint32_t(const std::string& productId)> inStockCount = [](auto&) { return 0; };
    std::function<Ptr<const PromotionShowStatus>(const std::string& displayId)> promotionStatus = [](auto&) {
        return nullptr;
    };

    // Purchases: how often a product was bought, whether a cost can be paid, and the store's price, which is
    // an empty text when the store does not tell.
    std::function<std::uint32_t(const std::string& productId)> purchaseCount = [](auto&) { return 0; };
    std::function<bool(const ProductCost& cost)> isSufficient = [](auto&) { return false; };
    std::function<std::string(const std::string& storeId, Decimal& price)> localizedPrice = [](auto&, auto&) {
        return "";
    };

    // The adventure and its achievements.
    std::function<bool(int chapterId)> hasClearedChapter = [](int) { return false; };
    std::function<bool(const std::string& stageId)> hasClearedStage = [](auto&) { return false; };
    std::function<bool()> wasLastDungeonLost = [] { return false; };
    std::function<std::uint64_t()> loginDays = [] { return 0; };
};

}
