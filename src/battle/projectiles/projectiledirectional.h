#pragma once
// Projectiles that fly straight: in the world, or away from a pivot that takes them along. With a speed of 0
// they are the areas that stay on the ground or around a hero.
#include "battle/projectiles/projectilehits.h"
#include "battle/projectiles/projectilemove.h"

namespace Tavik {

class ProjectileDirectional : public ProjectileMove {
public:
    Vec2 direction() const { return _direction; }

    void setParameters(const ProjectileParam& param) override;
    void setParameters(Vec2 spawnPos, Vec2 offset, float rotation, const TargetingStats& stats,
                       Ref<ITarget> target, Vec2 fallbackPos) override;

protected:
    void moveTowardsTarget_Update() override;
    virtual void onUpdateTransformPosition(Vec2 nextPos) { transform().setPosition(nextPos); }
    void faceDirection();

    Vec2 _direction;

private:
    float _emitOffset = 0;
};

// Hits all that its area touches. Its object is scaled to that area.
class ProjectileDirectionalDamage : public ProjectileDirectional {
public:
    void fields(FieldList& f);

    using ProjectileDirectional::setParameters;
    void setParameters(const ProjectileParam& param) override;
    void clear() override;
    void onFrame() override;

protected:
    virtual void onHitTarget(Ref<ITargetSceneObject> target);
    virtual void onTargetTakeEffect(TargetHitFlag, ITargetSceneObject&) {}

    ProjectileHits _hits;
};

// Bounces off the edges of the view, off walls and off foes, as the shot's ricochet type says.
class ProjectileDirectionalRicochetDamage final : public ProjectileDirectionalDamage {
public:
    bool rotateMeshWhenRicochet = false;
    bool ricochetWithHitBox = false;  // it turns when its rim reaches the edge, not its middle
    void fields(FieldList& f);

    using ProjectileDirectionalDamage::setParameters;
    void setParameters(const ProjectileParam& param) override;

protected:
    void onUpdateTransformPosition(Vec2 nextPos) override;
    void onTargetTakeEffect(TargetHitFlag flags, ITargetSceneObject& target) override;

private:
    bool bouncesOff(RicochetType what) const;
    Rect boundsIn(const Camera& camera) const;
    void bounce(Vec2 normal);

    RicochetType _ricochetType{};
};

}
