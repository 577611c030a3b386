/*
 * Adds CrowdBody to the component types.
 */
#include "battle/units/package.h"

#include "battle/units/crowdbody.h"
#include "runtime/assets/componenttypes.h"

namespace Tavik {

void registerUnits() { ComponentTypes::add<CrowdBody>(); }

}
