/*
 * Builds monster stats from a config, adds the knock-back scaler to the basic stats, and lets a
 * boss announce his health.
 */
#include "battle/monsters/monstercomponents.h"

namespace Tavik {

MonsterStatComponentData::MonsterStatComponentData(std::string id, const Config& config)
    : UnitStatComponentData(std::move(id), config.baseMaxHealth, config.baseAttack, config.baseMoveSpeed, 0),
      assetPath(config.assetPath),
      waveId(config.waveId),
      expBase(config.baseExp),
      KnockBackResistantScaler(UnitStat::PropertyType::KnockBackResistantScaler,
                               config.baseKnockBackResistanceScaler) {}

ModifiableUnitStat& MonsterStatComponentData::getStatRef(UnitStat::PropertyType propertyType) {
    if (propertyType == UnitStat::PropertyType::KnockBackResistantScaler) return KnockBackResistantScaler;
    return basicStat(propertyType);
}

void BossStatComponentData::setHealth(float value) {
    MonsterStatComponentData::setHealth(value);
    // Fired after the base has stored the value, so listeners get the health as it now stands.
    onHpChanged.fire(health(), MaxHealth);
}

}
