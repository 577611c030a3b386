#include "data/packages.h"

#include "data/roster/characterassetconfig.h"

namespace Tavik {

void registerData() { Assets::addRecord<CharacterAssetConfig>(".character.json"); }

}
