// The screens of a run.
#include "tour/stops.h"

namespace Tavik {

Stops runStops() { return {}; }

}
