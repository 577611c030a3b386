// Missions, calendars, patrols and talents.
#include "tour/stops.h"

namespace Tavik {

Stops missionsStops() { return {}; }

}
