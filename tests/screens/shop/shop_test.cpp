/*
 * Plays purchases the way a player makes them: a product is found in the catalogue, its card is
 * brought into view and tapped, the store's question is answered, and then the wallet, the popups
 * and the red dots are compared with what the product data promise. The fixture starts the game
 * and holds the small steps that the tests share. Expected amounts are mostly read from the
 * products themselves, so they move along with the prices. Within a test the order matters, since
 * the purchases and the time of one step are the ground on which the next one stands.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/rewards/shop/popupbundledisplayinfo.h"
#include "data/rewards/shop/subscriptioninfo.h"
#include "mainbase/purchase/purchaseservice.h"
#include "mainbase/rewards/rewardservice.h"
#include "mainbase/shop/shopservice.h"
#include "mainbase/wallet/walletservice.h"
#include "platform/services/outside/storesdk.h"
#include "players/game.h"
#include "players/riches.h"
#include "players/wares.h"
#include "screens/impatience.h"
#include "screens/offers/bundlepopup.h"
#include "screens/offers/monthcardpopup.h"
#include "screens/shop/purchaseutil.h"
#include "screens/shop/shopstate.h"

namespace Tavik {

using testing::HasSubstr, VoProduct::Category, VoProduct::CostType;

struct Shopping : testing::Test {
    static constexpr auto SHOP = "ShopPage", HOME = "HomePage", CONFIRM = "ShopProductConfirmPopupUI",
                          STORE = "ConfirmPopupUI", ADVERT = "AdvertStandInUI",
                          REWARDS = "RewardsConfirmPopup", CARDS = "MonthCardFSPopup",
                          PRIVILEGE = "LifetimePrivilegePopup", BUNDLE = "PopupBundlePopup",
                          BARGAINS = "DiscountShopFSPopup";
    Game game;
    // The tests pay in the store and read its "$" prices, so no test body begins before the store
    // is ready.
    Shopping() {
        game.start();
        game.waitForStore();
    }

    static std::int64_t gems() { return MainBaseServices::wallet().getTotalDiamondCurrency(); }
    static std::int64_t gemsIn(const Rewards& rewards) { return Wares::amountIn(rewards, "HardCurrency"); }
    // Bringing the card into view also yields the path to tap. As an argument it is evaluated
    // before the tap, so the scrolling is done by then.
    void tapCard(const IProductInfo& product) { game.tap(SHOP, Wares::bringIntoView(game, product)); }
    bool hasDot(const char* panel, const std::string& button) {
        return game.isShown(panel, button + "/dotIconRed");
    }
    // Asking moves the clock by 0.2 seconds, which counts in tests that measure time. A part of
    // the message is enough for a match.
    bool says(const char* message) {
        game.pass(0.2);  // it fades in
        return game.text("CompactMessagePopup").find(message) != std::string::npos;
    }

    // The qualified name is needed: inside the fixture the plain name would find this member,
    // which takes no game, and the call would not compile.
    void tapImpatiently(const char* panel, const std::string& path) {
        Tavik::tapImpatiently(game, panel, path);
    }
    // Needs a purchase that has already been begun, as it waits for the store's popup. The rewards
    // are taken only after that popup has gone, because they follow the answer.
    void payInStore() {
        game.waitUntilShown(STORE);
        EXPECT_THAT(game.text(STORE), HasSubstr("No money is charged"));
        game.tap(STORE, "confirmButton");
        game.waitUntilGone(STORE);
        game.takeRewards();
    }
};

TEST_F(Shopping, TheDaysGiftsAreTakenUntilTheyAreSoldOutAndTheirDotGoes) {
    // This product can be had twice a day: first for a mere tap, then for an advert. With a gift
    // of 10 gems the wallet goes from 100 to 110, stays at 110 when the advert is closed early,
    // and reaches 120 when it is watched.
    auto gift = Wares::find(Category::DailyShop, CostType::DailyClick);
    game.openPage("Shop");
    game.pass(1);  // for the first advert to load
    auto before = gems();
    tapCard(*gift);
    game.takeRewards();

    tapCard(*gift);
    game.tap(ADVERT, "closeButton");
    EXPECT_TRUE(says("No advert"));
    // A second goes by before the gems are counted, so a reward that came late for the closed
    // advert would be noticed too.
    game.pass(1);
    EXPECT_EQ(gems(), before + gemsIn(gift->rewards));

    tapImpatiently(SHOP, Wares::cardOf(*gift));
    game.pass(2.5);
    EXPECT_TRUE(game.isShown(ADVERT));
    game.takeRewards();
    EXPECT_EQ(gems(), before + 2 * gemsIn(gift->rewards));
    // The mark on the card must go along with the last gift of the day.
    EXPECT_FALSE(game.isShown(SHOP, Wares::cardOf(*gift) + "/UIE_ExclamationMark"));

    game.passDays(1);  // the page knows nothing of a new day
    EXPECT_THAT(game.texts(SHOP), testing::Contains("New in 00h 00m"));
    tapCard(*gift);
    EXPECT_TRUE(says("Sold out"));

    auto gold = Wares::find(Category::SoftCurrency, CostType::DailyClick);
    // The cost list has one entry for each time the gold can be taken. With three entries the dot
    // is looked for before each of the three takings, and it may vanish only after the third.
    for (int taken = 0; taken < std::ssize(gold->cost); ++taken) {
        EXPECT_TRUE(hasDot("NavigationBar", "UIE_Button_ToShop"));
        tapCard(*gold);
        game.takeRewards();
    }
    EXPECT_FALSE(hasDot("NavigationBar", "UIE_Button_ToShop"));
}

TEST_F(Shopping, TheGemButtonLeadsToTheCurrenciesWhereMoneyIsNotCharged) {
    auto gold = Wares::find(Category::SoftCurrency, CostType::HardCurrency);
    auto bag = Wares::find(Category::HardCurrency, CostType::IAP);
    // The gems for the gold are provided before the balance is read below, so they are part of it
    // and do not look like a gain.
    Riches::gems(Wares::priceOf(*gold));
    game.tap("TopBar", "gem");
    game.waitForPage(GameStateID::UI_Main_Shop);
    game.pass(0.5);
    auto before = gems();
    tapImpatiently(SHOP, Wares::cardOf(*gold));
    game.closePopups();
    // Just one price may be missing, however hastily the card was tapped.
    EXPECT_EQ(gems(), before - Wares::priceOf(*gold));

    auto price = Wares::bringIntoView(game, *bag);
    EXPECT_THAT(game.text(SHOP, price), testing::AllOf(HasSubstr("$"), HasSubstr("not charged")));
    tapImpatiently(SHOP, price);
    payInStore();
    // Both purchases are counted from the same start: with 500 gems, a price of 100 and a bag of
    // 80, the wallet must hold 480.
    EXPECT_EQ(gems(), before - Wares::priceOf(*gold) + gemsIn(bag->rewards));
}

TEST_F(Shopping, BundlesAreConfirmedFirstAndTheLastTakesItsShelfAlong) {
    game.openPage("Shop");
    int shelves = game.count(SHOP, "shelves/content");
    tapCard(*Wares::find(Category::Bundle, CostType::IAP));
    game.tap(CONFIRM, "UIE_Button_Confirm");
    // Refusing in the store must also close the shop's own confirmation, which still stands
    // beneath, and must leave the bundle for sale for the loop below.
    game.tap(STORE, "cancelButton");
    game.waitUntilGone(CONFIRM);
    EXPECT_TRUE(says("Purchase cancelled"));

    for (auto& bundle : MainBaseServices::shop().getProductListByCategory(Category::Bundle, true)) {
        // The count is taken before each purchase, so the shelf has to stay as long as one bundle
        // is left. With 6 shelves and 3 bundles it reads 6, 6, 6, and 5 after the loop.
        EXPECT_EQ(game.count(SHOP, "shelves/content"), shelves);
        tapImpatiently(SHOP, Wares::bringIntoView(game, *bundle));
        tapImpatiently(CONFIRM, "UIE_Button_Confirm");
        payInStore();
        EXPECT_EQ(Wares::timesBought(*bundle), 1);
    }
    auto twin = Wares::find(Category::DailyShop, CostType::DailyClick);
    EXPECT_EQ(game.count(SHOP, "shelves/content"), shelves - 1);
    // The shelves that remain must still answer to taps after one of them has been removed.
    EXPECT_TRUE(game.canTap(SHOP, Wares::cardOf(*twin)));
    EXPECT_TRUE(PopupPanelElement::popupUIStack().empty());

    // One product may stand on a shelf twice.
    auto& page = MainMenuShopUIState::instance().panel();
    // The same product is given for positions 0 and 1, and the search by its id must answer with
    // the later element, the one with index 1.
    page.setProductGroupsForSale({{{VoProduct::Category::DailyShop, {twin, twin}}}}, {});
    EXPECT_EQ(page.getShopProductElement(twin->productId)->index, 1);
}

TEST_F(Shopping, AMonthCardIsBoughtAndClaimedButNotAfterItsEnd) {
    const std::string NORMAL = "UIE_MonthCard_Normal/UIE_Button_Purchase",
                      SUPER = "UIE_MonthCard_Super/UIE_Button_Purchase";
    auto &normal = *VoSubscriptionInfo::manager().get("month_card_n"),
         &super = *VoSubscriptionInfo::manager().get("month_card_s");
    // The sum is fixed before anything is bought: the gems of the purchase and those of a single
    // day's claim. It is compared only after the claim, so a second claim by a hasty tap would
    // show.
    auto expected = gems() + gemsIn(normal.purchaseReward) + gemsIn(normal.dailyClaimReward);
    game.tap(HOME, "UIE_Button_MonthCard");
    tapImpatiently(CARDS, NORMAL);
    payInStore();
    EXPECT_EQ(game.text(CARDS, "UIE_MonthCard_Normal/UIE_Text_RemainDays"),
              formatText("Days left: {0}", normal.durationInDays));
    game.pressKey("escape");
    // Buying does not claim the first day by itself, so the dot has to call the player back to the
    // popup.
    EXPECT_TRUE(hasDot(HOME, "UIE_Button_MonthCard"));

    game.tap(HOME, "UIE_Button_MonthCard");
    // The button that sold the card now claims the day's reward, which is why the same path is
    // tapped again and no store is answered.
    tapImpatiently(CARDS, NORMAL);
    game.closePopups();
    EXPECT_EQ(gems(), expected);
    EXPECT_FALSE(hasDot(HOME, "UIE_Button_MonthCard"));

    game.tap(HOME, "UIE_Button_MonthCard");
    EXPECT_EQ(game.text(CARDS, NORMAL), "Claimed");
    game.tap(CARDS, SUPER);
    payInStore();
    // One day more than the card lasts, so that it has surely ended while its popup stayed open
    // and its daily rewards were not claimed.
    game.passDays(super.durationInDays + 1);
    game.tap(CARDS, SUPER);
    // The tap on the ended card must add nothing: only the reward of the purchase itself has come
    // on top, and the button names a price again.
    EXPECT_EQ(gems(), expected + gemsIn(super.purchaseReward));
    EXPECT_THAT(game.text(CARDS, SUPER), HasSubstr("$"));
    // Days are rounded up: 86,401 seconds are one day and one second, which reads as 2.
    EXPECT_EQ(MonthCardElement::getRemainDayText(TimeSpan::fromSeconds(86'401)), "Days left: 2");
}

TEST_F(Shopping, ThePrivilegeGivesItsGemsOnceAndThenHasNoDot) {
    auto before = gems();
    EXPECT_TRUE(hasDot(HOME, "UIE_Button_LifetimePrivilege"));
    game.tap(HOME, "UIE_Button_LifetimePrivilege");
    tapImpatiently(PRIVILEGE, "UIE_Button_PurchaseClaim");
    payInStore();
    // The popup stays open while the day goes by, so the claim has to become possible without its
    // being opened anew.
    game.passDays(1);
    tapImpatiently(PRIVILEGE, "UIE_Button_DailyClaim");
    game.closePopups();
    // A total of 120 gems for the purchase and one claim on the following day. The amounts stand
    // here as numbers, so they must be changed together with the data.
    EXPECT_EQ(gems(), before + 110 + 10);
    EXPECT_FALSE(hasDot(HOME, "UIE_Button_LifetimePrivilege"));
}

TEST_F(Shopping, QueuedBundlesAreClosedOneByOneAndBrokenOnesNeverShow) {
    auto& popup = menuPopup<PopUpBundlePanelUI>();
    PromotionDisplay offer(*VoPopUpBundleDisplayInfo::manager().get("bundle_starter"));
    // Only the id of the copy is changed, so it fails for the id alone. The other offer starts out
    // empty and is given nothing but an id.
    PromotionDisplay unknown = offer, withoutArtwork;
    unknown.id = "nothing";
    withoutArtwork.id = "product_gold_2";
    game.log.expect("Unable to find any Info of nothing");
    game.log.allow("Invalid Product ID");
    // An offer that cannot be found is a failure and must leave nothing behind on the popup stack,
    // or later popups would wait behind an invisible one.
    EXPECT_TRUE(popup.inquire(unknown).isFailure());
    game.pass(0.5);
    EXPECT_FALSE(game.isShown(BUNDLE));
    EXPECT_TRUE(PopupPanelElement::popupUIStack().empty());

    for (auto* title : {"product_gold_1", "product_gold_2", "product_gold_3"}) {
        // One object is given a new title and fired again, so each waiting popup must keep the
        // title it was fired with.
        offer.title = {title};
        PopUpBundlePromoter::offerShown().fire(offer);
    }
    game.log.expect("Invalid Promotion Format");
    // Here the result does hold a value, and it is false, unlike the failure for an unknown id. It
    // must not disturb the three popups that are already open.
    EXPECT_FALSE(popup.inquire(withoutArtwork).value());
    // The last one fired lies on top: they were fired as 1, 2, 3 and are closed as 3, 2, 1.
    for (auto* title : {"product_gold_3", "product_gold_2", "product_gold_1"}) {
        game.pass(0.3);
        EXPECT_THAT(game.text(BUNDLE), HasSubstr(LocalizationKey{title}.localized()));
        game.tap(BUNDLE, "closeButton");
    }
    game.waitUntilGone(BUNDLE);
    EXPECT_TRUE(PopupPanelElement::popupUIStack().empty());
}

TEST_F(Shopping, AConfirmationMayBeClosedBeforeTheStoreHasAnswered) {
    // The store answers a second late, which leaves time to close the confirmation first.
    StoreSdk::instance().behaviour = {{}, StoreFailureReason::UserCancelled, false, /*answerSeconds=*/1};
    game.openPage("Shop");
    auto bundle = Wares::find(VoProduct::Category::Bundle, VoProduct::CostType::IAP);
    game.tap(SHOP, Wares::bringIntoView(game, *bundle));
    game.tap(CONFIRM, "UIE_Button_Confirm");
    game.tap(CONFIRM, "closeButton");
    game.log.expect("IAP_UserCancelled");
    // Passes the moment of the answer, which then reaches a purchase whose popup is already
    // closed. Ending sooner would leave that case untried.
    game.pass(1.5);
}

