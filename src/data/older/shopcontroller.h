#pragma once
// The engine's own shop: products with their purchase counts, and the visible ones by catalogue.
#include "data/conditions/condition.h"
#include "data/older/controllerinfos.h"
#include "reactive/older/grouped.h"

namespace ZephGameEngine {

namespace observable = ZephEngine::observable;

struct IProductInfo {
    virtual ~IProductInfo() = default;
    virtual std::string productId() const = 0;
    virtual std::string catalogId() const = 0;
};

class ShopController {
public:
    // To change it, put a changed copy in its place.
    struct Product {
        Ptr<const IProductInfo> productInfo;
        Info<TimedProductInfo> timedProductInfo;  // may be empty; its catalogue wins
        int purchaseCount = 0;
        bool isVisible = false;
        List<Ptr<ICondition>> allConditions;

        std::string productId() const { return productInfo->productId(); }
        std::string catalogId() const {
            return timedProductInfo ? timedProductInfo->catalogId : productInfo->catalogId();
        }
    };

    using Products = observable::KeyedSet<std::string, Ptr<const Product>>;

    // A part of the shop with contents of its own.
    struct ZephShop {
        virtual ~ZephShop() = default;
        virtual void clear() {}  // the game starts again
    };

    static ShopController& instance();

    const Ptr<Products> products;
    const Ptr<observable::Map<std::string, Ptr<const Product>>> visibleProducts;
    // Visible products in no catalogue are left out.
    const Ptr<observable::Group<std::string, Ptr<const Product>>> catalogs;
    OrderedMap<std::string, Ptr<ZephShop>> shops;

private:
    ShopController();
    Registration _restart;
};

}
