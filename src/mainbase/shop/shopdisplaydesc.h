#pragma once
// What a page of the shop shows: products, under the headings of their categories.
#include "mainbase/purchase/productcatalogue.h"

namespace Tavik {

struct CategorizeProductInfos {
    VoProduct::Category category{};
    ProductList products;
};

struct ShopDisplayDesc {
    List<CategorizeProductInfos> productGroups;

    void addProductGroup(VoProduct::Category category, ProductList products) {
        productGroups.push_back({category, std::move(products)});
    }
};

}
