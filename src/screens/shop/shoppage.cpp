/*
 * Lays out the shop as shelves and keeps them in step with what has been bought.
 * setProductGroupsForSale rebuilds everything and files each card by product id in
 * _productElementMap, which updateStockChanges uses to find the card of a purchase. The map holds
 * bare pointers and the timer tasks hold shelves, so both are emptied by unregisterPanelRegs
 * before the shelves are replaced, and also when the page is hidden or destroyed.
 */
#include "screens/shop/shoppage.h"

#include "data/rewards/shop/productrules.h"

namespace Tavik {

std::string MainMenuShopPageUI::getProductGroupHeaderText(VoProduct::Category category) {
    return LocalizationKey{"shop_category_" + toText(category)}.localized();
}

void MainMenuShopPageUI::setProductGroupsForSale(const ShopDisplayDesc& displayDesc,
                                                 Callback<ShopProductElement&> onProductSelected) {
    // Must come before the clearing below: the old ticks still hold their shelves, and the map
    // still points to the old cards.
    unregisterPanelRegs();
    UIE_ListView_SaleGroups.clearSequence();
    for (auto& products : displayDesc.product) {
        auto group = makePtr<ShopProductGroupElement>(products.category);
        group->setHeaderText(getProductGroupHeaderText(products.category));
        group->setLayout(ShopProductGroupElement::getLayoutByCategory(products.category));
        group->setProductToSale(products, onProductSelected,
                                {this, &MainMenuShopPageUI::onPreviewItemClicked}, &_productElementMap,
                                ShopProductElement::DisplayOption::All);
        if (products.category == VoProduct::Category::DailyShop) {
            group->setRefreshTime(DateTimeUtil::getDurationUntilNextDay());
            // The task captures the shelf's pointer by value and so keeps it alive until the task
            // is cancelled. The cancel action is stored for that.
            _timeTickRegs.push_back(
                DateTimeScheduler::Shared().addRepeatingTask(0, 60, [group] { group->tickTimePerMinute(); }));
        }
        UIE_ListView_SaleGroups.addElement(group);
    }
    // Back to the first shelf; setFocusToCurrencies uses 0 for the other end.
    setProperty("posY", 1.0f);
}

void MainMenuShopPageUI::unregisterPanelRegs() {
    // Dispatching the stored action is what cancels the task; clearing the list alone is not
    // relied on.
    for (auto& ticks : _timeTickRegs) ticks.dispatch();
    _timeTickRegs.clear();
    _productElementMap.clear();
}

void MainMenuShopPageUI::fadeInSalesGroup() {
    setSalesGroupAlpha(1);  // for a view that is not there yet, and so misses the clip
    UIE_ListView_SaleGroups.setProperty("animationPlay", "FADE_IN");
}

ShopProductElement* MainMenuShopPageUI::getShopProductElement(const std::string& productID) {
    if (auto* card = _productElementMap.find(productID)) return *card;
    LogUtil::logError("Unable to find ShopProductElement of " + productID);
    return nullptr;
}

// Takes the stock left after a purchase. A daily product keeps its card even at 0 and only shows
// its price anew. One limited per account stays untouched while, say, 2 are left, and loses its
// card at 0. Products with other limits don't change.
void MainMenuShopPageUI::updateStockChanges(const std::string& productId, std::uint32_t remainStock) {
    auto* card = getShopProductElement(productId);
    if (!card) return LogUtil::logError("ProductID To ProductElement not match:  != " + productId);
    if (!card->productInfo) return;
    if (VoProduct::isDailyLimited(*card->productInfo))
        card->showCurrentPrice();
    else if (card->productInfo->purchaseLimitType == VoProduct::PurchaseLimitType::PerAccount &&
             remainStock == 0)
        refreshOutOffStockElement(*card);
}

void MainMenuShopPageUI::refreshOutOffStockElement(ShopProductElement& card) {
    // Goes first, while the card and its id still exist; removing it from the shelf may end the
    // card.
    _productElementMap.remove(card.productId);
    for (ShopProductGroupElement& group : UIE_ListView_SaleGroups) {
        if (group.category != card.category) continue;
        group.removeOutOfStockElement(card);
        // An empty shelf leaves with its heading. The break that follows also keeps the loop from
        // walking on through a list that has just changed.
        if (group.isEmpty()) UIE_ListView_SaleGroups.removeElement(group);
        break;
    }
    // The shelves close up unseen.
    UIE_ListView_SaleGroups.setEnabled(false);
    NextFrame::execute(
        [this] {
            UIE_ListView_SaleGroups.setEnabled(true);
            fadeInSalesGroup();
        },
        1);
}

}
