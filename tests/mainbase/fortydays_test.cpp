// A player's first weeks, with days that he skips and a clock that he sets back. The test keeps books of its
// own, on small tables of its own.
#include "data/rewards/missiongroupinfo.h"
#include "data/rewards/rewardboxinfo.h"
#include "data/roster/playerprogressinfo.h"
#include "data/table/loadtable.h"
#include "mainbase/adventure/adventureservice.h"
#include "mainbase/adventure/dungeonservice.h"
#include "mainbase/economy.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/login/dailyloginservice.h"
#include "mainbase/missions/missionservice.h"
#include "mainbase/rewards/rewardservice.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

using namespace Currency;

namespace {

// A calendar that gives 1, 2, 3 .. of a currency.
std::string calendar(const std::string& boxId, const std::string& currency, int days) {
    // The amount grows with the day, so a login that takes the reward of a wrong day shows in the
    // balance.
    List<std::string> rewards;
    for (int day = 1; day <= days; ++day)
        rewards.push_back(formatText("\"GiveCurrency({0}, quantity={1})\"", currency, day));
    // Doubled braces come out as single ones; a single one would be taken for a placeholder.
    return formatText(R"({{"boxId": "{0}", "rewardInfos": [{1}]}})", boxId, joinText(rewards, ","));
}

void loadSmallTables() {
    // The lengths and amounts in these tables come back as plain numbers in Books, so a change
    // here needs the same change there.
    loadTable<RewardBoxInfo>("[" + calendar("MonthlyLoginBonus_1", "HardCurrency", 30) + "," +
                             calendar("NewbieLoginBonus_1", "ReviveToken", 14) + "]");
    loadTable<PlayerProgressInfo>("[]");
    loadTable<ChapterInfo>(
        R"([{"chapterId": 1, "stages": [{"stageId": "stage_1", "patrolGold": 100, "patrolEssence": 7}]}])");
    loadTable<MissionGroupInfo>(R"json([
      {"id": "daily", "type": "Daily", "pointKey": "DailyPoint",
       "missions": [{"id": "two", "objectiveKey": "mainStageEntryCount", "requirement": 2, "type": "CountAfterUnlock",
                     "rewards": ["GiveCurrency(DailyPoint, quantity=10)"]}],
       "pointMissions": [{"id": "chest", "requirement": 10, "rewards": ["GiveCurrency(Essence, quantity=1000)"]}]},
      {"id": "weekly", "type": "Weekly", "pointKey": "WeeklyPoint",
       "missions": [{"id": "nine", "objectiveKey": "dungeonWinCount", "requirement": 9, "type": "CountAfterUnlock",
                     "rewards": ["GiveCurrency(WeeklyPoint, quantity=5)", "GiveCurrency(HardCurrency, quantity=1000)"]}]},
      {"id": "achievement",
       "missions": [{"id": "hunt", "objectiveKey": "dungeonKillCount", "requirement": 250, "type": "Loop",
                     "rewards": ["GiveCurrency(SoftCurrency, quantity=3)"]}]}])json");
}

// What should be there, by the rules as a player knows them. It counts in whole hours since a Monday.
struct Books {
    std::map<int, std::int64_t> balance{{GOLD, 900}};
    // lastHour lies weeks before hour 0, so the first login opens a new day and a new week. A
    // patrolSince below zero means that no patrol has been collected yet.
    int logins = 0, lastHour = -1000, patrolSince = -1, battlesToday = 0, winsThisWeek = 0, kills = 0;
    int stamina = 30, staminaHour = 0;

