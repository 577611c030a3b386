#include "runtime/physics/physics.h"

#include <box2d/box2d.h>

#include <algorithm>

#include "runtime/time.h"

namespace runtime {

static b2Vec2 to(Vec2 v) { return {v.x, v.y}; }
static Vec2 from(b2Vec2 v) { return {v.x, v.y}; }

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

Physics::World& Physics::world() {
    static auto& world = *new World;
    return world;
}

void Physics::setLayersCollide(int a, int b, bool collide) {
    for (auto [row, column] : {std::pair(a, b), std::pair(b, a)}) {
        LayerMask bit = 1u << (column & 31);
        auto& mask = world().collides[row & 31];
        mask = collide ? mask | bit : mask & ~bit;
    }
}
bool Physics::layersCollide(int a, int b) { return world().collides[a & 31] >> (b & 31) & 1; }
void Physics::setGravity(Vec2 value) { world().bodies.SetGravity(to(value)); }
void Physics::setHalted(bool value) { world().halted = value; }
bool Physics::isHalted() { return world().halted; }

// ---- shapes and who carries them

void Collider::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("isTrigger", _trigger)("offset", _offset);
}
void CircleCollider::fields(FieldList& f) {
    Collider::fields(f);
    f("radius", _radius);
}
void BoxCollider::fields(FieldList& f) {
    Collider::fields(f);
    f("size", _size);
}
void PolygonCollider::fields(FieldList& f) {
    Collider::fields(f);
    f("points", _points);
}

std::vector<Convex> CircleCollider::shape() const { return {{{Vec2{}}, 1, _radius}}; }
std::vector<Convex> BoxCollider::shape() const {
    Vec2 h = _size / 2;
    return {{{-h, {h.x, -h.y}, h, {-h.x, h.y}}, 4, 0}};
}
std::vector<Convex> PolygonCollider::shape() const { return cutConvex(_points); }

void CircleCollider::setRadius(float value) {
    _radius = value;
    changed();
}
void BoxCollider::setSize(Vec2 value) {
    _size = value;
    changed();
}
void PolygonCollider::setPoints(std::vector<Vec2> value) {
    _points = std::move(value);
    changed();
}
void Collider::setOffset(Vec2 value) {
    _offset = value;
    changed();
}
void Collider::setTrigger(bool value) {
    _trigger = value;
    for (auto* fixture : _fixtures) fixture->SetSensor(value);
}

void Collider::changed() {
    if (!isActive() || std::exchange(_pending, true)) return;
    Physics::world().pending.push_back(this);
}
void Collider::onActivated() {
    transform().watch();
    changed();
}
void Collider::onDeactivated() {
    transform().unwatch();
    Physics::detach(*this);
}

RigidBody* Collider::body() const {
    for (auto* o = &object(); o; o = o->parent())
        if (auto body = o->get<RigidBody>(); body && body->isActive()) return body.orNull();
    return nullptr;
}

// What a body at the object's place and angle still lacks to be the object: its scale, and how turned and
// stretched parents bend it.
static Matrix stretchOf(const SceneObject& o) {
    auto& t = o.transform();
    Vec3 outer = o.parent() ? o.parent()->transform().scale() : Vec3{1, 1, 1}, turn = t.rotation();
    if (turn.x == 0 && turn.y == 0 && std::abs(outer.x) == std::abs(outer.y))
        return Matrix::of({}, {}, t.scale());
    Matrix world = t.matrix();
    world.m[0][3] = world.m[1][3] = world.m[2][3] = 0;
    return Matrix::of({}, {0, 0, -turn.z}, {1, 1, 1}) * world;
}

// Worked out from the places between the two, not from the world, so that moving the carrier changes no
// digit.
std::vector<Convex> Collider::placed() const {
    auto* body = this->body();
    auto* carrier = body ? &body->object() : &object();
    Matrix local;
    for (auto* o = &object(); o != carrier; o = o->parent()) {
        auto& t = o->transform();
        local = Matrix::of(t.localPosition(), t.localRotation(), t.localScale()) * local;
    }
    local = stretchOf(*carrier) * local;
    float stretch = std::max(local.direction({1, 0, 0}).length(), local.direction({0, 1, 0}).length());
    bool mirrored = local.m[0][0] * local.m[1][1] < local.m[0][1] * local.m[1][0];
    auto pieces = shape();
    for (auto& piece : pieces) {
        for (int i = 0; i < piece.count; ++i) piece.points[i] = local.point(piece.points[i] + _offset).xy();
        if (mirrored) std::reverse(piece.points, piece.points + piece.count);
        piece.radius *= stretch;
    }
    return pieces;
}

void Physics::detach(Collider& c) {
    for (auto* fixture : c._fixtures) c._carrier->DestroyFixture(fixture);
    if (c._own) world().bodies.DestroyBody(c._own);
    c._fixtures.clear();
    c._built.clear();
    c._carrier = c._own = nullptr;
}

