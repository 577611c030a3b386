/*
 * Joins the lists of the areas, in the order named here, into one; everyStage is not among them.
 */
#include "tour/stops.h"

namespace Tavik {

Stops allStops() {
    Stops all;
    for (auto area : {startStops, kitStops, sharedStops, runStops, stageStops, homeStops, teamStops,
                      gearStops, gachaStops, shopStops, missionsStops, tutorialStops})
        for (auto& stop : area()) all.push_back(stop);
    return all;
}

}
