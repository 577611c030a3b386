/*
 * Logs a player in at chosen times and checks which events, popups, mission resets and writes
 * follow. Doorman listens to the login events and notes them in one string, so a test sees their
 * order as well as their number. Most tests set or move the clock and log in again, often after a
 * restart, so that the login record must come from storage. Several of them use clocks that are
 * wrong, to show that days are neither lost nor given twice on the same day.
 */
#include <nlohmann/json.hpp>

#include "data/rewards/rewardboxinfo.h"
#include "data/table/loadtable.h"
#include "data/worldtimefetcher.h"
#include "mainbase/economy.h"
#include "mainbase/login/dailyloginservice.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/missions/missionservice.h"
#include "mainbase/services/serviceevent.h"

namespace Tavik {

using testing::ElementsAre;

namespace {

// The calls are joined in the order in which they come. The first login reads "day week month
// 0>1": the events of the periods before the general one, and then the login count before and
// after.
struct Doorman : IServiceEventOnPlayerLoggedIn,
                 IServiceEventOnPlayerDailyLoggedIn,
                 IServiceEventOnPlayerWeeklyLoggedIn,
                 IServiceEventOnPlayerMonthlyLoggedIn {
    using Record = const LoginRecord&;
    std::string heard;

    void onPlayerDailyLoggedIn(Record, Record) override { heard += "day "; }
    void onPlayerWeeklyLoggedIn(Record, Record) override { heard += "week "; }
    void onPlayerMonthlyLoggedIn(Record, Record) override { heard += "month "; }
    void onPlayerLoggedIn(Record last, Record now) override {
        heard += formatText("{0}>{1}", last.loginCount, now.loginCount);
    }
};

struct Login : Economy {
    Login() {
        enterMainMenu();
        ServiceEvent::bindServiceEvent(doorman);
    }
    // Shared by all tests of the fixture, so it still holds what an earlier login told; logIn()
    // empties it first.
    static inline Doorman doorman;

