#pragma once
// What something is paid with, and how much of that the player has. The view is UI/Parts/Amount.
//
//   ItemAmountUIElement gems{*this, "gems"};
//   gems.set(VoProduct::CostType::HardCurrency, "");
#include "data/rewards/shop/productcost.h"
#include "ui/element/displays.h"

namespace Tavik {

struct ItemIconImage : SpriteElement {
    using SpriteElement::SpriteElement;

    // Real money leaves the picture as it is. Throws ArgumentOutOfRangeException for what is no cost.
    void setIcon(VoProduct::CostType itemType, const std::string& itemId);
    void SetItemIcon(const std::string& itemId);  // none for an item that is in no table
};

class ItemAmountUIElement : public UIElement {
public:
    using UIElement::UIElement;

    // Follows the wallet or the inventory until the next call. Other costs only change the icon.
    void set(VoProduct::CostType type, const std::string& id);
    void setCurrencyAmount(int currencyKey);  // the amount alone, of gold or gems
    void reset() { _registrationGroup.unregister(); }

    ItemIconImage icon{*this, "icon"};
    VoProduct::CostType type{};
    std::string id;

private:
    void followCurrency(int freeKey, int paidKey);
    void followItem();

    RegistrationGroup _registrationGroup;
};

}
