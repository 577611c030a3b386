#pragma once
// The shop's page: its shelves, one below the other. It is filled anew at every visit.
#include "screens/shop/productgroup.h"
#include "ui/panel/panel.h"

namespace Tavik {

class MainMenuShopPageUI final : public UIPanelElement {
public:
    static constexpr auto PATH = "UI/MainBase/ShopPage";
    ~MainMenuShopPageUI() override { unregisterPanelRegs(); }

    void setProductGroupsForSale(const ShopDisplayDesc& displayDesc,
                                 Callback<ShopProductElement&> onProductSelected);
    // After a purchase: a daily product shows its next price, and one that is gone for good leaves the page.
    void updateStockChanges(const std::string& productId, std::uint32_t remainStock);
    void unregisterPanelRegs();

    void setFocusToCurrencies() { setProperty("posY", 0.0f); }  // they come last
    void setSalesGroupAlpha(float alpha) { UIE_ListView_SaleGroups.setProperty("alpha", alpha); }
    void fadeInSalesGroup();

    static std::string getProductGroupHeaderText(VoProduct::Category category);
    ShopProductElement* getShopProductElement(const std::string& productID);  // logs one that is not there
    void onPreviewItemClicked(SquareIconElementNew& icon) { showRewardPreview(*this, icon); }

private:
    void refreshOutOffStockElement(ShopProductElement& card);

    StaticUISequence<ShopProductGroupElement> UIE_ListView_SaleGroups{*this, "UIE_ListView_SaleGroups"};
    List<TaskCancelAction> _timeTickRegs;
    ShopProductGroupElement::CardsById _productElementMap;
};

}