    // The popups are closed one after another, and screens->popups keeps their titles for the test
    // to read.
    std::string logIn() {
        doorman.heard.clear();
        screens->popups.clear();
        service<DailyLoginService>().doPlayerLogin();
        screens->closePopups();
        return doorman.heard;
    }
    // Relies on mission ids made of the group and "_kills", such as "daily_kills". Without such a
    // record, mission keeps its default progress.
    static std::uint64_t killsIn(const std::string& group) {
        Ptr<MissionGroupRecord> saved;
        MissionRecord mission;
        service<MissionService>().getOrCreateMissionGroupRecord(group, saved);
        saved->tryGetMissionRecord(group + "_kills", mission);
        return mission.progress;
    }
};

}

TEST_F(Login, TellsOfEachNewDayWeekAndMonth) {
    EXPECT_EQ(logIn(), "day week month 0>1");
    // A second login on the same day tells "1>1", without a period. December 21 is a Monday and
    // opens a week; January 1 is a Friday and opens a month within the week that began on December
    // 28.
    const std::pair<DateTime, const char*> logins[] = {
        {{2026, 12, 15, 23, 59}, "1>1"},  {{2026, 12, 20}, "day 1>2"},
        {{2026, 12, 21}, "day week 2>3"}, {{2026, 12, 31}, "day week 3>4"},
        {{2027, 1, 1}, "day month 4>5"},  {{2027, 2, 1}, "day week month 5>6"},
    };
    for (auto [time, heard] : logins) {
        now = time;
        restart();
        EXPECT_EQ(logIn(), heard);
    }
}

TEST_F(Login, PopupsComeOneByOneAndThoseForNewcomersEnd) {
    std::map<int, List<std::string>> popups;
    // The clock moves after the body, so popups[day] belongs to the login of that day.
    for (int day = 1; day <= 31; ++day, wait(24)) {
        logIn();
        popups[day] = screens->popups;
    }
    EXPECT_THAT(popups[1], ElementsAre("newbie 1/14", "daily 1/30", "missions"));
    EXPECT_THAT(popups[12], ElementsAre("newbie 12/14", "daily 12/30", "missions"));
    // The popup for missions ends after day 12, the newcomer's calendar after day 14, and the
    // monthly one begins again on day 31.
    EXPECT_THAT(popups[13], ElementsAre("newbie 13/14", "daily 13/30"));
    EXPECT_THAT(popups[15], ElementsAre("daily 15/30"));
    EXPECT_THAT(popups[30], ElementsAre("daily 30/30"));
    EXPECT_THAT(popups[31], ElementsAre("daily 1/30"));
}

TEST_F(Login, ANewcomersMissionsOutlastAClockThatWasWrongAtFirst) {
    // Once far behind, once some years behind and once ahead: the first login under the wrong year
    // counts as day 1, and the right clock goes on with day 2.
    for (int year : {1970, 2020, 2030}) {
        PlayerDataGateway::setInstance({});
        setStoredEntry("");
        now = {year, 1, 1, 12, 0};
        restart();
        logIn();
        now = {2026, 12, 15, 15, 0};
        for (int day = 2; day <= 13; ++day, wait(24)) {
            restart();
            logIn();
            EXPECT_EQ(service<DailyLoginService>().checkNewbieMissionAvailable(), day <= 12)
                << year << " " << day;
        }
    }
}

TEST_F(Login, AFirstRunBeforeItCountsForTheMissionsOfItsDayAndWeek) {
    // Counted before any login, so the first login must not wipe it. A day later the daily mission
    // starts at zero while the weekly one keeps its 400.
    service<AchievementService>().increment("dungeonKillCount", 400);
    logIn();
    EXPECT_EQ(killsIn("daily"), 400u);
    wait(24);
    logIn();
    EXPECT_EQ(killsIn("daily"), 0u);
    EXPECT_EQ(killsIn("weekly"), 400u);
}

TEST_F(Login, DaysGoOnByAClockThatHasLostTheTimeAndFromThereWhenItIsSetRight) {
    // After a jump back the days run on from the last good one. January 1, 1970 stands for
    // December 18, a Friday, so January 4 stands for Monday the 21st and opens a week. When the
    // clock is set right to that very 21st, nothing is counted twice.
    const std::pair<DateTime, const char*> logins[] = {
        {{2026, 12, 15, 10, 0}, "day week month 0>1"},
        {{1970, 1, 1}, "1>1"},  // an empty battery, again and again
        {{2026, 12, 15, 11, 0}, "1>1"},
        {{1970, 1, 1}, "1>1"},
        {{2025, 12, 15}, "1>1"},  // a mistyped year, noticed at once
        {{2026, 12, 15, 12, 0}, "1>1"},
        {{2026, 12, 18}, "day 1>2"},
        {{1970, 1, 1}, "2>2"},  // a clock that stays wrong, over a weekend
        {{1970, 1, 2}, "day 2>3"},
        {{1970, 1, 4}, "day week 3>4"},
        {{2026, 12, 21}, "4>4"},
        {{2025, 12, 31}, "4>4"},  // and one that comes into the game's first year
        {{2026, 1, 1}, "day 4>5"},
        {{2026, 12, 23}, "day 5>6"},
        {{2027, 12, 23}, "day week month 6>7"},  // ahead
        {{1970, 1, 1}, "7>7"},
        {{2026, 12, 24}, "day week month 7>8"},
        {{2025, 8, 15}, "8>8"},  // the device's first day, and then a wrong year by hand
        {{2026, 1, 5}, "day week month 8>9"},
        {{2026, 1, 6}, "day 9>10"},
    };
    for (auto [time, heard] : logins) {
        now = time;
        restart();
        EXPECT_EQ(logIn(), heard) << toText(time);
    }
}

TEST_F(Login, AnEmptyBatteryTakesNoProgressOfTheMissions) {
    const auto today = now;
    logIn();
    service<AchievementService>().increment("dungeonKillCount", 400);
    // welcomeOnNewDay() is called without a restart, as if the clock failed while the game is
    // open. The jump back must not count as a new day, or the daily kills would be gone.
    now = {1970, 1, 1, 0, 5};
    service<DailyLoginService>().welcomeOnNewDay();
    EXPECT_EQ(killsIn("daily"), 400u);
    now = today + TimeSpan::fromDays(1);
    service<DailyLoginService>().welcomeOnNewDay();
    EXPECT_EQ(killsIn("daily"), 0u);
    EXPECT_EQ(killsIn("weekly"), 400u);
}

TEST_F(Login, ADayIsStoredTogetherWithItsRewards) {
    writes = 0;
    logIn();
    // With two writes a stop between them could keep the day and lose its rewards, or the other
    // way round.
    EXPECT_EQ(writes, 1);
    auto before = currentEntry();
    logIn();
    EXPECT_EQ(currentEntry(), before);
    // Equal to the entry in memory, so the second login left nothing unsaved either.
    EXPECT_EQ(storedEntry(), before);
}

TEST_F(Login, ACalendarThatIsTooShortOnlyCostsItsReward) {
    // The box has no rewards, yet the day must count and its events must be told; the lack is only
    // logged.
    loadTable<RewardBoxInfo>(R"([{"boxId": "MonthlyLoginBonus_1"}])");
    EXPECT_EQ(logIn(), "day week month 0>1");
    EXPECT_EQ(log.count("has no reward 0"), 2);
}

TEST_F(Login, TheWorldsClockIsTakenOverAndItsFailureToldOnlyInTheMenu) {
    Promise<Ptr<const runtime::Json>> answer;
    WorldTimeFetcher::host = "https://clock";
    // Each request puts a new promise into answer, so resolve() and reject() reach the latest
    // request.
    WorldTimeFetcher::getJson = [&](auto&) { return (answer = {}).future(); };

    DailyLoginService::syncServerTime();
    answer.resolve(makePtr<runtime::Json>(runtime::Json{{"unixtime", now.unixSeconds() + 60}}));
    EXPECT_EQ(SynchronizedTime::now(), now + TimeSpan::fromMinutes(1));

    DailyLoginService::syncServerTime();
    answer.reject("no answer");
    DailyLoginService::syncServerTime();
    // The player has left the menu before this failure arrives, so of the two failures just the
    // earlier one is told.
    MainBaseServices::unregisterServices();
    answer.reject("no answer");
    EXPECT_THAT(screens->messages, ElementsAre(VoPurchase::MessageType::TimeSynchronizeFailed));
}

}
