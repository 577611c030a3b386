/*
 * Tests offers that depend on time: bundles that pop up, subscription cards and the lifetime
 * privilege. Most of them move the clock, start the game again so that the login sees the new
 * time, and then check what is in effect or was paid. Several set the clock wrong on purpose,
 * because the device's time can jump ahead or fall back between two runs. They agree that a jump
 * neither takes away what was bought nor pays more than the days that passed.
 */
#include "data/rewards/gachainfo.h"
#include "data/rewards/rewardboxinfo.h"
#include "data/rewards/shop/popupbundledisplayinfo.h"
#include "data/table/loadtable.h"
#include "data/worldtimefetcher.h"
#include "mainbase/adventure/dungeonresult.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/offers/lifetimeprivilegeservice.h"
#include "mainbase/offers/subscriptionservice.h"
#include "mainbase/shop/market.h"
#include "platform/services/outside/servicelog.h"

namespace Tavik {

using namespace Currency;
using Privilege = LifetimePrivilegeService;

namespace {

const DateTime EMPTY_BATTERY{1970, 1, 1, 0, 5};

// The small product table holds one product per kind of offer. Login rewards are dropped, so the
// gems and essence counted below come from the offers themselves.
struct Offers : Market {
    Offers() {
        loadTable<VoProductInfo>(R"json([
          {"productId": "bundle_starter", "category": "Bundle", "cost": ["IAP(bundle_starter, 2.99)"],
           "purchaseLimitType": "PerAccount", "maxBuy": 1, "androidStoreId": "bundle", "iapProductType": "Consumable",
           "rewards": ["GiveCurrency(SoftCurrency, quantity=1)"]},
          {"productId": "month_card_n", "cost": ["DailyClick"], "rewards": ["GiveSubscription(month_card_n)"]},
          {"productId": "month_card_s", "cost": ["DailyClick"],
           "rewards": ["GiveSubscription(month_card_s)", "GiveAdsFreeForDays(month_card_s, days=30)",
                       "GiveExtraMaxStaminaForDays(month_card_s, quantity=20, days=30)"]},
          {"productId": "advert", "cost": ["Ads"], "rewards": ["GiveCurrency(Essence, quantity=1)"]},
          {"productId": "lifetime_privilege", "cost": ["IAP(lifetime_privilege, 19.99)"],
           "purchaseLimitType": "PerAccount", "maxBuy": 1, "androidStoreId": "privilege",
           "iapProductType": "NonConsumable", "rewards": ["GiveLifetimePrivilege"]}])json");
        dropLoginRewards();
    }
    LocalRewardDispatcher::Result granted;

    void startGameAt(DateTime time) {
        // The clock is set first because the login inside startGame() reads it.
        now = time;
        startGame();
    }
    int offersAtNextEntry() {
        // Clearing first leaves out the offers of earlier entries, among them any shown while the
        // game started.
        offersShown.clear();
        comeBackFromBattle();
        return int(offersShown.size());
    }
    Future<VoPurchase::Result> buyOrClaimPrivilege() {
        auto result = Privilege::purchaseOrClaimAccumulatedGem();
        // The answer needs some frames, and running them here lets callers read value() right
        // away.
        letServicesAnswer();
        return result;
    }
};

}

// The condition lets two displays through on a day and holds back the third entry. After 23 of the
// 24 hours one hour is left, which is 3'600'000 ms.
TEST_F(Offers, ABundlePopsUpSoOftenADayUntilItRunsOutAndLeavesItsConsolation) {
    loadTable<VoPopUpBundleDisplayInfo>(R"json([{"productId": "bundle_starter", "remainDurationInHour": 24,
        "popUpCondition": [{"type": "DailyDisplayCountBelow", "param": ["2"]}],
        "expireRewards": ["GiveCurrency(Essence, quantity=5)"]}])json");
    startGame();
    EXPECT_EQ(offersAtNextEntry(), 1);
    EXPECT_EQ(offersAtNextEntry(), 1);
    EXPECT_EQ(offersAtNextEntry(), 0);
    wait(23);
    startGame();
    ASSERT_EQ(offersAtNextEntry(), 1);
    EXPECT_EQ(offersShown[0].remainTimeInMS, 3'600'000);
    wait(1);
    // The bundle has run out but still counts as active. It is promoteActiveBundles() that removes
    // it, shows nothing and grants the 5 essence.
    EXPECT_TRUE(ShopService::anyActiveBundleToPurchase());
    EXPECT_EQ(shop().promoteActiveBundles(), 0);
    EXPECT_FALSE(ShopService::anyActiveBundleToPurchase());
    EXPECT_EQ(amountOf(ESSENCE), 5);
}

