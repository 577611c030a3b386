/*
 * Draws the products of the changing shops and keeps them in the save's stock house. A request
 * first reads the saved stock. If there is none, the pool function supplies the table rows, a
 * generator picks products from them, and the picks are stored and saved. The keepers at the end
 * tie a stock type to its table.
 */
#include "mainbase/shop/shopkeeper.h"

#include "data/rewards/shop/productrules.h"
#include "mainbase/save/playerdatagateway.h"
#include "runtime/time/clock.h"

namespace Tavik::ShopKeeper {

// --- drawing

static std::mt19937 newRandom() { return std::mt19937(runtime::DeviceClock::localNow().millisecond()); }

// Walks the pool and takes weights off a random number until it drops below zero. With weights 3,
// 0 and 2 the total is 5: picks 0 to 2 give the first product, 3 and 4 the third. A null entry
// weighs 0 and cannot be drawn.
Info<IProductInfo> ProductGenerator::drawFromPool(const ProductPool& pool, std::mt19937* random) {
    auto weightOf = [](auto& product) { return product ? product->poolWeight : 0; };
    std::int64_t total = 0;
    for (auto& product : pool) total += weightOf(product);
    if (total <= 0) return {};
    std::int64_t pick = (random ? (*random)() : newRandom()()) % total;
    for (auto& product : pool) {
        pick -= weightOf(product);
        if (pick < 0) return product;
    }
    // Not reached while the total is positive: the pick starts below it, so taking off all the
    // weights ends below zero.
    return {};
}

void ProductGenerator::generate_WeightedRandom(const SlotList& inputSlotsInfo, ProductList& outputResults) {
    // One generator serves all slots. Seeding a new one for each slot could repeat the same
    // millisecond, and equal pools would then give equal products.
    auto random = newRandom();
    for (auto& slot : inputSlotsInfo)
        if (auto product = drawFromPool(slot->getProductPool(), &random)) outputResults.push_back(product);
}

// Appends to the output in table order and skips null rows. Nothing is random here.
void ProductGenerator::generate_isDailyLimitType(const ProductList& inputSlotsInfo,
                                                 ProductList& outputResults) {
    for (auto& product : inputSlotsInfo)
        if (product && VoProduct::isDailyLimited(*product)) outputResults.push_back(product);
}

// --- stocking

static void stock(const ProductList& products, CustomStockType stockType, ShopData& shopData, bool autoSave) {
    shopData.stockHouse.setStocks(stockType, VoProduct::toStocks(products));
    savePlayerDataIf(autoSave);
}

// The buffer is cleared first because the generator appends. A slot that yields nothing leaves no
// gap, so a position in the buffer is not a slot number.
void refreshSlotInfo(ProductList& buf, const SlotList& genInput, CustomStockType stockType,
                     ShopData& shopData, bool autoSave) {
    buf.clear();
    ProductGenerator::generate_WeightedRandom(genInput, buf);
    stock(buf, stockType, shopData, autoSave);
}

// `genInput` must not be the same list as `buf`, which is emptied before the input is read.
void refreshDailyLimitInfo(ProductList& buf, const ProductList& genInput, CustomStockType stockType,
                           ShopData& shopData, bool autoSave) {
    buf.clear();
    ProductGenerator::generate_isDailyLimitType(genInput, buf);
    stock(buf, stockType, shopData, autoSave);
}

// Fills the list with what the save has in stock. Tells whether that has to be drawn first.
static bool readOrAskForDraw(ProductList& buf, bool hasPool, CustomStockType stockType, ShopData& shopData) {
    // Without a pool function the answer is false and the list stays empty, which keeps the
    // callers from invoking an empty std::function.
    buf.clear();
    if (!hasPool) {
        LogUtil::logException(Exception(formatText("SlotPoolFn is null: {0}", stockType)));
        return false;
    }
    // A null answer alone asks for a draw. Stock that is there is taken as it is, even if it gives
    // no products.
    auto* stocks = shopData.stockHouse.getStocks(stockType);
    if (stocks) VoProduct::toInfos(*stocks, buf);
    return !stocks;
}

// `refreshed` is overwritten, not merged. `saveIfRefreshed` acts through the OneWrite scope,
// because the refresh itself runs with its default `autoSave`.
const ProductList& getLatestSlotProducts(ProductList& buf, const SlotPoolFn& slotPoolFn,
                                         CustomStockType stockType, ShopData& shopData, bool& refreshed,
                                         bool saveIfRefreshed) {
    refreshed = readOrAskForDraw(buf, bool(slotPoolFn), stockType, shopData);
    OneWrite write(saveIfRefreshed);
    if (refreshed) refreshSlotInfo(buf, slotPoolFn(), stockType, shopData);
    return buf;
}

const ProductList& getLatestDailyLimitedProducts(ProductList& buf, const InfoPoolFn& infoPoolFn,
                                                 CustomStockType stockType, ShopData& shopData,
                                                 bool& refreshed, bool saveIfRefreshed) {
    refreshed = readOrAskForDraw(buf, bool(infoPoolFn), stockType, shopData);
    OneWrite write(saveIfRefreshed);
    if (refreshed) refreshDailyLimitInfo(buf, infoPoolFn(), stockType, shopData);
    return buf;
}

}

namespace Tavik {

// The constructors below pass this as a function, so the table is read at the time of a draw and
// not when the keeper is built.
template <class Row, class As = IShopProductSlot> static List<Info<As>> rowsOf() {
    auto& rows = Row::manager().values();
    return List<Info<As>>(rows.begin(), rows.end());
}

DailyShopKeeper::DailyShopKeeper()
    : stock_Daily(CustomStockType::Shop_Daily, rowsOf<VoDailyShopSlotInfo>),
      stock_DailyExtras(CustomStockType::Shop_Daily_Extra, rowsOf<VoProductInfo, IProductInfo>) {}

void DailyShopKeeper::openShop(ShopData& shopSave, bool& refreshed, bool saveIfRefreshed) {
    OneWrite write(saveIfRefreshed);
    // The second stock needs its own flag, since getLatestProduct overwrites the one it is given.
    // Sharing it would lose a refresh of the first stock.
    bool areExtrasRefreshed = false;
    stock_Daily.getLatestProduct(shopSave, refreshed);
    stock_DailyExtras.getLatestProduct(shopSave, areExtrasRefreshed);
    refreshed |= areExtrasRefreshed;
}

DiscountShopKeeper::DiscountShopKeeper()
    : stock_Daily(CustomStockType::Discount_Daily, rowsOf<VoDailyDiscountSlotInfo>),
      stock_Weekly(CustomStockType::Discount_Weekly, rowsOf<VoWeeklyDiscountSlotInfo>),
      stock_Monthly(CustomStockType::Discount_Monthly, rowsOf<VoMonthlyDiscountSlotInfo>) {}

// Null info is refused before its index is read. With 5 days required, a progress of 4 is too
// little and 5 is enough, as long as the step is unclaimed.
bool DiscountShopKeeper::isProgressClaimable(const ShopData& shopData,
                                             const Info<VoLimitedDiscountAchievementInfo>& info) {
    return info && !checkClaimedProgress(shopData, info->index) &&
           std::int64_t(shopData.discountShop.progress) >= info->requiredPurchaseDayCount;
}

}
