#pragma once
// Moves its object, with all colliders on it and below, as one body.
#include <optional>

#include "runtime/physics/query.h"
#include "runtime/scene.h"

class b2Body;

namespace runtime {

NAMED_ENUM(BodyType, std::uint8_t, Dynamic, Kinematic, Static);

class RigidBody : public SceneComponent {
public:
    ~RigidBody() override { leaveWorld(); }
    void fields(FieldList& f);
    void onActivated() override;
    void onDeactivated() override;

    BodyType type() const { return _type; }
    void setType(BodyType value);
    Vec2 velocity() const { return _velocity; }
    void setVelocity(Vec2 value);
    float gravityScale() const { return _gravityScale; }
    void setGravityScale(float value);
    float drag() const { return _drag; }
    void setDrag(float value);
    void setRotationFrozen(bool value);
    // Out of the simulation, and found by no query, while false.
    bool simulated() const { return _simulated; }
    void setSimulated(bool value);

    // Goes there within the next physics step, pushing what is in the way. No body goes further than 2 units
    // in one step; a leap is written to the transform.
    void movePosition(Vec2 target);

    // What the body's own shapes would hit on a way; never itself. The nearest first; how many were written.
    int cast(Vec2 direction, float distance, const QueryFilter& filter, std::span<CastHit> hits) const;

private:
    friend class Physics;
    void apply();
    void leaveWorld();
    b2Body* _body = nullptr;
    Vec2 _velocity, _knownAt;  // _knownAt, _knownAngle: the transform as the body last saw it
    float _knownAngle = 0;
    std::optional<Vec2> _target;
    BodyType _type = BodyType::Dynamic;
    float _mass = 1, _gravityScale = 1, _drag = 0;
    bool _rotationFrozen = false, _simulated = true, _isUnsound = false;
};

}
