#pragma once
// A stat together with the modifiers that gear, skills and buffs have put on it. Reads as its final value.
#include "data/records/unitstat.h"

namespace Tavik {

class ModifiableUnitStat {
public:
    // What a unit answers when it is asked for a stat that it doesn't have.
    static ModifiableUnitStat Empty;

    ModifiableUnitStat() = default;
    ModifiableUnitStat(UnitStat::PropertyType propertyType, float baseValue)
        : stat(propertyType, baseValue) {}

    UnitStat stat;
    bool isDirty = false;  // the next update computes it anew

    operator float() const { return stat.finalValue; }
    bool isValid() const { return stat.propertyType != UnitStat::PropertyType::None; }

    // Without `apply` it counts from the next update on.
    void addModifier(Ptr<UnitStat::Modifier> modifier, bool apply);
    // Both drop the modifiers that have expired. The update computes only when something has changed.
    void recalculateModifiers();
    void updateModifiers(float deltaTime);

private:
    static constexpr int DEFAULT_MODIFIER_CAPACITY = 12;
    bool dropExpired();

    List<Ptr<UnitStat::Modifier>> _modifiers;
};

// A modifier that lasts for a while.
struct UnitStatBuff {
    UnitStatBuff(Ptr<UnitStat::Modifier> modifier, float duration)
        : remainLifeTime(duration), modifier(std::move(modifier)) {}

    float remainLifeTime;
    Ptr<UnitStat::Modifier> modifier;
};

}
