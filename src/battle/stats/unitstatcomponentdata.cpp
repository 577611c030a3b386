/*
 * Holds a unit's health and routes modifiers to its stats. Damage and healing both go through
 * setHealth, which keeps the range, and addModifier relies on the subclass's getStatRef to pick
 * the stat.
 */
#include "battle/stats/unitstatcomponentdata.h"

namespace Tavik {

UnitStatComponentData* UnitStat::getStatOf(UnitEntity entity) {
    // Callers must be ready for null, which the team gets without any lookup.
    if (entity.tag == UnitEntity::Tag::None || entity.tag == UnitEntity::Tag::Team) return nullptr;
    return static_cast<UnitStatComponentData*>(entity.tryGet(ComponentRole::Stat));
}

// currentHealth is declared before MaxHealth and so initialised first; it has to take the
// parameter, as MaxHealth isn't built yet.
UnitStatComponentData::UnitStatComponentData(std::string id, float baseMaxHealth, float baseAttack,
                                             float baseMoveSpeed, float baseCriticalRate)
    : unitStatID(std::move(id)),
      currentHealth(baseMaxHealth),
      MaxHealth(UnitStat::PropertyType::MaxHealth, baseMaxHealth),
      MoveSpeed(UnitStat::PropertyType::MoveSpeed, baseMoveSpeed),
      Attack(UnitStat::PropertyType::Attack, baseAttack),
      CriticalChance(UnitStat::PropertyType::CriticalChance, baseCriticalRate) {}

UnitStatComponentData::DamageResult UnitStatComponentData::takeDamage(float damage) {
    // With 20 health, 30 damage gives {true, true}, and the next blow {false, false}, so a kill is
    // reported once.
    if (!isAlive()) return {};
    setHealth(currentHealth - damage);
    return {true, !isAlive()};
}

void UnitStatComponentData::setHealth(float value) {
    currentHealth = std::max(0.f, std::min<float>(value, MaxHealth));
}

void UnitStatComponentData::addModifier(const Ptr<UnitStat::Modifier>& modifier) {
    ModifiableUnitStat& stat = getStatRef(modifier->modifyStatType);
    // Without this test the modifier would land on the shared Empty.
    if (stat.isValid()) stat.addModifier(modifier, true);
}

void UnitStatComponentData::reset() {
    UnitComponentData::reset();
    currentHealth = MaxHealth;
}

ModifiableUnitStat& UnitStatComponentData::basicStat(UnitStat::PropertyType propertyType) {
    for (ModifiableUnitStat* basic : {&MaxHealth, &MoveSpeed, &Attack, &CriticalChance})
        if (basic->stat.propertyType == propertyType) return *basic;
    return ModifiableUnitStat::Empty;
}

}
