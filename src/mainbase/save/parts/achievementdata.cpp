/*
 * Keeps counters by name; each update reports the value after and before.
 */
#include "mainbase/save/parts/achievementdata.h"

#include "mainbase/save/saveddictionary.h"

namespace Tavik {

AchievementData::AchievementData(const SerializationInfo& info) {
    SavedEntries::readDictionary(info, "achievementRecords", _achievementRecords);
}

void AchievementData::GetObjectData(SerializationWriter& w) const {
    SavedEntries::writeDictionary(w, "achievementRecords", _achievementRecords);
}

AchievementData::Change AchievementData::updateRecord(const std::string& key, std::uint32_t value,
                                                      UpdateType updateType) {
    std::uint64_t before = getRecord(key), after = before;
    // A first value is taken as it is by either type, since the counter stood at 0. With 7
    // counted, a 3 gives 10 for Increment and still 7 for Highest.
    if (!_achievementRecords.contains(key) || updateType == UpdateType::Highest)
        after = std::max<std::uint64_t>(before, value);
    else if (updateType == UpdateType::Increment && value < UINT64_MAX - before)
        after = before + value;
    // Runs even when the value has not changed, so a new name gets its record with a 0 too.
    _achievementRecords.set(key, {key, after});
    return {after, before};
}

std::uint64_t AchievementData::getRecord(const std::string& key) const {
    auto* record = _achievementRecords.find(key);
    return record ? record->progress : 0;
}

}
