#include "mainbase/save/parts/progressdata.h"

#include "core/datetimeutil.h"
#include "data/config/gameconfig.h"
#include "mainbase/save/savedentries.h"

namespace Tavik {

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
    auto& [loginCount, lastLoginTime] = loginRecord.refValue();
    loginCount = std::clamp(loginCount, 0, MOST_LOGINS);
    lastLoginTime = DateTimeUtil::timeOrNone(lastLoginTime);
    read(info, "dailyLoginProgress", _dailyLoginProgress);
    read(info, "createDate", _createDate);
    _createDate = DateTimeUtil::timeOrNone(_createDate);
    read(info, "daysBehind", _daysBehind);
}

void ProgressData::GetObjectData(SerializationWriter& w) const {
    w("playerLevel", playerLevel.value())("playerExp", playerExp.value());
    w("talentProgress", talentProgress.value())("talentSkillProgress", talentSkillProgress.value());
    w("tutorialProgress", tutorialProgress.value())("loginRecord", loginRecord.value());
    w("dailyLoginProgress", _dailyLoginProgress)("createDate", _createDate);
    if (_daysBehind != 0) w("daysBehind", _daysBehind);
}

int ProgressData::daysBehind(std::int64_t deviceTime) {
    auto dayOf = [](std::int64_t time) { return time / DateTimeUtil::getMillisecondsFromDays(1); };
    const std::int64_t lastLogin = loginRecord.value().lastLoginTime;
    const std::int64_t daysSinceLogin = dayOf(deviceTime) + _daysBehind - dayOf(lastLogin);
    // The clock was set if the last login now lies ahead, or more than 60 days back: players come back
    // sooner, and who sets a clock that has lost the time moves it by more.
    if (daysSinceLogin < 0 || daysSinceLogin > 60) {
        const bool isTrusted = GameConfig::Login::isInGamesTime(deviceTime) || lastLogin == 0;
        _daysBehind = isTrusted ? 0 : int(dayOf(lastLogin) - dayOf(deviceTime));
    }
    return _daysBehind;
}

}
