#pragma once
// How often the player has drawn from each banner.
#include "data/records/gacharecord.h"
#include "mainbase/save/parts/rows.h"

namespace Tavik {

struct GachaData {
    ReactiveCollection<GachaRecord> records;

    GachaData() = default;
    explicit GachaData(const SerializationInfo& info);
    void GetObjectData(SerializationWriter& w) const;
};
using IGachaData = GachaData;

}
