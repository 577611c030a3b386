#pragma once
// Boxes and groups of rewards can be opened, and do not hold themselves.
#include "data/table/compiler/tablechecks.h"

namespace Tavik::RewardChecks {

void checkBoxes(TableReport& report);

}
