#pragma once
#include "data/table/compiler/tablechecks.h"

namespace Tavik {

// What must hold for a battle to be playable: skills, weapons, monsters, chapters and stages.
void checkBattleTables(TableReport& report);

}
