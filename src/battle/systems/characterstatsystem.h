#pragma once
// Keeps the heroes' stats up to date with their modifiers, and gives back health once a second.
#include "battle/entities/unitquery.h"
#include "battle/systems/unitsystem.h"
#include "data/records/unitstat.h"

namespace Tavik {

class CharacterStatComponentData;

class CharacterStatSystem final : public UnitSystem, public IUnitUpdateSystem {
public:
    void initialize(UnitWorld& world) override;
    void update(float deltaTime) override;
    void reset() override { _regenTimer = 0; }

    // Also a hero at full health hears that he was healed, by 0.
    static void doHealthRegen(CharacterStatComponentData& statData);

    // A change that holds until the caller lets it expire. None for a target without health.
    static Ptr<UnitStat::Modifier> addModifierTo(UnitEntity target, UnitStat::PropertyType propertyType,
                                                 UnitStat::Modifier::ApplyType applyType, float applyValue);

private:
    static constexpr float REGEN_INTERVAL = 1;
    UnitQuery _query;
    float _regenTimer = 0;
};

}
