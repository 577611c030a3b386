#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/rewards/popupbundledisplayinfo.h"
#include "mainbase/purchase/purchaseservice.h"
#include "mainbase/rewards/rewardservice.h"
#include "mainbase/shop/shopservice.h"
#include "mainbase/wallet/walletservice.h"
#include "players/game.h"
#include "players/riches.h"
#include "screens/impatience.h"
#include "screens/offers/bundlepopup.h"
#include "screens/offers/monthcardpopup.h"
#include "screens/shop/purchaseutil.h"
#include "screens/shop/shopstate.h"

namespace Tavik {

using testing::HasSubstr;

struct Shopping : testing::Test {
    static constexpr auto SHOP = "ShopPage", HOME = "HomePage", CONFIRM = "ShopProductConfirmPopupUI",
                          STORE = "ConfirmPopupUI", ADVERT = "AdvertStandInUI",
                          REWARDS = "RewardsConfirmPopup", CARDS = "MonthCardFSPopup",
                          PRIVILEGE = "LifetimePrivilegePopup", BUNDLE = "PopupBundlePopup",
                          BARGAINS = "DiscountShopFSPopup";
    Game game;
    Shopping() {
        game.start();
        game.waitForStore();
    }

    static std::int64_t gems() { return MainBaseServices::wallet().getTotalDiamondCurrency(); }
    static int bought(const std::string& id) {
        return int(PurchaseService::getPurchaseRecord(id).purchaseCount);
    }
    static std::string card(int shelf, int place) {
        return formatText("shelves/content/{0}/UIE_ListView_ItemToSale/{1}", shelf, place);
    }
    void tapCard(int shelf, int place) {
        game.scrollTo(SHOP, card(shelf, place) + "/UIE_PriceTag");
        game.tap(SHOP, card(shelf, place) + "/UIE_PriceTag");
    }
    bool hasDot(const char* panel, const std::string& button) {
        return game.isShown(panel, button + "/dotIconRed");
    }
    bool says(const char* message) {
        game.pass(0.2);  // it fades in
        return game.text("CompactMessagePopup").find(message) != std::string::npos;
    }

