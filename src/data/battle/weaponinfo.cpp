/*
 * Completes loaded weapons: level records and final forms receive their weapon's id.
 */
#include "data/battle/weaponinfo.h"

namespace Tavik {

void WeaponInfo::Manager::onLoadComplete() {
    finishInfos([](WeaponInfo& weapon) {
        for (auto& record : weapon.levelInfos) record.equipmentId = weapon.id();
        std::int32_t index = 0;
        for (auto& form : weapon.finalForm) {
            form.equipmentId = weapon.id();
            // Numbers the forms 0, 1, 2 in list order, replacing any index read from the table.
            form.index = index++;
        }
    });
}

}
