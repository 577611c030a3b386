/*
 * Checks the physics from two sides: queries and casts, which must answer correctly without a
 * frame in between, and bodies, which are driven through frames of mostly 0.02 seconds and then
 * looked up by their transforms. The helpers put a collider on an object of its own, give it a
 * body without gravity, and count what lies around a point. The physics settings outlive a test,
 * so the fixture empties the scene and resets them before each one. Many of the expected numbers
 * rest on the default shapes, a circle of radius 0.5 and a box of 1 by 1.
 */
#include "runtime/physics/physics.h"

#include <gtest/gtest.h>

#include <array>

#include "basics/log.h"
#include "runtime/random.h"
#include "runtime/runtime.h"

using namespace runtime;

namespace {

// Layer and place are set before the component is added, so it is never seen at the origin or on
// the wrong layer.
template <class C> C& put(Vec2 at, int layer = 0) {
    auto& o = createObject("o");
    o.layer = layer;
    o.transform().setAt(at);
    return o.add<C>();
}

// Without gravity, a body moves only by what the test sets or by what pushes it.
RigidBody& body(SceneComponent& c) {
    auto& b = c.object().add<RigidBody>();
    b.setGravityScale(0);
    return b;
}

// Counts at most 16, because a query stops when its array is full.
int around(Vec2 at, float radius, QueryFilter filter = {}) {
    std::array<Ref<Collider>, 16> found;
    return Physics::overlapCircle(at, radius, filter, found);
}

class PhysicsTest : public testing::Test {
protected:
    void SetUp() override {
        Scene::get().destroyAll(true);
        // A frame without any time finishes the destruction before the test creates its own
        // objects.
        Runtime::step(0);
        // Both settings are global, and a test that changed them would otherwise spoil the next
        // one.
        Physics::setHalted(false);
        Physics::setLayersCollide(1, 2, true);
    }
};

}

TEST_F(PhysicsTest, QueriesSeeWhatWasJustWrittenWhilePhysicsStandsStill) {
    Physics::setHalted(true);
    auto& c = put<CircleCollider>({0, 0});
    // The circle reaches to 0.5. From 0.9 a radius of 0.5 gets to 0.4 and touches, from 1.1 only
    // to 0.6.
    EXPECT_EQ(around({0.9f, 0}, 0.5f), 1);
    EXPECT_EQ(around({1.1f, 0}, 0.5f), 0);
    c.transform().setAt({5, 0});
    EXPECT_EQ(around({0, 0}, 1), 0);
    EXPECT_EQ(around({5, 0}, 1), 1);
    c.transform().setLocalScale({4, 4, 1});
    // Scaled by 4 the radius is 2, so the circle at 5 reaches to 7, and the query gets to 6.9.
    // With a radius of 0.1 it will reach only to 5.4.
    EXPECT_EQ(around({7.4f, 0}, 0.5f), 1);
    c.setRadius(0.1f);
    EXPECT_EQ(around({7.4f, 0}, 0.5f), 0);

    auto& kid = createObject("kid", &c.object());
    kid.transform().setLocalPosition({2, 0});
    kid.add<BoxCollider>();
    // The parent's scale stretches the kid's offset too: 5 + 2 * 4 = 13.
    EXPECT_EQ(around({13, 0}, 0.5f), 1);
    auto& rigid = body(c);
    EXPECT_EQ(around({13, 0}, 0.5f), 1);
    // The kid's collider belongs to the body above it and goes out of the queries with it. A body
    // that is merely disabled gives the collider up instead, and it stands on its own again.
    rigid.setSimulated(false);
    EXPECT_EQ(around({13, 0}, 0.5f), 0);
    rigid.setSimulated(true);
    rigid.setEnabled(false);
    EXPECT_EQ(around({13, 0}, 0.5f), 1);
    kid.setActive(false);
    EXPECT_EQ(around({13, 0}, 0.5f), 0);
    destroy(c.object());
    EXPECT_EQ(around({5, 0}, 100), 0);
}

