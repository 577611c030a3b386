// What a frame costs with many moving, touching units, beside the bare cost of the same work. Run by hand:
//   cmake --preset play && cmake --build build/play --target unitbench && build/play/unitbench
#include <box2d/box2d.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <cstdio>

#include "runtime/physics/physics.h"
#include "runtime/random.h"
#include "runtime/runtime.h"

using namespace runtime;

namespace {

constexpr float STEP = 0.02f, RADIUS = 0.5f;
constexpr int ROUNDS = 120;

// Milliseconds of the middle one of many rounds.
template <class Work> double cost(Work work) {
    std::vector<double> all;
    for (int i = 0; i < ROUNDS; ++i) {
        auto start = std::chrono::steady_clock::now();
        work();
        all.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    std::nth_element(all.begin(), all.begin() + ROUNDS / 2, all.end());
    return all[ROUNDS / 2];
}

Vec2 startOf(int unit, int count) {
    int side = static_cast<int>(std::sqrt(static_cast<float>(count)));
    return {static_cast<float>(unit % side) * 0.98f, static_cast<float>(unit / side) * 0.98f};
}
Vec2 pull(Vec2 at) { return -at.normalized() * 2; }  // all towards the middle, so that they go on touching

struct Walker : SceneComponent {
    Ref<RigidBody> body;
    void onStarted() override { body = object().get<RigidBody>(); }
    void onPhysicsStep() override { body->setVelocity(pull(transform().at())); }
};

}

int main() {
    for (int count : {100, 1000, 4000}) {
        b2World world({0, 0});
        std::vector<b2Body*> bodies;
        for (int i = 0; i < count; ++i) {
            b2BodyDef def;
            def.type = b2_dynamicBody;
            def.fixedRotation = true;
            def.position = {startOf(i, count).x, startOf(i, count).y};
            b2CircleShape circle;
            circle.m_radius = RADIUS;
            b2FixtureDef fixture;
            fixture.shape = &circle;
            fixture.density = 1;
            fixture.friction = 0;
            bodies.push_back(world.CreateBody(&def));
            bodies.back()->CreateFixture(&fixture);
        }
        double bare = cost([&] {
            for (auto* b : bodies) {
                Vec2 v = pull({b->GetPosition().x, b->GetPosition().y});
                b->SetLinearVelocity({v.x, v.y});
            }
            world.Step(STEP, 8, 3);
        });

        for (int i = 0; i < count; ++i) {
            auto& o = createObject("unit");
            o.transform().setAt(startOf(i, count));
            o.add<CircleCollider>().setRadius(RADIUS);
            auto& body = o.add<RigidBody>();
            body.setGravityScale(0);
            body.setRotationFrozen(true);
            o.add<Walker>();
        }
        double frame = cost([] { Runtime::step(STEP); });
        std::array<CastHit, 8> hits;
        double casts = cost([&] {
            for (int i = 0; i < 4 * count; ++i)
                Physics::circleCast(startOf(i / 4, count), 0.2f, Vec2::fromAngle(90.0f * static_cast<float>(i % 4)), 1, {}, hits);
        });
        std::printf("%5d units: frame %.3f ms, bare physics step %.3f ms; %d casts %.3f ms\n", count, frame, bare,
                    4 * count, casts);
        Scene::get().destroyAll(true);
        Runtime::step(0);
    }
}
