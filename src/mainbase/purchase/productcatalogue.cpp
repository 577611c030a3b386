/*
 * Gathers the products of the fixed table and of the four slot tables into one index, by product
 * id and by category, and answers the lookups from it. A purchase goes from product id to store
 * id. One that the store hands back goes the other way, by a scan over the whole index.
 */
#include "mainbase/purchase/productcatalogue.h"

#include "data/rewards/shop/shopslotinfo.h"

namespace Tavik {

namespace {

using VoProduct::Category;

struct Catalogue {
    OrderedMap<std::string, Info<IProductInfo>> byId;
    OrderedMap<Category, ProductList> byCategory;

    // A product that lies in two pools passes through add twice, so its category list holds it
    // twice.
    Catalogue() {
        for (auto& product : VoProductInfo::manager().values()) add(product);
        addPools<VoDailyShopSlotInfo>();
        addPools<VoDailyDiscountSlotInfo>();
        addPools<VoWeeklyDiscountSlotInfo>();
        addPools<VoMonthlyDiscountSlotInfo>();
    }
    void add(const Info<IProductInfo>& product) {
        byId.add(product->productId, product);
        byCategory.obtain(product->category).push_back(product);
    }
    template <class Slot> void addPools() {
        for (auto& slot : Slot::manager().values())
            for (auto& product : slot->productPool) add(product);
    }
};

const Catalogue& catalogue() {
    // Never deleted, so the list pointers handed out stay good until the process ends.
    static const auto& catalogue = *new Catalogue;
    return catalogue;
}

}

Info<IProductInfo> VoProductCatalogue::getPossibleProductInfo(const std::string& productId) {
    if (auto* product = catalogue().byId.find(productId)) return *product;
    LogUtil::logError(productId.empty() ? "productId cannot be null"
                                        : "Unable to find any Info of " + productId);
    return {};
}

const ProductList* VoProductCatalogue::getProductListByCategory(Category category) {
    static const ProductList noProducts;
    if (category == Category::None) return nullptr;
    // A category without products gives an empty list, so null stands for None alone.
    auto* products = catalogue().byCategory.find(category);
    return products ? products : &noProducts;
}

std::string VoProductCatalogue::getIAPProductStoreId(const std::string& productId) {
    auto product = getPossibleProductInfo(productId);
    return product ? product->getStoreId() : "";
}

OrderedMap<std::string, StoreProductType> VoProductCatalogue::getIAPProducts() {
    OrderedMap<std::string, StoreProductType> products;
    for (auto [productId, product] : catalogue().byId) {
        std::string storeId;
        // The check also fills in the store id and the type used below.
        if (int type = 0; product->isValidIAPProduct(storeId, type))
            products.set(storeId, StoreProductType(type));
    }
    return products;
}

Info<IProductInfo> VoProductCatalogue::findByStoreId(const std::string& storeId) {
    // Without the test for empty, an empty id would match the first product that has no store id.
    for (auto [productId, product] : catalogue().byId)
        if (!storeId.empty() && product->getStoreId() == storeId) return product;
    return {};
}

}
