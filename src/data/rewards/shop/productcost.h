#pragma once
// The price of one purchase: what the player pays with, and how much.
#include "data/table/configinfo.h"

namespace Tavik {

namespace VoProduct {

NAMED_ENUM(CostType, std::uint8_t,
           Unknown,  // cannot be paid
           SoftCurrency, HardCurrency,
           IAP,         // bought in the store
           Item,        // items of the kind that costParam names
           Ads,         // an advert is watched
           DailyClick,  // free
           OutOfStock, );

}

// Tables write it as a command string:
//
//   SoftCurrency(100)      HardCurrency(50)     Item(itemId, 1)
//   IAP(productId, 0.99)   Ads(energyName)      DailyClick
struct ProductCost {
    VoProduct::CostType costType{};
    Decimal price;  // shown with as many decimals as it was written with
    NullableString costParam;

    ProductCost() = default;
    ProductCost(VoProduct::CostType costType, Decimal price, const NullableString& costParam = {})
        : costType(costType), price(price), costParam(costParam) {}
    // Reads a command string. Throws ArgumentException for an unknown type or a missing parenthesis; what is
    // wrong with the arguments is logged and leaves a price of 0.
    explicit ProductCost(std::string_view costDesc);

    static const ProductCost& outOfStock();
    static const ProductCost& errorCost();  // of a product that cannot be found

    // Without its fraction. Throws OverflowException for what no int can hold.
    int priceAsInt() const { return price.toInt(); }
    bool checkCurrencySufficient() const;  // whether the player can pay it once

    std::string getCostDisplayText() const;  // nothing when it is out of stock
    // The store's text, and its number in `price_`. "error_cost" and 0 when the store does not know it.
    std::string getIAPLocalizedPrice(Decimal& price_) const;
    // A former, higher price, to be shown crossed out.
    std::string getFakeOldPrice(float multiplier) const;
    std::string getCostDisplayIcon() const;  // a sprite's name, or nothing
    static std::string errorCostStringLocalized();

    std::string toText() const;
    static std::optional<ProductCost> fromText(std::string_view text);
    bool operator==(const ProductCost&) const = default;
    void fields(FieldList& f) { f("costType", costType)("price", price)("costParam", costParam); }
};

}