TEST_F(PhysicsTest, ShapesAreExact) {
    auto& box = put<BoxCollider>({0, 0});
    box.setSize({2, 2});
    // The corner is at (1, 1): 0.42 away from here, but 0.28 from (1.2, 1.2).
    EXPECT_EQ(around({1.3f, 1.3f}, 0.4f), 0) << "beside the corner, inside of the box around both";
    EXPECT_EQ(around({1.2f, 1.2f}, 0.4f), 1);
    box.transform().setAngle(45);
    // Turned by 45 degrees, the corner points along x and reaches to 1.41, while the side facing
    // (1, 1) is now 0.41 away from it.
    EXPECT_EQ(around({1.5f, 0}, 0.2f), 1);
    EXPECT_EQ(around({1, 1}, 0.2f), 0);
    put<PolygonCollider>({10, 0}).setPoints({{0, 0}, {0, 4}, {1, 4}, {1, 1}, {4, 1}, {4, 0}});  // an L
    // The notch of the L is empty: both arms are 2 away. A hull around the points would pass at
    // 0.71 and count as a hit.
    EXPECT_EQ(around({13, 3}, 1), 0);
    EXPECT_EQ(around({10.5f, 3}, 0.1f), 1);
    EXPECT_EQ(around({13, 0.5f}, 0.1f), 1);
    std::array<Ref<Collider>, 4> found;
    EXPECT_EQ(Physics::overlapBox({13, 3}, {3, 3}, 0, {}, found), 0);
    EXPECT_EQ(Physics::overlapBox({13, 3}, {4.2f, 0.1f}, 45, {}, found), 0);
    // Reaches down from y = 3 to 0.9 and so into the lower arm, whose top is at 1. The slanted box
    // before it ends at about 1.5.
    EXPECT_EQ(Physics::overlapBox({13, 3}, {0.1f, 4.2f}, 0, {}, found), 1);
    // The two corners may come in any order; here the upper right one is first.
    EXPECT_EQ(Physics::overlapArea({11.5f, 4}, {10.5f, 3}, {}, found), 1);
}

TEST_F(PhysicsTest, FiltersAndCountsHold) {
    // Layers 1 and 2 get three circles each, and the first circle on each layer is a trigger. So
    // the mask for layer 1 finds 3, or 2 without triggers.
    for (int i = 0; i < 6; ++i) put<CircleCollider>({0, 0}, i % 2 + 1).setTrigger(i < 2);
    EXPECT_EQ(around({0, 0}, 1), 6);
    EXPECT_EQ(around({0, 0}, 1, {1u << 1, true}), 3);
    EXPECT_EQ(around({0, 0}, 1, {1u << 1, false}), 2);
    std::array<Ref<Collider>, 4> few;
    EXPECT_EQ(Physics::overlapCircle({0, 0}, 1, {}, few), 4);
    // Five others touch this one, but the array holds four. It is also the array that the collider
    // itself was taken from.
    EXPECT_EQ(few[0]->overlap({}, few), 4);
    EXPECT_EQ(Physics::overlapCircle({0, 0}, 1, {}, {}), 0);
}

TEST_F(PhysicsTest, CastsTellTheNearestFirst) {
    for (float x : {6.0f, 2.0f, 4.0f}) put<CircleCollider>({x, 0});
    put<BoxCollider>({8, 0});
    std::array<CastHit, 3> hits;
    // Four shapes are in the way and three fit, so the nearest must be kept whatever the order of
    // creation. The direction has length 2 but distances count in world units: 2 - 0.5 - 0.5 = 1
    // to the first circle, then 3 and 5.
    ASSERT_EQ(Physics::circleCast({0, 0}, 0.5f, {2, 0}, 10, {}, hits), 3);
    for (int i = 0; i < 3; ++i) {
        EXPECT_NEAR(hits[i].distance, 1 + 2 * i, 1e-4);
        EXPECT_NEAR(hits[i].normal.x, -1, 1e-4);
    }
    EXPECT_EQ(Physics::circleCast({0, 0}, 0.5f, {1, 0}, 0.9f, {}, hits), 0);
    auto& own = put<CircleCollider>({2, 0});
    // A body's cast leaves out its own collider. The older circle at the same place is hit at
    // distance 0, the one at 4 after 1, and the one at 6 would need 3.
    ASSERT_EQ(body(own).cast({1, 0}, 1.5f, {}, hits), 2);
    EXPECT_EQ(hits[0].distance, 0);
    EXPECT_NEAR(hits[1].distance, 1, 1e-4);
    ASSERT_EQ(Physics::circleCast({8.9f, 5}, 0.5f, {0, -1}, 10, {}, hits), 1);
    EXPECT_NEAR(hits[0].distance, 4.5f - 0.3f, 1e-3) << "past the corner: 0.4 beside it, so 0.3 above";
}

