/*
 * Runs the frame that moving projectiles share: the base frame, the pivot, the kind's own step,
 * the distance and last the transform holder. That order matters, as the step reads the pivot
 * position just updated, and readers of the holder should find the place after the move.
 */
#include "battle/projectiles/projectilemove.h"

#include "battle/clock/dungeontime.h"
#include "runtime/effects/trail.h"

namespace Tavik {

void ProjectileMove::fields(FieldList& f) {
    Projectile::fields(f);
    f("speed", speed);
}

void ProjectileMove::onCreated() {
    Projectile::onCreated();
    _trails = object().getAllInChildren<runtime::Trail>();
    _particleSystems = object().getAllInChildren<ParticleSystem>();
}

void ProjectileMove::setParameters(const ProjectileParam& param) {
    Projectile::setParameters(param);
    speed = param.speed;
    // Zero means no limit, as hasReachedTravelDistance() asks for a distance above it.
    _maxTravelDistance = std::abs(param.travelDistance);
    _space = param.moveTransformationSpace;
    _pivot = param.pivot;
    _lastPivotPos = param.initialPivotPos;
    _initialPivotGeneration = param.initialPivotGeneration;
    for (auto& system : _particleSystems) system->play();
}

void ProjectileMove::onFrame() {
    Projectile::onFrame();
    if (inPool()) return;  // by one of its own reactions
    followPivot();
    moveTowardsTarget_Update();
    // The way is speed times time, not measured between positions. A speed of -5 over 2 seconds
    // adds 10, so shots with negative speed use up their distance too.
    _travelDistance += std::abs(speed) * DungeonTime::deltaTime();
    transformHolder->setFromTransform(transform());
}

void ProjectileMove::followPivot() {
    if (!_pivot) return;
    // Another generation means the holder now serves a new life, whose position is none of this
    // shot's business. The shot lets go and keeps the place where the old life ended.
    if (_pivot->generation != _initialPivotGeneration)
        _lastPivotPos = std::exchange(_pivot, nullptr)->lastDisabledPosition;
    else if (_space == TransformationSpace::Local)
        _lastPivotPos = _pivot->position;
}

void ProjectileMove::clear() {
    Projectile::clear();
    // A distance left over would count against the next shot.
    _travelDistance = _maxTravelDistance = 0;
    _space = TransformationSpace::World;
    _pivot = nullptr;
    for (auto& trail : _trails) trail->clear();
    for (auto& system : _particleSystems) system->stop();
}

}