void Physics::attach(Collider& c) {
    auto* body = c.body();
    b2Body* carrier = body ? body->_body : c._own;
    if (!carrier || carrier != c._carrier) {
        detach(c);
        if (!body) carrier = c._own = world().bodies.CreateBody(std::make_unique<b2BodyDef>().get());
        c._carrier = carrier;
    }
    if (!body) carrier->SetTransform(to(c.transform().at()), toRadians(c.transform().angle()));
    rebuild(c);
    if (c._fixtures.empty()) detach(c);  // too small to be anywhere; a body forgets only what it holds
}

// Box2D refuses polygons without an area.
static bool hasArea(const Convex& c) {
    float area = 0;
    for (int i = 0; i < c.count; ++i) {
        Vec2 p = c.points[i], q = c.points[(i + 1) % c.count];
        area += p.x * q.y - p.y * q.x;
    }
    Rect box = c.bounds();
    return area > 1e-4f && std::min(box.width, box.height) > 0.02f;
}

void Physics::rebuild(Collider& c) {
    auto pieces = c.placed();
    std::erase_if(pieces,
                  [](auto& piece) { return piece.count == 1 ? !(piece.radius > 0) : !hasArea(piece); });
    if (pieces == c._built) return;
    for (auto* fixture : c._fixtures) c._carrier->DestroyFixture(fixture);
    c._fixtures.clear();
    for (auto& piece : pieces) {
        b2CircleShape circle;
        b2PolygonShape polygon;
        b2FixtureDef def;
        def.density = 1;
        def.friction = 0;
        def.isSensor = c._trigger;
        def.userData.pointer = reinterpret_cast<std::uintptr_t>(&c);
        if (piece.count == 1) {
            circle.m_p = to(piece.points[0]);
            circle.m_radius = piece.radius;
            def.shape = &circle;
        } else {
            b2Vec2 points[Convex::MOST];
            std::transform(piece.points, piece.points + piece.count, points, to);
            polygon.Set(points, piece.count);
            def.shape = &polygon;
        }
        c._fixtures.push_back(c._carrier->CreateFixture(&def));
    }
    c._layer = c.object().layer;
    c._built = std::move(pieces);
    if (auto* body = World::bodyOf(c._carrier)) body->apply();
}

// ---- bodies

void RigidBody::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("type", _type)("mass", _mass)("velocity", _velocity)("gravityScale", _gravityScale)("drag", _drag);
    f("rotationFrozen", _rotationFrozen)("simulated", _simulated);
}

void RigidBody::onActivated() {
    transform().watch();
    _knownAt = transform().at();
    _knownAngle = transform().angle();
    b2BodyDef def;
    def.position = to(_knownAt);
    def.angle = toRadians(_knownAngle);
    def.linearVelocity = to(_velocity);
    def.userData.pointer = reinterpret_cast<std::uintptr_t>(this);
    _body = Physics::world().bodies.CreateBody(&def);
    apply();
    object().visit([](const SceneObject& o) { o.forEach<Collider>([](Collider& c) { c.changed(); }); });
}

void RigidBody::onDeactivated() {
    transform().unwatch();
    for (auto* fixture = _body->GetFixtureList(); fixture;) {
        auto& collider = Physics::World::colliderOf(fixture);
        Physics::detach(collider);
        collider.changed();  // stands by itself, if it is still active
        fixture = _body->GetFixtureList();
    }
    Physics::world().bodies.DestroyBody(std::exchange(_body, nullptr));
}

void RigidBody::apply() {
    if (!_body) return;
    constexpr b2BodyType TYPES[] = {b2_dynamicBody, b2_kinematicBody, b2_staticBody};
    _body->SetType(TYPES[static_cast<int>(_type)]);
    _body->SetFixedRotation(_rotationFrozen);
    _body->SetGravityScale(_gravityScale);
    _body->SetLinearDamping(_drag);
    _body->SetEnabled(_simulated);
    _body->ResetMassData();
    if (_type != BodyType::Dynamic || _body->GetMass() <= 0) return;
    b2MassData mass;
    _body->GetMassData(&mass);
    mass.I *= _mass / mass.mass;
    mass.mass = _mass;
    _body->SetMassData(&mass);
}

void RigidBody::setType(BodyType value) {
    _type = value;
    apply();
}
void RigidBody::setGravityScale(float value) {
    _gravityScale = value;
    apply();
}
void RigidBody::setDrag(float value) {
    _drag = value;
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
    _velocity = value;
    if (_body) _body->SetLinearVelocity(to(value));
}

// ---- the two worlds brought together

