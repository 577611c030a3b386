#pragma once
// Asks in which ways the cooldown of an attack skill recovers.
#include "core/bits.h"
#include "data/battle/attackskillinfo.h"

namespace Tavik::AttackSkillInfoExtension {

// Whether `value` has every way of `flag`.
constexpr bool hasFlag(CoolDownRecoveryType value, CoolDownRecoveryType flag) {
    return UnsafeEnumExtension::hasFlag(value, flag);
}

}
