#pragma once
// How far the player is with each mission, group by group.
#include "mainbase/save/parts/rows.h"
#include "reactive/dictionary.h"

namespace Tavik {

struct MissionGroupInfo;
struct MissionInfo;

NAMED_ENUM(MissionRecordState, std::int32_t, NotStarted, InProgress, Completed, Claimed, Looping);

struct MissionRecord {
    std::string key;  // the id of the mission
    MissionRecordState state{};
    std::uint64_t progress = 0;
    std::int32_t completeCount = 0;  // how often a mission that comes again was claimed
    std::int64_t lastUpdated = 0;    // in the ticks of a DateTime

    MissionRecord() = default;
    MissionRecord(std::string key, MissionRecordState state, std::uint64_t progress);  // updated now

    bool operator==(const MissionRecord& o) const { return key == o.key; }
    std::size_t hash() const { return std::hash<std::string>()(key); }
    void fields(FieldList& f) {
        f("key", key)("state", state)("progress", progress);
        f("completeCount", completeCount)("lastUpdated", lastUpdated);
    }
};

struct MissionGroupRecord {
    std::string key;  // the id of the group
    ReactiveCollection<MissionRecord> missions;

    MissionGroupRecord() = default;
    explicit MissionGroupRecord(std::string key, List<MissionRecord> missions = {})
        : key(std::move(key)), missions(std::move(missions)) {}
    explicit MissionGroupRecord(const SerializationInfo& info);

    bool tryGetMissionRecord(const std::string& missionId, MissionRecord& missionRecord) const {
        return tryGetRow(missions, &MissionRecord::key, missionId, missionRecord);
    }
    // Forgets all, and starts a record for each of the missions.
    void resetMissionProgress(const List<MissionInfo>& missionInfos, bool defaultUnlock);

    bool operator==(const MissionGroupRecord& o) const { return key == o.key; }
    bool operator==(std::string_view otherKey) const { return key == otherKey; }
    std::size_t hash() const { return std::hash<std::string>()(key); }
    void fields(FieldList& f) { f("key", key)("missions", missions); }
};

struct MissionData {
    ReactiveDictionary<std::string, Ptr<MissionGroupRecord>> groupRecords;

    MissionData() = default;
    explicit MissionData(const SerializationInfo& info);
    void GetObjectData(SerializationWriter& w) const;

    bool getOrCreateMissionGroupRecord(const std::string& id, Ptr<MissionGroupRecord>& record);
    // Does nothing for a group that has no record.
    void resetMissionProgress(const MissionGroupInfo& missionGroupInfo);
};
using IMissionData = MissionData;

}
