// The shop and its offers.
#include "data/rewards/shop/popupbundledisplayinfo.h"
#include "mainbase/shop/shopservice.h"
#include "players/riches.h"
#include "players/wares.h"
#include "screens/offers/bundlepopup.h"
#include "screens/router/popups.h"
#include "tour/stops.h"

namespace Tavik {

namespace {

using VoProduct::Category, VoProduct::CostType;

// A panel that shopStops lists for a stop must be on screen in one of that stop's looks, or
// Tour::flaws reports it as never shown.
constexpr auto SHOP = "ShopPage", CONFIRM = "ShopProductConfirmPopupUI", ADVERT = "AdvertStandInUI",
               CARDS = "MonthCardFSPopup", PRIVILEGE = "LifetimePrivilegePopup", BUNDLE = "PopupBundlePopup",
               BARGAINS = "DiscountShopFSPopup";

void startWithStore(Tour& tour) {
    tour.start();
    tour.waitForStore();
}

void payInStore(Tour& tour) {
    tour.tap("ConfirmPopupUI", "confirmButton");
    tour.takeRewards();
}

void page(Tour& tour) {
    startWithStore(tour);
    Riches::everything();
    tour.openPage("Shop");
    tour.look("top");
    // The product is found by category and kind of cost, so the stop depends on no product name.
    tour.tap(SHOP, Wares::bringIntoView(tour, *Wares::find(Category::Bundle, CostType::IAP)));
    tour.look("confirm");
    tour.tap(CONFIRM, "UIE_Button_Confirm");
    tour.look("store");
    // Cancelling leaves the bundle unbought. The confirm popup must be gone as well before the
    // page beneath it is tapped again.
    tour.tap("ConfirmPopupUI", "cancelButton");
    tour.waitUntilGone(CONFIRM);

    auto gift = Wares::bringIntoView(tour, *Wares::find(Category::DailyShop, CostType::DailyClick));
    tour.tap(SHOP, gift);
    tour.takeRewards();
    // The first tap gave the gift at once; the same gift tapped again brings an advert. The look
    // rests for one second and pass adds two, so the rewards are taken after three seconds of
    // play.
    tour.tap(SHOP, gift);
    tour.look("advert", 1);
    tour.pass(2);
    tour.takeRewards();
    tour.turnWheel(SHOP, "shelves", -2);
    tour.look("sold-out");
    tour.tap("TopBar", "gem");
    tour.look("currencies");
}

void monthCards(Tour& tour) {
    startWithStore(tour);
    tour.tap("HomePage", "UIE_Button_MonthCard");
    tour.look("for-sale");
    // The names are held as std::string because card + "/..." would not compile with two plain
    // character pointers.
    for (std::string card : {"UIE_MonthCard_Normal", "UIE_MonthCard_Super"}) {
        tour.tap(CARDS, card + "/UIE_Button_Purchase");
        payInStore(tour);
    }
    // The normal card is already bought here, so its button hands out rewards and no store popup
    // has to be confirmed.
    tour.tap(CARDS, "UIE_MonthCard_Normal/UIE_Button_Purchase");
    tour.takeRewards();
    tour.look("active");
}

void privilege(Tour& tour) {
    startWithStore(tour);
    tour.tap("HomePage", "UIE_Button_LifetimePrivilege");
    tour.look("for-sale");
    // The daily claim needs no payment, unlike the purchase claim below, which goes through the
    // store.
    tour.tap(PRIVILEGE, "UIE_Button_DailyClaim");
    tour.takeRewards();
    tour.tap(PRIVILEGE, "UIE_Button_PurchaseClaim");
    payInStore(tour);
    tour.look("claimed");
}

void bundles(Tour& tour) {
    startWithStore(tour);
    PromotionDisplay offer(*VoPopUpBundleDisplayInfo::manager().get("bundle_starter"));
    // Captures offer by reference, so each call shows the images as they were last set. They add
    // up: the second look keeps the first image, the third keeps both.
    auto show = [&](const char* name) {
        menuPopup<PopUpBundlePanelUI>().inquire(offer);
        tour.look(name);
    };
    show("one-hero");
    offer.characterImage2 = "character_9";
    show("two-heroes");
    offer.characterImage3 = "character_2";
    show("three-heroes");
    offer.characterImage1 = offer.characterImage2 = offer.characterImage3 = "";
    show("item");
}

void bargains(Tour& tour) {
    startWithStore(tour);
    Riches::gems(1000);
    // Set before the popup opens, so that entry 0 of the progress list can be claimed without
    // buying anything first.
    ShopService::getShopData()->discountShop.progress = 2;
    tour.tap("HomePage", "UIE_Button_DiscountShop");
    tour.tap(BARGAINS, "UIE_ProgressRewardList/0/icon");
    tour.takeRewards();
    tour.tap(BARGAINS,
             Wares::bringIntoView(tour, *Wares::find(Category::DiscountShop_Daily, CostType::HardCurrency)));
    tour.takeRewards();
    tour.look("day");
    // The daily tab is the one in which something is bought; this tab and the monthly one are only
    // looked at.
    tour.tap(BARGAINS, "UIE_Button_TabWeekly");
    tour.look("week");
    tour.tap(BARGAINS, "UIE_Button_TabMonthly");
    tour.look("month");
}

}

Stops shopStops() {
    return {{"shopPage", page, {SHOP, CONFIRM, ADVERT}},
            {"shopMonthCards", monthCards, {CARDS}},
            {"shopPrivilege", privilege, {PRIVILEGE}},
            {"shopBundles", bundles, {BUNDLE}},
            {"shopBargains", bargains, {BARGAINS}}};
}

}
