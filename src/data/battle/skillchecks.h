#pragma once
#include "data/table/compiler/tablechecks.h"

namespace Tavik {

// Every skill, weapon and supply does something at each of its levels, and the pools can offer them.
void checkSkillTables(TableReport& report);

}
