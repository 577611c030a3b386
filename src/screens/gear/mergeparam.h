#pragma once
// A merge of gear while the player puts it together. The service takes whatever it is given, so it is counted
// here.
#include <variant>

#include "core/states/stateid.h"
#include "data/records/gearrecord.h"
#include "data/roster/gearinfo.h"
#include "data/roster/iteminfo.h"
#include "mainbase/save/parts/inventorydata.h"

namespace Tavik {

// What lies in a slot: nothing, a piece of gear, or the special item that stands in for one.
using GearMaterial = std::variant<std::monostate, GearRecord, Info<ItemInfo>>;

struct GearMergeParam : StateParam {
    GearMergeParam(GearRecord selected, Info<GearGradeInfo> targetGrade, ItemRecord specialItem);

    Info<GearGradeInfo> targetGradeInfo;
    ItemRecord specialMergeItemRecord;  // how many of them the player has
    GearRecord selectedGearRecord;
    List<GearMaterial> materialRecords;  // a slot for each that the step takes

    // Each takes the first empty slot. False where there is none, for a piece that does not fit or lies in
    // one already, and for one more item than the player has.
    bool addGear(const GearRecord& gear);
    bool addSpecialItem();

    bool accepts(const GearRecord& gear) const;  // it fits the step, and is neither worn nor locked
    bool holds(const GearRecord& gear) const;
    int specialItemUseCount() const;
    int specialItemsLeft() const { return specialMergeItemRecord.count - specialItemUseCount(); }
    bool isReadyToMerge() const;

    struct Materials {
        List<GearRecord> gears;
        std::string specialItemId;
        int specialItemUseCount = 0;
    };
    Materials getMaterials() const;

private:
    bool add(GearMaterial material);
};

}
