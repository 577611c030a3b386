#pragma once
// Counters of what the player has done, by name. They never go down.
#include "mainbase/save/parts/rows.h"
#include "reactive/dictionary.h"

namespace Tavik {

NAMED_ENUM(UpdateType, std::int32_t, Increment, Highest);

struct AchievementRecord {
    std::string key;
    std::uint64_t progress = 0;

    bool operator==(const AchievementRecord& o) const { return key == o.key; }
    std::size_t hash() const { return std::hash<std::string>()(key); }
    void fields(FieldList& f) { f("key", key)("progress", progress); }
};

class AchievementData {
public:
    AchievementData() = default;
    explicit AchievementData(const SerializationInfo& info);
    void GetObjectData(SerializationWriter& w) const;

    struct Change {
        std::uint64_t after = 0, before = 0;
        bool operator==(const Change&) const = default;
    };
    // A counter that would overflow stays as it is.
    Change updateRecord(const std::string& key, std::uint32_t value, UpdateType updateType);
    std::uint64_t getRecord(const std::string& key) const;  // 0 when nothing was counted yet

private:
    ReactiveDictionary<std::string, AchievementRecord> _achievementRecords;
};

}
