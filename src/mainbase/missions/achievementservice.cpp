/*
 * Changes a counter in the save, then hands its new total and the step to the missions before it
 * saves, so that one save can hold both.
 */
#include "mainbase/missions/achievementservice.h"

#include "mainbase/missions/missionservice.h"

namespace Tavik {

void AchievementService::updateRecord(const std::string& key, std::uint32_t value, UpdateType updateType,
                                      bool skipSave, bool skipMissionUpdate) {
    auto [total, before] = getAchievementData().updateRecord(key, value, updateType);
    bool isHighest = updateType == UpdateType::Highest;
    if (isHighest && value < total) return;
    // A highest value that rises from 10 to 12 is a step of 2, while an increment is its own step.
    if (!skipMissionUpdate)
        MainBaseServices::mission().updateMissions(key, total, isHighest ? total - before : value);
    savePlayerDataIf(!skipSave);
}

}
