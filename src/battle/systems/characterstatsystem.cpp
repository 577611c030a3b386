/*
 * Refreshes the heroes' stats at each update and heals them when the timer is due. The heal is
 * told through the condition component, if the hero has one.
 */
#include "battle/systems/characterstatsystem.h"

#include "battle/stats/characterstatcomponentdata.h"
#include "battle/stats/unitconditioncomponentdata.h"

namespace Tavik {

void CharacterStatSystem::initialize(UnitWorld& world) {
    _query = world.createQuery().has<CharacterStatComponentData>();
    _regenTimer = 0;
}

void CharacterStatSystem::update(float deltaTime) {
    _regenTimer += deltaTime;
    bool isDue = _regenTimer >= REGEN_INTERVAL;
    // Back to 0, not less by the interval, so a single step of 2.5 seconds heals once, not twice.
    if (isDue) _regenTimer = 0;
    for (auto& stats : _query.getComponentData<CharacterStatComponentData>()) {
        // Comes before the healing, so that it works with the current maximum and rates.
        stats.updateModifiers(deltaTime);
        if (isDue) doHealthRegen(stats);
    }
}

void CharacterStatSystem::doHealthRegen(CharacterStatComponentData& statData) {
    // 2 flat, a rate of 0.01 and a maximum of 500 make 2 + 5 = 7.
    float amount = statData.HealthRegenAmount + statData.MaxHealth * statData.HealthRegenRate;
    if (amount <= 0) return;
    // At 497 of 500 the gain is 3, and listeners hear 3, not 7.
    float gain = std::min(amount, statData.MaxHealth - statData.health());
    statData.heal(gain);
    if (auto* condition = UnitStat::getConditionOf(statData.owner()))
        condition->conditionEvent.OnReceiveHeal.fire({.caster = statData.owner(), .float1 = gain});
}

Ptr<UnitStat::Modifier> CharacterStatSystem::addModifierTo(UnitEntity target,
                                                           UnitStat::PropertyType propertyType,
                                                           UnitStat::Modifier::ApplyType applyType,
                                                           float applyValue) {
    auto* stats = UnitStat::getStatOf(target);
    if (!stats || !stats->isAlive()) return {};
    auto modifier = UnitStat::Modifier::create(propertyType, applyType, applyValue);
    if (modifier) stats->addModifier(modifier);
    // Returned even if the target has no such stat; it then changes nothing.
    return modifier;
}

}
