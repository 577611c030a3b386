#pragma once
// What the row of an event gives its monsters to leave behind. Who is not valid gets nothing.
#include "battle/entities/unitentity.h"

namespace Tavik {

struct StageEventInfo;

// Its pick-ups; those that the table doesn't have are skipped.
void addDrops(const StageEventInfo& event, UnitEntity monster);
// Its draws from reward boxes.
void addMaterialDrops(const StageEventInfo& event, UnitEntity monster);

}
