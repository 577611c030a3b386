/*
 * Hands out one map of numbers for each pair of type and period, made when it is first asked for.
 */
#include "data/older/controllers/statisticscontroller.h"

namespace ZephGameEngine {

StatisticsController& StatisticsController::instance() {
    static auto* const instance = new StatisticsController;
    return *instance;
}

Ptr<StatisticsController::Statistics> StatisticsController::getStatistics(StatisticsType statisticsType,
                                                                          bool daily) {
    // This reference leads into the table itself, so a map made on the next line is kept there for
    // later calls.
    auto& statistics = (daily ? _daily : _allTime).obtain(statisticsType);
    if (!statistics) statistics = makePtr<Statistics>();
    return statistics;
}

Ptr<StatisticsController::Pairs> StatisticsController::getStatisticsPairs(StatisticsType statisticsType,
                                                                          bool daily) {
    return getStatistics(statisticsType, daily)->pairs();
}

}
