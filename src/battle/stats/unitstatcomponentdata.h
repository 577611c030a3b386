#pragma once
// The health of a unit and the four stats that all of them have. UnitStat::getStatOf finds it on any entity.
#include "battle/entities/unitcomponentdata.h"
#include "battle/stats/modifiableunitstat.h"

namespace Tavik {

class UnitStatComponentData : public UnitComponentData {
public:
    static constexpr ComponentRole ROLE = ComponentRole::Stat;

    // It starts at full health.
    UnitStatComponentData(std::string id, float baseMaxHealth, float baseAttack, float baseMoveSpeed,
                          float baseCriticalRate);

    std::string unitStatID;
    float currentHealth;
    ModifiableUnitStat MaxHealth, MoveSpeed, Attack, CriticalChance;

    float health() const { return currentHealth; }
    bool isAlive() const { return currentHealth > 0; }

    struct DamageResult {
        bool hit = false, killed = false;
    };
    // Who has no health left is not hit.
    DamageResult takeDamage(float damage);
    // Also brings back who has none left.
    void heal(float amount) { setHealth(currentHealth + amount); }
    // Kept between 0 and the maximum.
    virtual void setHealth(float value);

    // ModifiableUnitStat::Empty for a type that this unit doesn't have.
    virtual ModifiableUnitStat& getStatRef(UnitStat::PropertyType propertyType) = 0;
    // Counts at once; does nothing when the unit has no such stat.
    void addModifier(const Ptr<UnitStat::Modifier>& modifier);

    // Fills the health up. The modifiers stay.
    void reset() override;

protected:
    // For `getStatRef`: the one of the four that has this type, or Empty.
    ModifiableUnitStat& basicStat(UnitStat::PropertyType propertyType);
};

}
