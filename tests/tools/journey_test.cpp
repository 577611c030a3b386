/*
 * The test itself expects nothing: a failure has to come out of makeJourney.
 */
#include "players/journey/journey.h"

#include <gtest/gtest.h>

#include "support/testfolder.h"

namespace Tavik {

TEST(Journey, LeadsANewPlayerThroughTheWholeGameAndLosesNothingOverANewStart) {
    TestFolder folder;
    makeJourney(folder.path);
}

}
