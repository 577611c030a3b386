/*
 * Buys and draws from gacha banners and checks payment, rewards, stored records and odds. The
 * fixtures give a player in the main menu, or a market with adverts, and the tests go through
 * GachaService as the page would. Tally follows a long series of draws with a record of its own,
 * so that guaranteed draws can be told from ordinary ones. The service's record goes on from one
 * call to the next, so the order of draws within a test matters.
 */
#include "data/rewards/extrarewardstatus.h"
#include "data/rewards/rewardboxinfo.h"
#include "data/table/loadtable.h"
#include "mainbase/economy.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/gacha/gachaservice.h"
#include "mainbase/shop/market.h"
#include "mainbase/wallet/walletservice.h"
#include "platform/services/outside/advertsdk.h"

namespace Tavik {

namespace {

struct Gacha : Economy {
    using State = GachaService::GachaResult::State;
    Gacha() { enterMainMenu(); }
    GachaService& gacha = service<GachaService>();

    static const VoGachaInfo& banner(const std::string& id) { return *VoGachaInfo::manager().get(id); }
};

// GoogleTest wants one fixture class for all tests of a suite, so the advert test, which needs
// Market, gets a suite of its own.
struct AdvertGacha : Market {};

// Grade and id together make the key, so the same item in two grades is counted as two rewards.
std::string nameOf(const RewardInfo& reward) { return reward.getItemId() + " " + toText(reward.getGrade()); }

// Looks at a banner's draws as a player would who counts along.
struct Tally {
    std::map<std::string, int> ordinary;  // the draws that no guarantee has made
    int ordinaryCount = 0;
    List<int> longestWait;  // for something as good as each guarantee

    Tally(GachaService& gacha, const VoGachaInfo& banner, int draws)
        : longestWait(banner.guaranteePools.size()) {
        // This copy has to be taken before the draws below, which move the service's own record
        // on. The loop then replays them on the copy one at a time.
        auto record = gacha.getGachaRecord(banner.gachaId);
        List<int> waits = longestWait;
        for (auto& reward : gacha.getGachaReward(banner, draws)) {
            // isGuaranteed() has already counted the draw and reset the record for a due
            // guarantee, so only an ordinary draw is still checked for a reward that meets a
            // guarantee by luck.
            if (!isGuaranteed(banner.guaranteePools, record)) {
                gacha.checkGuaranteeCondition(banner.guaranteePools, *reward, record);
                ++ordinary[nameOf(*reward)];
                ++ordinaryCount;
            }
            for (int i = 0; i < std::ssize(waits); ++i) {
                // The wait is raised before the match is looked for, so it includes the draw that
                // ends it: two misses and a hit make 3, which can be compared with
                // triggerDrawCount directly.
                longestWait[i] = std::max(longestWait[i], ++waits[i]);
                if (banner.guaranteePools[i].checkGachaRewardMatchCondition(i, *reward)) waits[i] = 0;
            }
        }
    }

