// The gacha.
#include "tour/stops.h"

namespace Tavik {

Stops gachaStops() { return {}; }

}
