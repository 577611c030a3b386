/*
 * Turns the state of an offer into its button's label, icon and whether it can be pressed.
 */
#include "screens/offers/offerbutton.h"

namespace Tavik {

void showOfferButton(PriceButtonElement& button, OfferButtonState state, const std::string& priceIcon,
                     const std::string& price) {
    using enum OfferButtonState;
    // Without this check, an undefined value would be labelled as claimed and yet could be
    // pressed.
    if (!enumDefined(state)) throw ArgumentOutOfRangeException("state");
    LocalizationKey claim{state == Claimable ? "ui_month_card_claimable" : "ui_month_card_claimed"};
    button.setInteractable(state != Claimed);
    button.setPrice(state == Purchase ? priceIcon : "", state == Purchase ? price : claim.localized());
    button.setPricedInMoney(state == Purchase && priceIcon.empty());  // what else is paid with has an icon
}

}
