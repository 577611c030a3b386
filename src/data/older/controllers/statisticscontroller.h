#pragma once
// Counts what the player does: named numbers of each type, for all time and for today.
#include "reactive/older/map.h"

namespace ZephGameEngine {

// Each name is also a keyword of the condition language.
NAMED_ENUM(StatisticsType, int, Statistics_SpendCost, Statistics_ReceiveRewards, Statistics_UseFeature,
           Statistics_CompleteMission);

class StatisticsController {
public:
    using Statistics = ZephEngine::observable::MutableMap<std::string, double>;

    static StatisticsController& instance();

    // To write them. The same map with each call.
    Ptr<Statistics> getStatistics(StatisticsType statisticsType, bool daily);
    // To follow them; there need not be any yet.
    using Pairs = ZephEngine::observable::Seq<ZephEngine::Pair<std::string, double>>;
    Ptr<Pairs> getStatisticsPairs(StatisticsType statisticsType, bool daily);

private:
    OrderedMap<StatisticsType, Ptr<Statistics>> _allTime, _daily;
};

}