TEST_F(Offers, ABannersConditionsKnowWhatThePlayerHasAndDid) {
    VoGachaInfo banner;
    // Returns the conditions that hold, in the order given, so one comparison covers both those
    // that are met and those that are not.
    auto metOf = [&](std::initializer_list<const char*> conditions) {
        List<std::string> met;
        for (auto* condition : conditions) {
            banner.conditions = condition;
            if (banner.isAvailable()) met.push_back(condition);
        }
        return met;
    };
    // Inside this test the name hides the fixture's clock, which wait() still moves.
    auto now = [&] {
        return metOf({"DailyLogin(1)", "DailyLogin(2)", "AccountLevel(1)", "AccountLevel(2)",
                      "Subscription(month_card_n)", "PurchasedProduct(month_card_n,1)",
                      "Currency(Essence,5)"});
    };
    startGame();
    setAmount(ESSENCE, 4);
    EXPECT_THAT(now(), testing::ElementsAre("DailyLogin(1)", "AccountLevel(1)"));
    buy("month_card_n");
    setAmount(ESSENCE, 5);
    EXPECT_THAT(now(), testing::ElementsAre("DailyLogin(1)", "AccountLevel(1)", "Subscription(month_card_n)",
                                            "PurchasedProduct(month_card_n,1)", "Currency(Essence,5)"));
    // The card of 30 days is over, while the record of its purchase remains. DailyLogin(2) is met
    // by two logins a month apart, so the days need not follow each other. The 5 essence were set
    // after the last save and are lost with the old run.
    wait(24 * 31);
    startGame();
    EXPECT_THAT(now(), testing::ElementsAre("DailyLogin(1)", "DailyLogin(2)", "AccountLevel(1)",
                                            "PurchasedProduct(month_card_n,1)"));
}

TEST_F(Offers, NoBundleLastsLongerSinceTheClockWasAhead) {
    loadTable<VoPopUpBundleDisplayInfo>(R"([{"productId": "bundle_starter", "remainDurationInHour": 24}])");
    wait(365 * 24);
    startGame();
    EXPECT_EQ(offersAtNextEntry(), 1);
    // Started a year ahead, the bundle would now have a year and a day left. It is cut to its full
    // 24 hours and counts down from there, to 23 an hour later.
    wait(-365 * 24);
    for (int hoursLeft : {24, 23}) {
        ASSERT_EQ(offersAtNextEntry(), 1);
        EXPECT_EQ(offersShown[0].remainTimeInMS, hoursLeft * 3'600'000);
        wait(1);
    }
}

TEST_F(Offers, ABundleThatARewardHasQueuedPopsUpUntilItIsBought) {
    loadTable<VoPopUpBundleDisplayInfo>(R"([{"productId": "bundle_starter", "remainDurationInHour": 1,
                                            "popUpCondition": [{"type": "NotAutoPopUp"}]}])");
    startGame();
    EXPECT_EQ(offersAtNextEntry(), 0);
    EXPECT_FALSE(shop().addPopUpBundleToActive("unknown"));
    // The reward puts the bundle among the active ones, and from then on NotAutoPopUp no longer
    // holds it back.
    LocalRewardDispatcher::dispatchRewards(
        Rewards{makePtr<RewardInfo>(*RewardInfo::fromText("QueueBundlePopUp(bundle_starter)"))});
    EXPECT_EQ(offersAtNextEntry(), 1);
    EXPECT_EQ(buy("bundle_starter").stockChangesAfterPurchase, 0u);
    EXPECT_FALSE(ShopService::anyActiveBundleToPurchase());
    EXPECT_EQ(offersAtNextEntry(), 0);
    EXPECT_TRUE(shop().getProductListByCategory(VoProduct::Category::Bundle, true).empty());
}