TEST_F(PhysicsTest, SweepsAgreeWithSmallSteps) {
    // A fixed seed, so that a failing n can be run again.
    Random::seed(3);
    auto any = [] {
        Convex c;
        Vec2 at{Random::range(-3.0f, 3.0f), Random::range(-3.0f, 3.0f)};
        // The index must stay below 3, so the upper end of the range has to be excluded. One point
        // with a radius is a circle; three or four points without one are a triangle or a square.
        c.count = std::array{1, 3, 4}[Random::range(0, 3)];
        float turn = Random::range(0.0f, 360.0f), size = Random::range(0.2f, 1.0f);
        for (int i = 0; i < c.count; ++i)
            c.points[i] = at + Vec2::fromAngle(turn + 360.0f / c.count * i) * size;
        c.radius = c.count == 1 ? size : 0;
        return c;
    };
    int touched = 0;
    for (int n = 0; n < 300; ++n) {
        Convex a = any(), b = any();
        Vec2 motion{Random::range(-5.0f, 5.0f), Random::range(-5.0f, 5.0f)};
        auto hit = sweep(a, motion, b);
        // Stands for "no contact", since a fraction of the motion is at most 1.
        float first = 2;
        for (int i = 0; i <= 1000 && first > 1; ++i) {
            Convex at = a;
            for (Vec2& p : at.points) p += motion * (i / 1000.0f);
            // A sweep without motion is a plain overlap test, here at each thousandth of the way.
            if (sweep(at, {}, b)) first = i / 1000.0f;
        }
        touched += first <= 1;
        // Only this direction is checked: a sweep may rightly find a graze that falls between two
        // of the small steps.
        if (first <= 1) {
            ASSERT_TRUE(hit) << n;
            EXPECT_NEAR(hit->fraction, first, 0.002) << n;
        }
    }
    // Guards against a run in which hardly any pair meets and the comparison proves nothing.
    EXPECT_GT(touched, 50);
}

TEST_F(PhysicsTest, ANewLayerCountsForWhatTouchesAlready) {
    Physics::setLayersCollide(1, 2, false);
    auto& monster = put<CircleCollider>({0, 0}, 1);
    put<BoxCollider>({1.5f, 0}, 1);  // a wall
    body(monster).setRotationFrozen(true);
    auto run = [&] {
        for (int i = 0; i < 60; ++i) {
            // Set anew in each step, because the wall takes the speed away.
            monster.object().get<RigidBody>()->setVelocity({3, 0});
            Runtime::step(0.02);
        }
        return monster.transform().at().x;
    };
    // The wall begins at 1 and the monster's radius is 0.5. Free, it would get 60 * 0.02 * 3 = 3.6
    // far, and that is what the second run shows, after the change of layer has ended a contact
    // that already existed.
    EXPECT_NEAR(run(), 0.5f, 0.05f);
    monster.object().layer = 2;
    EXPECT_GT(run(), 3);
}

