#pragma once
// How a unit gets about. Monsters hand a velocity to their body in the crowd, which moves them in its next
// step: the calls that end in _Rb. Heroes and bosses go by themselves, at once, and slide along walls: _T.
#include "battle/units/crowdbody.h"
#include "battle/units/unit.h"

namespace Tavik {

class Unit::Movement {
public:
    float radius = 0.5f;  // with which it meets walls
    Ref<CrowdBody> rb;    // without one, the calls for a body do nothing

    // Takes the radius of the unit's body or circle collider, where it has one.
    void init(Unit& unit);
    void init(Ref<Transform> t, Ref<CrowdBody> body, Ptr<TransformHolder2D> transformHolder);

    bool canMove() const { return _canMove; }
    void setMovable(bool isMoveAble) { _canMove = isMoveAble; }

    // A velocity of zero does nothing at all: it does not stop a body.
    void moveByVelocity_Rb(Vec2 newVelocity, bool updateFacing);
    void moveByVelocity_T(Vec2 newVelocity, float deltaTime, bool updateFacing);
    void forceTeleportTo(Transform& t, Vec2 pos, TransformHolder2D* holder);

    // Away from the impulse. The instant one moves even who cannot move by himself.
    void applyKnockBack_Instant_Rb(float distance, Vec2 impulsePos);
    void applyKnockBack_ByVelocity_Rb(float speed, Vec2 impulsePos);
    static Vec2 _getKnockBackDest(Vec2 origin, float distance, Vec2 impulsePos);

private:
    bool goesAt(Vec2 velocity) const { return _canMove && velocity.lengthSquared() >= 1e-10f; }
    void record(Vec2 position, Vec2 velocity, bool updateFacing);

    Ptr<TransformHolder2D> _holder;
    Ref<Transform> _transform;
    bool _canMove = true;
};

}