TEST_F(Offers, ABundleForALostBattleStaysAfterAWonOne) {
    loadTable<VoPopUpBundleDisplayInfo>(R"([{"productId": "bundle_starter", "remainDurationInHour": 1,
                                            "popUpCondition": [{"type": "LastDungeonFailed"}]}])");
    startGame();
    // A victory alone offers nothing. Once a defeat has brought the bundle, the next victory does
    // not withdraw it, because the condition decides on its start and not on its stay.
    for (auto [isVictory, offers] : {std::pair(true, 0), {false, 1}, {true, 1}}) {
        ServiceEvent::onDungeonResult({"stage_1", 1, isVictory, 0, 0, 0, 0, 60, 0, {}, 1, 0});
        EXPECT_EQ(offersAtNextEntry(), offers);
    }
}

TEST_F(Offers, ARenewedCardLastsLongerAndPaysAgainToday) {
    startGame();
    buy("month_card_n");
    SubscriptionService::anySubscriptionRewardClaimable().setValue(false);  // as in a new run
    startGame();
    EXPECT_TRUE(SubscriptionService::anySubscriptionRewardClaimable());
    EXPECT_TRUE(SubscriptionService::claimSubscriptionDailyReward("month_card_n", granted));
    EXPECT_FALSE(SubscriptionService::anySubscriptionRewardClaimable());
    EXPECT_FALSE(SubscriptionService::claimSubscriptionDailyReward("month_card_n", granted));
    buy("month_card_n");
    // One hour before the end of both cards' 60 days the reward can still be claimed. The days
    // between were not claimed and are not paid later: 600 gems for two purchases and 60 for two
    // claims.
    wait(60 * 24 - 1);
    EXPECT_TRUE(SubscriptionService::claimSubscriptionDailyReward("month_card_n", granted));
    EXPECT_EQ(amountOf(GEMS), 2 * 300 + 2 * 30);
}

