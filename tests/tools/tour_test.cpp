// Every stop of the tour in every language, without the pictures.
#include <gmock/gmock.h>

#include "players/panelnames.h"
#include "tour/stops.h"

namespace Tavik {

// GoogleTest finds this by the namespace of Stop and prints the name instead of the whole value
// when a test fails.
static void PrintTo(const Stop& stop, std::ostream* out) { *out << stop.name; }

struct TourStop : testing::TestWithParam<std::tuple<Stop, std::string>> {};

TEST_P(TourStop, ShowsNoFlaw) {
    auto& [stop, language] = GetParam();
    // Each flaw is a failure of its own, so one run tells them all.
    for (auto& flaw : Tour::visit(stop, language)) ADD_FAILURE() << flaw;
}

// The name is made of stop and language, such as "giftsGerman". GoogleTest wants names that are
// unique and have only letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(All, TourStop,
                         testing::Combine(testing::ValuesIn(allStops()),
                                          testing::ValuesIn(Tour::languages())),
                         [](auto& info) { return std::get<0>(info.param).name + std::get<1>(info.param); });

// A new panel fails here until some stop lists it among its panels.
TEST(Tour, HasAStopForEveryPanel) {
    Game game;
    game.start();
    std::set<std::string> visited = {"TalentPage"};  // it is empty, and no way leads there
    for (auto& stop : allStops()) visited.insert(stop.panels.begin(), stop.panels.end());
    for (auto& panel : allPanelNames()) EXPECT_TRUE(visited.contains(panel)) << "No stop shows " << panel;
}

}
