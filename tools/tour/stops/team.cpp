// Team, heroes and inventory.
#include "tour/stops.h"

namespace Tavik {

Stops teamStops() { return {}; }

}
