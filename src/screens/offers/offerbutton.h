#pragma once
// The button of something that is bought once, and claimed from then on.
#include "screens/shop/pricebutton.h"

namespace Tavik {

NAMED_ENUM(OfferButtonState, std::int32_t, Purchase, Claimable, Claimed);

// Its price, "Claim", or "Claimed", which cannot be pressed.
void showOfferButton(PriceButtonElement& button, OfferButtonState state, const std::string& priceIcon,
                     const std::string& price);

}