    // Whether the page has said "1 draw left".
    static bool isGuaranteed(const List<GachaGuaranteePool>& pools, GachaRecord& record) {
        // The steps are read before this draw is added, as a player sees them before he draws. If
        // several guarantees are due, the first in the list is taken; due equal to the size means
        // none.
        int due = 0;
        while (due < std::ssize(pools) && pools[due].getGuaranteeTriggerStep(record, due) != 1) ++due;
        record.addCount();
        if (due < std::ssize(pools)) record.resetRecord(due);
        return due < std::ssize(pools);
    }
};

}

TEST_F(Gacha, TenDrawsArePaidGrantedAndStoredInOneWrite) {
    GachaService::GachaPurchaseRequest request{"gacha_gear_1", banner("gacha_gear_1").gachaCostInfos[1], 1};
    int price = request.getCostProduct().priceAsInt();
    // One gem short must fail without a draw being counted.
    setAmount(Currency::GEMS, price - 1);
    EXPECT_EQ(gacha.purchaseGacha(request).value().result, State::Failed);
    EXPECT_EQ(counter("gachaCount"), 0u);

    setAmount(Currency::GEMS, price);
    // Set to zero after setAmount(), so that just the purchase is counted. The restart below then
    // shows that payment, gear and counters were all in that one write.
    writes = 0;
    auto drawn = gacha.purchaseGacha(request).value();
    EXPECT_EQ(drawn.result, State::Success);
    EXPECT_EQ(writes, 1);
    restart();
    // One piece was there before, so the ten new ones take places 1 to 10 and the last reward is
    // found at index 10.
    ASSERT_EQ(playerSave().armoury->gears.size(), 11);
    EXPECT_EQ(playerSave().armoury->gears[10].gearId, drawn.rewards[9]->getItemId());
    EXPECT_EQ(amountOf(Currency::GEMS), 0);
    EXPECT_EQ(gacha.getGachaRecord("gacha_gear_1").totalDrawCount, 10);
    EXPECT_EQ(counter("gachaCount"), 10u);
}

TEST_F(Gacha, NothingIsPaidForWhatCannotBeDrawn) {
    setAmount(Currency::GEMS, 100'000);
    auto ten = banner("gacha_gear_1").gachaCostInfos[1], eleven = ten;
    eleven.id = "x11";
    auto expectRefused = [&](const GachaService::GachaPurchaseRequest& request) {
        auto drawn = gacha.purchaseGacha(request).value();
        EXPECT_EQ(drawn.result, State::Failed);
        EXPECT_EQ(drawn.purchaseResult.validation.messageType, VoPurchase::MessageType::GachaNotFound);
    };
    expectRefused({"nowhere", ten, 1});
    expectRefused({"gacha_gear_1", eleven, 1});
    expectRefused({"gacha_gear_1", ten, 2});
    // This comes last, because with an empty table the requests above would be refused for this
    // reason and not for their own.
    loadTable<RewardGroupInfo>("[]");
    expectRefused({"gacha_gear_1", ten, 1});
    EXPECT_EQ(amountOf(Currency::GEMS), 100'000);
}

TEST_F(AdvertGacha, AnAdvertIsTakenForADrawThatHasSucceeded) {
    startGame();
    auto& option = VoGachaInfo::manager().get("gacha_gear_1")->gachaCostInfos[0];
    GachaService::GachaPurchaseRequest request{"gacha_gear_1", option, 0};
    ASSERT_EQ(request.getCostProduct().costType, VoProduct::CostType::Ads);
    auto draw = [&] {
        auto drawn = service<GachaService>().draw(request);
        drawn.onFailure([](auto&) {});
        letServicesAnswer();
        return drawn.isSuccess() && drawn.value().result == GachaService::GachaResult::State::Success;
    };
    auto left = [] { return MainBaseServices::energy().getEnergy(EnergyService::Kind::Gacha_Gear_Ad); };
    auto& showing = AdvertSdk::instance().behaviour.showing;
    // An advert closed early must not use up a draw: three are still left at the start of the
    // loop.
    showing = AdvertSdk::Showing::CLOSED_EARLY;
    EXPECT_FALSE(draw());
    showing = AdvertSdk::Showing::WATCHED;
    for (int adverts = 3; adverts > 0; --adverts) {
        EXPECT_EQ(left(), adverts);
        writes = 0;
        EXPECT_TRUE(draw());
        EXPECT_EQ(writes, 1);
        // From the second round on no advert is shown, yet each draw still takes one from the
        // allowance, and the fourth is refused.
        GrExtraPlayerRewardStatusBridge::setAdsFreeStatus("card", true, 1);  // the others are not shown
    }
    EXPECT_FALSE(draw());
    EXPECT_EQ(counter("gachaCount"), 3u);
}

TEST_F(Gacha, TheFirstCostThatCanBePaidIsOfferedElseTheLast) {
    // With adverts allowed the first cost is chosen, index 0. Without them the ticket, which he
    // does not have, is passed over for the gems at index 2. If an advert is the sole cost and is
    // not allowed, the answer is -1.
    GachaCostInfo option("x1", 1, {"Ads(Gacha_Gear_Ad)", "Item(ticket_gear,1)", "HardCurrency(40)"});
    EXPECT_EQ(GachaService::getCostInfo(option, true).first, 0);
    EXPECT_EQ(GachaService::getCostInfo(option, false).first, 2);
    MainBaseServices::energy().useEnergy(123455, 3);
    EXPECT_EQ(GachaService::getCostInfo(option, true).first, 2);
    EXPECT_EQ(GachaService::getCostInfo({"x1", 1, {"Ads(Gacha_Gear_Ad)"}}, false).first, -1);
}

TEST_F(Gacha, AGuaranteeThatNeverStartsAnewComesAtEveryMultiple) {
    // A copy, so that the changed pools do not reach the table and the other tests.
    auto custom = banner("gacha_character_tut");
    custom.guaranteePools.resize(2);
    for (auto& pool : custom.guaranteePools) pool.triggerDrawCount = 3;
    custom.guaranteePools[0].rewardBoxId = "gacha_gear";
    custom.guaranteePools[1].rewardBoxId = "gacha_characters";
    std::string kinds;
    // The count goes on over both calls, so the guarantee comes at draws 3 and 6 of the seven.
    // Both pools are due there and the first one, with gear, wins; the second does not follow a
    // draw later.
    for (int draws : {2, 5})
        for (auto& reward : gacha.getGachaReward(custom, draws))
            kinds += reward->rewardType == ProductRewardCommandType::GiveGear ? 'G' : '.';
    EXPECT_EQ(kinds, "..G..G.");
}

TEST_F(Gacha, InAHundredThousandDrawsTheSharesAreThoseShownAndNoGuaranteeIsLate) {
    for (auto& info : VoGachaInfo::manager().values()) {
        SCOPED_TRACE(info->gachaId.value());
        // The longest wait must equal the promised number exactly: more would be a late guarantee,
        // less would mean that it was never reached in the series.
        Tally tally(gacha, *info, 100'000);
        for (int i = 0; i < std::ssize(tally.longestWait); ++i)
            EXPECT_EQ(tally.longestWait[i], info->guaranteePools[i].triggerDrawCount);

        for (auto& grade :
             RewardGroupInfo::manager().get(info->rewardGroupId)->getRewardItemDropRateGroupByGrade())
            for (auto [id, shown] : grade.name_Rate_Dict) {
                // The standard deviation of a share. With a rate of 0.1 and 90,000 ordinary draws
                // it is 0.001, so the share may lie between 0.096 and 0.104.
                double deviation = std::sqrt(shown.rate * (1 - shown.rate) / tally.ordinaryCount);
                EXPECT_NEAR(double(tally.ordinary[nameOf(*shown.info)]) / tally.ordinaryCount, shown.rate,
                            4 * deviation)
                    << id;
            }
    }
}

}
