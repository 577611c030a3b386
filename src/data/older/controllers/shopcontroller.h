#pragma once
// The engine's own shop: products with their purchase counts, and the visible ones by catalogue.
#include "core/names.h"
#include "data/conditions/condition.h"
#include "data/older/controllers/controllerinfos.h"
#include "reactive/older/grouped.h"

namespace ZephGameEngine {

namespace observable = ZephEngine::observable;

struct IProductInfo {
    virtual ~IProductInfo() = default;
    virtual std::string productId() const = 0;
    virtual std::string catalogId() const = 0;
};

// A way to pay: with the game's own currencies, or through a store.
struct IPaymentBridge {
    virtual ~IPaymentBridge() = default;
};

class ShopController {
public:
    struct InternalPaymentBridge : IPaymentBridge {};
    struct ProductTransaction {};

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
        Ptr<Product> Clone() const { return makePtr<Product>(*this); }
        void Dispose() const;  // its conditions stop watching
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
    OrderedMap<std::string, Ptr<ZephShop>> shopDic;
    OrderedMap<std::string, Future<bool>> shopRefreshDic;  // the shops that are fetching their contents

    const Ptr<IPaymentBridge> internalPaymentBridge = makePtr<InternalPaymentBridge>();
    OrderedMap<std::string, Ptr<IPaymentBridge>> externalPaymentBridges;
    Queue<ProductTransaction> outstandingTransactions;

private:
    ShopController();
    Registration _restart;
};

}
