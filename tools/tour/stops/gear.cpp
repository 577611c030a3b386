// Gear.
#include "tour/stops.h"

namespace Tavik {

Stops gearStops() { return {}; }

}
