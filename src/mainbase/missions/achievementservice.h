#pragma once
// Counts what the player does, in counters with names like "gachaCount", and moves on the missions that
// follow them.
#include "mainbase/services/mainbaseservices.h"

namespace Tavik {

class AchievementService : public IMainBaseService {
public:
    // A value below the highest one so far does nothing at all.
    void updateRecord(const std::string& key, std::uint32_t value, UpdateType updateType,
                      bool skipSave = false, bool skipMissionUpdate = false);
    void increment(const std::string& key, std::uint32_t value) {
        updateRecord(key, value, UpdateType::Increment);
    }
    void raiseTo(const std::string& key, std::uint32_t value) {
        updateRecord(key, value, UpdateType::Highest);
    }

    std::uint64_t getRecordProgress(const std::string& key) const {
        return getAchievementData().getRecord(key);
    }
    static AchievementData& getAchievementData() { return *playerSave().achievement; }
};

}
