#pragma once
// For what changes with the clock, of which no service tells:
//
//   regsUntilHide += everySecond([] { MainBaseServices::energy().updateFreeEnergyAdAvailable(); });
#include "core/names.h"

namespace Tavik {

// From the next frame on, until the handle ends, and only while the services of the main menu are there.
Registration everySecond(Callback<> action);

}
