#include "battle/stats/characterstatcomponentdata.h"

namespace Tavik {

CharacterStatComponentData::CharacterStatComponentData(std::string id, Config config)
    : UnitStatComponentData(std::move(id), config.baseMaxHealth, config.baseAttack, config.baseMoveSpeed,
                            config.baseCriticalRate) {}

std::array<ModifiableUnitStat*, 15> CharacterStatComponentData::allStats() {
    return {&MaxHealth,
            &MoveSpeed,
            &Attack,
            &CriticalChance,
            &PickUpRangeScaler,
            &ProjectileSpeed,
            &CastFrequency,
            &ProjectileLifetimeScaler,
            &ProjectileHitBoxScaler,
            &HealthRegenAmount,
            &HealthRegenRate,
            &KnockBackScaler,
            &MainWeaponExtraEmitCount,
            &MainWeaponHitBoxScaler,
            &MainWeaponCastFrequency};
}

ModifiableUnitStat& CharacterStatComponentData::getStatRef(Type propertyType) {
    for (ModifiableUnitStat* stat : allStats())
        if (stat->stat.propertyType == propertyType) return *stat;
    LogUtil::logWarning(formatText("Unable to get Stat of {0}", propertyType));
    return ModifiableUnitStat::Empty;
}

void CharacterStatComponentData::updateModifiers(float deltaTime) {
    for (ModifiableUnitStat* stat : allStats()) stat->updateModifiers(deltaTime);
}

}
