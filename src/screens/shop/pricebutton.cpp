/*
 * Turns the cost of a product into the icon, text, colour and money note of a button. setCost sets
 * them all together, while the other setters change their own part and leave the rest as it was.
 */
#include "screens/shop/pricebutton.h"

namespace Tavik {

using GameStyle::ButtonColor;
using VoProduct::CostType;

void showSprite(SpriteElement& image, const std::string& name) {
    image.setSpriteName(name);
    image.setEnabled(!name.empty());
}

static ButtonColor colorOf(CostType type) {
    switch (type) {
        case CostType::SoftCurrency:
            return ButtonColor::Gold;
        case CostType::HardCurrency:
            return ButtonColor::Purple;
        case CostType::IAP:
        case CostType::DailyClick:
            return ButtonColor::Green;
        case CostType::Ads:
        case CostType::Item:
            return ButtonColor::Blue;
        // Cost types not named above fall back to grey.
        default:
            return ButtonColor::Grey;
    }
}

PriceButtonElement::PriceButtonElement(Parent parent, std::string_view path) : ButtonElement(parent, path) {
    // setPrice and setColor don't touch the note, so a button that is never given a whole cost
    // keeps it hidden.
    setPricedInMoney(false);
}

void PriceButtonElement::setCost(const ProductCost& cost) {
    setPrice(cost.getCostDisplayIcon(), cost.getCostDisplayText());
    setColor(colorOf(cost.costType));
    setPricedInMoney(cost.costType == CostType::IAP);
}

void PriceButtonElement::setPrice(const std::string& costIconName, const std::string& price) {
    setProperty("buttonText", price);
    showSprite(UIE_Image_Icon, costIconName);
}

// The view knows its colours by lower-case names, so Gold becomes "gold".
void PriceButtonElement::setColor(ButtonColor color) { setProperty("state", lowerText(enumName(color))); }

}
