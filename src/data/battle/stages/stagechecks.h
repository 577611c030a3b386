#pragma once
#include "data/table/compiler/tablechecks.h"

namespace Tavik {

// Every chapter and stage can be entered and won, and all that it sends is there.
void checkStageTables(TableReport& report);

}
