// The request for a rating.
#include "gameui/loading/loadingui.h"
#include "gameui/rewards/rewardsconfirmpopup.h"
#include "gameui/settings/ratingpopup.h"
#include "gameui/sharedscreens.h"
#include "mainbase/adventure/adventureservice.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/purchase/storemanager.h"
#include "mainbase/save/playerdatagateway.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik::test {

constexpr auto RATING = RatingPopupUIPanel::PATH;

struct Rating : SharedScreens {
    // Raises the same counter of started runs that decides whether the request is due.
    static void play(int runs) { MainBaseServices::achievement().increment("mainStageEntryCount", runs); }
    static std::int64_t gems() { return MainBaseServices::wallet().getTotalDiamondCurrency(); }
    // Acts like a new start of the game. The old gateway instance is dropped before the services
    // are built again, so they work from what was saved and not from what was in memory.
    static void restart() {
        MainBaseServices::unregisterServices();
        PlayerDataGateway::setInstance({});
        MainBaseServices::initializeServices(PlayerDataGateway::getOrCreateInstance());
    }
    // Plays enough runs to make the request due and sends the rating; afterwards neither the popup
    // nor the loading panel may remain.
    void rate(const char* star) {
        play(3);
        RatingPopupUIPanel::tryShow();
        game.tap(RATING, star);
        game.tap(RATING, "GoButton");
        game.pass(0.5);
        EXPECT_FALSE(game.isShown(RATING) || LoadingUI::instance().enabled());
    }
};

TEST_F(Rating, ItIsAskedForOnceAfterTheThirdRunWhateverTheAnswer) {
    play(2);
    EXPECT_FALSE(RatingPopupUIPanel::tryShow());
    play(1);
    ASSERT_TRUE(RatingPopupUIPanel::tryShow());
    game.pass(0.3);
    // The button is locked until a star is lit. Hovering is enough for that, and the stars stay
    // lit when the pointer moves on to another button.
    EXPECT_FALSE(game.canTap(RATING, "GoButton"));
    game.hover(RATING, "Stars/3");
    game.hover(RATING, "CancelButton");
    EXPECT_EQ(game.sprite(RATING, "Stars/3"), "lit star");
    EXPECT_EQ(game.sprite(RATING, "Stars/4"), "dark star");
    EXPECT_TRUE(game.canTap(RATING, "GoButton"));
    game.tap(RATING, "CancelButton");
    game.waitUntilGone(RATING);
    // The request was cancelled, yet it counts as shown, and that is saved.
    restart();
    EXPECT_FALSE(RatingPopupUIPanel::tryShow());
}

TEST_F(Rating, EscapePutsItOff) {
    play(3);
    RatingPopupUIPanel::tryShow();
    game.pass(0.5);
    game.pressKey("escape");
    game.waitUntilGone(RATING);
}

TEST_F(Rating, FourStarsOnlyCloseIt) {
    // Stars count from 0, so this is the fourth.
    rate("Stars/3");
    EXPECT_EQ(gems(), 0);
}

TEST_F(Rating, FiveStarsWithAFailingReviewOpenTheStorePageAndStillBringTheGift) {
    VoStoreManager::instance().init("gloamrun");
    // The review request fails, so the store page is opened instead, with the id given to init.
    // The gift of 500 still comes and is there after a restart.
    ReviewSdk::requestError = "no store";
    game.log.allow("no store");
    rate("Stars/4");
    EXPECT_THAT(game.deviceRequests, testing::ElementsAre("open market://details?id=gloamrun"));
    EXPECT_EQ(game.text(RewardsConfirmPopup::PATH), "You got x500 OK");
    restart();
    EXPECT_EQ(gems(), 500);
    EXPECT_TRUE(MainBaseServices::adventure().getRatingShown());
}

TEST_F(Rating, AReviewThatIsShownNeedsNoStorePage) {
    VoStoreManager::instance().init("gloamrun");
    rate("Stars/4");
    EXPECT_TRUE(game.deviceRequests.empty());
    EXPECT_EQ(gems(), 500);
}

}
