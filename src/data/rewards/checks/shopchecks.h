#pragma once
// Every product can be found, paid and given.
#include "data/rewards/shop/productinfo.h"
#include "data/table/compiler/tablechecks.h"

namespace Tavik::RewardChecks {

// Every product by its id, as the shop will find it.
using Catalogue = OrderedMap<std::string, const IProductInfo*>;
void fillCatalogue(TableReport& report, Catalogue& catalogue);

void checkCost(const ProductCost& cost, const Catalogue& catalogue, const Place& at);
void checkShops(TableReport& report, const Catalogue& catalogue);

}
