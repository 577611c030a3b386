#pragma once
// The stats of a hero, and of the team: the four that everybody has, and more that gear and skills work on.
#include "battle/stats/unitstatcomponentdata.h"

namespace Tavik {

// Stats that can be changed for a while.
class IBuffTarget {
public:
    virtual ~IBuffTarget() = default;
    virtual void applyBuff(const UnitStatBuff& buff) = 0;
};

class CharacterStatComponentData : public UnitStatComponentData, public IBuffTarget {
    using Type = UnitStat::PropertyType;

public:
    struct Config {
        float baseMaxHealth = 0, baseAttack = 0, baseMoveSpeed = 0, baseCriticalRate = 0;
    };
    CharacterStatComponentData(std::string id, Config config);

    ModifiableUnitStat PickUpRangeScaler{Type::PickUpRangeScaler, 6};
    ModifiableUnitStat ProjectileSpeed{Type::ProjectileSpeed, 1};
    ModifiableUnitStat CastFrequency{Type::CastFrequency, 1};  // times the cooldowns: less is faster
    ModifiableUnitStat ProjectileLifetimeScaler{Type::ProjectileLifetimeScaler, 1};
    ModifiableUnitStat ProjectileHitBoxScaler{Type::ProjectileHitBoxScaler, 1};
    ModifiableUnitStat HealthRegenAmount{Type::HealthRegenAmount, 0};  // each second
    ModifiableUnitStat HealthRegenRate{Type::HealthRegenRate, 0};      // the same, as a part of the maximum
    ModifiableUnitStat KnockBackScaler{Type::KnockBackScaler, 1};
    ModifiableUnitStat MainWeaponExtraEmitCount{Type::MainWeaponExtraEmitCount, 0};
    ModifiableUnitStat MainWeaponHitBoxScaler{Type::MainWeaponHitBoxScaler, 1};
    ModifiableUnitStat MainWeaponCastFrequency{Type::MainWeaponCastFrequency, 1};

    auto allStats() {
        return std::array{&MaxHealth,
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
    // Logs a warning for a type that heroes don't have.
    ModifiableUnitStat& getStatRef(Type propertyType) override;
    void updateModifiers(float deltaTime);
    void applyBuff(const UnitStatBuff& buff) override { addModifier(buff.modifier); }
};

}
