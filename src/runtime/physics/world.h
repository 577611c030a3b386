#pragma once
// What stands behind Physics: the bodies as Box2D knows them. Only the .cpp files of this folder include it.
#include <box2d/box2d.h>

#include <algorithm>

#include "runtime/physics/physics.h"

namespace runtime {

inline b2Vec2 to(Vec2 v) { return {v.x, v.y}; }
inline Vec2 from(b2Vec2 v) { return {v.x, v.y}; }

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
