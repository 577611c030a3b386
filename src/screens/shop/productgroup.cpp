/*
 * Builds the cards of one shop category and keeps the countdown on their shelf. setProductToSale
 * replaces the cards and may also file them in a map that its caller owns. setRefreshTime starts
 * the countdown by storing an end time, and tickTimePerMinute, which somebody else must call,
 * works out from it what is left.
 */
#include "screens/shop/productgroup.h"

namespace Tavik {

using VoProduct::Category;

ShopProductGroupElement::ShopProductGroupElement(Parent parent, std::string_view path, Category category)
    : UIElement(parent, path), category(category) {
    // Hidden until setRefreshTime is called, so a shelf without a deadline shows no timer.
    UIE_ShopProductGroup_timer.setEnabled(false);
}

ShopProductGroupElement::LayOutType ShopProductGroupElement::getLayoutByCategory(Category category) {
    switch (category) {
        case Category::HardCurrency:
        case Category::SoftCurrency:
        case Category::DailyShop:
            return LayOutType::Layout_S;
        case Category::MonthCard:
        case Category::Bundle:
            return LayOutType::Layout_L;
        case Category::ChapterChest:
            return LayOutType::Carousel;
        default:
            return LayOutType::None;
    }
}

void ShopProductGroupElement::setProductToSale(const CategorizeProductInfos& products,
                                               Callback<ShopProductElement&> onProductSelected,
                                               const ShopProductElement::IconCallback& onPreviewItemClicked,
                                               CardsById* productElementMap,
                                               ShopProductElement::DisplayOption options) {
    UIE_ListView_ItemToSale.clearSequence();
    for (int i = 0; i < products.count(); ++i) {
        // A missing product is logged and skipped, but i still moves on: with the second of three
        // missing, the cards get the indexes 0 and 2.
        if (!products[i]) {
            LogUtil::logError("Missing Product");
            continue;
        }
        auto card = makePtr<ShopProductElement>(i, products[i], products.category);
        card->showProduct(options, onPreviewItemClicked);
        if (onProductSelected) card->setProductSelectedCallback(onProductSelected);
        UIE_ListView_ItemToSale.addElement(card);
        // The map gets a bare pointer that does not keep the card alive, so its entry must go
        // before the card does.
        if (productElementMap) productElementMap->set(card->productId, card.get());
    }
}

void ShopProductGroupElement::removeOutOfStockElement(ShopProductElement& element) {
    element.setEnabled(false);
    UIE_ListView_ItemToSale.removeElement(element);
}

void ShopProductGroupElement::setRefreshTime(TimeSpan timeRemaining) {
    // Keeps the moment of the end, not the span, so late or missed ticks add no error. With 90
    // minutes set at 22:30 the end is 00:00, and a tick at 22:45 shows 75 minutes.
    _refreshTime = DateTimeUtil::nowDateTime() + timeRemaining;
    updateRemainingTime(timeRemaining);
    UIE_ShopProductGroup_timer.setEnabled(true);
}

void ShopProductGroupElement::tickTimePerMinute() {
    // Past the end the difference turns negative; the floor of zero keeps the text from showing
    // that.
    updateRemainingTime(std::max(TimeSpan(), _refreshTime - DateTimeUtil::nowDateTime()));
}

void ShopProductGroupElement::updateRemainingTime(TimeSpan span) {
    UIE_ShopProductGroup_timer.setProperty(
        "REFRESH_TIMER",
        formatText(LocalizationKey{"ui_shop_product_group_timer"}.localized(), DateTimeUtil::toHHMM(span)));
}

}
