#pragma once
// Every product that the game can sell: those that are always on offer, then all that the slots of the
// changing shops can draw. It is built at its first use, for which the tables must have loaded.
#include "data/rewards/shop/productinfo.h"
#include "platform/services/outside/storesdk.h"

namespace Tavik {

using ProductList = List<Info<IProductInfo>>;

struct VoProductCatalogue {
    // None, and an error in the log, for an id that no product has.
    static Info<IProductInfo> getPossibleProductInfo(const std::string& productId);
    static const ProductList* getProductListByCategory(VoProduct::Category category);  // none for None

    // What the store sells, under the store's own ids.
    static std::string getIAPProductStoreId(const std::string& productId);
    static OrderedMap<std::string, StoreProductType> getIAPProducts();
    static Info<IProductInfo> findByStoreId(const std::string& storeId);
};

}
