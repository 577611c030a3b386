#pragma once
// The numbers that pop up where a hit takes health. Whoever builds a battle initializes them; outside of
// that, hits show nothing.
//
//   DamagePopUpEvent::emitDamagePopUp(damage, victim.position(), totalMultiplier);
#include "runtime/names.h"

namespace Tavik {

class IDamagePopUpSystem {
public:
    virtual ~IDamagePopUpSystem() = default;
    // The multiplier is 1 for a plain hit; it colours the number.
    virtual void emitDamagePopUp(float damage, Vec3 position, float totalMultiplier) = 0;
    virtual void clear() = 0;
    virtual void initialize() = 0;
};

class DamagePopUpEvent {
public:
    static DamagePopUpEvent& instance();
    static void emitDamagePopUp(float damage, Vec3 position, float totalMultiplier);

    void initialize();
    void clear();
    void Dispose() { clear(); }

private:
    Ref<IDamagePopUpSystem> _damagePopUpSystem;
};

}