TEST_F(PhysicsTest, BodiesPushStopAndPass) {
    auto& monster = put<CircleCollider>({0, 0}, 1);
    auto& other = put<CircleCollider>({0.5f, 0}, 1);
    auto& ghost = put<CircleCollider>({0, 0}, 2);
    auto& wall = put<BoxCollider>({-3, 0}, 1);
    Physics::setLayersCollide(1, 2, false);
    body(other), body(ghost);
    auto& runner = body(monster);
    runner.setRotationFrozen(true);
    for (int i = 0; i < 200; ++i) {
        runner.setVelocity({-2, 0});
        Runtime::step(0.02);
    }
    // The wall ends at -2.5, plus the radius of 0.5. The 200 steps would cover 8 units, so there
    // is time enough to arrive.
    EXPECT_NEAR(monster.transform().at().x, -2, 0.05) << "at the wall";
    EXPECT_GT(distance(other.transform().at(), monster.transform().at()), 0.98f);
    // It began inside of the monster, on a layer that does not collide with it, and must not have
    // been moved at all.
    EXPECT_EQ(ghost.transform().at(), Vec2{});
    EXPECT_EQ(wall.transform().at(), (Vec2{-3, 0}));

    for (auto type : {BodyType::Kinematic, BodyType::Dynamic}) {
        auto& lift = put<BoxCollider>({20, 0});
        auto& moving = body(lift);
        moving.setType(type);
        // Drag must not make the move fall short of its target.
        moving.setDrag(5);
        moving.movePosition({21, 0});
        Runtime::steps(2, 0.02);
        EXPECT_NEAR(lift.transform().at().x, 21, 1e-3);
        destroy(lift.object());
    }
}

TEST_F(PhysicsTest, ShapesFollowTurnedMirroredAndStretchedParents) {
    const std::vector<Vec2> outline{{0.2f, 0}, {2, 0}, {0.2f, 1}};
    // The same triangle written as inequalities, independent of the physics: right of 0.2, above 0
    // and below the slanted side.
    auto inside = [&](Vec2 p) { return p.x > 0.2f && p.y > 0 && (p.x - 0.2f) / 1.8f + p.y < 1; };
    struct Outer {
        Vec3 rotation, scale;
    };
    // Negative scales and the half turn about y mirror the shape. An uneven scale above the turned
    // middle object also shears it, which no mere turning and scaling of the outline could copy.
    for (auto& [rotation, scale] :
         {Outer{{0, 0, 30}, {1, 1, 1}}, Outer{{0, 0, 30}, {-2, 2, 1}}, Outer{{0, 0, 0}, {1, -1, 1}},
          Outer{{0, 0, 50}, {2, 1, 1}}, Outer{{0, 0, 20}, {-1, 0.5f, 1}}, Outer{{0, 180, 0}, {1, 1, 1}}})
        for (bool hasBody : {false, true}) {
            auto& top = createObject("top");
            top.transform().setAt({3, 1});
            top.transform().setLocalRotation(rotation);
            top.transform().setLocalScale(scale);
            auto& middle = createObject("middle", &top);
            middle.transform().setLocalPosition({0.5f, 0.5f});
            middle.transform().setLocalRotation({0, 0, 40});
            if (hasBody) middle.add<RigidBody>().setGravityScale(0);
            auto& shape = createObject("shape", &middle);
            shape.transform().setLocalPosition({0.3f, 0});
            shape.transform().setLocalRotation({0, 0, 70});
            shape.transform().setLocalScale({1, -1, 1});
            shape.add<PolygonCollider>().setPoints(outline);
            int differences = 0, hits = 0;
            for (float x = -3; x < 9; x += 0.1f)
                for (float y = -5; y < 7; y += 0.1f) {
                    // Each point of a grid is taken back into the shape's own space and judged
                    // there, then compared with a query almost as small as a point.
                    bool hit = inside(shape.transform().toLocal({x, y}).xy());
                    hits += hit;
                    differences += hit != bool(around({x, y}, 0.001f));
                }
            EXPECT_GT(hits, 20);
            // A point right on an edge may fall to either side.
            EXPECT_LE(differences, 1) << scale.x << " " << rotation.y << " " << hasBody;
            destroy(top);
        }
}