    void tapImpatiently(const char* panel, const std::string& path) {
        Tavik::tapImpatiently(game, panel, path);
    }
    void payInStore() {
        game.waitUntilShown(STORE);
        EXPECT_THAT(game.text(STORE), HasSubstr("No money is charged"));
        game.tap(STORE, "confirmButton");
        game.waitUntilGone(STORE);
        game.takeRewards();
    }
};

TEST_F(Shopping, TheDaysGiftsAreTakenUntilTheyAreSoldOutAndTheirDotGoes) {
    constexpr int DAILY = 1, GOLD = 3;
    game.openPage("Shop");
    game.pass(1);  // for the first advert to load
    auto before = gems();
    tapCard(DAILY, 0);
    game.takeRewards();

    tapCard(DAILY, 0);
    game.tap(ADVERT, "closeButton");
    EXPECT_TRUE(says("not watched"));
    game.pass(1);
    EXPECT_EQ(gems(), before + 10);

    tapImpatiently(SHOP, card(DAILY, 0));
    game.pass(2.5);
    EXPECT_TRUE(game.isShown(ADVERT));
    game.takeRewards();
    EXPECT_EQ(gems(), before + 20);
    EXPECT_FALSE(game.isShown(SHOP, card(DAILY, 0) + "/UIE_ExclamationMark"));

    game.passDays(1);  // the page knows nothing of a new day
    tapCard(DAILY, 0);
    EXPECT_TRUE(says("Sold out"));

    for (int gift = 0; gift < 2; ++gift) {
        EXPECT_TRUE(hasDot("NavigationBar", "UIE_Button_ToShop"));
        tapCard(GOLD, 0);
        game.takeRewards();
    }
    EXPECT_FALSE(hasDot("NavigationBar", "UIE_Button_ToShop"));
}

TEST_F(Shopping, TheGemButtonLeadsToTheCurrenciesWhereADoubleTapPaysOnce) {
    constexpr int GEMS = 2, GOLD = 3;
    game.tap("TopBar", "gem");
    game.waitForPage(GameStateID::UI_Main_Shop);
    game.pass(0.5);
    EXPECT_TRUE(game.canTap(SHOP, card(GOLD, 2)));
    EXPECT_THAT(game.text(SHOP, card(GEMS, 5)),
                testing::AllOf(HasSubstr("$99.99"), HasSubstr("not charged")));

    tapImpatiently(SHOP, card(GEMS, 5));
    payInStore();
    EXPECT_EQ(bought("product_gems_6"), 1);
    auto before = gems();
    tapImpatiently(SHOP, card(GOLD, 2));
    EXPECT_EQ(gems(), before - 80);
}

TEST_F(Shopping, ABundleIsConfirmedFirstAndTakesItsShelfAlong) {
    game.openPage("Shop");
    tapCard(0, 0);
    game.tap(CONFIRM, "UIE_Button_Confirm");
    game.tap(STORE, "cancelButton");
    game.waitUntilGone(CONFIRM);
    EXPECT_TRUE(says("Purchase cancelled"));
    EXPECT_EQ(game.count(SHOP, "shelves/content"), 4);

    tapImpatiently(SHOP, card(0, 0));
    tapImpatiently(CONFIRM, "UIE_Button_Confirm");
    payInStore();
    EXPECT_EQ(bought("bundle_starter"), 1);
    EXPECT_EQ(game.count(SHOP, "shelves/content"), 3);
    EXPECT_TRUE(game.canTap(SHOP, card(0, 0)));
    EXPECT_TRUE(PopupPanelElement::popupUIStack().empty());

    // One product may stand on a shelf twice.
    auto twin = VoProductCatalogue::getPossibleProductInfo("daily_gems");
    auto& page = MainMenuShopUIState::instance().panel();
    page.setProductGroupsForSale({{{VoProduct::Category::DailyShop, {twin, twin}}}}, {});
    EXPECT_EQ(page.getShopProductElement("daily_gems")->index, 1);
}

TEST_F(Shopping, AMonthCardIsBoughtAndClaimedButNotAfterItsEnd) {
    const std::string NORMAL = "UIE_MonthCard_Normal/UIE_Button_Purchase",
                      SUPER = "UIE_MonthCard_Super/UIE_Button_Purchase";
    auto before = gems();
    game.tap(HOME, "UIE_Button_MonthCard");
    tapImpatiently(CARDS, NORMAL);
    payInStore();
    EXPECT_EQ(game.text(CARDS, "UIE_MonthCard_Normal/UIE_Text_RemainDays"), "30 days left");
    game.pressKey("escape");
    EXPECT_TRUE(hasDot(HOME, "UIE_Button_MonthCard"));

    game.tap(HOME, "UIE_Button_MonthCard");
    tapImpatiently(CARDS, NORMAL);
    game.closePopups();
    EXPECT_EQ(gems(), before + 300 + 30);
    EXPECT_FALSE(hasDot(HOME, "UIE_Button_MonthCard"));

    game.tap(HOME, "UIE_Button_MonthCard");
    EXPECT_EQ(game.text(CARDS, NORMAL), "Claimed");
    game.tap(CARDS, SUPER);
    payInStore();
    game.passDays(31);
    game.log.expect("SubscriptionRecord is expired");
    game.tap(CARDS, SUPER);
    EXPECT_EQ(gems(), before + 330 + 600);
    EXPECT_THAT(game.text(CARDS, SUPER), HasSubstr("$9.99"));
    EXPECT_EQ(MonthCardElement::getRemainDayText(TimeSpan::fromSeconds(86'401)), "2 days left");
}

TEST_F(Shopping, ThePrivilegeGivesItsGemsOnceAndThenHasNoDot) {
    auto before = gems();
    EXPECT_TRUE(hasDot(HOME, "UIE_Button_LifetimePrivilege"));
    game.tap(HOME, "UIE_Button_LifetimePrivilege");
    tapImpatiently(PRIVILEGE, "UIE_Button_PurchaseClaim");
    payInStore();
    game.passDays(1);
    tapImpatiently(PRIVILEGE, "UIE_Button_DailyClaim");
    game.closePopups();
    EXPECT_EQ(gems(), before + 110 + 10);
    EXPECT_FALSE(hasDot(HOME, "UIE_Button_LifetimePrivilege"));
}

TEST_F(Shopping, QueuedBundlesAreClosedOneByOneAndBrokenOnesNeverShow) {
    auto& popup = menuPopup<PopUpBundlePanelUI>();
    PromotionDisplay offer(*VoPopUpBundleDisplayInfo::manager().get("bundle_starter"));
    PromotionDisplay unknown = offer, withoutArtwork;
    unknown.id = "nothing";
    withoutArtwork.id = "product_gold_2";
    game.log.expect("Unable to find any Info of nothing");
    game.log.allow("Invalid Product ID");
    EXPECT_TRUE(popup.inquire(unknown).isFailure());
    game.pass(0.5);
    EXPECT_FALSE(game.isShown(BUNDLE));
    EXPECT_TRUE(PopupPanelElement::popupUIStack().empty());

    for (auto* title : {"product_gold_1", "product_gold_2", "product_gold_3"}) {
        offer.title = {title};
        PopUpBundlePromoter::offerShown().fire(offer);
    }
    game.log.expect("Invalid Promotion Format");
    EXPECT_FALSE(popup.inquire(withoutArtwork).value());
    for (auto* title : {"Day's wages", "Evening's wages", "Pocket money"}) {
        game.pass(0.3);
        EXPECT_THAT(game.text(BUNDLE), HasSubstr(title));
        game.tap(BUNDLE, "closeButton");
    }
    game.waitUntilGone(BUNDLE);
    EXPECT_TRUE(PopupPanelElement::popupUIStack().empty());
}

TEST_F(Shopping, ABundleCannotBeBoughtAfterItsEnd) {
    constexpr auto BUY = "UIE_PopUpBundleElement_Character_1/UIE_Button_Purchase";
    game.tap(HOME, "UIE_Button_Bundle");
    EXPECT_TRUE(says("No bundle today"));

    MainBaseServices::shop().addPopUpBundleToActive("bundle_starter");
    game.tap(HOME, "UIE_Button_Bundle");
    game.passDays(2);
    game.tap(BUNDLE, BUY);
    game.waitUntilGone(BUNDLE);
    EXPECT_FALSE(game.isShown(STORE));
    EXPECT_FALSE(hasDot(HOME, "UIE_Button_Bundle"));

    MainBaseServices::shop().addPopUpBundleToActive("bundle_starter");
    game.tap(HOME, "UIE_Button_Bundle");
    tapImpatiently(BUNDLE, BUY);
    payInStore();
    EXPECT_EQ(bought("bundle_starter"), 1);
    game.waitUntilGone(BUNDLE);
    EXPECT_FALSE(hasDot(HOME, "UIE_Button_Bundle"));
}

TEST_F(Shopping, StaminaThatWasBoughtIsShownAmongTheRewards) {
    RewardRecord soup("Stamina", ProductRewardCommandType::GiveEnergy, /*count=*/20, /*grade=*/10,
                      /*level=*/1);
    VoPurchaseUtil::handleRewardResult(MainBaseServices::reward().redeemFromRewardRecordList({soup}),
                                       /*showRewardPopUp=*/true);
    game.pass(1);
    EXPECT_THAT(game.text(REWARDS), HasSubstr("x20"));
}

TEST_F(Shopping, ABargainCountsADayWhoseRewardIsClaimedOnce) {
    constexpr auto MILESTONE = "UIE_ProgressRewardList/0/icon", FIRST = "UIE_SaleGroup/content/0";
    Riches::gems(1000);
    game.tap(HOME, "UIE_Button_DiscountShop");
    game.tap(BARGAINS, MILESTONE);
    EXPECT_FALSE(game.isShown(REWARDS));

    game.tap(BARGAINS, "UIE_Button_TabWeekly");
    EXPECT_THAT(game.text(BARGAINS, "UIE_Timer_Refresh"), HasSubstr("6d 11h"));
    auto before = gems();
    game.tap(BARGAINS, FIRST);
    game.takeRewards();
    EXPECT_EQ(game.text(BARGAINS, "title"), "Bargains of the week");
    EXPECT_FLOAT_EQ(game.fill(BARGAINS, "UIE_Fill_ProgressBar"), 0.2f);
    game.passDays(8);
    game.tap(BARGAINS, FIRST);
    EXPECT_TRUE(says("Sold out"));
    EXPECT_EQ(gems(), before - 150);

    auto gold = MainBaseServices::wallet().getTotalGoldCurrency();
    game.tap(BARGAINS, MILESTONE);
    game.takeRewards();
    game.tap(BARGAINS, MILESTONE);
    EXPECT_EQ(MainBaseServices::wallet().getTotalGoldCurrency(), gold + 500);
}

}
