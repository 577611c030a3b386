#pragma once
// Projectiles that steer towards their target, the faster the further away it is. One without a target flies
// to a place nearby, the way it was shot.
#include "battle/projectiles/projectilemove.h"

namespace Tavik {

class ProjectileFollow : public ProjectileMove {
public:
    // They run once where `destroyCondition` has OnReached, else in every frame from the arrival on.
    std::vector<ActionEventHolder> onReachedActions;
    float followSmoothTime = 1;  // frames in which it comes round to a new heading
    void fields(FieldList& f);

    using ProjectileMove::setParameters;
    void setParameters(Vec2 spawnPos, Vec2 offset, float rotation, const TargetingStats& stats,
                       Ref<ITarget> target, Vec2 fallbackPos) override;
    void getChildActionEvents(std::vector<const ActionEventHolder*>& buffer) const override;
    void clear() override;
    void onFrame() override;

protected:
    void moveTowardsTarget_Update() override;
    virtual void _onReached() {}

private:
    void onReached();

    Vec2 _headingChange;
    bool _isReached = false;
};

// Hands its hit to the target when it gets there.
class ProjectileFollowDirectDamage final : public ProjectileFollow {
public:
    float multiplier = 1;  // not read
    void fields(FieldList& f);

protected:
    void _onReached() override;
};

}
