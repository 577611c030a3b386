// Buys all that the game's tables sell, and kills the game at every write on the way.
#include "data/rewards/shop/productrules.h"
#include "mainbase/save/localplayerdatagateway.h"
#include "mainbase/shop/market.h"
#include "runtime/store/preferences.h"

namespace Tavik {

using namespace Currency;
using runtime::Preferences;
using VoProduct::CostType;

namespace {

// Buys a product, keeps a copy of the disk at each moment where the game could die, and then
// starts the game from each copy to see that it ends with the same belongings.
struct EveryProduct : Market {
    // What a killed game leaves behind.
    struct Disk {
        // The default values read the storage, so merely constructing a Disk takes the snapshot.
        std::string save = storedEntry();
        std::string openPurchases = Preferences::get().text(StoreSdk::OPEN_PURCHASES_KEY);
    };
    void startFrom(const Disk& disk) {
        // Both parts go back before the start, since startGame() builds the purchase service anew
        // and it has to find the open purchases that belong to this save.
        setStoredEntry(disk.save);
        Preferences::get().setText(StoreSdk::OPEN_PURCHASES_KEY, disk.openPurchases);
        startGame();
    }

    // The state is joined into one text so that a failed comparison shows at once which number
    // differs.
    static std::string belongings(const std::string& productId) {
        List<std::string> counts;
        for (int currency : {GOLD, GEMS, ESSENCE, REVIVE_TOKENS})
            counts.push_back(toText(amountOf(currency)));
        int items = 0;
        for (auto& item : playerSave().inventory->items) items += item.count;
        return formatText("{0}; {1} items, {2} gears, bought {3} times", joinText(counts, " "), items,
                          playerSave().armoury->gears.size(),
                          PurchaseService::getPurchaseRecord(productId).purchaseCount);
    }

    void buyAndKill(const IProductInfo& product, const ProductCost& cost) {
        SCOPED_TRACE(formatText("{0} for {1}", product.productId, cost));
        ASSERT_EQ(VoProduct::getUpdatedCost(product), cost);
        auto goldUsed = counter("goldUsedAmountCount"), gemsUsed = counter("gemUsedAmountCount");

        List<Disk> kills;
        auto watch = LocalPlayerDataGateway::playerDataSaved().register_([&] { kills.emplace_back(); });
        auto purchase = shop().purchaseProduct(product.productId, 1);
        if (cost.costType == CostType::IAP)
            kills.emplace_back();  // the store has sold, the game has not heard
        letServicesAnswer();
        // Dropping the handle ends the recording. The restarts below may save as well, and would
        // otherwise add to the list while the loop walks over it.
        watch = {};
        kills.emplace_back();

        ASSERT_TRUE(purchase.value().transactionSuccess);
        EXPECT_THAT(purchase.value().rewardResult->dispatchedRewards, testing::Not(testing::IsEmpty()));
        // Gives the price for the matching currency and 0 for others, so a store purchase must
        // leave both counters as they were.
        auto paidIn = [&](CostType type) { return cost.costType == type ? unsigned(cost.priceAsInt()) : 0; };
        EXPECT_EQ(counter("goldUsedAmountCount") - goldUsed, paidIn(CostType::SoftCurrency));
        EXPECT_EQ(counter("gemUsedAmountCount") - gemsUsed, paidIn(CostType::HardCurrency));

        // Taken before the loop, because startFrom() replaces the state it describes. The last
        // copy is the finished purchase, so the next product continues from there.
        auto expected = belongings(product.productId);
        for (auto& disk : kills) {
            startFrom(disk);
            EXPECT_EQ(belongings(product.productId), expected);
            EXPECT_EQ(Disk().openPurchases, "");
        }
    }
};

}

TEST_F(EveryProduct, IsPaidAndGrantedOnceWhereverTheGameIsKilled) {
    startGame();
    setAmount(GOLD, 100'000'000);
    setAmount(GEMS, 100'000'000);
    savePlayerData();
    int count = 0;
    for (int category = 1; category <= int(VoProduct::Category::DiscountShop_Monthly); ++category) {
        for (auto& product : *VoProductCatalogue::getProductListByCategory(VoProduct::Category(category))) {
            // As if it were the one that its slot has drawn.
            playerSave().shop->stockHouse = {};
            // Stocks the daily shop with just this product, so that a product sold there can be
            // bought whatever the draw was.
            playerSave().shop->stockHouse.setStocks(CustomStockType::Shop_Daily,
                                                    VoProduct::toStocks({product}));
            for (auto& cost : product->cost) buyAndKill(*product, cost);
            // By now the product was bought once for each of its costs. A limited product that
            // allows more purchases than it has costs would fail here.
            if (product->purchaseLimitType != VoProduct::PurchaseLimitType::Unlimited) {
                EXPECT_EQ(refusalOf(product->productId), VoPurchase::MessageType::OutOfStock);
            }
            ++count;
        }
    }
    // Without this the test would pass on empty tables, having bought nothing.
    EXPECT_GT(count, 30);
}

}
