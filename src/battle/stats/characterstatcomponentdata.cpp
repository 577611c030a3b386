/*
 * Finds and refreshes a hero's stats by walking the one array from allStats(), so a stat left out
 * of that array is neither found nor updated.
 */
#include "battle/stats/characterstatcomponentdata.h"

namespace Tavik {

CharacterStatComponentData::CharacterStatComponentData(std::string id, Config config)
    : UnitStatComponentData(std::move(id), config.baseMaxHealth, config.baseAttack, config.baseMoveSpeed,
                            config.baseCriticalRate) {}

ModifiableUnitStat& CharacterStatComponentData::getStatRef(Type propertyType) {
    for (ModifiableUnitStat* stat : allStats())
        if (stat->stat.propertyType == propertyType) return *stat;
    LogUtil::logWarning(formatText("Unable to get Stat of {0}", propertyType));
    // Shared between units, so callers test isValid() before they change it, as addModifier does.
    return ModifiableUnitStat::Empty;
}

void CharacterStatComponentData::updateModifiers(float deltaTime) {
    for (ModifiableUnitStat* stat : allStats()) stat->updateModifiers(deltaTime);
}

}
