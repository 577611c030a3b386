#pragma once
// Opens the shop's two popups with what its service has on offer.
#include "mainbase/shop/shopservice.h"
#include "screens/offers/discountshoppopup.h"

namespace Tavik {

struct ShopService::UI {
    static void showCurrentActivePopUpBundle();  // or a message that tells why there is none
    static DiscountShopFSPopup& showDiscountShopFsPopUp();
    static DiscountShopFSPopup::DisplayDesc getDiscountShopDisplayDesc();
};

}
