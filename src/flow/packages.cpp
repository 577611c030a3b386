/*
 * Ties the file ending ".settings.json" to GameSettings in the asset registry.
 */
#include "flow/packages.h"

#include "flow/settings.h"
#include "runtime/assets/assets.h"

namespace Tavik {

void registerFlow() { runtime::Assets::addRecord<GameSettings>(".settings.json"); }

}
