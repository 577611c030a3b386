#pragma once
// What fills up again by itself: stamina, and how often something may be done in a day. The amounts are
// worked out from the clock whenever somebody asks.
#include "mainbase/save/parts/rows.h"

namespace Tavik {

NAMED_ENUM(EnergyType, std::int32_t, time, perWeek, perDay);

// How one kind of energy refills.
struct EnergyInfo {
    EnergyType type{};
    std::int32_t max = 0;
    // For `time` the milliseconds that one refill takes; else the seconds after 00:00 UTC at which it comes.
    std::int64_t refreshTime = 0;
    std::int32_t amountPerRefill = 0;
};

struct EnergyRecord {
    std::int32_t key = 0, amount = 0;
    // For `time` the moment at which it is full again, else that of the next refill. In Unix milliseconds.
    std::int64_t updateTime = 0;

    static EnergyRecord createNewEnergyRecord(int key, const EnergyInfo& info);  // a full one

    bool operator==(const EnergyRecord& o) const { return key == o.key; }
    std::size_t hash() const { return key; }
    void fields(FieldList& f) { f("key", key)("amount", amount)("updateTime", updateTime); }
};

struct EnergyData {
    ReactiveCollection<EnergyRecord> energies;

    EnergyData() = default;
    explicit EnergyData(const SerializationInfo& info);
    void GetObjectData(SerializationWriter& w) const;

    // The record as it is now. A kind that was never asked for starts full.
    void getEnergy(int energyId, const EnergyInfo& info, EnergyRecord& record);
    // Also above the maximum.
    void addEnergy(int energyId, int amount, const EnergyInfo& info, EnergyRecord& record);
    // False, and nothing changes, when there is too little. A kind that has no record yet pays any cost.
    bool useEnergy(int energyId, int cost, const EnergyInfo& info, EnergyRecord& result);

    void setEnergyRecord(const EnergyRecord& energy) { storeRow(energies, energy); }
    static void refreshEnergyAmount(EnergyRecord& energy, const EnergyInfo& info);
};

}
