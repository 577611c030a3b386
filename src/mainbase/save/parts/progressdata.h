#pragma once
// The player's account: its level, its talents, how far the tutorial has come, when it logged in.
#include "mainbase/save/parts/rows.h"
#include "reactive/property.h"

namespace Tavik {

// The first login of a day counts.
struct LoginRecord {
    std::int32_t loginCount = 0;
    std::int64_t lastLoginTime = 0;  // in Unix milliseconds; 0 before the first one

    bool operator==(const LoginRecord&) const = default;
    void fields(FieldList& f) { f("loginCount", loginCount)("lastLoginTime", lastLoginTime); }
};

class ProgressData {
public:
    ProgressData();
    explicit ProgressData(const SerializationInfo& info);
    void GetObjectData(SerializationWriter& w) const;

    ReactiveProperty<std::int32_t> playerLevel{1};
    ReactiveProperty<std::uint32_t> playerExp{1};  // towards the next level
    ReactiveProperty<std::uint32_t> talentProgress, talentSkillProgress,
        tutorialProgress;  // the last step done
    ReactiveProperty<LoginRecord> loginRecord;

    void setPlayerLevel(int newLevel) { playerLevel.setValue(newLevel); }
    void setPlayerExp(std::uint32_t newExp) { playerExp.setValue(newExp); }
    void setTalentProgress(std::uint32_t progress) { talentProgress.setValue(progress); }
    void setTalentSkillProgress(std::uint32_t progress) { talentSkillProgress.setValue(progress); }
    void setLoginRecord(const LoginRecord& newRecord) { loginRecord.setValue(newRecord); }

    // How many rewards of the login calendar were claimed in this round.
    std::uint32_t dailyLoginProgress() const { return _dailyLoginProgress; }
    void setDailyLoginProgress(std::uint32_t day) { _dailyLoginProgress = day; }
    void resetDailyLoginProgress() { _dailyLoginProgress = 0; }

    std::int64_t createDate() const { return _createDate; }  // in Unix milliseconds

    // How many days to add to the device's clock; 0 while that is trusted. A clock that falls back to before
    // the game's first year, as after an empty battery, has lost the time: the day that it shows then counts
    // as that of the last login, and its next days as those that follow, until it is set again.
    int daysBehind(std::int64_t deviceTime);

private:
    std::int32_t _daysBehind = 0;  // as of the last call; the next write stores it
    std::uint32_t _dailyLoginProgress = 0;
    std::int64_t _createDate;
};

}
