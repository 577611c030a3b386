// The registry, and the small services that all others stand on.
#include "data/rewards/missiongroupinfo.h"
#include "data/roster/playerprogressinfo.h"
#include "data/roster/talentinfo.h"
#include "data/table/loadtable.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/economy.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/inventory/inventoryservice.h"
#include "mainbase/login/dailyloginservice.h"
#include "mainbase/missions/missionservice.h"
#include "mainbase/services/serviceevent.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

using namespace Currency;
using testing::ElementsAre;

// Enters the main menu with small tables whose numbers the tests count on. Level 1 needs 50
// experience, level 2 needs 75 and so on by 25. Three talent rows of three stats at 100 gold each
// give talents 1 to 9. One achievement asks for 5000 gold used.
struct Services : Economy {
    Services() {
        loadTable<PlayerProgressInfo>(R"([{"level": "1 .. 50", "nextLvExp": "50 +25"}])");
        loadTable<TalentInfo>(
            R"json([{"level": "0 .. 2", "cost": 100, "stat": ["hp(5)", "atk(1)", "hp(5)"]}])json");
        loadTable<MissionGroupInfo>(R"([{"id": "achievement", "missions": [
          {"id": "spender", "objectiveKey": "goldUsedAmountCount", "requirement": 5000}]}])");
        enterMainMenu();
    }
    // Members are initialised before the constructor's body runs, so these services must exist as
    // soon as Economy is built. The tests go on using the references after restart(), which relies
    // on the services keeping their addresses.
    WalletService& wallet = MainBaseServices::wallet();
    EnergyService& energy = MainBaseServices::energy();
    PlayerProgressService& account = MainBaseServices::playerProgress();
};

TEST_F(Services, AreFoundByTheirExactClassOnly) {
    restart();
    EXPECT_EQ(&service<WalletService>(), &wallet);
    // Lookup does not fall back to a base class: asking for the interface that services share
    // throws, and the message names the type asked for.
    EXPECT_THAT(service<IMainBaseService>,
                testing::ThrowsMessage<KeyNotFoundException>(testing::StrEq(
                    "MainBaseServiceManager.getService<IMainBaseService>() : Service not found")));
}

TEST_F(Services, AListenerIsBoundOnce) {
    // Nothing here unbinds the listener, so it is static and outlives the body of the test.
    static struct : IServiceEventOnMainBaseUIEnter {
        int heard = 0;
        void onMainBaseUIEnter() override { ++heard; }
    } listener;
    ServiceEvent::bindServiceEvent(listener);
    ServiceEvent::bindServiceEvent(listener);
    ServiceEvent::onMainBaseUIEnter();
    EXPECT_EQ(listener.heard, 1);
    EXPECT_TRUE(log.has("Multiple Event Service Instance"));
}

// There are 180 gold in both purses. The unsaved use of 10 leaves 90 free and 80 paid. The use of
// 140 then empties the free purse and takes 50 from the paid one, so the listener hears 0 and then
// 30.
TEST_F(Services, FreeGoldIsSpentBeforePaidGold) {
    setAmount(GOLD, 100);
    setAmount(PAID_GOLD, 80);
    List<std::int64_t> told;
    auto handle =
        wallet.currencyChangedEvent().register_([&](auto& record) { told.push_back(record.amount()); });
    writes = 0;

    // One more than both purses hold, nothing at all, and a negative cost are each refused.
    for (int cost : {181, 0, -5}) EXPECT_FALSE(wallet.useGold(cost, true, true)) << cost;
    EXPECT_TRUE(wallet.useGold(10, /*autoSaveAfterUse=*/false, /*notifyAchievement=*/false));
    EXPECT_EQ(writes, 0);
    EXPECT_THAT(told, ElementsAre());

    EXPECT_TRUE(wallet.useGold(140, true, true));
    EXPECT_THAT(told, ElementsAre(0, 30));
    restart();
    EXPECT_EQ(wallet.getTotalGoldCurrency(), 30);
    // The 10 gold used without notifyAchievement are missing from the count, though they are gone
    // from the stored total.
    EXPECT_EQ(counter("goldUsedAmountCount"), 140u);
}

