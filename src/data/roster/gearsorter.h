#pragma once
#include "data/roster/rostersorter.h"

namespace Tavik {

struct GearRecord;

class GearSorter : public RosterSorter {
public:
    // The records in the order of the mode. Equal ones stay as they were.
    List<GearRecord> sortGear(const List<GearRecord>& record) const;
};

}
