#pragma once
// Projectiles that circle their pivot, clockwise. The speed that the table gives them is in degrees a second.
#include "battle/projectiles/projectilehits.h"
#include "battle/projectiles/projectilemove.h"
#include "runtime/curve.h"

namespace Tavik {

class ProjectileOrbital : public ProjectileMove {
public:
    Ref<Transform> objectToRotate;  // spins around itself; the projectile where none is named
    // Both over its lifetime, from 0 to 1.
    Curve spinCurve = Curve::constant(360);  // degrees a second
    Curve scaleCurve = Curve::constant(1);
    void fields(FieldList& f);

    using ProjectileMove::setParameters;
    void setParameters(const ProjectileParam& param) override;

protected:
    void moveTowardsTarget_Update() override;
    virtual Vec3 onScaleByCurve(float evaluatedScale) const;

    Vec2 _lastStep;

private:
    Transform& spinner() const { return objectToRotate ? *objectToRotate : transform(); }
    float turnOfPivot() const;

    float _radius = 0, _angle = 0;
    bool _turnsWithPivot = false;
    float _pivotAngleAtShot = 0;
};

// Hits all that its area touches. Its object is scaled to that area.
class ProjectileOrbitalDamage final : public ProjectileOrbital {
public:
    void fields(FieldList& f);

    using ProjectileOrbital::setParameters;
    void setParameters(const ProjectileParam& param) override;
    void clear() override;
    void onFrame() override;

protected:
    Vec3 onScaleByCurve(float evaluatedScale) const override;

private:
    void onHitTarget(Ref<ITargetSceneObject> target);

    ProjectileHits _hits;
};

}