// On some days the clock is a year ahead.
TEST_F(Offers, AWrongClockTakesNoCardAwayAndNoneComesBackOnceItHasEnded) {
    struct Day {
        double day;
        bool isInEffect;
    };
    auto visit = [&](List<Day> days) {
        // Being static, today keeps its value between the calls of visit, so the days in each list
        // count from the first purchase. Going from day 1 to 366 waits 365 days, and going from
        // 367 to 2 waits minus 365.
        static double today = 0;
        for (auto [day, isInEffect] : days) {
            wait(24 * (day - std::exchange(today, day)));
            startGame();
            SCOPED_TRACE(day);
            EXPECT_EQ(bool(SubscriptionService::anySubscriptionRewardClaimable()), isInEffect);
            EXPECT_EQ(SubscriptionService::checkAdsFreePermission(), isInEffect);
            // 30 is the usual maximum, and the card adds 20. All three benefits must start and
            // stop together.
            EXPECT_EQ(MainBaseServices::energy().getEnergyInfo(EnergyService::STAMINA).max,
                      isInEffect ? 50 : 30);
        }
    };
    startGame();
    buy("month_card_s");
    // The leap to day 366 only suspends the card, and on day 2 it is back. A clock 20'000 days
    // behind does not harm it either.
    visit({{1, true},
           {366, false},
           {367, false},
           {2, true},
           {10, true},
           {-20'000, true},
           {3, true},
           {29.5, true}});
    // Here the end is reached one day after the last visit, at 30.5 after 29.5, and this time it
    // is final. Setting the clock back to day 25 or 3 does not revive the card.
    visit({{30.5, false}, {25, false}, {3, false}, {31, false}, {365, false}, {1, false}});
    buy("month_card_s");
    // The clock stood at day 1 when the second card was bought, yet its 30 days follow on the
    // first card's end, so it runs out near day 60 rather than day 31.
    visit({{59.5, true}, {60.5, false}});
}

TEST_F(Offers, ACardThatWaitsForTheRightTimeKeepsWhatIsLeftWhenItIsBoughtAgain) {
    const auto today = now;
    startGame();
    buy("month_card_s");
    // Day 401 is past the end and day -18 lies before the purchase, so at the second purchase the
    // first card is still waiting for a believable time. Its 30 days must be added to the new
    // ones, which gives 60.
    for (int day : {401, -18}) {
        now = today + TimeSpan::fromDays(day);
        startGame();
    }
    buy("month_card_s");
    for (auto [day, isInEffect] : {std::pair(3, true), {59, true}, {61, false}}) {
        now = today + TimeSpan::fromDays(day);
        startGame();
        EXPECT_EQ(bool(SubscriptionService::anySubscriptionRewardClaimable()), isInEffect) << day;
        EXPECT_EQ(SubscriptionService::checkAdsFreePermission(), isInEffect) << day;
    }
}

TEST_F(Offers, ACardThatWasBoughtWithAClockYearsBehindLastsOnWhenThatIsSetRight) {
    const DateTime today = now, mistypedYear{2025, 12, 15};
    const List<DateTime> clocks[] = {
        {EMPTY_BATTERY}, {mistypedYear}, {EMPTY_BATTERY, mistypedYear}, {mistypedYear, EMPTY_BATTERY}};
    // Each case is played with the clock set right on the same day or 40 days later, in a new game
    // and in one that has seen the right time before, and with one or two wrong times.
    for (int daysAway : {0, 40})
        for (bool isNewGame : {true, false})
            for (auto& wrongTimes : clocks) {
                SCOPED_TRACE(
                    formatText("{0} {1} {2} {3}", daysAway, isNewGame, wrongTimes[0], wrongTimes.size()));
                setStoredEntry("");
                if (!isNewGame) {
                    // This older card ended long before today, so it must add nothing to the two
                    // bought below.
                    startGameAt(today - TimeSpan::fromDays(100));
                    buy("month_card_s");
                    startGameAt(today);
                }
                startGameAt(wrongTimes[0]);
                buy("month_card_s");
                buy("month_card_s");
                for (auto time : wrongTimes) startGameAt(time);
                // The 60 days of both cards begin with the first start at the right time. With
                // daysAway at 40 they therefore run from day 40 to day 100, and the time spent
                // under the wrong clock costs nothing.
                for (auto [day, isInEffect] : {std::pair(0, true), {59, true}, {61, false}}) {
                    startGameAt(today + TimeSpan::fromDays(daysAway + day));
                    EXPECT_EQ(bool(SubscriptionService::anySubscriptionRewardClaimable()), isInEffect) << day;
                    EXPECT_EQ(SubscriptionService::checkAdsFreePermission(), isInEffect) << day;
                }
            }
}

TEST_F(Offers, ACardPaysThirtyTimesByAClockThatStaysBehindOrIsSetRightEachDay) {
    const DateTime today = now;
    for (auto wrongTime : {DateTime(2025, 6, 1), DateTime(2025, 12, 15), EMPTY_BATTERY}) {
        setStoredEntry("");
        startGameAt(today);
        startGameAt(wrongTime);
        buy("month_card_s");
        int payments = 0;
        auto claimAt = [&](DateTime time) {
            startGameAt(time);
            payments += SubscriptionService::claimSubscriptionDailyReward("month_card_s", granted);
        };
        // In two cases the clock stays wrong but moves on a day at a time. In the third it is
        // right once a day and then falls back to 1970, where a second claim is tried on the same
        // day.
        const bool isSetRight = wrongTime == EMPTY_BATTERY;
        for (int day = 0; day < 60; ++day) {
            claimAt((isSetRight ? today : wrongTime) + TimeSpan::fromDays(day));
            if (isSetRight) claimAt(EMPTY_BATTERY);
        }
        // 60 days are tried, and up to 120 claims in the third case, but a card of 30 days pays 30
        // times.
        EXPECT_EQ(payments, 30) << toText(wrongTime);
    }
}

TEST_F(Offers, TheGreatCardSparesTheAdvertsWhileItLasts) {
    startGame();
    buy("month_card_s");
    // The waits add up: at day 29 the card pays without an advert, and at day 31 the first one is
    // shown. The purchase succeeds either way.
    for (auto [days, adverts] : {std::pair(29, 0), {2, 1}}) {
        wait(24 * days);
        startGame();
        EXPECT_EQ(buy("advert").validation.messageType, VoPurchase::MessageType::Paid_Ads);
        EXPECT_EQ(ServiceLog::count("adverts: show"), adverts);
    }
}

TEST_F(Offers, TheGreatCardsStaminaCountsBeforeTheLoginAddsToIt) {
    startGame();
    buy("month_card_s");
    auto& energy = MainBaseServices::energy();
    energy.useEnergy(EnergyService::STAMINA, 40);
    loadTable<RewardBoxInfo>(R"json([{"boxId": "MonthlyLoginBonus_1", "rewardInfos": [
      "GiveEnergy(Stamina, quantity=15)", "GiveEnergy(Stamina, quantity=15)"]}])json");
    wait(24);
    startGame();
    // The refill reaches the card's maximum of 50 before the second day's 15 come on top. If the
    // login ran while the maximum was still 30, the refill would stop there and leave 45.
    EXPECT_EQ(energy.getEnergy(EnergyService::STAMINA), 50 + 15);
}

