#pragma once
// Counts and announces each death, and removes the entity of the dead a second after its dying is over.
#include "battle/entities/unitquery.h"
#include "battle/stats/lifecomponents.h"
#include "battle/systems/unitawakesystem.h"

namespace Tavik {

class DeathSystem final : public UnitAwakeSystem<DeathComponentData>, public IUnitUpdateSystem {
public:
    // What a unit calls when it begins to die; `duration` is how long that takes. The bus then tells `Die`,
    // with the killer. False for an entity that is not valid.
    static bool resolveDead(UnitEntity entity, UnitEntity causerEntityRef, Vec3 deathPos, Vec3 killerPos,
                            float duration);

    void initialize(UnitWorld& world) override;
    void update(float deltaTime) override;
    void reset() override { _query = {}; }
    // Only while the system is enabled.
    void destroyEntity(UnitEntity entity) const;

protected:
    void onComponentSet(const UnitComponentDataEvent& data) override;
    void onComponentRemoved(const UnitComponentDataEvent&) override {}

private:
    UnitQuery _query;
};

}