void Physics::place(RigidBody& body) {
    if (!body._body) return;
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
            if (collider._layer != collider.object().layer) f->Refilter();
        }
        auto* body = World::bodyOf(b);
        if (body && body->_target) {
            float slowed = b->GetType() == b2_dynamicBody ? 1 + seconds * body->_drag : 1;
            b->SetLinearVelocity(to((*body->_target - from(b->GetPosition())) * (slowed / seconds)));
        }
    }
    bodies.Step(seconds, 8, 3);
    for (auto* b = bodies.GetBodyList(); b; b = b->GetNext()) {
        auto* body = World::bodyOf(b);
        for (auto* f = b->GetFixtureList(); f; f = f->GetNext())
            World::colliderOf(f)._layer = World::colliderOf(f).object().layer;
        if (!body || !isMoved(*b)) continue;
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

// ---- queries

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
        bool ReportFixture(b2Fixture* fixture) override { return visitor(fixture); }
    } query(visitor);
    b2AABB box{to(area.min()), to(area.max())};
    world.QueryAABB(&query, box);
}

bool passes(const Collider& c, const QueryFilter& filter) {
    return filter.layers >> (c.object().layer & 31) & 1 && (filter.triggers || !c.isTrigger());
}

}

int Physics::overlap(const Convex& shape, const QueryFilter& filter, std::span<Ref<Collider>> found,
                     int count, const Collider* without) {
    visitPieces(world().bodies, shape.bounds(), [&](b2Fixture* fixture) {
        if (count >= static_cast<int>(found.size())) return false;
        auto& collider = World::colliderOf(fixture);
        if (&collider == without || !passes(collider, filter)) return true;
        bool known =
            collider._fixtures.size() > 1 || without
                ? std::find(found.begin(), found.begin() + count, Ref(collider)) != found.begin() + count
                : false;
        auto piece = std::find(collider._fixtures.begin(), collider._fixtures.end(), fixture) -
                     collider._fixtures.begin();
        if (!known && sweep(shape, {}, moved(collider._built[piece], fixture->GetBody()->GetTransform())))
            found[count++] = collider;
        return true;
    });
    return count;
}

int Physics::cast(const Convex& shape, Vec2 center, Vec2 direction, float distance, const QueryFilter& filter,
                  std::span<CastHit> hits, int count, const b2Body* without) {
    Vec2 motion = direction.normalized() * distance;
    Rect from = shape.bounds();
    Rect way =
        Rect::between({from.x + std::min(0.0f, motion.x), from.y + std::min(0.0f, motion.y)},
                      {from.max().x + std::max(0.0f, motion.x), from.max().y + std::max(0.0f, motion.y)});
    visitPieces(world().bodies, way, [&](b2Fixture* fixture) {
        auto& collider = World::colliderOf(fixture);
        if (fixture->GetBody() == without || !passes(collider, filter)) return true;
        auto piece = std::find(collider._fixtures.begin(), collider._fixtures.end(), fixture) -
                     collider._fixtures.begin();
        auto hit = sweep(shape, motion, moved(collider._built[piece], fixture->GetBody()->GetTransform()));
        if (!hit) return true;

        // Each collider once, the nearest first; what no longer fits falls off the end.
        float travelled = hit->fraction * distance;
        auto* end = hits.data() + count;
        auto* known =
            std::find_if(hits.data(), end, [&](auto& h) { return h.collider.orNull() == &collider; });
        if (known != end) {
            if (known->distance <= travelled) return true;
            std::move(known + 1, end, known);
            --count, --end;
        }
        auto* place =
            std::upper_bound(hits.data(), end, travelled, [](float d, auto& h) { return d < h.distance; });
        if (place == hits.data() + hits.size()) return true;
        if (count < static_cast<int>(hits.size())) ++count, ++end;
        std::move_backward(place, end - 1, end);
        *place = {collider, travelled, center + motion * hit->fraction, hit->normal};
        return true;
    });
    return count;
}

static Convex circle(Vec2 center, float radius) { return {{center}, 1, radius}; }
static Convex box(Vec2 center, Vec2 size, float angle) {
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
    if (!_carrier || !_carrier->IsEnabled()) return 0;
    for (auto& piece : _built)
        count = Physics::overlap(moved(piece, _carrier->GetTransform()), filter, found, count, this);
    return count;
}

Rect Collider::bounds() const {
    Physics::sync();
    if (_built.empty()) return {transform().at().x, transform().at().y, 0, 0};
    Rect all = moved(_built[0], _carrier->GetTransform()).bounds();
    for (auto& piece : _built) {
        Rect box = moved(piece, _carrier->GetTransform()).bounds();
        Vec2 low{std::min(all.x, box.x), std::min(all.y, box.y)};
        all = Rect::between(low, {std::max(all.max().x, box.max().x), std::max(all.max().y, box.max().y)});
    }
    return all;
}

}
