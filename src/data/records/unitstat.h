#pragma once
// The numbers that a unit fights with, and how a modifier changes one.
#include "basics/names.h"
#include "data/records/hiteffect.h"

namespace Tavik {

struct UnitEntity;
class ISkillStatProvider;
class UnitConditionComponentData;
class UnitStatComponentData;

struct UnitStat {
    MEMBER_ENUM(PropertyType, std::uint8_t, None, MaxHealth, HealthRegenAmount, HealthRegenRate, MoveSpeed,
                Attack, CriticalChance, DamageResistantAmount, UltChargeAmount, MainWeaponExtraEmitCount,
                MainWeaponHitBoxScaler, MainWeaponCastFrequency, ProjectileSpeed, ProjectileHitBoxScaler,
                ProjectileLifetimeScaler, CastFrequency, KnockBackScaler, KnockBackResistantScaler,
                PickUpRangeScaler, ExperienceGainScaler, GoldGainScaler, );

    struct Modifier;

    PropertyType propertyType = PropertyType::None;
    float baseValue = 0;
    float sumOfBaseAddValue = 0, sumOfBaseAddPercent = 0, sumOfBaseMulPercent = 0;
    float finalValue = 0;

    UnitStat() = default;
    UnitStat(PropertyType propertyType, float baseValue)
        : propertyType(propertyType), baseValue(baseValue), finalValue(baseValue) {}

    void setBaseValue(float value);
    // From the base and the three sums.
    void computeFinalValue();
    // Back to the base.
    void resetMultipliers();

    // In a battle: the stats and the condition of a unit of whatever kind. None when it is not valid or has
    // no such component; the team counts as having no stats.
    static UnitStatComponentData* getStatOf(UnitEntity entity);
    static UnitConditionComponentData* getConditionOf(UnitEntity entity);

    // In a battle: a new provider of the numbers of an attack skill that hits in the name of this source.
    // None, and a line in the log, for a source that has no skills.
    static Ptr<ISkillStatProvider> getSkillStatProvider(HitChannel::SourceType sourceType);
    class MainWeaponSkillStatProvider;
    class UltimateSkillStatProvider;
};

// Shared between the stat that it changes and whoever will let it expire.
struct UnitStat::Modifier {
    MEMBER_ENUM(ApplyType, std::uint8_t, Unknown,
                FlatAdd,      // comes on top of the scaled base
                PercentAdd,   // scales the whole
                PercentMult,  // scales the base alone
    );

    PropertyType modifyStatType = PropertyType::None;
    ApplyType applyType = ApplyType::Unknown;
    float applyValue = 0;

    // None, and an error in the log, for an unknown way to apply it. It never ends by itself: the life time
    // is for the buff system to keep.
    static Ptr<Modifier> create(PropertyType modifyStatType, ApplyType applyType, float applyValue,
                                float lifeTime = -1);

    // Adds the value to its sum, and leaves the final value as it is.
    void applyModifier(UnitStat& target) const;
    // The stat drops it at its next update.
    void expire() { _expired = true; }
    bool isExpired() const { return _expired; }
    std::string toText() const;

private:
    bool _expired = false;
};

}
