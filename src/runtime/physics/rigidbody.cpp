/*
 * Keeps one Box2D body for the component while it is active. Activation creates the body, apply
 * carries all settings over, and deactivation or destruction detaches the fixtures before the body
 * goes. Setters store their value first, so they also work while there is no body.
 */
#include "runtime/physics/rigidbody.h"

#include "runtime/physics/world.h"

namespace runtime {

void RigidBody::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("type", _type)("mass", _mass)("velocity", _velocity)("gravityScale", _gravityScale)("drag", _drag);
    f("rotationFrozen", _rotationFrozen)("simulated", _simulated);
}

void RigidBody::onActivated() {
    transform().watch();
    leaveWorld();
    b2BodyDef def;
    def.userData.pointer = reinterpret_cast<std::uintptr_t>(this);
    _body = Physics::world().bodies.CreateBody(&def);
    // A new Box2D body stands at the origin with angle 0, so place moves it only if the transform
    // differs.
    _knownAt = {};
    _knownAngle = 0;
    apply();
    Physics::place(*this);
    object().visit([](const SceneObject& o) { o.forEach<Collider>([](Collider& c) { c.changed(); }); });
}

void RigidBody::onDeactivated() {
    transform().unwatch();
    _target.reset();
    leaveWorld();
}

void RigidBody::leaveWorld() {
    if (!_body) return;
    for (auto* fixture = _body->GetFixtureList(); fixture;) {
        auto& collider = Physics::World::colliderOf(fixture);
        Physics::detach(collider);
        collider.changed();  // stands by itself, if it is still active
        // Starts again from the head, since detaching a collider takes all its fixtures out of the
        // list and the next one may be among them.
        fixture = _body->GetFixtureList();
    }
    Physics::world().bodies.DestroyBody(std::exchange(_body, nullptr));
}

void RigidBody::apply() {
    if (!_body) return;
    bool hasSoundNumbers = isSound(_velocity) && isSound(_mass) && isSound(_gravityScale) && isSound(_drag);
    markUnsound(_isUnsound, !hasSoundNumbers || !isSound(transform()), *this);
    _body->SetEnabled(_simulated && !_isUnsound);
    if (_isUnsound) return;

    // In the order of BodyType, whose value is the index.
    constexpr b2BodyType TYPES[] = {b2_dynamicBody, b2_kinematicBody, b2_staticBody};
    _body->SetType(TYPES[static_cast<int>(_type)]);
    _body->SetFixedRotation(_rotationFrozen);
    _body->SetGravityScale(_gravityScale);
    _body->SetLinearDamping(_drag);
    _body->SetLinearVelocity(to(_velocity));
    // Computes the mass from the fixtures again, so that the scaling below does not build on an
    // earlier one.
    _body->ResetMassData();
    if (_type != BodyType::Dynamic || _body->GetMass() <= 0) return;
    b2MassData mass;
    _body->GetMassData(&mass);
    // Inertia grows with the mass: fixtures of mass 4 and inertia 2 get inertia 0.5 for a wanted
    // mass of 1. It needs the old mass, so it comes first.
    mass.I *= _mass / mass.mass;
    mass.mass = _mass;
    _body->SetMassData(&mass);
}

void RigidBody::setType(BodyType value) {
    _type = value;
    apply();
}
void RigidBody::setGravityScale(float value) {
    _gravityScale = checked(value, "gravityScale");
    apply();
}
void RigidBody::setDrag(float value) {
    _drag = checked(value, "drag");
    apply();
}
void RigidBody::setRotationFrozen(bool value) {
    _rotationFrozen = value;
    apply();
}
void RigidBody::setSimulated(bool value) {
    _simulated = value;
    apply();
}
void RigidBody::setVelocity(Vec2 value) {
    _velocity = checked(value, "velocity");
    // The old velocity may have been what kept the body out, so everything is judged again.
    if (_isUnsound) return apply();
    if (_body) _body->SetLinearVelocity(to(value));
}
void RigidBody::movePosition(Vec2 target) { _target = checked(target, "target"); }

}