TEST_F(Shopping, ABundleCannotBeBoughtAfterItsEnd) {
    constexpr auto BUY = "UIE_PopUpBundleElement_Character_1/UIE_Button_Purchase";
    game.tap(HOME, "UIE_Button_Bundle");
    EXPECT_TRUE(says("No bundle today"));

    MainBaseServices::shop().addPopUpBundleToActive("bundle_starter");
    game.tap(HOME, "UIE_Button_Bundle");
    // The bundle's whole time runs out while its popup is open, so the button is still there to be
    // tapped although the offer is over.
    game.skip(
        TimeSpan::fromHours(VoPopUpBundleDisplayInfo::manager().get("bundle_starter")->remainDurationInHour));
    game.tap(BUNDLE, BUY);
    game.waitUntilGone(BUNDLE);
    // The late tap closes the popup without asking the store for money.
    EXPECT_FALSE(game.isShown(STORE));
    EXPECT_FALSE(hasDot(HOME, "UIE_Button_Bundle"));

    MainBaseServices::shop().addPopUpBundleToActive("bundle_starter");
    game.tap(HOME, "UIE_Button_Bundle");
    tapImpatiently(BUNDLE, BUY);
    payInStore();
    // Exactly one purchase is on record, so the tap after the end was not counted.
    EXPECT_EQ(Wares::timesBought(*VoProductCatalogue::getPossibleProductInfo("bundle_starter")), 1);
    game.waitUntilGone(BUNDLE);
    EXPECT_FALSE(hasDot(HOME, "UIE_Button_Bundle"));
}

