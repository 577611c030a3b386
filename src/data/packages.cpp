/*
 * Registers CharacterAssetConfig as the record type for assets ending in ".character.json".
 */
#include "data/packages.h"

#include "data/roster/characters/characterassetconfig.h"

namespace Tavik {

void registerData() { Assets::addRecord<CharacterAssetConfig>(".character.json"); }

}
