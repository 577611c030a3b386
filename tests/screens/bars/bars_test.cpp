/*
 * Plays the whole game and checks the two bars that frame its pages: the top bar with name, coins,
 * gems and stamina, and the navigation bar with its marked button and red dots. Tests change the
 * wallet, energy or progress through the services or by tapping, let game time pass, and then read
 * what is drawn. Time matters because amounts count up or down over several frames and the bars
 * catch up with some changes later. The fixture starts a game for each test.
 */
#include <gtest/gtest.h>

#include "data/roster/playerprogressinfo.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/rewards/rewardservice.h"
#include "mainbase/wallet/walletservice.h"
#include "platform/services/outside/advertsdk.h"
#include "players/game.h"
#include "players/riches.h"
#include "runtime/canvas/label.h"
#include "runtime/device/device.h"
#include "runtime/effects/particlesystem.h"
#include "screens/bars/navigationbar.h"
#include "ui/text/languagemanager.h"

namespace Tavik {

struct Bars : testing::Test {
    static constexpr auto TOP = "TopBar", NAVIGATION = "NavigationBar", REFILL = "RechargePopupUI";
    Game game;
    Bars() { game.start(); }

    static int stamina() { return MainBaseServices::energy().getEnergy(EnergyService::STAMINA); }
    // Spends the difference, so `left` must not be above the present stamina: from 30 down to 28
    // it uses 2.
    static void spendStaminaDownTo(int left) {
        MainBaseServices::energy().useEnergy(EnergyService::STAMINA, stamina() - left);
    }
    static std::int64_t gems() { return MainBaseServices::wallet().getTotalDiamondCurrency(); }
    // Riches::gems takes a change and not a total, so the present amount is subtracted first; the
    // result may be negative.
    static void setGems(int amount) { Riches::gems(amount - int(gems())); }
    bool sparkle(const char* name) {
        return game.get<runtime::ParticleSystem>(TOP, name).particleCount() > 0;
    }
};

TEST_F(Bars, AmountsCountAlongWithTheWalletAndSparkleWhenTheyRise) {
    EXPECT_EQ(game.text(TOP, "playerName"), "01");
    // Gives just enough to reach 12,400 whatever the player starts with, which the bar shortens to
    // "12.4K".
    Riches::gold(12'400 - int(MainBaseServices::wallet().getTotalGoldCurrency()));
    game.step(3);
    EXPECT_EQ(game.text(TOP, "coin"), "12.4K");
    EXPECT_TRUE(sparkle("coinParticle"));
    EXPECT_FALSE(sparkle("gemParticle"));

    // Lets the particles of the first rise die out, so that any seen below would come from the
    // spending.
    game.pass(2);
    MainBaseServices::wallet().useGold(12'000, true, false);
    game.step(3);
    EXPECT_FALSE(sparkle("coinParticle"));
    // A reference to the label's own text: the later check reads through it again and sees the new
    // amount without another lookup.
    auto& drawn = game.get<runtime::Label>(TOP, "coin").text();
    EXPECT_TRUE(drawn != "12.4K" && drawn != "400") << drawn;  // on its way
    game.pass(0.5);
    EXPECT_EQ(drawn, "400");
}

TEST_F(Bars, AmountsTakeTheMarksOfANewLanguage) {
    Riches::gold(12'400 - int(MainBaseServices::wallet().getTotalGoldCurrency()));
    game.pass(1);
    LanguageManager::setLanguage("German");
    game.step(3);
    // The amount is the same as before; the decimal mark has to change although the wallet did
    // not.
    EXPECT_EQ(game.text(TOP, "coin"), "12,4K");
}

TEST_F(Bars, StaminaCountsDownToItsNextPointUntilItIsFull) {
    constexpr auto TIMER = "energy/UIE_Timer_EnergyRefill";
    // With full stamina there is no next point to wait for, so the timer is hidden.
    EXPECT_FALSE(game.isShown(TOP, TIMER));
    spendStaminaDownTo(28);
    game.pass(1);
    // A copy of the text, to be compared with the later one as text.
    auto before = game.text(TOP, TIMER);
    game.pass(2);
    EXPECT_LT(game.text(TOP, TIMER), before);
    EXPECT_EQ(game.texts(TOP, "energy")[0], "28/30");

    // Half a day brings back more than the two points spent, and refilling stops at 30. The whole
    // text is now "30/30", so no timer follows it any more.
    game.passDays(0.5);
    EXPECT_EQ(game.text(TOP, "energy"), "30/30");
}

TEST_F(Bars, WhatAPatrolOrACardRaisesShowsWithinASecond) {
    auto& firstLevel = *PlayerProgressInfo::manager().get(1);
    // One point more than the first level asks for, which is enough to reach level 2.
    MainBaseServices::playerProgress().playerExpGain(firstLevel.nextLvExp + 1);
    game.pass(1.1);
    EXPECT_EQ(game.text(TOP, "playerName"), "02");

    MainBaseServices::reward().redeemShopProductReward({makePtr<RewardInfo>(
        *RewardInfo::fromText("GiveExtraMaxStaminaForDays(card, quantity=20, days=30)"))});
    game.pass(1.1);
    // The card adds 20 to the usual maximum of 30. Present stamina is read from the service, since
    // it may still be growing towards the new limit.
    EXPECT_EQ(game.texts(TOP, "energy")[0], toText(stamina()) + "/50");
}

TEST_F(Bars, GemsBuyStaminaThreeTimesADayAtRisingPrices) {
    spendStaminaDownTo(10);
    // The three prices add up to 600, so 599 is one short: after 100 and 200 there are 299 left
    // and the third purchase is refused. Two purchases raise stamina from 10 to 40.
    setGems(599);
    game.tap(TOP, "energy");
    for (auto* price : {"100", "200", "300"}) {
        EXPECT_EQ(game.text(REFILL, "gemRechargeButton/price"), price);
        game.tap(REFILL, "gemRechargeButton");
        game.pass(0.3);
    }
    EXPECT_EQ(game.text("CompactMessagePopup"), "Not enough gems");
    EXPECT_EQ(stamina(), 40);

    // The missing gem makes it 300, exactly the third price. Bought stamina may go over the
    // maximum, so 40 becomes 55 of 30.
    Riches::gems(1);
    game.tap(REFILL, "gemRechargeButton");
    EXPECT_EQ(gems(), 0);
    EXPECT_EQ(game.text(TOP, "energy"), "55/30");
    EXPECT_EQ(game.text(REFILL, "gemRechargeButton/price"), "--");
    EXPECT_FALSE(game.canTap(REFILL, "gemRechargeButton"));
}

TEST_F(Bars, AnAdvertPaysUnlessItIsClosedEarly) {
    spendStaminaDownTo(10);
    game.tap(TOP, "energy");
    Device::facts().reachability = runtime::Reachability::None;  // there is none to watch then
    // Two taps in a row must pay once: 10 becomes 15 and one of the day's adverts is used up.
    for (int taps = 0; taps < 2; ++taps) game.tap(REFILL, "adRechargeButton");
    EXPECT_EQ(stamina(), 15);
    EXPECT_EQ(game.text(REFILL, "adRechargeButton/left"), "2 left today");

    Device::facts().reachability = runtime::Reachability::Local;
    game.pass(5);  // until one is loaded
    auto& adverts = AdvertSdk::instance().behaviour;
    // An advert closed early pays nothing, and the "1 left today" at the end shows that it did not
    // use up a turn either.
    adverts.showing = AdvertSdk::Showing::CLOSED_EARLY;
    game.tap(REFILL, "adRechargeButton");
    game.pass(5);
    EXPECT_EQ(stamina(), 15);

    adverts.showing = AdvertSdk::Showing::WATCHED;
    game.tap(REFILL, "adRechargeButton");
    game.waitFor([] { return stamina() == 20; });
    EXPECT_EQ(game.text(REFILL, "adRechargeButton/left"), "1 left today");
}

TEST_F(Bars, TheTutorialsBarTakesOverTheViewAndKnowsItsButtons) {
    EXPECT_TRUE(game.isShown(NAVIGATION, "UIE_Button_ToSpaceShip/Selected"));
    EXPECT_TRUE(game.isShown(NAVIGATION, "UIE_Button_ToGacha/dotIconRed"));

    UIPanelElementManager::hideBarPanel<NavigationBarElement>();
    auto& bar =
        UIPanelElementManager::showBarPanel<NavigationTutorialBarElement>({}, GameStateID::UI_Main_Home);
    // The tutorial's draw page marks the draw button. The shop that follows must not move the
    // mark, since this bar stays with the tutorial.
    bar.handlePanelShowing(GameStateID::UI_Main_Gacha_Tutorial);
    bar.handlePanelShowing(GameStateID::UI_Main_Shop);
    game.step();
    EXPECT_TRUE(game.isShown(NAVIGATION, "UIE_Button_ToGacha/Selected"));
    EXPECT_FALSE(game.isShown(NAVIGATION, "UIE_Button_ToGacha/dotIconRed"));
    // Stops the test here if there is no handle, because the next line dereferences it.
    ASSERT_TRUE(bar.teamButton().rectHandle);
    EXPECT_EQ(bar.teamButton().rectHandle->object().name, "UIE_Button_ToTeam");
}

TEST_F(Bars, OnlyOneButtonIsMarkedAfterTheBarWasAway) {
    // Leaves the mark on the shop before the bar is hidden. When the router brings the bar back
    // for the home page, that old mark must be gone.
    UIPanelElementManager::getBar<NavigationBarElement>().handlePanelShowing(GameStateID::UI_Main_Shop);
    UIPanelElementManager::hideBarPanel<NavigationBarElement>();
    MainBaseUIRouter::applyBars(GameStateID::UI_Main_Home);
    game.step();
    EXPECT_TRUE(game.isShown(NAVIGATION, "UIE_Button_ToSpaceShip/Selected"));
    EXPECT_FALSE(game.isShown(NAVIGATION, "UIE_Button_ToShop/Selected"));
}

}
