/*
 * Builds a chain of live views over one keyed set of products: the set feeds the visible products,
 * and these feed the groups by catalogue. Changes are made in the set alone. Before the game
 * starts again, the shops and then the products are emptied.
 */
#include "data/older/controllers/shopcontroller.h"

#include "basics/names.h"
#include "data/older/restart.h"

namespace ZephGameEngine {

using ProductPtr = Ptr<const ShopController::Product>;

void ShopController::Product::Dispose() const {
    for (auto& condition : allConditions) condition->Dispose();
}

ShopController& ShopController::instance() {
    static auto* const instance = new ShopController;
    return *instance;
}

static Ptr<observable::Group<std::string, ProductPtr>> groupByCatalog(
    observable::Map<std::string, ProductPtr>& all) {
    auto listed = observable::FilteredSeqExtension::filterBy(
        *all.values(), [](const ProductPtr& p) { return !trimText(p->catalogId()).empty(); });
    return observable::GroupExtension::groupBy(*listed, [](const ProductPtr& p) { return p->catalogId(); });
}

ShopController::ShopController()
    : products(makePtr<Products>([](const ProductPtr& p) { return p->productId(); })),
      visibleProducts(observable::FilteredMapExtension::filterBy(
          *products, [](const ProductPtr& p) { return p->isVisible; })),
      catalogs(groupByCatalog(*visibleProducts)),
      _restart(onBeforeRestartGame().register_([this] {
          for (auto [name, shop] : shopDic) shop->clear();
          // The conditions are disposed while the set still holds the products; after the clear
          // nothing here leads to them.
          for (auto [id, product] : *products) product->Dispose();
          products->clear();
      })) {}

}
