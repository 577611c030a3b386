#pragma once
// The player's account: its level, its talents, how far the tutorial has come, when it logged in.
#include "mainbase/save/parts/rows.h"
#include "reactive/property.h"

namespace Tavik {

// The first login of a day counts.
//
// A clock that falls back to before the game's first year, as after an empty battery, has lost the time: the
// first login by it begins nothing, after that its days count as by any clock, and once it is set right they
// go on from the last right login, one later for each that was counted in between.
struct LoginRecord {
    std::int32_t loginCount = 0;
    std::int64_t lastLoginTime = 0;  // in Unix milliseconds; 0 before the first one
    std::int64_t lastRightTime = 0;  // by a right clock, while that one is wrong; else 0, and not saved

    // The record by the clock that shows `now`: a login compares its day, week and month with this one's.
    LoginRecord seenAt(std::int64_t now) const;
    LoginRecord withLoginAt(std::int64_t now) const;  // for what seenAt gave

    bool operator==(const LoginRecord&) const = default;
    void fields(FieldList& f) {
        f("loginCount", loginCount)("lastLoginTime", lastLoginTime)("lastRightTime", lastRightTime);
    }
    void GetObjectData(SerializationWriter& w) const;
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

private:
    std::uint32_t _dailyLoginProgress = 0;
    std::int64_t _createDate;
};

}
