#include "mainbase/save/parts/progressdata.h"

#include "core/datetimeutil.h"
#include "data/config/gameconfig.h"
#include "mainbase/save/savedentries.h"

namespace Tavik {

// The first millisecond of 1970 would say that there was no login.
static std::int64_t noted(std::int64_t now) { return std::max<std::int64_t>(now, 1); }

LoginRecord LoginRecord::seenAt(std::int64_t now) const {
    using namespace GameConfig::Login;
    if (lastRightTime == 0) {
        if (!hasLostTheTime(lastLoginTime, now)) return *this;
        return {loginCount, noted(now), lastLoginTime};
    }
    // In time a clock that stays wrong reaches the game's first year, too. So it was set right only where it
    // is nearer to the right time than to its own last login.
    bool isSetRight = isInGamesTime(now) && lastRightTime - now < now - lastLoginTime;
    // The days counted in between may reach beyond today, which then has had its login.
    return isSetRight ? LoginRecord{loginCount, std::min(now, lastRightTime)} : *this;
}

LoginRecord LoginRecord::withLoginAt(std::int64_t now) const {
    return {lastLoginTime == 0 ? 1 : loginCount + 1, noted(now),
            lastRightTime == 0 ? 0 : lastRightTime + DateTimeUtil::getMillisecondsFromDays(1)};
}

void LoginRecord::GetObjectData(SerializationWriter& w) const {
    w("loginCount", loginCount)("lastLoginTime", lastLoginTime);
    if (lastRightTime != 0) w("lastRightTime", lastRightTime);
}

// Only a missing entry leaves the number as it is, and silently.
template <class Number>
static void read(const SerializationInfo& info, std::string_view key, Number& number) {
    if (!info.has(key)) return;
    auto stored = SavedEntries::readNumber<std::optional<Number>>(info, key, {});
    if (!stored) throw SaveFormatException(formatText("progress.{0}: whole number expected", key));
    number = *stored;
}

ProgressData::ProgressData() : _createDate(DateTimeUtil::now()) {}

// One a day for a hundred years. `accountCreateDate` may count back a day for each, and must stay in the
// calendar.
constexpr int MOST_LOGINS = 36'500;

ProgressData::ProgressData(const SerializationInfo& info) : ProgressData() {
    read(info, "playerLevel", playerLevel.refValue());
    read(info, "playerExp", playerExp.refValue());
    read(info, "talentProgress", talentProgress.refValue());
    read(info, "talentSkillProgress", talentSkillProgress.refValue());
    read(info, "tutorialProgress", tutorialProgress.refValue());
    if (info.has("loginRecord")) info.read("loginRecord", loginRecord.refValue());
    auto& [loginCount, lastLoginTime, lastRightTime] = loginRecord.refValue();
    loginCount = std::clamp(loginCount, 0, MOST_LOGINS);
    lastLoginTime = DateTimeUtil::timeOrNone(lastLoginTime);
    lastRightTime = DateTimeUtil::timeOrNone(lastRightTime);
    read(info, "dailyLoginProgress", _dailyLoginProgress);
    read(info, "createDate", _createDate);
    _createDate = DateTimeUtil::timeOrNone(_createDate);
}

void ProgressData::GetObjectData(SerializationWriter& w) const {
    w("playerLevel", playerLevel.value())("playerExp", playerExp.value());
    w("talentProgress", talentProgress.value())("talentSkillProgress", talentSkillProgress.value());
    w("tutorialProgress", tutorialProgress.value())("loginRecord", loginRecord.value());
    w("dailyLoginProgress", _dailyLoginProgress)("createDate", _createDate);
}

}
