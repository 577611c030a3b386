#pragma once
// A unit that can be hit, and what some units can do besides: find a target, be pushed.
#include "battle/combat/targetingstats.h"
#include "battle/units/unit.h"

namespace Tavik {

class TargetableUnit : public Unit, public ITargetSceneObject {
public:
    SceneObject& targetObject() const override { return object(); }
    // Also while it waits in its pool; a hit then answers Invalid.
    bool isValid() const override { return isAlive(); }
    Vec2 targetingPosition() const override { return position().xy(); }

    // Every hit comes in here. One without a sender does nothing.
    TargetHitFlag takeEffect(const TargetingStats& request) override;
    // Told of every request, also of those that did nothing, and also when the hit has sent the unit to its
    // pool.
    virtual void onEffectTaken(const TakeEffectResult&) {}
};

// Both answer none when there is nobody but the excluded one.
class ICanAutoTarget {
public:
    virtual ~ICanAutoTarget() = default;
    virtual Ref<ITargetSceneObject> getClosestTarget(Vec3 atPosition,
                                                     Ref<ITargetSceneObject> excludeTarget) = 0;
    virtual Ref<ITargetSceneObject> getRandomTarget(Ref<ITargetSceneObject> excludeTarget) = 0;
};

class ICanBeKnockBack {
public:
    virtual ~ICanBeKnockBack() = default;
    virtual void applyKnockBack(float knockBackRange, Vec2 sourcePosition) = 0;
};

}
