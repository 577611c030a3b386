// Shop and offers.
#include "tour/stops.h"

namespace Tavik {

Stops shopStops() { return {}; }

}
