/*
 * Keeps scene transforms and Box2D bodies in agreement and runs the fixed steps. Before a step,
 * sync carries moved transforms into the bodies and attaches the colliders that wait; after it,
 * the new places go back to the transforms. Each body remembers the transform it last saw, so that
 * a place written by a step is not taken for a move made by the scene.
 */
#include "runtime/physics/physics.h"

#include "runtime/physics/world.h"

namespace runtime {

Physics::World& Physics::world() {
    // Never deleted, so it can still be reached while the process exits.
    static auto& world = *new World;
    return world;
}

void Physics::setLayersCollide(int a, int b, bool collide) {
    // Written both ways, since ShouldCollide looks up one order only: for layers 3 and 5, bit 5 of
    // row 3 and bit 3 of row 5.
    for (auto [row, column] : {std::pair(a, b), std::pair(b, a)}) {
        LayerMask bit = 1u << (column & 31);
        auto& mask = world().collides[row & 31];
        mask = collide ? mask | bit : mask & ~bit;
    }
}
bool Physics::layersCollide(int a, int b) { return world().collides[a & 31] >> (b & 31) & 1; }
void Physics::setHalted(bool value) { world().halted = value; }
bool Physics::isHalted() { return world().halted; }

// ---- the two worlds brought together

void Physics::place(RigidBody& body) {
    if (!body._body) return;
    if (body._isUnsound || !isSound(body.transform())) body.apply();
    if (!isSound(body.transform())) return;
    Vec2 at = body.transform().at();
    float angle = body.transform().angle();
    if (at == body._knownAt && angle == body._knownAngle) return;
    body._knownAt = at;
    body._knownAngle = angle;
    body._body->SetTransform(to(at), toRadians(angle));
}

void Physics::sync() {
    Transform::takeMoved([](Transform& t) {
        t.object().forEach<RigidBody>(place);
        t.object().forEach<Collider>([](Collider& c) {
            if (c.isActive()) attach(c);
        });
    });
    auto& pending = world().pending;
    for (std::size_t i = 0; i < pending.size(); ++i)
        if (auto* c = pending[i].orNull()) {
            c->_pending = false;
            if (c->isActive()) attach(*c);
        }
    pending.clear();
}

// Whether a step may have moved the body. What stands still by itself goes along with its parent.
static bool isMoved(const b2Body& b) {
    if (!b.IsEnabled() || b.GetType() == b2_staticBody) return false;
    return b.GetType() == b2_dynamicBody || b.GetLinearVelocity().LengthSquared() > 0 ||
           b.GetAngularVelocity() != 0;
}

void Physics::step(float seconds) {
    auto& bodies = world().bodies;
    if (world().halted) return;
    sync();
    for (auto* b = bodies.GetBodyList(); b; b = b->GetNext()) {
        for (auto* f = b->GetFixtureList(); f; f = f->GetNext()) {
            auto& collider = World::colliderOf(f);
            int layer = collider.object().layer;
            // A changed layer is noticed at the collider's first fixture, which refilters all of
            // them; the others then find it known.
            if (std::exchange(collider._layer, layer) == layer) continue;
            for (auto* each : collider._fixtures) each->Refilter();
        }
        auto* body = World::bodyOf(b);
        if (body && body->_target) {
            // Box2D divides the velocity by 1 + seconds * drag, so this cancels it: drag 2 and a
            // step of 0.02 give 1.04 both times.
            float slowed = b->GetType() == b2_dynamicBody ? 1 + seconds * body->_drag : 1;
            b->SetLinearVelocity(to((*body->_target - from(b->GetPosition())) * (slowed / seconds)));
        }
    }
    bodies.Step(seconds, 8, 3);
    for (auto* b = bodies.GetBodyList(); b; b = b->GetNext()) {
        auto* body = World::bodyOf(b);
        if (!body || !isMoved(*b)) continue;
        // A target lasts for one step; afterwards the body gets its own velocity back.
        if (std::exchange(body->_target, std::nullopt))
            b->SetLinearVelocity(to(body->_velocity));
        else
            body->_velocity = from(b->GetLinearVelocity());
        auto& transform = body->transform();
        transform.setAt(from(b->GetPosition()));
        if (!body->_rotationFrozen) transform.setAngle(toDegrees(b->GetAngle()));
        body->_knownAt = transform.at();
        body->_knownAngle = transform.angle();
    }
}

}
