#pragma once
// What a page of the shop shows: products, under the headings of their categories.
#include "mainbase/purchase/productcatalogue.h"

namespace Tavik {

struct CategorizeProductInfos {
    VoProduct::Category category{};
    ProductList products;

    int count() const { return int(products.size()); }
    const Info<IProductInfo>& operator[](int index) const { return products[index]; }
};

struct ShopDisplayDesc {
    List<CategorizeProductInfos> product;  // the groups, from the top of the page down

    void addProductGroup(VoProduct::Category category, ProductList products) {
        product.push_back({category, std::move(products)});
    }
};

}
