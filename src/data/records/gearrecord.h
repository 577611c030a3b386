#pragma once
// A piece of gear that the player owns. A value, like a CharacterRecord.
#include "basics/names.h"
#include "data/records/unitstat.h"
#include "data/roster/itemrules.h"

namespace Tavik {

class SerializationWriter;
enum class GearType : std::int32_t;

struct GearRecord {
    using RecordStatus = GameConfig::Item::RecordStatus;

    std::string key;  // its own
    std::string gearId;
    std::int32_t level = 0, grade = 0, exp = 0;
    std::int64_t getTime = 0;  // Unix time in milliseconds
    std::int32_t status = 0;   // flags of RecordStatus

    bool isValid() const { return !gearId.empty(); }
    bool isLocked() const { return ItemUtil::recordStatusHasFlag(status, int(RecordStatus::Locked)); }
    bool isEquipped() const { return ItemUtil::recordStatusHasFlag(status, int(RecordStatus::Equip)); }
    void setStatusFlag(RecordStatus flags, bool isSet) {
        status = isSet ? status | int(flags) : status & ~int(flags);
    }

    // Its main stat; 0 for gear that is in no table, and for gear of another kind than those listed.
    int getGearStatValue() const;
    int getGearStatValue(const List<GearType>& gearType) const;
    // Adds what its skill changes for good, in all levels that its grade has unlocked.
    void tryAppendModifiers(List<Ptr<UnitStat::Modifier>>& modList) const;

    // The key alone tells pieces apart.
    bool operator==(const GearRecord& o) const { return key == o.key; }
    std::size_t hash() const { return key.empty() ? 0 : std::hash<std::string>()(key); }
    std::string toText() const { return formatText("GearRecord({0}, {1}, {2})", key, gearId, grade); }

    void fields(FieldList& f) {
        f("key", key)("gearId", gearId)("level", level)("grade", grade)("exp", exp);
        f("getTime", getTime)("status", status);
    }
    void GetObjectData(SerializationWriter& w) const;
};

}
