/*
 * Puts answers chosen by a test in place of the services behind ProductQueries for as long as an
 * object of this class lives. The constructor makes its own implementation current, and its
 * overrides read the Answers struct at the moment of the call. A test changes those answers
 * through the arrow operator, before or between calls of the rules. The destructor sets the
 * current queries to null and not to earlier ones, so two such objects must not overlap.
 */
#pragma once
// The answers of services that rules ask, as a test wants them: at first those for a player who has done
// nothing yet. They are gone when it ends.
#include <functional>
#include <set>

#include "data/rewards/shop/productqueries.h"

namespace Tavik {

class QueriesOfTest {
public:
    struct Answers {
        template <class Result> using ById = std::function<Result(const std::string& id)>;
        ById<Ptr<const IProductInfo>> productInfo = [](auto&) { return nullptr; };
        // purchaseCount gets a copy of the default and no link to it: a test that replaces
        // inStockCount leaves purchaseCount at 0.
        ById<std::uint32_t> inStockCount = [](auto&) { return 0; }, purchaseCount = inStockCount;
        ById<Ptr<const PromotionShowStatus>> promotionStatus = [](auto&) { return nullptr; };
        std::function<std::string(const std::string&, Decimal&)> localizedPrice = [](auto&, auto&) {
            return "";
        };
        std::set<int> clearedChapters;
        std::set<std::string> clearedStages;
        bool wasLastDungeonLost = false;
        std::uint64_t loginDays = 0;
    };

    QueriesOfTest() { ProductQueries::setCurrent(_queries); }
    ~QueriesOfTest() { ProductQueries::setCurrent(nullptr); }
    Answers* operator->() const { return &_queries->told; }

private:
    struct Queries final : ProductQueries {
        using Id = const std::string&;
        Answers told;

        Ptr<const IProductInfo> productInfo(Id id) const override { return told.productInfo(id); }
        std::uint32_t inStockCount(Id id) const override { return told.inStockCount(id); }
        Ptr<const PromotionShowStatus> promotionStatus(Id id) const override {
            return told.promotionStatus(id);
        }
        std::uint32_t purchaseCount(Id id) const override { return told.purchaseCount(id); }
        // No field of Answers stands behind this one, so no cost is ever covered here.
        bool isSufficient(const ProductCost&) const override { return false; }
        std::string localizedPrice(Id id, Decimal& price) const override {
            return told.localizedPrice(id, price);
        }
        bool hasClearedChapter(int id) const override { return told.clearedChapters.contains(id); }
        bool hasClearedStage(Id id) const override { return told.clearedStages.contains(id); }
        bool wasLastDungeonLost() const override { return told.wasLastDungeonLost; }
        std::uint64_t loginDays() const override { return told.loginDays; }
    };
    // Initialized before the constructor's body runs, so setCurrent gets an object that already
    // exists.
    Ptr<Queries> _queries = makePtr<Queries>();
};

}
