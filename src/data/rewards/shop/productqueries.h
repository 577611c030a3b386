#pragma once
// What the rules of products ask about the player and the store. The services of the main base answer; asking
// before they have started throws, since any made-up answer would pass for a true one.
#include "data/rewards/shop/productcost.h"
#include "data/rewards/shop/productstock.h"

namespace Tavik {

struct IProductInfo;

class ProductQueries {
public:
    static const ProductQueries& current();  // throws InvalidOperationException while there is none
    static void setCurrent(Ptr<const ProductQueries> queries);

    virtual ~ProductQueries() = default;

    // The catalogue: every product of every table. None, with an error in the log, for an unknown id.
    virtual Ptr<const IProductInfo> productInfo(const std::string& productId) const = 0;

    // The shop: how many are in stock in any of its lists, and the promotion of a bundle, if it has one.
    virtual std::uint32_t inStockCount(const std::string& productId) const = 0;
    virtual Ptr<const PromotionShowStatus> promotionStatus(const std::string& displayId) const = 0;

    // Purchases: how often a product was bought, whether a cost can be paid, and the store's price, which is
    // an empty text when the store does not tell.
    virtual std::uint32_t purchaseCount(const std::string& productId) const = 0;
    virtual bool isSufficient(const ProductCost& cost) const = 0;
    virtual std::string localizedPrice(const std::string& storeId, Decimal& price) const = 0;

    // The adventure and its achievements.
    virtual bool hasClearedChapter(int chapterId) const = 0;
    virtual bool hasClearedStage(const std::string& stageId) const = 0;
    virtual bool wasLastDungeonLost() const = 0;
    virtual std::uint64_t loginDays() const = 0;
};

}
