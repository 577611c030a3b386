// The parts that are nothing but a list of rows.
#include "mainbase/save/parts/armourydata.h"
#include "mainbase/save/parts/gachadata.h"
#include "mainbase/save/parts/inventorydata.h"
#include "mainbase/save/savedentries.h"

namespace Tavik {

using namespace SavedEntries;

ArmouryData::ArmouryData(const SerializationInfo& info) : gears(readRows<GearRecord>(info, "gears")) {}
void ArmouryData::GetObjectData(SerializationWriter& w) const { w("gears", gears); }

InventoryData::InventoryData(const SerializationInfo& info) : items(readRows<ItemRecord>(info, "items")) {}
void InventoryData::GetObjectData(SerializationWriter& w) const { w("items", items); }

GachaData::GachaData(const SerializationInfo& info) {
    if (!info.hasList("records")) return;
    for (auto& record : readRows<GachaRecord>(info, "records")) {
        // A guarantee without its count would fail every draw, after it was paid for.
        record.guaranteeRecordValues.resize(record.guaranteeRecordKeys.size());
        records.add(record);
    }
}
void GachaData::GetObjectData(SerializationWriter& w) const { w("records", records); }

}
