// The bars and the home page.
#include "tour/stops.h"

namespace Tavik {

Stops homeStops() { return {}; }

}