TEST_F(Shopping, StaminaThatWasBoughtIsShownAmongTheRewards) {
    // Count, grade and level differ from each other, so "x20" can come only from the count.
    RewardRecord soup("Stamina", ProductRewardCommandType::GiveEnergy, /*count=*/20, /*grade=*/10,
                      /*level=*/1);
    VoPurchaseUtil::handleRewardResult(MainBaseServices::reward().redeemFromRewardRecordList({soup}),
                                       /*showRewardPopUp=*/true);
    game.pass(1);
    EXPECT_THAT(game.text(REWARDS), HasSubstr("x20"));
}

TEST_F(Shopping, ABargainCountsADayWhoseRewardIsClaimedOnce) {
    constexpr auto MILESTONE = "UIE_ProgressRewardList/0/icon";
    auto& milestones = VoLimitedDiscountAchievementInfo::manager().values();
    auto bargain = Wares::find(Category::DiscountShop_Weekly, CostType::HardCurrency);
    int price = Wares::priceOf(*bargain);
    // Enough for two purchases, so that the refusal of the second one cannot come from a lack of
    // gems.
    Riches::gems(2 * price);
    game.tap(HOME, "UIE_Button_DiscountShop");
    // Nothing has been bought yet, so the milestone must not give its reward.
    game.tap(BARGAINS, MILESTONE);
    EXPECT_FALSE(game.isShown(REWARDS));

    game.tap(BARGAINS, "UIE_Button_TabWeekly");
    EXPECT_THAT(game.text(BARGAINS, "UIE_Timer_Refresh"), HasSubstr("6d 11h"));
    auto before = gems();
    game.tap(BARGAINS, Wares::bringIntoView(game, *bargain));
    game.takeRewards();
    EXPECT_EQ(game.text(BARGAINS, "title"), "Bargains of the week");
    // One day with a purchase fills one part of the bar: with 5 milestones it stands at 0.2.
    EXPECT_FLOAT_EQ(game.fill(BARGAINS, "UIE_Fill_ProgressBar"), 1.0f / float(milestones.size()));
    // Eight days are more than a week, but the open page still offers the old stock. The card
    // stays sold out, and only the first price has been paid.
    game.passDays(8);
    game.tap(BARGAINS, Wares::bringIntoView(game, *bargain));
    EXPECT_TRUE(says("Sold out"));
    EXPECT_EQ(gems(), before - price);

    auto gold = MainBaseServices::wallet().getTotalGoldCurrency();
    game.tap(BARGAINS, MILESTONE);
    game.takeRewards();
    game.tap(BARGAINS, MILESTONE);
    // The milestone was tapped twice after it had been reached, and its gold may have come only
    // once.
    EXPECT_EQ(MainBaseServices::wallet().getTotalGoldCurrency(),
              gold + Wares::amountIn(milestones[0]->rewards, "SoftCurrency"));
}

}
