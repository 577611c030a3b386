/*
 * Reads and changes the account part of the save: level, talents, tutorial step and logins. There
 * is no copy of these values here; account() fetches them anew each time, so it needs a loaded
 * save. Level and talent changes also feed the achievements, and a level gained gives energy.
 */
#include "mainbase/account/playerprogressservice.h"

#include "core/datetimeutil.h"
#include "data/roster/playerprogressinfo.h"
#include "data/roster/talentinfo.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/wallet/walletservice.h"
#include "platform/services/analytics.h"

namespace Tavik {

static ProgressData& account() { return *playerSave().progress; }

PlayerProgressService::PlayerProgressService() {
    DateTimeUtil::daysBehind = [](std::int64_t deviceTime) {
        // This hook may be called before there is any player data, and account() must not be
        // reached then.
        return PlayerDataGateway::instance() ? account().daysBehind(deviceTime) : 0;
    };
}

// --- level

std::pair<int, std::uint32_t> PlayerProgressService::getPlayerLevelAndExp() const {
    return {account().playerLevel.value(), account().playerExp.value()};
}

void PlayerProgressService::playerExpGain(std::uint32_t gain) {
    auto& levels = PlayerProgressInfo::manager();
    auto [oldLevel, oldExp] = getPlayerLevelAndExp();
    // A level without a row is past the end of the table, and the gain is dropped.
    if (!levels.containsKey(oldLevel)) return;

    OneWrite write;
    int level = oldLevel;
    // Widened before adding, since the sum of two 32-bit values could wrap.
    std::int64_t exp = std::int64_t{oldExp} + gain;
    // One gain can cross several levels. If level 1 needs 100 and level 2 needs 150, then 80 plus
    // a gain of 200 makes 280: 180 remain at level 2 and 30 at level 3. Exactly 100 stays at level
    // 1.
    while (levels.containsKey(level) && levels.get(level)->nextLvExp < exp) {
        EnergyRecord stamina;
        MainBaseServices::energy().addEnergy(EnergyService::STAMINA, GameConfig::Energy::STAMINA_FOR_A_LEVEL,
                                             stamina);
        // The old level's need is subtracted before the level goes up.
        exp -= levels.get(level++)->nextLvExp;
    }
    MainBaseServices::achievement().raiseTo("accLevel", level);
    account().setPlayerLevel(level);
    // Beyond the last row there is nothing to fill, so the rest is dropped.
    account().setPlayerExp(levels.containsKey(level) ? exp : 0);
    savePlayerData();
    // Sent once with the final level, even when several were gained.
    if (level > oldLevel) TavikAnalytics::sendPlayerLevelUpEvent({level, getTotalDaysSinceAccountCreated()});
}

// --- talents

// None when all are bought.
static Info<TalentInfo> rowOfNextTalent() {
    // Counts the talents of the rows so far until they exceed the progress. With rows of 3 and 4
    // talents and a progress of 3, the first sum, 3, is not enough and the second, 7, picks row 1.
    // Keys must run from 0 without a gap, as the first missing one ends the search.
    std::uint32_t talents = 0;
    Info<TalentInfo> row;
    for (int key = 0; TalentInfo::manager().tryGetValue(key, row); ++key) {
        talents += row->talentCount();
        if (talents > account().talentProgress.value()) break;
    }
    return row;
}

void PlayerProgressService::updatedAnyTalentItemAvailable() {
    auto row = rowOfNextTalent();
    // A snapshot: when gold or level changes, this has to run again before the value is right.
    _anyTalentItemAvailable.setValue(row && playerLevel() >= row->level &&
                                     MainBaseServices::wallet().isGoldSufficient(row->cost));
}

bool PlayerProgressService::checkTalentAvailableToUnlock(const TalentInfo& talent,
                                                         std::uint32_t talentProgress) const {
    // Talents go strictly in order: with a progress of 4, only 5 can be unlocked.
    return talentProgress == account().talentProgress.value() + 1 && playerLevel() >= talent.level;
}

static bool payForTalent(int cost) { return MainBaseServices::wallet().useGold(cost); }

bool PlayerProgressService::activatePlayerTalent(std::uint32_t progress, int cost) {
    OneWrite write;
    // Paying comes first, so too little gold leaves progress and achievement as they were.
    if (!payForTalent(cost)) return false;
    account().setTalentProgress(progress);
    MainBaseServices::achievement().raiseTo("talentTreeCount", progress);
    updatedAnyTalentItemAvailable();
    return true;
}

bool PlayerProgressService::activatePlayerTalentSkill(std::uint32_t progress, int cost) {
    OneWrite write;
    if (!payForTalent(cost)) return false;
    // A counter apart from talentProgress, so the flag for available talents does not depend on
    // it.
    account().setTalentSkillProgress(progress);
    return true;
}

// --- tutorial

bool PlayerProgressService::checkTutorial(TutorialStep step) const {
    // The save holds a single step, and every step up to it counts as done.
    return account().tutorialProgress.value() < std::uint32_t(step);
}

void PlayerProgressService::setTutorialStep(TutorialStep step, bool force, bool sendAnalytics) {
    // Without force the step only moves forward; force can also set it back. The analytics event
    // below does not depend on whether the step was stored.
    if (force || checkTutorial(step)) {
        account().tutorialProgress.setValue(std::uint32_t(step));
        savePlayerData();
    }
    if (sendAnalytics) TavikAnalytics::sendMainTutorialEvent({toText(step), int(step)});
}

// --- logins

LoginRecord PlayerProgressService::progressLoginRecord(bool updateAchievementLoginDay) {
    LoginRecord last = loginRecord().value();
    // A last login time of 0 means there was none, so counting starts at 1 whatever the record
    // holds.
    LoginRecord next{last.lastLoginTime == 0 ? 1 : last.loginCount + 1, DateTimeUtil::now()};
    account().setLoginRecord(next);
    if (updateAchievementLoginDay) MainBaseServices::achievement().increment("loginDays", 1);
    return next;
}

void PlayerProgressService::saveDailyLoginProgress(std::uint32_t day) {
    account().setDailyLoginProgress(day);
    savePlayerData();
}

// Where it lies ahead, or before the game's first year, the clock was or is wrong. The days on which he has
// logged in tell his age then: the missions of his first days would else stand still, or be over at once.
std::int64_t PlayerProgressService::accountCreateDate() const {
    auto created = account().createDate();
    if (GameConfig::Login::isInGamesTime(created) && created <= DateTimeUtil::now()) return created;
    // Five logins put the creation four days before the start of today. The lower bound keeps a
    // count of 0 from landing on tomorrow.
    int daysBefore = std::max(account().loginRecord.value().loginCount - 1, 0);
    return DateTimeUtil::getTodayStartDateTime().unixMilliseconds() -
           DateTimeUtil::getMillisecondsFromDays(daysBefore);
}

int PlayerProgressService::getTotalDaysSinceAccountCreated() const {
    // Only full days count, so the first 24 hours give 0.
    return int((DateTimeUtil::now() - accountCreateDate()) / DateTimeUtil::getMillisecondsFromDays(1));
}

}
