/*
 * Hands the drops of an event's row to one monster through its DropItemComponentData; a monster
 * without that component is left as it is.
 */
#include "run/stage/events/eventdrops.h"

#include "battle/stats/lifecomponents.h"
#include "data/battle/pickupsinfo.h"
#include "data/battle/stages/stagetimeline.h"
#include "data/table/commandstringutil.h"

namespace Tavik {

void addDrops(const StageEventInfo& event, UnitEntity monster) {
    auto* drops = monster.tryGet<DropItemComponentData>();
    if (!drops) return;
    for (auto& id : event.drops)
        if (Info<PickupsInfo> pickup; PickupsInfo::manager().tryGetValue(id, pickup))
            drops->addDropItem(pickup);
}

void addMaterialDrops(const StageEventInfo& event, UnitEntity monster) {
    auto* drops = monster.tryGet<DropItemComponentData>();
    if (!drops) return;
    auto& cells = event.materialDrops;
    // Three cells make one drop: id, rarity, value. With 7 cells the loop runs for 0 and 3, and
    // the odd seventh is ignored. Adding to i, and not subtracting from the unsigned size, keeps a
    // list of fewer than 3 cells from wrapping around.
    for (std::size_t i = 0; i + 2 < cells.size(); i += 3) {
        auto material = makePtr<PickupsInfo>();
        material->type = PickupItemType::Material;
        material->pickupId = cells[i];
        // A cell that is not a number counts as 0, and the drop is still added.
        material->rarity = CommandStringUtil::tryParseInt(cells[i + 1]).value_or(0);
        material->value = CommandStringUtil::tryParseInt(cells[i + 2]).value_or(0);
        drops->addDropItem(material);
    }
}

}
