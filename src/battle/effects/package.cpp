/*
 * Registers the components of the effects by type, and two kinds of records by the ending of their
 * files, so that it has to run before such assets are loaded.
 */
#include "battle/effects/package.h"

#include "battle/effects/areaindicator.h"
#include "battle/effects/damagepopupsystem.h"
#include "battle/effects/materialpropertyoverride.h"
#include "runtime/assets/componenttypes.h"

namespace Tavik {

void registerEffects() {
    ComponentTypes::add<AreaIndicator, AreaIndicatorManager>();
    ComponentTypes::add<DamagePopUpView_Legacy, NumberText, MaterialPropertyOverride>();
    Assets::addRecord<DamagePopUpSystemConfig_Legacy>(".popups.json");
    Assets::addRecord<MaterialPropertyOverrideAsset>(".overrides.json");
}

}
