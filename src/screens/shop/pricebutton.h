#pragma once
// A button that tells a price, in the colour of what is paid with. Its view is UI/MainBase/Shop/Price.
#include "data/config/gamestyle.h"
#include "data/rewards/shop/productcost.h"
#include "ui/element/controls.h"
#include "ui/element/displays.h"

namespace Tavik {

// Shows the sprite of that name, and hides for an empty one.
void showSprite(SpriteElement& image, const std::string& name);

class PriceButtonElement final : public ButtonElement {
public:
    PriceButtonElement(Parent parent = {}, std::string_view path = {});

    void setCost(const ProductCost& cost);  // all of the three below
    void setPrice(const std::string& costIconName, const std::string& price);
    void setColor(GameStyle::ButtonColor color);
    // Then it says that none is charged.
    void setPricedInMoney(bool isMoney) { _notCharged.setEnabled(isMoney); }

private:
    SpriteElement UIE_Image_Icon{*this, "UIE_Image_Icon"};
    UIElement _notCharged{*this, "notCharged"};
};

}
