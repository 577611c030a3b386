/*
 * Draws a product on its card, part by part as the caller's flags ask. showProduct reads the
 * product's record and hands each wanted part to its setter, and the cost is worked out anew at
 * each drawing. The amount has no flag and is set on every call.
 */
#include "screens/shop/productcard.h"

#include "data/rewards/shop/productrules.h"
#include "ui/panel/panel.h"

namespace Tavik {

using VoProduct::Category, VoProduct::CostType;

void TagElement::setTag(const std::string& text) {
    setEnabled(!text.empty());
    setProperty("text", text);
}

void showRewardPreview(UIPanelElement& panel, const SquareIconElementNew& icon) {
    panel.adjustCanvasForFullScreenPanel(SquareIconUtil::tryShowInfoPopUpOnClick(icon));
}

// "x450" for a product that is so much of one thing.
static std::string amountText(const IProductInfo& product) {
    // Several rewards, a null one, or rewards that are shown as previews give no amount. The empty
    // text then hides the tag.
    if (product.showRewardPreview || product.rewards.size() != 1 || !product.rewards[0]) return "";
    auto display = SquareIconUtil::getRewardItemDisplay(*product.rewards[0]);
    return display && display->quantity ? SquareIconUtil::countText(*display->quantity) : "";
}

// The id is copied out of the product, which therefore must not be null.
ShopProductElement::ShopProductElement(int index, Info<IProductInfo> product, Category category)
    : index(index), productInfo(product), productId(product->productId), category(category) {}

void ShopProductElement::showProduct(DisplayOption options, const IconCallback& onPreviewItemClicked) {
    using enum DisplayOption;
    // Stands for all of them: setPreviewRewards cuts it down to the number there is.
    constexpr int ALL_PREVIEWS = 999;
    constexpr float OLD_PRICE_FACTOR = 6;
    auto wants = [&](DisplayOption part) { return ShopProductElementExtension::hasAnyFlag(options, part); };
    auto& product = *productInfo;
    // Products of other categories get an empty old price, which also clears one that was drawn
    // before.
    bool hasOldPrice = product.category == Category::ChapterChest || product.category == Category::Bundle;

    if (wants(SetName)) setName(product.getLocalizedProductName());
    if (wants(SetIcon)) setProductIcon(product.iconPath);
    if (wants(SetTheme)) setTheme(product.theme);
    if (wants(SetEffect)) setEffect(product.effect);
    if (wants(SetPreviewRewards) && product.showRewardPreview)
        setPreviewRewards(product.rewards, ALL_PREVIEWS, onPreviewItemClicked);
    if (wants(SetPrice)) showCurrentPrice();
    if (wants(SetDiscount)) setDiscount(VoProduct::getDiscountTagText(product));
    if (wants(SetSlashPrice))
        setSlashPrice(hasOldPrice ? VoProduct::getUpdatedCost(product).getFakeOldPrice(OLD_PRICE_FACTOR)
                                  : "");
    // This empties the sticker, so a bonus has to be set after showProduct and not before it.
    if (wants(SetBonus)) setBonus("");
    _amount.setTag(amountText(product));
}

// Asks for the cost again, so calling this alone is enough when the price of the product has
// changed.
void ShopProductElement::showCurrentPrice() {
    auto cost = VoProduct::getUpdatedCost(*productInfo);
    UIE_ExclamationMark.setEnabled(cost.costType == CostType::Ads || cost.costType == CostType::DailyClick);
    UIE_PriceTag.setCost(cost);
}

void ShopProductElement::setPrice(const std::string& costIconName, const std::string& price,
                                  bool showExclamation) {
    // The colour and the money note stay as the last whole cost left them.
    UIE_ExclamationMark.setEnabled(showExclamation);
    UIE_PriceTag.setPrice(costIconName, price);
}

void ShopProductElement::setPreviewRewards(const Rewards& infos, int maxPreview, IconCallback onClick) {
    // Of 5 rewards, a maximum of 3 shows 3, 999 shows 5 and -1 shows none.
    auto count = std::clamp(maxPreview, 0, int(infos.size()));
    UIE_ListView_RewardPreviews.setRewards(Rewards(infos.begin(), infos.begin() + count), {},
                                           std::move(onClick));
}

void ShopProductElement::setProductSelectedCallback(Callback<ShopProductElement&> callback) {
    // The click holds a pointer to this card, which must therefore live as long as the click can
    // come.
    setLeftClick([this, callback] { callback(*this); });
}

}
