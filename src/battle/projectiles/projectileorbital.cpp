/*
 * Places a projectile on a circle around its pivot, worked out anew from angle and radius in each
 * frame, so it keeps to a moving pivot without drifting. Spin and scale follow their curves over
 * the lifetime. The damage kind moves first and then scans in the direction of the step just made.
 */
#include "battle/projectiles/projectileorbital.h"

#include "battle/clock/dungeontime.h"

namespace Tavik {

void ProjectileOrbital::fields(FieldList& f) {
    ProjectileMove::fields(f);
    f("objectToRotate", objectToRotate)("spinCurve", spinCurve)("scaleCurve", scaleCurve);
}

void ProjectileOrbital::setParameters(const ProjectileParam& param) {
    ProjectileMove::setParameters(param);
    _radius = param.emitRangeOffset;
    _angle = param.rotation;
    _turnsWithPivot = param.directionSpace == DirectionType::Local && param.inheritPivotRotation;
    // Has to follow the base call, which sets the pivot. If it stood at 30 at the shot and is at
    // 50 now, the orbit is turned by 20.
    _pivotAngleAtShot = _pivot ? _pivot->angle : 0;
    spinner().setAngle(0);
    // Set at once, so that a reused shot does not start at the size its last life ended with.
    transform().setLocalScale(onScaleByCurve(scaleCurve.evaluate(0)));
}

float ProjectileOrbital::turnOfPivot() const {
    if (!_turnsWithPivot) return 0;
    return (_pivot && _pivot->enabled ? _pivot->angle : 0) - _pivotAngleAtShot;
}

void ProjectileOrbital::moveTowardsTarget_Update() {
    if (!enumDefined(_space)) throw ArgumentOutOfRangeException("moveTransformationSpace");
    float step = DungeonTime::deltaTime();
    // Dividing takes DUNGEON_SCALE out of the speed again, since this is an angle and not a
    // length. Once the travel distance is used up the shot stops circling, but still goes along
    // with its pivot.
    if (!hasReachedTravelDistance()) _angle -= speed / DUNGEON_SCALE * step;

    Vec2 next = _lastPivotPos + Vec2::fromAngle(_angle + turnOfPivot()) * _radius;
    // Taken before the position changes, and it includes the pivot's own movement.
    _lastStep = next - transform().at();
    transform().setPosition(next);

    // A curve value of 360 and a step of 0.1 take 36 degrees off the angle.
    spinner().setAngle(spinner().angle() - spinCurve.evaluate(normalizedAge()) * step);
    transform().setLocalScale(onScaleByCurve(scaleCurve.evaluate(normalizedAge())));
}

Vec3 ProjectileOrbital::onScaleByCurve(float evaluatedScale) const {
    return {DUNGEON_SCALE * evaluatedScale, DUNGEON_SCALE * evaluatedScale, 1};
}

// ---- hurting

void ProjectileOrbitalDamage::fields(FieldList& f) {
    ProjectileOrbital::fields(f);
    f("hitBoxActiveTime", _hits.activeTime);
}

void ProjectileOrbitalDamage::setParameters(const ProjectileParam& param) {
    _hits.arm(param);  // first: the scale at the start asks for the area
    ProjectileOrbital::setParameters(param);
}

Vec3 ProjectileOrbitalDamage::onScaleByCurve(float evaluatedScale) const {
    return {_hits.area().getDungeonScaled(1).xy() * evaluatedScale, 1};
}

void ProjectileOrbitalDamage::onFrame() {
    ProjectileOrbital::onFrame();
    _hits.scan(*this, _lastStep, [this](Ref<ITargetSceneObject> target) { onHitTarget(target); });
}

void ProjectileOrbitalDamage::onHitTarget(Ref<ITargetSceneObject> target) {
    // Only a real hit is reported; a refused or invincible one leaves no trace here.
    if (ProjectileHits::isHit(target->takeEffect(targetingStats))) reportHit(target);
}

void ProjectileOrbitalDamage::clear() {
    ProjectileOrbital::clear();
    _hits.disarm();
}

}
