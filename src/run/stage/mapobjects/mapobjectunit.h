#pragma once
// A thing on the field that breaks when it is hit, and may leave a pick-up. It is on the layer "Wall": it
// stands in the way, and heroes aim at it when no monster is in sight.
#include "battle/effects/vfxtemplate.h"
#include "battle/units/damageableunit.h"

namespace Tavik {

class MapObjectUnit final : public DamageableUnit {
public:
    VFXTemplate breakEffect;
    void fields(FieldList& f);

    void initialize(UnitEntity target) { setEntityRef(target); }
    void onDying(const DieEventData& dyingEv) override;
    void onDead(const DieEventData& dieEv) override;
};

}
