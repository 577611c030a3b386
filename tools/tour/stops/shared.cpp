// What all screens share: dialogs, rewards, settings.
#include "tour/stops.h"

namespace Tavik {

Stops sharedStops() { return {}; }

}
