/*
 * Moves a projectile along a direction, lets it hurt what its hit box meets, and bounces it.
 * Arming sets _direction from the target and the extra rotation; each move works out the next
 * position and hands it to onUpdateTransformPosition, where the ricochet kind may change both. A
 * hit that counts goes to onTargetTakeEffect, where that kind may bounce too, and then to
 * reportHit.
 */
#include "battle/projectiles/projectiledirectional.h"

#include "battle/clock/dungeontime.h"
#include "battle/space/fieldofview.h"
#include "battle/space/geometry.h"
#include "battle/units/gloamrunlayerid.h"
#include "runtime/draw/camera.h"
#include "runtime/random.h"

namespace Tavik {

void ProjectileDirectional::setParameters(Vec2 spawnPos, Vec2 offset, float rotation,
                                          const TargetingStats& stats, Ref<ITarget> target,
                                          Vec2 fallbackPos) {
    ProjectileMove::setParameters(spawnPos, offset, rotation, stats, target, fallbackPos);
    bool aims = lookAtTarget != LookAtTargetOpt::Disabled;
    Vec2 ahead = aims ? (_targetPos - transform().at()).normalized() : Vec2{1, 0};
    // Without aiming it starts from (1, 0), so a rotation of 180 makes it (-1, 0).
    _direction = Vector2Extension::rotate(ahead, _extraRotation);
    faceDirection();
}

void ProjectileDirectional::setParameters(const ProjectileParam& param) {
    _emitOffset = param.emitRangeOffset;
    ProjectileMove::setParameters(param);
    faceDirection();  // now that the speed is known
}

void ProjectileDirectional::faceDirection() {
    // A negative speed flies against _direction, so the angle is turned round to face the way it
    // moves.
    transform().setAngle((speed < 0 ? -_direction : _direction).angle());
}

void ProjectileDirectional::moveTowardsTarget_Update() {
    if (DungeonTime::isPaused()) return;
    bool hasArrived = hasReachedTravelDistance();
    if (_space == TransformationSpace::Local) {
        // Worked out anew from the pivot, not added up: pivot (2, 0), direction (1, 0),
        // _emitOffset 1, speed 4 and age 0.5 give (5, 0). After arrival it still goes along with
        // the pivot, at the full distance.
        float flown = hasArrived ? _maxTravelDistance : speed * age();
        onUpdateTransformPosition(_lastPivotPos + _direction * (_emitOffset + flown));
    } else {
        float step = hasArrived ? 0 : speed * DungeonTime::deltaTime();
        onUpdateTransformPosition(transform().at() + _direction * step);
    }
}

// ---- hurting

void ProjectileDirectionalDamage::fields(FieldList& f) {
    ProjectileDirectional::fields(f);
    f("hitBoxActiveTime", _hits.activeTime);
}

void ProjectileDirectionalDamage::setParameters(const ProjectileParam& param) {
    ProjectileDirectional::setParameters(param);
    _hits.arm(param);
    transform().setLocalScale(param.hitBox.getDungeonScaled(1));
}

void ProjectileDirectionalDamage::onFrame() {
    ProjectileDirectional::onFrame();
    _hits.scan(*this, _direction, [this](Ref<ITargetSceneObject> target) { onHitTarget(target); });
}

void ProjectileDirectionalDamage::onHitTarget(Ref<ITargetSceneObject> target) {
    TargetHitFlag flags = target->takeEffect(targetingStats);
    if (!ProjectileHits::isHit(flags)) return;
    // Tested again, as the effect may have ended the target.
    if (target) onTargetTakeEffect(flags, *target);
    // Comes last, since the callbacks may send this projectile back to its pool.
    reportHit(target);
}

void ProjectileDirectionalDamage::clear() {
    ProjectileDirectional::clear();
    _hits.disarm();
}

// ---- bouncing

static Ref<Camera> battleCamera() {
    static Ref<Camera> camera;
    if (!camera || !camera->isActive()) camera = Camera::main();
    return camera;
}

static Vec2 clampInto(const Rect& bounds, Vec2 point) {
    // The outer max lets the lower edge win where the bounds have a negative size, as with a hit
    // box much larger than the view.
    return {std::max(bounds.x, std::min(point.x, bounds.max().x)),
            std::max(bounds.y, std::min(point.y, bounds.max().y))};
}

static Vec2 inwardsFrom(const Rect& bounds, Vec2 point) {
    // Top and bottom are tested first, so a point past a corner is turned back up or down, not
    // sideways.
    if (point.y >= bounds.max().y) return {0, -1};
    if (point.y <= bounds.y) return {0, 1};
    return {point.x >= bounds.max().x ? -1.0f : 1.0f, 0};
}

void ProjectileDirectionalRicochetDamage::fields(FieldList& f) {
    ProjectileDirectionalDamage::fields(f);
    f("rotateMeshWhenRicochet", rotateMeshWhenRicochet)("ricochetWithHitBox", ricochetWithHitBox);
}

void ProjectileDirectionalRicochetDamage::setParameters(const ProjectileParam& param) {
    ProjectileDirectionalDamage::setParameters(param);
    _ricochetType = param.ricochetType;
}

bool ProjectileDirectionalRicochetDamage::bouncesOff(RicochetType what) const {
    return UnsafeEnumExtension::hasFlag(_ricochetType, what);
}

Rect ProjectileDirectionalRicochetDamage::boundsIn(const Camera& camera) const {
    constexpr Vec2 MARGINS{1, 1};  // half a unit on every side
    Vec2 ownSize = ricochetWithHitBox ? _hits.area().getDungeonScaled(1).xy() : Vec2();
    Rect view = seenField(camera);
    // A view of 20 by 10 and a hit box of 2 by 2 give 19 by 9: when the centre turns back, the box
    // reaches half a unit past the view.
    return Rect::around(view.center(), view.size() - ownSize + MARGINS);
}

void ProjectileDirectionalRicochetDamage::onUpdateTransformPosition(Vec2 nextPos) {
    auto camera = bouncesOff(RicochetType::Bound) ? battleCamera() : nullptr;
    if (camera) {
        Rect bounds = boundsIn(*camera);
        Vec2 now = transform().at();
        Vec2 tested = clampInto(bounds, now) != now ? now : nextPos;  // the view may have left it behind
        if (Vec2 atEdge = clampInto(bounds, tested); atEdge != tested) {
            // A little askew, or it would go to and fro on one line for ever.
            bounce(Vector2Extension::rotate(inwardsFrom(bounds, tested), float(Random::range(-5, 5))));
            // Replaces the planned step: it goes on from the edge, along the new direction.
            nextPos = atEdge + _direction * (speed * DungeonTime::deltaTime());
        }
    }
    ProjectileDirectionalDamage::onUpdateTransformPosition(nextPos);
}

void ProjectileDirectionalRicochetDamage::onTargetTakeEffect(TargetHitFlag flags,
                                                             ITargetSceneObject& target) {
    if (!hasFlag(flags, TargetHitFlag::Damaged)) return;
    auto& layers = GloamrunLayerID::LayerID();
    if ((bouncesOff(RicochetType::Wall) && layers.isInWallLayer(target.targetObject())) ||
        (bouncesOff(RicochetType::Enemy) && layers.isInMonsterOrGhostLayer(target.targetObject())))
        bounce(directionTo(target, transform().at()).normalized());
}

void ProjectileDirectionalRicochetDamage::bounce(Vec2 normal) {
    // Mirrors the direction: (1, 0) against the normal (-1, 0) has a dot of -1 and becomes (-1,
    // 0). The normal must have length 1, or the direction's length would change and the pace with
    // it; its sign makes no difference.
    _direction -= normal * (2 * dot(_direction, normal));
    if (rotateMeshWhenRicochet) faceDirection();
}

}