TEST_F(Services, GoldAndGemsThatComeInAreCounted) {
    for (int key : {GOLD, PAID_GOLD, PAID_GEMS, ESSENCE, REVIVE_TOKENS})
        EXPECT_TRUE(wallet.addCurrency(key, 7, false));
    // Taking 7 away succeeds but does not lower the count, which stays at 7 free plus 7 paid gold.
    EXPECT_TRUE(wallet.addCurrency(GOLD, -7, false));
    EXPECT_FALSE(wallet.addCurrency(0, 7, false));
    EXPECT_EQ(counter("goldReceiveCount"), 14u);
    EXPECT_EQ(counter("gemReceiveCount"), 7u);
    EXPECT_EQ(wallet.getTotalReviveToken(), 7);
    wallet.resetCurrency(DAILY_POINTS, 5, false);
    EXPECT_EQ(amountOf(DAILY_POINTS), 0);
}

// The handles are still held when the services are unregistered, so told stays 0 because the
// services have dropped their listeners, not because the test let go. The 5000 gold spent
// meanwhile still count for the achievement, which is claimable after the restart.
TEST_F(Services, WalletAndEnergyStillWorkInBattleButTheMenusListenersAreGone) {
    int told = 0;
    RegistrationGroup handles;
    handles += wallet.currencyChangedEvent().register_([&](auto&) { ++told; });
    handles += energy.energyChangedEvent().register_([&](auto&) { ++told; });
    handles += MainBaseServices::mission().anyMissionClaimable().register_([&](bool is) { told += is; });
    MainBaseServices::unregisterServices();

    setAmount(GOLD, 5000);
    EXPECT_TRUE(wallet.useGold(5000, true, true));
    EXPECT_TRUE(energy.useEnergy(888, 1));
    EXPECT_EQ(told, 0);
    restart();
    EXPECT_EQ(energy.getEnergy(888), 8);
    EXPECT_TRUE(MainBaseServices::mission().anyMissionClaimable().value());
}

TEST_F(Services, EvenTheFirstUseOfAnEnergyCannotTakeMoreThanThereIs) {
    EXPECT_FALSE(energy.useEnergy(EnergyService::STAMINA, 31));
    EXPECT_FALSE(energy.useEnergy(EnergyService::STAMINA, -1));
    EXPECT_FALSE(energy.useEnergy(4711, 1));
    EXPECT_EQ(energy.getEnergy(EnergyService::STAMINA), 30);
    // Using an energy that nobody has is refused, but adding to it starts a record from nothing,
    // here with 5.
    EnergyRecord unknown;
    energy.addEnergy(4711, 5, unknown, false);
    EXPECT_EQ(unknown.amount, 5);

    // Of these two calls just the one for stamina shows a message.
    energy.notEnoughEnergyAction(888);
    energy.notEnoughEnergyAction(EnergyService::STAMINA);
    EXPECT_THAT(screens->messages, ElementsAre(VoPurchase::MessageType::OutOfStamina));
}

TEST_F(Services, EnergyTellsHowLongUntilThereIsMore) {
    constexpr int CHARACTER_ADS = 124243, MINUTE = 60'000;
    energy.useEnergy(EnergyService::STAMINA, 5);
    energy.useEnergy(CHARACTER_ADS, 2);
    // With two of the three adverts used one is still free; the third use turns the flag off.
    EXPECT_TRUE(energy.isFreeEnergyAdAvailable().value());
    energy.useEnergy(CHARACTER_ADS, 1);
    EXPECT_FALSE(energy.isFreeEnergyAdAvailable().value());

    // A quarter of an hour has passed since the uses. The advert energy has 8 hours 45 minutes of
    // its 9 hours to go, so the 9 hours waited below are enough to bring an advert back.
    wait(0.25);
    EXPECT_EQ(energy.getEnergyNextAmountRefillRemainTime(EnergyService::STAMINA, now.unixMilliseconds()),
              5 * MINUTE);
    EXPECT_EQ(energy.getEnergyNextAmountRefillRemainTime(CHARACTER_ADS, now.unixMilliseconds()),
              (8 * 60 + 45) * MINUTE);
    wait(9);
    restart();
    EXPECT_TRUE(energy.isFreeEnergyAdAvailable().value());
}

