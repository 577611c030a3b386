#pragma once
// What stands behind Physics: the bodies as Box2D knows them. Only the .cpp files of this folder include it.
#include <box2d/box2d.h>

#include <algorithm>

#include "basics/log.h"
#include "runtime/physics/physics.h"

namespace runtime {

inline b2Vec2 to(Vec2 v) { return {v.x, v.y}; }
inline Vec2 from(b2Vec2 v) { return {v.x, v.y}; }

// Box2D ends the process on numbers that are not finite, and makes such numbers out of huge ones.
inline bool isSound(float number) { return std::abs(number) <= 1e6f; }
inline bool isSound(Vec2 v) { return isSound(v.x) && isSound(v.y); }
inline bool isSound(const Transform& t) { return isSound(t.at()) && std::isfinite(t.angle()); }
template <class T> T checked(T value, const char* name) {
    if (!isSound(value)) throw ArgumentOutOfRangeException(name);
    return value;
}
// Sets the mark of what stays out of physics, and logs it when it goes out.
inline void markUnsound(bool& mark, bool isUnsound, const SceneComponent& component) {
    if (!std::exchange(mark, isUnsound) && isUnsound)
        Log::error(component.object().path() + " stays out of physics: a number of it is huge, or none");
}

struct Physics::World : b2ContactFilter {
    b2World bodies{b2Vec2(0, -9.81f)};
    std::vector<Ref<Collider>> pending;  // have to find their carrier
    LayerMask collides[32];
    bool halted = false;

    World() {
        std::fill(std::begin(collides), std::end(collides), ALL_LAYERS);
        bodies.SetContactFilter(this);
        bodies.SetAllowSleeping(false);  // no wall that moves into a sleeper would wake it
    }
    static Collider& colliderOf(b2Fixture* f) {
        return *reinterpret_cast<Collider*>(f->GetUserData().pointer);
    }
    static RigidBody* bodyOf(b2Body* b) { return reinterpret_cast<RigidBody*>(b->GetUserData().pointer); }

    bool ShouldCollide(b2Fixture* a, b2Fixture* b) override {
        return collides[colliderOf(a).object().layer & 31] >> (colliderOf(b).object().layer & 31) & 1;
    }
};

}
