#pragma once
// All stops of the tour. Each area of the game has a file of them in stops/.
#include "tour/tour.h"

namespace Tavik {

Stops allStops();

Stops startStops();
Stops kitStops();
Stops sharedStops();
Stops runStops();
Stops homeStops();
Stops teamStops();
Stops gearStops();
Stops gachaStops();
Stops shopStops();
Stops missionsStops();
Stops tutorialStops();

}
