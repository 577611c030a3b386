#pragma once
// A shelf: the cards of one category under a heading, and how long they stay.
#include "core/datetimeutil.h"
#include "mainbase/shop/shopdisplaydesc.h"
#include "screens/shop/productcard.h"

namespace Tavik {

class ShopProductGroupElement final : public UIElement {
public:
    MEMBER_ENUM(LayOutType, std::int32_t, None, Layout_S, Layout_M, Layout_L, Carousel);
    using CardsById = OrderedMap<std::string, ShopProductElement*>;

    ShopProductGroupElement(Parent parent, std::string_view path, VoProduct::Category category);
    explicit ShopProductGroupElement(VoProduct::Category category)
        : ShopProductGroupElement({}, {}, category) {}

    const VoProduct::Category category;

    void setHeaderText(const std::string& text) { setProperty("PRODUCT_GRP_HEADER", text); }
    void setLayout(LayOutType layoutType) { setProperty("state", stateText(layoutType)); }
    static LayOutType getLayoutByCategory(VoProduct::Category category);

    // Replaces all cards, and files the new ones in the map, if there is one. Of two with one id it keeps the
    // last.
    void setProductToSale(const CategorizeProductInfos& products,
                          Callback<ShopProductElement&> onProductSelected,
                          const ShopProductElement::IconCallback& onPreviewItemClicked,
                          CardsById* productElementMap, ShopProductElement::DisplayOption options);
    void removeOutOfStockElement(ShopProductElement& element);  // which ends with that
    bool isEmpty() const { return UIE_ListView_ItemToSale.empty(); }

    void setRefreshTime(TimeSpan timeRemaining);
    void updateRemainingTime(TimeSpan span);
    void tickTimePerMinute();

private:
    StaticUISequence<ShopProductElement> UIE_ListView_ItemToSale{*this, "UIE_ListView_ItemToSale"};
    UIElement UIE_ShopProductGroup_timer{*this, "UIE_ShopProductGroup_timer"};
    DateTime _refreshTime;
};

}
