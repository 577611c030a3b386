/*
 * Finds a target's entity by casting it to Unit; other targets give a default UnitEntity.
 */
#include "battle/combat/kepttarget.h"

#include "battle/units/unit.h"

namespace Tavik {

UnitEntity entityOf(const ITarget& target) {
    auto* unit = dynamic_cast<const Unit*>(&target);
    return unit ? unit->entity : UnitEntity();
}

}
