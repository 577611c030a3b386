/*
 * Keeps a stat's final value in step with its modifiers: one can be applied on arrival, and an
 * update rebuilds the value when one has expired or the stat is dirty.
 */
#include "battle/stats/modifiableunitstat.h"

namespace Tavik {

ModifiableUnitStat ModifiableUnitStat::Empty;

void ModifiableUnitStat::addModifier(Ptr<UnitStat::Modifier> modifier, bool apply) {
    if (!modifier) return;
    _modifiers.reserve(DEFAULT_MODIFIER_CAPACITY);
    _modifiers.push_back(modifier);
    // Set even when the modifier is applied below, so the next update still recomputes from the
    // whole list.
    isDirty = true;
    if (!apply) return;
    modifier->applyModifier(stat);
    stat.computeFinalValue();
}

void ModifiableUnitStat::recalculateModifiers() {
    dropExpired();
    stat.resetMultipliers();
    // Newest first, the reverse of the order of adding.
    for (auto modifier = _modifiers.rbegin(); modifier != _modifiers.rend(); ++modifier)
        (*modifier)->applyModifier(stat);
    stat.computeFinalValue();
    isDirty = false;
}

void ModifiableUnitStat::updateModifiers(float) {
    if (dropExpired() || isDirty) recalculateModifiers();
}

bool ModifiableUnitStat::dropExpired() {
    return std::erase_if(_modifiers, [](auto& modifier) { return modifier->isExpired(); }) > 0;
}

}
