#pragma once
// Whether a player can get to all that the tables hold, and whether it is good for something: no mission asks
// for more than there is, every hero can be drawn, every level of the account opens talents.
#include "data/table/compiler/tablechecks.h"

namespace Tavik {

void checkAllIsInReach(TableReport& report);

}
