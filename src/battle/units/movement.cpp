/*
 * Moves a unit either through its crowd body or by its own transform, and copies the outcome into
 * the shared holder for those who follow the unit. The two moveByVelocity calls pass through
 * goesAt, which turns away an immovable unit and a velocity near zero, and end in record.
 * Teleports and the instant knock-back skip that gate and write the holder's position themselves,
 * leaving its angle alone. init has to come first, as it supplies the transform, the body and the
 * holder.
 */
#include "battle/units/movement.h"

#include "battle/space/geometry.h"
#include "battle/units/walls.h"

namespace Tavik {

void Unit::Movement::init(Unit& unit) {
    if (!unit.isAlive()) return;
    auto body = unit.object().get<CrowdBody>();
    auto circle = unit.object().get<runtime::CircleCollider>();
    radius = body ? body->radius : circle ? circle->radius() : 0.5f;
    init(unit.transform(), body, unit.transformHolder);
}

void Unit::Movement::init(Ref<Transform> t, Ref<CrowdBody> body, Ptr<TransformHolder2D> transformHolder) {
    _transform = t;
    rb = body;
    _holder = std::move(transformHolder);
}

void Unit::Movement::moveByVelocity_Rb(Vec2 newVelocity, bool updateFacing) {
    if (!rb || !goesAt(newVelocity)) return;
    rb->setVelocity(newVelocity);
    // The body moves in its next step, so the holder gets the place where it stands now.
    record(rb->position(), newVelocity, updateFacing);
}

void Unit::Movement::moveByVelocity_T(Vec2 newVelocity, float deltaTime, bool updateFacing) {
    if (!_transform || !goesAt(newVelocity)) return;
    // The velocity becomes a way for this frame here: 3 along x for 0.5 seconds asks for 1.5,
    // which walls may cut short.
    Vec2 end = Walls::slide(_transform->at(), radius, newVelocity * deltaTime);
    if (rb)
        rb->teleport(end);
    else
        _transform->setAt(end);
    record(end, newVelocity, updateFacing);
}

// Works on what it is handed, not on the unit's own fields, so the caller has to pass the holder
// if its position is to follow.
void Unit::Movement::forceTeleportTo(Transform& t, Vec2 pos, TransformHolder2D* holder) {
    t.setPosition(pos);
    if (auto body = t.object().get<CrowdBody>()) body->teleport(pos);
    if (holder) holder->position = pos;
}

void Unit::Movement::applyKnockBack_Instant_Rb(float distance, Vec2 impulsePos) {
    if (!rb) return;
    Vec2 target = _getKnockBackDest(rb->position(), distance, impulsePos);
    rb->movePosition(target);
    if (_holder) _holder->position = target;
}

void Unit::Movement::applyKnockBack_ByVelocity_Rb(float speed, Vec2 impulsePos) {
    // The facing stays as it was, or the unit would turn its back on whatever pushed it. An
    // immovable unit is not pushed this way.
    if (rb) moveByVelocity_Rb((rb->position() - impulsePos).normalized() * speed, false);
}

Vec2 Unit::Movement::_getKnockBackDest(Vec2 origin, float distance, Vec2 impulsePos) {
    // A unit at (3, 0), pushed from (1, 0) over a distance of 2, ends at (5, 0).
    return origin + (origin - impulsePos).normalized() * distance;
}

void Unit::Movement::record(Vec2 position, Vec2 velocity, bool updateFacing) {
    if (!_holder) return;
    _holder->position = position;
    if (updateFacing) _holder->angle = AngleExtension::clamp0360(velocity.angle());
}

}
