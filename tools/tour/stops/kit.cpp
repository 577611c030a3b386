// The parts that all panels are made of.
#include "driver/sampler.h"
#include "tour/stops.h"

namespace Tavik {

static void kit(Tour& tour) {
    tour.startBare();
    KitSampler sampler(tour);
    tour.look("parts");
    tour.tap("View", "order");
    tour.look("choosing");
}

Stops kitStops() { return {{"kit", kit, {"View"}}}; }

}
