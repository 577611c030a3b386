#pragma once
// All stops of the tour. Each area of the game has a file of them in stops/.
#include "tour/tour.h"

namespace Tavik {

Stops allStops();
// It takes minutes, so it is none of those: it is made only when it is asked for, and in one language.
Stop everyStage();

Stops startStops();
Stops kitStops();
Stops sharedStops();
Stops runStops();
Stops stageStops();
Stops homeStops();
Stops teamStops();
Stops gearStops();
Stops gachaStops();
Stops shopStops();
Stops missionsStops();
Stops tutorialStops();

}