TEST_F(PhysicsTest, BodiesInsideOfOthersGoAlong) {
    auto& carrier = put<CircleCollider>({0, 0});
    auto& moving = body(carrier);
    auto& rider = createObject("rider", &carrier.object());
    rider.transform().setLocalPosition({3, 0});
    rider.add<CircleCollider>();
    auto& own = rider.add<RigidBody>();
    own.setType(BodyType::Kinematic);
    for (bool again : {false, true}) {
        // Enabling the carrier's body again puts it behind the rider's in age, so the rider must
        // follow whichever of the two is older.
        if (again) moving.setEnabled(false), moving.setEnabled(true);  // now the younger one
        for (int i = 0; i < 10; ++i) {
            moving.setVelocity({5, 0});
            Runtime::step(0.02);
        }
        EXPECT_NEAR(distance(rider.transform().at(), carrier.transform().at()), 3, 1e-3);
    }
}

TEST_F(PhysicsTest, AWallThatMovesIntoASleeperPushesItAway) {
    auto& sleeper = put<CircleCollider>({0, 0});
    body(sleeper);
    auto& wall = put<BoxCollider>({5, 0});
    // Two seconds without any motion let the body fall asleep.
    Runtime::steps(100, 0.02);
    // The wall has no body and is moved by its transform alone. Its left side is now at 0.1, so
    // the circle has to give way to about -0.4.
    wall.transform().setAt({0.6f, 0});
    Runtime::steps(100, 0.02);
    EXPECT_LT(sleeper.transform().at().x, -0.3f);
}

TEST_F(PhysicsTest, SettersRefuseNumbersThatWouldEndTheGame) {
    auto& box = put<BoxCollider>({0, 0});
    auto& b = body(box);
    EXPECT_THROW(b.setVelocity({NAN, 0}), ArgumentOutOfRangeException);
    EXPECT_THROW(b.movePosition({0, INFINITY}), ArgumentOutOfRangeException);
    EXPECT_THROW(box.setSize({-1e38f, 1}), ArgumentOutOfRangeException);
    EXPECT_THROW(put<PolygonCollider>({5, 5}).setPoints({{0, 0}, {1, 0}, {0, -1e38f}}),
                 ArgumentOutOfRangeException);
    // The refused values must have left nothing behind: frames still run, and place and size are
    // the old ones.
    Runtime::steps(5);
    EXPECT_EQ(box.transform().at(), Vec2());
    EXPECT_EQ(box.size(), (Vec2{1, 1}));
}

TEST_F(PhysicsTest, WhatIsNowhereStaysOutUntilItIsBack) {
    LogCapture log;
    auto& bornLost = body(put<CircleCollider>({NAN, 0}));
    auto& wall = put<BoxCollider>({INFINITY, 0});
    auto& giant = put<BoxCollider>({30, 0});
    giant.transform().setLocalScale({1e30f, 1, 1});
    // These two overlap by 0.1 and push each other, so a place that is not a number could spread
    // to the neighbour through their contact.
    auto &lost = body(put<CircleCollider>({0, 0})), &neighbour = body(put<CircleCollider>({0.9f, 0}));
    Runtime::steps(3);
    lost.transform().setAt({NAN, NAN});
    Runtime::steps(10);
    EXPECT_NEAR(neighbour.transform().at().x, 1, 0.2f);
    // Only the neighbour is left; the other four are out, the giant because of its scale.
    EXPECT_EQ(around({}, 100), 1);

    bornLost.transform().setAt({10, 0});
    lost.transform().setAt({15, 0});
    wall.transform().setAt({20, 0});
    giant.transform().setLocalScale({1, 1, 1});
    Runtime::steps(3);
    for (float x : {10, 15, 20, 30}) EXPECT_EQ(around({x, 0}, 0.1f), 1) << x;
    // One message for each of the four, not one for each frame they stay out.
    EXPECT_EQ(log.count("stays out of physics"), 4);
}

TEST_F(PhysicsTest, AMoveEndsWithDeactivation) {
    auto& b = body(put<CircleCollider>({0, 0}));
    b.movePosition({1, 0});
    b.object().setActive(false);
    // The pending move to (1, 0) must be forgotten by now, or it would pull the body away from
    // here.
    b.transform().setAt({10, 0});
    b.object().setActive(true);
    Runtime::steps(3);
    EXPECT_EQ(b.transform().at(), (Vec2{10, 0}));
}
