/*
 * Gives out the gear collection itself, so that code such as addGear adds rows to it directly.
 */
#pragma once
// The gear that the player owns.
#include "data/records/gearrecord.h"
#include "mainbase/save/parts/rows.h"

namespace Tavik {

struct ArmouryData {
    ReactiveCollection<GearRecord> gears;

    ArmouryData() = default;
    explicit ArmouryData(const SerializationInfo& info);
    void GetObjectData(SerializationWriter& w) const;
};
using IArmouryData = ArmouryData;

}
