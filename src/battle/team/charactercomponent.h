#pragma once
// The base of a hero's sub-components, and what they ask of the hero and of the things he meets.
#include "battle/units/unit.h"

namespace Tavik {

class DungeonWeaponInstance;

template <class T> class CharacterComponent : public Unit::Component {
public:
    // None when the owner is something else.
    T* character() const { return dynamic_cast<T*>(owner.orNull()); }
};

class IMainWeaponCastCallBack {
public:
    virtual ~IMainWeaponCastCallBack() = default;
    virtual void onMainWeaponCast(DungeonWeaponInstance& weapon) = 0;
};

class IUltimateCastCallBack {
public:
    virtual ~IUltimateCastCallBack() = default;
    virtual void onUltimateCast() = 0;
};

// Lies on the ground, beside a collider on the layer "Interactable".
class IPickupable {
public:
    virtual ~IPickupable() = default;
    // In every other frame for as long as the collider is within the hero's reach.
    virtual void onPickUp(Ref<Unit> picker) = 0;
};

}
