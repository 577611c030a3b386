/*
 * Reads, writes and displays the price of a purchase. The constructor parses a command string and
 * lets the cost type decide which arguments are read, and toText writes them back in the same
 * order. Display texts come from the price itself, except for store purchases: there costParam
 * leads to a product, whose store id leads to the store's own text. Those lookups and the check of
 * what the player can pay need ProductQueries to be installed first.
 */
#include "data/rewards/shop/productcost.h"

#include "core/extensions.h"
#include "core/text/localnumber.h"
#include "data/rewards/shop/productinfo.h"
#include "data/rewards/shop/productqueries.h"
#include "data/table/commandstringutil.h"
#include "data/table/infoutil.h"
#include "data/table/localizationinfo.h"

namespace Tavik {

using VoProduct::CostType;
using ZephGameEngine::InfoUtil;

static std::string localized(const char* key) { return LocalizationInfo::manager().getString(key); }

// --- command strings

static void readAmount(const List<std::string>& arguments, std::string_view costDesc, ProductCost& cost) {
    // With the wrong number of arguments the price keeps its default of 0, and arguments[0] is not
    // touched.
    if (!CommandStringUtil::checkParam(arguments, 1, cost.costType, costDesc)) return;
    auto amount = CommandStringUtil::tryParseDecimal(arguments[0]);
    cost.price = amount.value_or(Decimal());
    if (!amount)
        LogUtil::logError(formatText(
            "Product Cost Param: {0} Decimal Amount from String value is null or whitespace", cost.costType));
}

static void readIdAndAmount(const List<std::string>& arguments, std::string_view costDesc,
                            ProductCost& cost) {
    if (!CommandStringUtil::checkParam(arguments, 2, cost.costType, costDesc)) return;
    cost.costParam = arguments[0];
    if (StringExtension::isNullOrWhiteSpace(arguments[0])) {
        LogUtil::logError(
            formatText("Product Cost Param: {0} ID from String value is null or whitespace", cost.costType));
        // A visible marker takes the place of the blank id. toText leaves out an empty costParam,
        // so without the marker it would write one argument where reading asks for two.
        cost.costParam = "!ErrorCostParam";
    }
    // The amount is read even after a bad id, so both mistakes show up in the log at once.
    auto amount = CommandStringUtil::tryParseDecimal(arguments[1]);
    cost.price = amount.value_or(Decimal());
    if (!amount)
        LogUtil::logError(formatText("Product Cost Param: {0} Decimal Amount parse failed from {1}",
                                     cost.costType, arguments[1]));
}

ProductCost::ProductCost(std::string_view costDesc) {
    auto command = InfoUtil::parseCommand<CostType>(costDesc);
    costType = command.type;
    switch (costType) {
        case CostType::SoftCurrency:
        case CostType::HardCurrency:
            readAmount(command.variables, costDesc, *this);
            return;
        case CostType::IAP:
        case CostType::Item:
            readIdAndAmount(command.variables, costDesc, *this);
            return;
        case CostType::Ads:
            // The parameter of an advert is optional, hence no check of the count and no error
            // without it.
            if (!command.variables.empty()) costParam = command.variables[0];
            return;
        case CostType::Unknown:
        case CostType::DailyClick:
        case CostType::OutOfStock:
            return;
    }
    // The switch names every cost type, so only a value outside the enum gets here.
    throw ArgumentOutOfRangeException("cmdType");
}

std::string ProductCost::toText() const {
    List<std::string> arguments;
    if (!costParam.isNullOrEmpty()) arguments.push_back(costParam);
    // Relies on the order of the enum: SoftCurrency, HardCurrency, IAP and Item must stay next to
    // each other, as they are the types with an amount. An Item cost of 2 with the id Key becomes
    // "Item(Key, 2)".
    if (costType >= CostType::SoftCurrency && costType <= CostType::Item) arguments.push_back(price.toText());
    auto type = runtime::toText(costType);
    return arguments.empty() ? type : type + "(" + joinText(arguments, ", ") + ")";
}

std::optional<ProductCost> ProductCost::fromText(std::string_view text) {
    try {
        // Bad arguments are only logged by the constructor, so such a text still gives a cost,
        // with a price of 0.
        return ProductCost(text);
    } catch (const ArgumentException&) {
        return std::nullopt;
    }
}

// --- what the player sees and can pay

const ProductCost& ProductCost::outOfStock() {
    static const ProductCost cost(CostType::OutOfStock, 0);
    return cost;
}
const ProductCost& ProductCost::errorCost() {
    static const ProductCost cost;
    return cost;
}

bool ProductCost::checkCurrencySufficient() const { return ProductQueries::current().isSufficient(*this); }

std::string ProductCost::errorCostStringLocalized() { return localized("error_cost"); }

std::string ProductCost::getCostDisplayText() const {
    switch (costType) {
        case CostType::Unknown:
            return "UNKNOWN" + localNumber(price);
        case CostType::IAP: {
            Decimal storePrice;
            return getIAPLocalizedPrice(storePrice);
        }
        case CostType::Item:
            return "x" + localNumber(price);
        case CostType::Ads:
        case CostType::DailyClick:
            return localized("freePrice");
        case CostType::OutOfStock:
            return {};
        // Only the two currencies are left for this case.
        default:
            return localNumber(price);
    }
}

std::string ProductCost::getIAPLocalizedPrice(Decimal& price_) const {
    // Set before the lookups, so the caller has a defined number even when the cost is no IAP or
    // its product is unknown.
    price_ = 0;
    auto product = costType == CostType::IAP ? ProductQueries::current().productInfo(costParam) : nullptr;
    auto text = product ? ProductQueries::current().localizedPrice(product->getStoreId(), price_) : "";
    return text.empty() ? errorCostStringLocalized() : text;
}

std::string ProductCost::getFakeOldPrice(float multiplier) const {
    // Outside the store the number stands alone: a price of 50 with a multiplier of 2 shows 100.
    if (costType != CostType::IAP) return localNumber((price * Decimal::fromFloat(multiplier)).toWholeText());

    // The store's text with another number in it has the right currency at the right end.
    Decimal storePrice;
    auto text = getIAPLocalizedPrice(storePrice);
    auto oldPrice = localNumber((storePrice * Decimal::fromFloat(multiplier)).toWholeText());
    constexpr const char* DIGITS = "0123456789";
    auto first = text.find_first_of(DIGITS);
    // A text without such digits, as an error text may be, offers no place for the number, so it
    // is returned alone.
    if (first == std::string::npos) return oldPrice;
    // Replaces everything from the first digit to the last, separators included. For "$5.00" and a
    // multiplier of 2, first is 1 and the last digit is at 4, so four characters give way to "10"
    // and the result is "$10".
    return text.replace(first, text.find_last_of(DIGITS) + 1 - first, oldPrice);
}

std::string ProductCost::getCostDisplayIcon() const {
    switch (costType) {
        case CostType::SoftCurrency:
            return "Common-icon-coin";
        case CostType::HardCurrency:
            return "Common-icon-gem";
        case CostType::Ads:
            return "Common-icon-ads";
        case CostType::OutOfStock:
            return "Common-icon-tick";
        default:
            return {};
    }
}

}
