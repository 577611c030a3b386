#pragma once
// Lets units grow older. What follows from their age is for them to say.
#include "battle/entities/unitquery.h"
#include "battle/stats/lifecomponents.h"
#include "battle/systems/unitsystem.h"

namespace Tavik {

class ExpireSystem final : public UnitSystem, public IUnitUpdateSystem {
public:
    void initialize(UnitWorld& world) override {
        if (world.isValid()) _query = world.createQuery().has<ExpireComponentData>();
    }
    void update(float deltaTime) override {
        for (auto& expiry : _query.getComponentData<ExpireComponentData>()) expiry.update(deltaTime);
    }

private:
    UnitQuery _query;
};

}
