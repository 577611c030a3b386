/*
 * Compares the last login with the current time and runs what a new day, week or month brings.
 * Missions are renewed first, while the old login time still stands in the save; then the login
 * record moves on, the daily listeners run, the calendars pay and the popups are queued. The queue
 * holds callbacks: startDay opens the first, and each popup gets openNextPopup to call for the one
 * behind it. The flag _missionsAreRenewed links a renewal made before the login to the login that
 * follows.
 */
#include "mainbase/login/dailyloginservice.h"

#include "core/datetimeutil.h"
#include "data/rewards/rewardboxinfo.h"
#include "data/worldtimefetcher.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/missions/missionservice.h"
#include "mainbase/rewards/rewardservice.h"
#include "mainbase/services/mainbasescreens.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

namespace LoginRules = GameConfig::Login;

namespace {

void grantFrom(const LoginRules::Calendar& calendar, std::uint32_t index) {
    auto& box = RewardBoxInfo::manager().get(calendar.rewardBoxId);
    // Places count from 0. A missing box or place is logged and grants nothing, and the login goes
    // on.
    if (!box || index >= box->rewardInfos.size())
        return LogUtil::logError(
            formatText("The login calendar {0} has no reward {1}.", calendar.rewardBoxId, index));
    MainBaseServices::reward().redeemShopProductReward({box->rewardInfos[index]});
}

void resetMissions(const std::string& groupId, int pointCurrency) {
    // Point rewards are measured by a currency in the wallet, so points left from the old period
    // would count towards the rewards of the new one.
    MainBaseServices::wallet().resetCurrency(pointCurrency, 0);
    MainBaseServices::mission().resetMissionProgress(groupId);
}

}

void DailyLoginService::doPlayerLogin() {
    syncServerTime();
    // As a whole: a game that ends in between would count the day, and never bring its reward or its new
    // week.
    OneWrite write;
    // renewMissions does not move the login time. If it has already run for this login, a second
    // run would find the same old day and wipe what was counted since. The flag is cleared
    // afterwards, so that the next login renews again.
    if (!_missionsAreRenewed) renewMissions();
    _missionsAreRenewed = false;
    // A copy, taken before startDay moves the record on: the tests below and the listeners need
    // the old time.
    const LoginRecord last = MainBaseServices::playerProgress().loginRecord().value();
    // The time is read once for all three tests, so midnight cannot fall between them. A last
    // login of 0 means there was none, and counts as a new day, week and month.
    auto isNew = [&, now = DateTimeUtil::now()](auto isSame) {
        return last.lastLoginTime == 0 || !isSame(last.lastLoginTime, now);
    };
    // The day comes first, so that the weekly and monthly listeners get the record that startDay
    // has moved on. On a second login of the same day both records are equal.
    const LoginRecord current = isNew(DateTimeUtil::isSameDay) ? startDay(last) : last;
    if (isNew(DateTimeUtil::isSameWeek)) ServiceEvent::onPlayerWeeklyLoggedIn(last, current);
    if (isNew(DateTimeUtil::isSameMonth)) ServiceEvent::onPlayerMonthlyLoggedIn(last, current);
    ServiceEvent::onPlayerLoggedIn(last, current);
}

void DailyLoginService::welcomeOnNewDay() {
    auto last = MainBaseServices::playerProgress().loginRecord().value().lastLoginTime;
    // A player with no login yet is left to doPlayerLogin.
    if (last != 0 && !DateTimeUtil::isSameDay(last, DateTimeUtil::now())) doPlayerLogin();
}

LoginRecord DailyLoginService::startDay(const LoginRecord& last) {
    // This has to come before getLoginPopUpStatus, which reads the "loginDays" counter and should
    // find today in it.
    auto current = MainBaseServices::playerProgress().progressLoginRecord(/*updateAchievementLoginDay=*/true);
    ServiceEvent::onPlayerDailyLoggedIn(last, current);
    auto status = getLoginPopUpStatus();
    claimLoginReward(status);
    queueLoginPopup(status);
    openNextPopup();
    return current;
}

void DailyLoginService::syncServerTime() {
    if (WorldTimeFetcher::host.empty()) return;  // the clock of the device is trusted
    // The login does not wait for this answer, so it may still work with the time from before the
    // synchronization.
    WorldTimeFetcher::fetchWorldTime().onComplete([](auto& answer) {
        if (!answer.hasException() && answer.value().unixtime != 0)
            SynchronizedTime::synchronize(answer.value().getUnixTimeMS());
        else if (MainBaseServices::areRegistered())  // a late answer may find the player in battle
            MainBaseScreens::current().showSystemMessage(VoPurchase::MessageType::TimeSynchronizeFailed);
    });
}

