#pragma once
#include "data/table/compiler/tablechecks.h"

namespace Tavik {

// What must hold so that missions, shops and gacha banners have something to give and can be paid.
void checkRewardTables(TableReport& report);

}
