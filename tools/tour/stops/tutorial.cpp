// Every mark of the main menu's tutorial.
#include "players/pupil.h"
#include "tour/stops.h"

namespace Tavik {

static void tutorial(Tour& tour) {
    Pupil pupil(tour);
    pupil.start();
    for (int mark = 1; pupil.waitForMark(); ++mark) {
        // Thirty marks may be looked at; the next one throws, and Tour::visit reports the stop as
        // stuck.
        if (mark > 30) throw DriverError("The tutorial does not end.");
        tour.look(formatText("{0:00}", mark), 0.2);
        pupil.pressMark();
    }
}

Stops tutorialStops() { return {{"tutorial", tutorial, {"InvertMaskPanel"}}}; }

}
