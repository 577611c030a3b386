/*
 * Answers the questions that the product rules ask by passing them on to the catalogue, the shop,
 * the purchases, the adventure and the achievements. The object keeps no state of its own, so an
 * answer is as fresh as the service behind it. ShopService builds it in its constructor and makes
 * it the current ProductQueries.
 */
#include "mainbase/shop/productanswers.h"

#include "mainbase/adventure/adventureservice.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/purchase/purchaseservice.h"
#include "mainbase/shop/shopservice.h"

namespace Tavik {

namespace {

struct ProductAnswers : ProductQueries {
    Ptr<const IProductInfo> productInfo(const std::string& productId) const override {
        return VoProductCatalogue::getPossibleProductInfo(productId);
    }

    std::uint32_t inStockCount(const std::string& productId) const override {
        return ShopService::askInStockCount(productId, CustomStockType::Any);
    }
    Ptr<const PromotionShowStatus> promotionStatus(const std::string& displayId) const override {
        return ShopService::getPromotionStatus(displayId);
    }

    std::uint32_t purchaseCount(const std::string& productId) const override {
        return PurchaseService::getPurchaseRecord(productId).purchaseCount;
    }
    // Asks for a single purchase. The reason for a shortage lands in a local variable and is
    // dropped, as the rules need just yes or no.
    bool isSufficient(const ProductCost& cost) const override {
        VoPurchase::MessageType why{};
        return VoPurchase::InternalPaymentGateway::checkCurrencySufficient(cost, 1, why);
    }
    std::string localizedPrice(const std::string& storeId, Decimal& price) const override {
        return PersistentServices::purchaseService().getLocalizedPrice(storeId, price);
    }

    // A chapter without a record counts as not cleared.
    bool hasClearedChapter(int chapterId) const override {
        auto record = MainBaseServices::adventure().getChapterRecord(chapterId);
        return record && record->hasCleared;
    }
    bool hasClearedStage(const std::string& stageId) const override {
        auto record = MainBaseServices::adventure().getStageRecord(stageId);
        return record && record->hasCleared();
    }
    // Before there is a dungeon result the answer is false, so "not lost" does not mean "won".
    bool wasLastDungeonLost() const override {
        auto& result = MainBaseServices::adventure().lastDungeonResult();
        return result && !result->isVictory;
    }
    std::uint64_t loginDays() const override {
        return MainBaseServices::achievement().getRecordProgress("loginDays");
    }
};

}

Ptr<const ProductQueries> makeProductAnswers() { return makePtr<ProductAnswers>(); }

}
