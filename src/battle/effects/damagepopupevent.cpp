/*
 * Hands hits to the pop-up system of the running battle, which is held from initialize until
 * clear; without one, a hit is dropped silently.
 */
#include "battle/effects/damagepopupevent.h"

#include "battle/battlescoped.h"
#include "battle/effects/damagepopupsystem.h"

namespace Tavik {

DamagePopUpEvent& DamagePopUpEvent::instance() {
    // Held by reference and not deleted, so no static destructor runs for it at exit.
    static auto& ofTheBattle = *new BattleScoped<DamagePopUpEvent>([](auto& it) { it.clear(); });
    return *ofTheBattle;
}

void DamagePopUpEvent::emitDamagePopUp(float damage, Vec3 position, float totalMultiplier) {
    if (auto& system = instance()._damagePopUpSystem)
        system->emitDamagePopUp(damage, position, totalMultiplier);
}

void DamagePopUpEvent::initialize() {
    if (!_damagePopUpSystem) _damagePopUpSystem = DamagePopUpSystem_Legacy::create();
    _damagePopUpSystem->initialize();
}

void DamagePopUpEvent::clear() {
    // The field is emptied first, so a second clear finds nothing to do.
    if (auto system = std::exchange(_damagePopUpSystem, nullptr)) system->clear();
}

}