    void logIn(int hour) {
        // Any other day counts as new, an earlier one too: the step back from day 26 to day 23 is
        // a login, and so is day 27 after it.
        if (hour / 24 != lastHour / 24) {
            // Login 30 finds logins at 29 and pays 30 gems, login 31 starts again with 1. The next
            // line already sees the raised count.
            balance[GEMS] += logins++ % 30 + 1;
            if (logins <= 14) balance[REVIVE_TOKENS] += logins;
            balance[DAILY_POINTS] = battlesToday = 0;
        }
        if (hour / 168 != lastHour / 168) balance[WEEKLY_POINTS] = winsThisWeek = 0;
        lastHour = hour;
        // A clock that went back adds nothing, but staminaHour follows it, so stamina grows again
        // from the earlier hour.
        stamina = std::min(30, stamina + 3 * std::max(hour - staminaHour, 0));
        staminaHour = hour;
    }
    void collectPatrol(int hour) {
        // From day 8 at 10 o'clock to day 10 at 8 are 46 hours, of which 24 are paid: 2400 gold
        // and 168 essence.
        int hours = patrolSince < 0 ? 0 : std::clamp(hour - patrolSince, 0, 24);
        balance[GOLD] += 100 * hours;
        balance[ESSENCE] += 7 * hours;
        patrolSince = hour;
    }
    void win() {
        stamina -= 5;
        // The loop pays for each multiple of 250 that is crossed: the third win goes from 200 to
        // 300 kills and brings 43 gold.
        balance[GOLD] += 40 + 3 * ((kills + 100) / 250 - kills / 250);
        kills += 100;
        if (++battlesToday == 2) {
            balance[DAILY_POINTS] += 10;
            balance[ESSENCE] += 1000;
        }
        if (++winsThisWeek == 9) {
            balance[WEEKLY_POINTS] += 5;
            balance[GEMS] += 1000;
        }
    }
};

struct FortyDays : Economy {
    Books books;

    // The way through a battle and back: the services are dropped and the menu entered anew before
    // the result is told. The daily group is claimed before its chest, because that claim brings
    // the points which the chest needs.
    void winABattle() {
        DungeonService::goToDungeon(1, "stage_1", DifficultyMode::Normal, MissionMode::Main);
        MainBaseServices::unregisterServices();
        enterMainMenu();
        ServiceEvent::onDungeonResult({"stage_1", 1, true, 100, 0, 0, 0, 300, 40, {}, 1, 0});
        service<DailyLoginService>().doPlayerLogin();
        for (auto group : {"daily", "weekly", "achievement"})
            MainBaseServices::mission().claimAllMissionRewardByMissionGroupId(group);
        MainBaseServices::mission().claimMissionGroupPointReward("daily", 0);
    }

    void play(int day, int hourOfDay, int battles) {
        SCOPED_TRACE(formatText("day {0}, {1} o'clock", day, hourOfDay));
        int hour = day * 24 + hourOfDay;
        now = DateTime(2026, 11, 30) + TimeSpan::fromHours(hour);
        restart();
        service<DailyLoginService>().doPlayerLogin();
        screens->closePopups();
        books.logIn(hour);
        MainBaseServices::reward().redeemPatrolReward();
        books.collectPatrol(hour);

        for (int i = 0; i < battles; ++i) {
            // Service and books must also agree on a refusal, after which the visit has no more
            // battles.
            ASSERT_EQ(MainBaseServices::energy().useEnergy(EnergyService::STAMINA, 5), books.stamina >= 5);
            if (books.stamina < 5) break;
            winABattle();
            books.win();
        }
        for (auto [currency, amount] : books.balance)
            ASSERT_EQ(amountOf(currency), amount) << toText(Type(currency));
        ASSERT_EQ(MainBaseServices::energy().getEnergy(EnergyService::STAMINA), books.stamina);
        savePlayerData();  // with the stamina that has come back
    }
};

}

TEST_F(FortyDays, TheWalletAgreesWithTheBooks) {
    loadSmallTables();
    for (int day = 0; day < 45 && !HasFailure(); ++day) {
        if (day == 9 || (day >= 19 && day <= 22)) continue;
        play(day, 8, 1);
        // On each fifth day the visit at 8 leaves 25 stamina, which is back at 30 by 10 o'clock.
        // That is enough for six of the seven battles; by noon 6 have returned, enough for one of
        // two.
        play(day, 10, day % 5 == 0 ? 7 : day % 2);
        if (day % 5 == 0) play(day, 12, 2);
        if (day == 26) play(23, 9, 0);  // the clock is set back, and right again the next morning
    }
    // Of 45 days five are skipped, and the clock that is set back adds one login: 41.
    EXPECT_EQ(books.logins, 41);
    EXPECT_EQ(counter("loginDays"), 41u);
}

}
