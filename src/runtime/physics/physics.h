#pragma once
// The physics of the scene: steps of fixed length, and exact queries at any time.
//
// Queries see every position that was written before, also while physics stands still. What is inactive,
// disabled or not simulated is never found. Results go into the caller's array; the count is never above its
// length.
//
// Numbers must be finite and at most a million. Setters throw ArgumentOutOfRangeException for others. A body
// or collider that has one from its transform or its file is logged, and stays out until it is sound again.
#include "runtime/physics/collider.h"
#include "runtime/physics/rigidbody.h"

namespace runtime {

class Physics {
public:
    static int overlapCircle(Vec2 center, float radius, const QueryFilter& filter,
                             std::span<Ref<Collider>> found);
    static int overlapBox(Vec2 center, Vec2 size, float angle, const QueryFilter& filter,
                          std::span<Ref<Collider>> found);
    static int overlapArea(Vec2 corner, Vec2 opposite, const QueryFilter& filter,
                           std::span<Ref<Collider>> found);
    // The nearest first.
    static int circleCast(Vec2 center, float radius, Vec2 direction, float distance,
                          const QueryFilter& filter, std::span<CastHit> hits);

    // Whether bodies on the two layers push each other; all do until told otherwise.
    static void setLayersCollide(int a, int b, bool collide);
    static bool layersCollide(int a, int b);

    static void setHalted(bool value);  // stops the steps; queries go on
    static bool isHalted();

    // Part of the frame.
    static void step(float seconds);

private:
    friend class Collider;
    friend class RigidBody;
    struct World;
    static World& world();
    static void sync();
    static void attach(Collider& c);
    static void detach(Collider& c);
    static void build(Collider& c, const Matrix& place);
    static void place(RigidBody& body);
    static Convex pieceOf(b2Fixture* fixture);
    static int overlap(const Convex& shape, const QueryFilter& filter, std::span<Ref<Collider>> found,
                       int count, const Collider* without);
    static int cast(const Convex& shape, Vec2 center, Vec2 direction, float distance,
                    const QueryFilter& filter, std::span<CastHit> hits, int count, const b2Body* without);
};

}
