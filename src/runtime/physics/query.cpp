/*
 * Answers overlaps and casts in two stages: Box2D's tree names the fixtures whose boxes touch an
 * area, then sweep decides on the exact convex pieces. The entry points call sync first, so that
 * bodies stand where the transforms say. The shared overlap and cast take the count of results so
 * far and return the new one, so a collider or body of several pieces can ask piece by piece into
 * one array.
 */
#include "runtime/physics/query.h"

#include "runtime/physics/world.h"

namespace runtime {

static Convex moved(const Convex& shape, const b2Transform& by) {
    Convex result = shape;
    for (int i = 0; i < shape.count; ++i) result.points[i] = from(b2Mul(by, to(shape.points[i])));
    return result;
}

namespace {

// Calls back for each convex piece whose box overlaps the area.
template <class Visitor> void visitPieces(const b2World& world, Rect area, Visitor visitor) {
    struct Query : b2QueryCallback {
        Visitor& visitor;
        explicit Query(Visitor& v) : visitor(v) {}
        // Returning false ends the whole query, true asks for the next fixture.
        bool ReportFixture(b2Fixture* fixture) override { return visitor(fixture); }
    } query(visitor);
    b2AABB box{to(area.min()), to(area.max())};
    world.QueryAABB(&query, box);
}

bool passes(const Collider& c, const QueryFilter& filter) {
    return filter.layers >> (c.object().layer & 31) & 1 && (filter.triggers || !c.isTrigger());
}

}

// What a fixture was made from, where it is now.
Convex Physics::pieceOf(b2Fixture* fixture) {
    // _fixtures and _built run in parallel: the fixture's index is also the index of the shape it
    // was made from. The two must change together.
    auto& collider = World::colliderOf(fixture);
    auto place = std::find(collider._fixtures.begin(), collider._fixtures.end(), fixture);
    return moved(collider._built[place - collider._fixtures.begin()], fixture->GetBody()->GetTransform());
}

int Physics::overlap(const Convex& shape, const QueryFilter& filter, std::span<Ref<Collider>> found,
                     int count, const Collider* without) {
    visitPieces(world().bodies, shape.bounds(), [&](b2Fixture* fixture) {
        // A full array ends the search, so which colliders are found then depends on the order of
        // the tree.
        if (count >= static_cast<int>(found.size())) return false;
        auto& collider = World::colliderOf(fixture);
        if (&collider == without || !passes(collider, filter)) return true;
        // A collider of several pieces, or one that asks with several, may have been found before.
        auto end = found.begin() + count;
        if ((without || collider._fixtures.size() > 1) && std::find(found.begin(), end, Ref(collider)) != end)
            return true;
        if (sweep(shape, {}, pieceOf(fixture))) found[count++] = collider;
        return true;
    });
    return count;
}

int Physics::cast(const Convex& shape, Vec2 center, Vec2 direction, float distance, const QueryFilter& filter,
                  std::span<CastHit> hits, int count, const b2Body* without) {
    Vec2 motion = direction.normalized() * distance;
    Rect start = shape.bounds();
    // One box around start and end. On a slanted way it also covers corners that the shape never
    // passes; sweep sorts those out.
    Rect way = start.joined({start.x + motion.x, start.y + motion.y, start.width, start.height});
    visitPieces(world().bodies, way, [&](b2Fixture* fixture) {
        auto& collider = World::colliderOf(fixture);
        if (fixture->GetBody() == without || !passes(collider, filter)) return true;
        auto hit = sweep(shape, motion, pieceOf(fixture));
        if (!hit) return true;

        // Each collider once, the nearest first; what no longer fits falls off the end.
        float travelled = hit->fraction * distance;
        auto* end = hits.data() + count;
        auto* known =
            std::find_if(hits.data(), end, [&](auto& h) { return h.collider.orNull() == &collider; });
        // Another piece of this collider was hit before. The nearer hit wins: a farther one is
        // dropped, a nearer one takes the old entry out and is sorted in anew.
        if (known != end) {
            if (known->distance <= travelled) return true;
            std::move(known + 1, end, known);
            --count, --end;
        }
        auto* place =
            std::upper_bound(hits.data(), end, travelled, [](float d, auto& h) { return d < h.distance; });
        // Full, and nothing in it is farther away. An empty array ends here too.
        if (place == hits.data() + hits.size()) return true;
        if (count < static_cast<int>(hits.size())) ++count, ++end;
        // Makes room by moving the farther hits back by one. With two places holding 1 and 4, a
        // hit at 3 overwrites the 4 and leaves 1 and 3.
        std::move_backward(place, end - 1, end);
        *place = {collider, travelled, center + motion * hit->fraction, hit->normal};
        return true;
    });
    return count;
}

static Convex circle(Vec2 center, float radius) { return {{center}, 1, radius}; }
static Convex box(Vec2 center, Vec2 size, float angle) {
    // Half the box along each of its turned axes. Size 4 by 2 at angle 0 gives the corners
    // (-2,-1), (2,-1), (2,1), (-2,1) around the center, anticlockwise as Convex wants them.
    Vec2 x = Vec2::fromAngle(angle) * (size.x / 2), y = Vec2::fromAngle(angle + 90) * (size.y / 2);
    return {{center - x - y, center + x - y, center + x + y, center - x + y}, 4, 0};
}

int Physics::overlapCircle(Vec2 center, float radius, const QueryFilter& filter,
                           std::span<Ref<Collider>> found) {
    sync();
    return overlap(circle(center, radius), filter, found, 0, nullptr);
}
int Physics::overlapBox(Vec2 center, Vec2 size, float angle, const QueryFilter& filter,
                        std::span<Ref<Collider>> found) {
    sync();
    return overlap(box(center, size, angle), filter, found, 0, nullptr);
}
int Physics::overlapArea(Vec2 corner, Vec2 opposite, const QueryFilter& filter,
                         std::span<Ref<Collider>> found) {
    // The corners may come in any order: (3,0) and (1,4) make a box of 2 by 4 around (2,2).
    Vec2 size{std::abs(corner.x - opposite.x), std::abs(corner.y - opposite.y)};
    return overlapBox((corner + opposite) / 2, size, 0, filter, found);
}
int Physics::circleCast(Vec2 center, float radius, Vec2 direction, float distance, const QueryFilter& filter,
                        std::span<CastHit> hits) {
    sync();
    return cast(circle(center, radius), center, direction, distance, filter, hits, 0, nullptr);
}

int RigidBody::cast(Vec2 direction, float distance, const QueryFilter& filter,
                    std::span<CastHit> hits) const {
    Physics::sync();
    int count = 0;
    if (!_body || !_simulated) return 0;
    for (auto* fixture = _body->GetFixtureList(); fixture; fixture = fixture->GetNext()) {
        auto& collider = Physics::World::colliderOf(fixture);
        // The fixture list names a collider once for each piece, but the loop below handles all
        // its pieces, so only its first fixture counts.
        if (fixture != collider._fixtures.front()) continue;
        for (auto& piece : collider._built)
            count = Physics::cast(moved(piece, _body->GetTransform()), from(_body->GetPosition()), direction,
                                  distance, filter, hits, count, _body);
    }
    return count;
}

int Collider::overlap(const QueryFilter& filter, std::span<Ref<Collider>> found) const {
    Physics::sync();
    int count = 0;
    // A disabled body is out of the simulation, so its colliders overlap nothing.
    if (!_carrier || !_carrier->IsEnabled()) return 0;
    for (auto& piece : _built)
        count = Physics::overlap(moved(piece, _carrier->GetTransform()), filter, found, count, this);
    return count;
}

Rect Collider::bounds() const {
    Physics::sync();
    // Without a body there are no placed pieces; the answer is an empty box at the transform.
    if (!_carrier) return {transform().at().x, transform().at().y, 0, 0};
    Rect all = moved(_built[0], _carrier->GetTransform()).bounds();
    for (auto& piece : _built) all = all.joined(moved(piece, _carrier->GetTransform()).bounds());
    return all;
}

}
