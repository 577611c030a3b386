#pragma once
#include "data/table/compiler/tablechecks.h"

namespace Tavik {

// What must hold so that characters, gear, talents and accounts can grow to the end.
void checkRosterTables(TableReport& report);

}
