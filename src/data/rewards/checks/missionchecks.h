#pragma once
// Every mission follows a counter that exists, and pays what its page expects.
#include "data/table/compiler/tablechecks.h"

namespace Tavik::RewardChecks {

void checkMissions(TableReport& report);

}