void DailyLoginService::renewMissions() {
    _missionsAreRenewed = true;
    const std::int64_t last = MainBaseServices::playerProgress().loginRecord().value().lastLoginTime;
    if (last == 0) return;  // a newcomer has won his first stage by then, and that counts
    const std::int64_t now = DateTimeUtil::now();
    // Day and week are tested apart: a login on the next day of the same week renews only the
    // daily missions.
    if (!DateTimeUtil::isSameDay(last, now)) resetDailyMission();
    if (!DateTimeUtil::isSameWeek(last, now)) resetWeeklyMission();
}

void DailyLoginService::resetDailyMission(bool autoSave) {
    OneWrite write(autoSave);
    resetMissions("daily", Currency::DAILY_POINTS);
}

void DailyLoginService::resetWeeklyMission(bool) {
    OneWrite write;
    resetMissions("weekly", Currency::WEEKLY_POINTS);
    MainBaseServices::mission().updateMissionClaimable();  // no count follows that would take the badge away
}

// --- rewards

DailyLoginService::LoginPopUpStatus DailyLoginService::getLoginPopUpStatus() const {
    auto days = std::uint32_t(MainBaseServices::achievement().getRecordProgress("loginDays"));
    return {.loginCount = days,
            .dailyLoginReward = true,
            .newbieDailyLoginReward = days <= LoginRules::NEWBIE.days,
            .newbieMissionActive = checkNewbieMissionAvailable()};
}

bool DailyLoginService::checkNewbieMissionAvailable() const {
    return DateTimeUtil::nowDateTime() < newbieMissionEnd();
}

DateTime DailyLoginService::newbieMissionEnd() const {
    return MainBaseServices::playerProgress().getAccountCreateDate() +
           TimeSpan::fromDays(LoginRules::DAYS_OF_NEWBIE_MISSIONS);
}

void DailyLoginService::claimLoginReward(const LoginPopUpStatus& status) {
    if (status.dailyLoginReward) getDailyLoginReward();
    if (status.newbieDailyLoginReward) getNewbieLoginReward(status.loginCount);
    savePlayerData();
}

void DailyLoginService::getDailyLoginReward() {
    auto& account = MainBaseServices::playerProgress();
    // The calendar wraps at the next claim, not at its last one. With 7 days, a progress of 7 goes
    // back to 0, place 0 is paid and 1 is saved.
    if (account.playerDailyLoginProgress() >= LoginRules::DAILY.days) account.resetDailyLoginProgress();
    auto place = account.playerDailyLoginProgress();
    // The progress moves on before the grant, so a place without a reward uses up its day and does
    // not hold up the calendar.
    account.saveDailyLoginProgress(place + 1);
    grantFrom(LoginRules::DAILY, place);
}

void DailyLoginService::getNewbieLoginReward(std::uint32_t loginCount) {
    // Day 1 is paid from place 0.
    grantFrom(LoginRules::NEWBIE, loginCount - 1);
}

// --- popups

void DailyLoginService::queueLoginPopup(const LoginPopUpStatus& status) {
    // The status is captured by value, because the popup may open long after startDay has
    // returned.
    if (status.newbieDailyLoginReward) queuePopup([this, status] { showNewbieLogin(status.loginCount); });
    if (status.dailyLoginReward) queuePopup([this] { showDailyLogin(); });
    if (status.newbieMissionActive) queuePopup([this] { showNewbieMissionPopup(); });
}

void DailyLoginService::openNextPopup() {
    if (_queuedPopupAction.empty()) return;
    auto open = _queuedPopupAction.front();
    // Removed before it runs: should the popup call openNextPopup at once, the front is already
    // the next one.
    _queuedPopupAction.pop_front();
    open();
}

void DailyLoginService::showDailyLogin() {
    // Read after the claim, so today's reward is counted in: 1 after the first, and the full
    // number of days after the last.
    auto progress = MainBaseServices::playerProgress().playerDailyLoginProgress();
    MainBaseScreens::current().showDailyLogin(
        {LoginRules::DAILY.rewardBoxId, progress, LoginRules::DAILY.days}, [this] { openNextPopup(); });
}

void DailyLoginService::showNewbieLogin(std::uint32_t loginCount) {
    MainBaseScreens::current().showNewbieLogin(
        {LoginRules::NEWBIE.rewardBoxId, loginCount, LoginRules::NEWBIE.days}, [this] { openNextPopup(); });
}

void DailyLoginService::showNewbieMissionPopup() {
    MainBaseScreens::current().showNewbieMissionPopup([this] { openNextPopup(); });
}

}
