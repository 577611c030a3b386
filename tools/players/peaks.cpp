/*
 * Takes the peaks from the last rows of the loaded tables, which must therefore be filled and
 * sorted upwards.
 */
#include "players/peaks.h"

#include "data/roster/characters/characterlevelinfo.h"
#include "data/roster/gearinfo.h"

namespace Tavik {

Peak Peak::ofHeroes() {
    auto& ladder = CharacterGradeConfigInfo::manager().values()[0]->upgradeTable;
    return {CharacterLevelInfo::manager().values().back()->level, ladder.back().grade};
}

Peak Peak::ofGear() {
    return {GearLevelInfo::manager().values().back()->level, GearGradeInfo::manager().values().back()->grade};
}

}
