/*
 * Keeps the missions by group id and reads, makes and resets them. Groups are held through
 * pointers, so what getOrCreateMissionGroupRecord hands out is the group that is later saved, and
 * changes to it need no storing back.
 */
#include "mainbase/save/parts/missiondata.h"

#include "core/datetimeutil.h"
#include "data/rewards/missiongroupinfo.h"
#include "mainbase/save/saveddictionary.h"

namespace Tavik {

MissionRecord::MissionRecord(std::string key, MissionRecordState state, std::uint64_t progress)
    : key(std::move(key)),
      state(state),
      progress(progress),
      lastUpdated(DateTimeUtil::nowDateTime().ticks()) {}

MissionGroupRecord::MissionGroupRecord(const SerializationInfo& info) {
    // Without a key the missions are not read either, and the group stays empty.
    if (!info.has("key")) return;
    try {
        info.read("key", key);
    } catch (const FormatException&) {
        // No text, so no key. The dictionary still knows whose group this is.
    }
    for (auto& mission : SavedEntries::readRows<MissionRecord>(info, "missions")) missions.add(mission);
}

void MissionGroupRecord::resetMissionProgress(const List<MissionInfo>& missionInfos, bool defaultUnlock) {
    using enum MissionRecordState;
    // Rows start afresh, so missions that are no longer in the list go away.
    missions.clear();
    // A looping mission is Looping whatever defaultUnlock says.
    for (auto& mission : missionInfos)
        missions.add({mission.id, mission.loops() ? Looping : defaultUnlock ? InProgress : NotStarted, 0});
}

MissionData::MissionData(const SerializationInfo& info) {
    SavedEntries::readDictionary(info, "groupRecords", groupRecords);
}

void MissionData::GetObjectData(SerializationWriter& w) const {
    SavedEntries::writeDictionary(w, "groupRecords", groupRecords);
}

bool MissionData::getOrCreateMissionGroupRecord(const std::string& id, Ptr<MissionGroupRecord>& record) {
    if (!groupRecords.contains(id)) groupRecords.add(id, makePtr<MissionGroupRecord>(id));
    record = groupRecords.get(id);
    return true;
}

void MissionData::resetMissionProgress(const MissionGroupInfo& missionGroupInfo) {
    using enum MissionGroupType;
    auto type = missionGroupInfo.type;
    // A group without a record is left alone, and none is made for it.
    if (auto* record = groupRecords.find(missionGroupInfo.id))
        (*record)->resetMissionProgress(missionGroupInfo.missions,
                                        /*defaultUnlock=*/type == Daily || type == Weekly || type == Season);
}

}