// The price rises with each refill of the day: 100, 200, 300. 599 gems pay the first two and leave
// 299, one short of the third. With 10'000 gems the third goes through and the fourth is refused,
// so that refusal comes from the daily limit. Three refills and one advert make the purchase count
// 4, and the refused tries are not in it.
TEST_F(Services, StaminaIsRefilledThreeTimesADayForGemsAndForAdverts) {
    setAmount(GEMS, 599);
    energy.useEnergy(EnergyService::STAMINA, 30);
    writes = 0;
    EXPECT_TRUE(energy.refillForGems());  // 100
    EXPECT_EQ(writes, 1);
    EXPECT_TRUE(energy.refillForGems());  // 200
    EXPECT_FALSE(energy.refillForGems());
    restart();
    EXPECT_EQ(amountOf(GEMS), 299);
    EXPECT_EQ(energy.getEnergy(EnergyService::STAMINA), 30);

    setAmount(GEMS, 10'000);
    EXPECT_TRUE(energy.refillForGems());
    EXPECT_FALSE(energy.refillForGems());
    EXPECT_EQ(amountOf(GEMS), 9'700);
    energy.refillForAdvert();
    EXPECT_EQ(energy.getEnergy(EnergyService::STAMINA), 50);
    EXPECT_EQ(energy.getEnergy(EnergyService::Kind::EnergyAdRecharge), 2);
    EXPECT_EQ(counter("staminaPurchaseCount"), 4u);
}

TEST_F(Services, BoughtStaminaIsStoredTogetherWithItsCount) {
    EnergyRecord record;
    writes = 0;
    energy.addStamina(5, record);
    // One write must hold both the stamina and its count; with two, a game killed in between would
    // keep one without the other.
    EXPECT_EQ(writes, 1);
    restart();
    EXPECT_EQ(energy.getEnergy(EnergyService::STAMINA), 35);
    EXPECT_EQ(counter("staminaPurchaseCount"), 1u);
}

// Who finds no stamina may leave at once; what counts down must be on its way by then.
TEST_F(Services, AClockThatWasAheadStopsNothingThatTheLoginHasSeen) {
    constexpr int CHARACTER_ADS = 124243;
    constexpr double YEAR = 365 * 24;
    wait(YEAR);
    // These uses are stamped a year ahead of the time that the clock shows after it is set back.
    energy.useEnergy(EnergyService::STAMINA, 30);
    energy.useEnergy(CHARACTER_ADS, 3);
    wait(-YEAR);
    restart();
    // No energy is asked for between this login and the next run, so the login itself must pull
    // the countdowns back to the present. Otherwise the 24 hours that follow would refill nothing.
    service<DailyLoginService>().doPlayerLogin();
    wait(24);
    restart();
    EXPECT_GE(energy.getEnergy(EnergyService::STAMINA), 30);
    EXPECT_EQ(energy.getEnergy(CHARACTER_ADS), 3);
}

// The account already holds 1 experience, so 49 more make exactly 50, which is not yet enough for
// level 2. Another 76 make 126: less 50 and less 75 that is level 3 with 1 left. The two levels
// raise stamina from 30 to 40.
TEST_F(Services, ALevelNeedsMoreThanItsExperienceAndBringsStamina) {
    account.playerExpGain(49);
    EXPECT_EQ(account.getPlayerLevelAndExp(), std::pair(1, 50u));
    account.playerExpGain(76);
    EXPECT_EQ(account.getPlayerLevelAndExp(), std::pair(3, 1u));
    restart();
    EXPECT_EQ(energy.getEnergy(EnergyService::STAMINA), 40);
    EXPECT_EQ(counter("accLevel"), 3u);

    // Added in 32 bits to the 1 that is held, this would wrap round to 0. The level must instead
    // stop at 51, one past the last row, where further experience is dropped.
    account.playerExpGain(UINT32_MAX);
    account.playerExpGain(5);
    EXPECT_EQ(account.getPlayerLevelAndExp(), std::pair(51, 0u));
}

// Six talents cost 600 gold and leave 300, which is why a price of 301 fails and the skill for 300
// succeeds. The skill has its own progress and does not raise talentTreeCount.
TEST_F(Services, TalentsAreBoughtInOrderAndStoredWithTheirPrice) {
    auto& third = *TalentInfo::manager().get(2);
    for (std::uint32_t talent = 1; talent <= 6; ++talent) {
        EXPECT_TRUE(account.anyTalentItemAvailable().value()) << talent;
        EXPECT_TRUE(account.activatePlayerTalent(talent, 100));
    }
    EXPECT_FALSE(account.anyTalentItemAvailable().value()) << "the third row needs level 2";
    EXPECT_FALSE(account.checkTalentAvailableToUnlock(third, 7));
    // Together with the 1 held this makes 51, just over what level 1 needs. Talent 7 opens, but 8
    // has to wait until 7 is bought.
    account.playerExpGain(50);
    EXPECT_TRUE(account.checkTalentAvailableToUnlock(third, 7));
    EXPECT_FALSE(account.checkTalentAvailableToUnlock(third, 8));

    EXPECT_FALSE(account.activatePlayerTalent(7, 301));
    EXPECT_TRUE(account.activatePlayerTalentSkill(1, 300));
    restart();
    EXPECT_EQ(playerSave().progress->talentSkillProgress.value(), 1u);
    EXPECT_EQ(counter("talentTreeCount"), 6u);
    EXPECT_FALSE(account.anyTalentItemAvailable().value()) << "no gold is left";

    setAmount(GOLD, 1000);
    for (std::uint32_t talent = 7; talent <= 9; ++talent) account.activatePlayerTalent(talent, 100);
    EXPECT_FALSE(account.anyTalentItemAvailable().value()) << "all are bought";
}

TEST_F(Services, TheTutorialGoesBackOnlyByForce) {
    account.setTutorialStep(TutorialStep::T500_SecondBattle, false, false);
    account.setTutorialStep(TutorialStep::T100_FirstBattle, false, false);
    restart();
    // False means that the step is behind the player. Had the unforced call moved the progress
    // back to T100, this would be true.
    EXPECT_FALSE(account.checkTutorial(TutorialStep::T500_SecondBattle));
    account.setTutorialStep(TutorialStep::T100_FirstBattle, true, false);
    EXPECT_TRUE(account.checkTutorial(TutorialStep::T200_FirstGacha));
}

TEST_F(Services, ItemsAreTakenOnlyWhenThereAreEnough) {
    auto& inventory = MainBaseServices::inventory();
    List<int> told;
    auto handle = inventory.itemChangedEvent().register_([&](auto& item) { told.push_back(item.count); });
    EXPECT_FALSE(inventory.consumeItem("ticket", 0));
    VoPurchase::MessageType message;
    EXPECT_FALSE(InventoryService::checkItemSufficient("ticket", 1, message));
    EXPECT_EQ(message, VoPurchase::MessageType::InSufficient_Item);

    inventory.addItem("ticket", 2);
    for (int cost : {3, -1}) EXPECT_FALSE(inventory.consumeItem("ticket", cost));
    EXPECT_TRUE(InventoryService::consumeItemAsCost("ticket", 2));
    EXPECT_THAT(told, ElementsAre(2, 0));
    // The ticket's entry stays in the list with a count of 0 after the last one is used.
    EXPECT_EQ(playerSave().inventory->items.size(), 1);
}

}