TEST_F(Offers, BuyingThePrivilegeBringsWhatHasPiledUp) {
    startGame();
    wait(3 * 24);
    startGame();
    // The first day and the three that followed count 110 each, although the game was started on
    // two of them only.
    EXPECT_EQ(buyOrClaimPrivilege().value().rewardResult->dispatchedRewards[0].count(), 440);
    EXPECT_EQ(buyOrClaimPrivilege().value().validation.messageType, VoPurchase::MessageType::OutOfStock);
    EXPECT_EQ(amountOf(GEMS), 440);
}

TEST_F(Offers, WithoutTheWorldsClockNothingPilesUpButThePrivilegeIsSold) {
    isWorldClockReachable = false;
    startGame();
    EXPECT_TRUE(Privilege::claimFreeDailyGem(granted));
    wait(24);
    startGame();
    EXPECT_FALSE(Privilege::claimFreeDailyGem(granted));
    EXPECT_TRUE(buyOrClaimPrivilege().value().transactionSuccess);
    // The 10 gems are the free ones of the first day. The purchase itself goes through but has
    // nothing piled up to hand over.
    EXPECT_EQ(amountOf(GEMS), 10);
}

TEST_F(Offers, AWrongClockBringsNoMoreThanADayForEachDay) {
    constexpr std::int64_t YEAR = 365 * 86'400;
    for (int years : {0, 1, 7000, 9000}) {  // the last is no date any more
        deviceLag = years * YEAR;
        startGame();
        wait(24);
    }
    deviceLag = 0;
    startGame();
    // Four days have passed since the first start. The thousands of years between two answers of
    // the clock must not be paid as days, so 4 times 110 remain.
    EXPECT_EQ(Privilege::getAccumulatedGemCount(*ShopService::getShopData()), 4 * 110);
}

TEST_F(Offers, AGameThatHasNoWorldClockCountsDaysByTheDevice) {
    WorldTimeFetcher::host = "";
    // Each login stands with the sum expected after it. The leap from 1970 to 2026 counts as one
    // day, while the step from the 15th to the 17th counts as two. Going back adds nothing, but
    // days that pass under the wrong clock do, and they are set off later: two were paid in 1970,
    // so the 21st, two days after the 19th, adds none. Likewise the 24th adds one instead of two,
    // since the first of January was paid already.
    const std::pair<DateTime, int> logins[] = {
        {EMPTY_BATTERY, 110},        {{2026, 12, 15}, 220}, {{2026, 12, 17}, 440}, {EMPTY_BATTERY, 440},
        {{2026, 12, 19}, 660},       {EMPTY_BATTERY, 660},  {{1970, 1, 2}, 770},   {{1970, 1, 3}, 880},
        {{2026, 12, 21, 1, 0}, 880}, {{2026, 12, 22}, 990}, {{2025, 12, 31}, 990}, {{2026, 1, 1}, 1100},
        {{2026, 12, 24}, 1210}};
    for (auto [time, gems] : logins) {
        startGameAt(time);
        EXPECT_EQ(Privilege::getAccumulatedGemCount(*ShopService::getShopData()), gems) << toText(time);
    }
}

}
