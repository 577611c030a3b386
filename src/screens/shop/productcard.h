/*
 * Keeps the parts of a product card as child elements and lets a caller draw them together or one
 * at a time. showProduct takes the parts from the product as the flags ask; a setter replaces a
 * single part, so it belongs after that call. The product's id and category are fixed when the
 * card is built.
 */
#pragma once
// One product on a shelf. The whole card is the button; its views are UI/MainBase/Shop/Card and WideCard.
#include "data/rewards/shop/productinfo.h"
#include "gameui/icons/rewardicons.h"
#include "screens/shop/pricebutton.h"

namespace Tavik {

// A sticker, which is there only while it has a text.
struct TagElement final : UIElement {
    using UIElement::UIElement;
    void setTag(const std::string& text);
};

// For a tap on a reward that a panel offers: opens its preview, and spares drawing the panel behind it.
class UIPanelElement;
void showRewardPreview(UIPanelElement& panel, const SquareIconElementNew& icon);

class ShopProductElement final : public ButtonElement {
public:
    // Each part has a bit of its own, so that parts can be joined in one value. All sets the full
    // 16 bits, 65535, and so would take in a further part up to 32768 as well.
    enum class DisplayOption : std::uint16_t {
        None = 0,
        SetName = 1,
        SetIcon = 2,
        SetTheme = 4,
        SetEffect = 8,
        SetPrice = 16,
        SetDiscount = 32,
        SetSlashPrice = 64,
        SetBonus = 128,
        SetPreviewRewards = 256,
        All = 65535
    };
    using IconCallback = SquareIconElementNew::IconCallback;

    // Leaves the card without a product, so showProduct and showCurrentPrice, which dereference
    // it, must not be called on it.
    ShopProductElement() = default;
    ShopProductElement(int index, Info<IProductInfo> productInfo, VoProduct::Category category);

    int index = 0;  // on its shelf
    Info<IProductInfo> productInfo;
    // Being const, these two rule out assigning one card to another; a different product needs a
    // new card.
    const std::string productId;
    const VoProduct::Category category{};

    // Parts whose flag is missing keep what they showed before. The callback goes to the reward
    // previews, and is used only when they are asked for and the product has them.
    void showProduct(DisplayOption options, const IconCallback& onPreviewItemClicked);
    void showCurrentPrice();
    void setProductSelectedCallback(Callback<ShopProductElement&> callback);

    void setName(const std::string& name) { setProperty("ItemNameText", name); }
    void setProductIcon(const std::string& iconPath) { showSprite(UIE_Image_ProductIcon, iconPath); }
    void setTheme(VoProduct::Theme theme) { setProperty("state", stateText(theme)); }
    void setEffect(VoProduct::Effect effect) {
        UIE_Effect_Shiny.setEnabled(effect == VoProduct::Effect::Shiny);
    }
    void setPrice(const std::string& costIconName, const std::string& price, bool showExclamation);
    void setDiscount(const std::string& discount) { UIE_DiscountTag.setTag(discount); }
    void setSlashPrice(const std::string& oldPrice) { setProperty("DISCOUNT_OFFER", oldPrice); }
    void setBonus(const std::string& bonusDesc) { UIE_BonusTag.setTag(bonusDesc); }
    void setPreviewRewards(const Rewards& infos, int maxPreview, IconCallback onClick);

private:
    SpriteElement UIE_Image_ProductIcon{*this, "UIE_Image_ProductIcon"};
    PriceButtonElement UIE_PriceTag{*this, "UIE_PriceTag"};
    UIElement UIE_Effect_Shiny{*this, "UIE_Effect_Shiny"}, UIE_ExclamationMark{*this, "UIE_ExclamationMark"};
    TagElement UIE_DiscountTag{*this, "UIE_DiscountTag"}, UIE_BonusTag{*this, "UIE_BonusTag"};
    // Filled by showProduct for a product made up of a single reward, and otherwise hidden.
    TagElement _amount{*this, "amount"};
    RewardSquareIconElementListNew UIE_ListView_RewardPreviews{*this, "UIE_ListView_RewardPreviews"};
};

namespace ShopProductElementExtension {

using DisplayOption = ShopProductElement::DisplayOption;
// True if the two share a bit. SetName with SetPrice is 1 + 16 = 17: asked for SetPrice, 17 & 16
// is 16 and so true; asked for SetIcon, 17 & 2 is 0 and so false. None matches nothing.
constexpr bool hasAnyFlag(DisplayOption value, DisplayOption flag) { return (int(value) & int(flag)) != 0; }
// Clears the flag's bits and keeps the others: All without SetPrice is 65535 - 16 = 65519. A flag
// that wasn't set changes nothing.
constexpr DisplayOption unsetFlag(DisplayOption value, DisplayOption flag) {
    return DisplayOption(int(value) & ~int(flag));
}

}

}
