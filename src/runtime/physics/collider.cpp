/*
 * Turns colliders into Box2D fixtures on the body that carries them. A setter that alters the
 * shape drops `_builtBy` and, while the collider is active, queues it in the world's pending list.
 * Physics::attach picks the carrier, works out the collider's place on it and calls build only if
 * that place changed or no fixtures are left. Physics::detach takes the fixtures away again but
 * keeps the placed pieces, so that a later build for the same place can use them.
 */
#include "runtime/physics/collider.h"

#include "runtime/physics/world.h"

namespace runtime {

// The fixtures hold a raw pointer to this collider in their user data, so they have to go before
// it does.
Collider::~Collider() { Physics::detach(*this); }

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
    // Counterclockwise from the lower left corner, the winding that hasArea counts as positive.
    return {{{-h, {h.x, -h.y}, h, {-h.x, h.y}}, 4, 0}};
}
std::vector<Convex> PolygonCollider::shape() const { return cutConvex(_points); }

void CircleCollider::setRadius(float value) {
    _radius = checked(value, "radius");
    changed();
}
void BoxCollider::setSize(Vec2 value) {
    _size = checked(value, "size");
    changed();
}
void PolygonCollider::setPoints(std::vector<Vec2> value) {
    for (Vec2 point : value) checked(point, "points");
    _points = std::move(value);
    changed();
}
void Collider::setOffset(Vec2 value) {
    _offset = checked(value, "offset");
    changed();
}
void Collider::setTrigger(bool value) {
    _trigger = value;
    // Needs no rebuild: living fixtures are switched here, and later ones read `_trigger` in
    // build.
    for (auto* fixture : _fixtures) fixture->SetSensor(value);
}

void Collider::changed() {
    _builtBy.reset();
    // The order matters: an inactive collider returns before `_pending` is set. Otherwise it would
    // count as queued without being in the list, and its activation would not queue it.
    if (!isActive() || std::exchange(_pending, true)) return;
    Physics::world().pending.push_back(this);
}
void Collider::onActivated() {
    transform().watch();
    auto builtBy = _builtBy;  // what comes back from a pool has the pieces of its last life
    changed();
    // A setter called while inactive has already emptied `_builtBy`; then nothing is restored and
    // the pieces are made anew.
    _builtBy = builtBy;
}
void Collider::onDeactivated() {
    transform().unwatch();
    Physics::detach(*this);
}

RigidBody* Collider::body() const {
    // An inactive body is passed over, and the search goes on with the parents.
    for (auto* o = &object(); o; o = o->parent())
        if (auto body = o->get<RigidBody>(); body && body->isActive()) return body.orNull();
    return nullptr;
}

// What a body at the object's place and angle still lacks to be the object: its scale, and how turned and
// stretched parents bend it.
static Matrix stretchOf(const SceneObject& o) {
    auto& t = o.transform();
    Vec3 outer = o.parent() ? o.parent()->transform().scale() : Vec3{1, 1, 1}, turn = t.rotation();
    // Under evenly scaled parents and with a turn about z alone, the object's scale is all that is
    // missing.
    if (turn.x == 0 && turn.y == 0 && std::abs(outer.x) == std::abs(outer.y))
        return Matrix::of({}, {}, t.scale());
    Matrix world = t.matrix();
    // The body already has the position and the turn about z; both are taken out here so that they
    // don't count twice.
    world.m[0][3] = world.m[1][3] = world.m[2][3] = 0;
    return Matrix::of({}, {0, 0, -turn.z}, {1, 1, 1}) * world;
}

// Worked out from the places between the two, not from the world, so that moving the carrier changes no
// digit.
Matrix Collider::placeOn(const SceneObject& carrier) const {
    Matrix place;
    // Parents multiply from the left, so the object's own transform acts first. The carrier must
    // be this object or one above it, as the walk has no other end. A collider at (1, 0) below a
    // carrier of scale 2 ends up at (2, 0).
    for (auto* o = &object(); o != &carrier; o = o->parent()) {
        auto& t = o->transform();
        place = Matrix::of(t.localPosition(), t.localRotation(), t.localScale()) * place;
    }
    return stretchOf(carrier) * place;
}

void Physics::detach(Collider& c) {
    for (auto* fixture : c._fixtures) c._carrier->DestroyFixture(fixture);
    if (c._own) world().bodies.DestroyBody(c._own);
    c._fixtures.clear();
    c._carrier = c._own = nullptr;
}

void Physics::attach(Collider& c) {
    auto* body = c.body();
    if (!body && !isSound(c.transform())) {
        markUnsound(c._isUnsound, true, c);
        return detach(c);
    }
    b2Body* carrier = body ? body->_body : c._own;
    // True at the first attach, and when a RigidBody appeared, went or was replaced by another
    // one. The old fixtures belong to the old carrier and can't move over. A default b2BodyDef
    // makes a static body.
    if (!carrier || carrier != c._carrier) {
        detach(c);
        const b2BodyDef still;
        if (!body) carrier = c._own = world().bodies.CreateBody(&still);
        c._carrier = carrier;
    }
    if (!body) carrier->SetTransform(to(c.transform().at()), toRadians(c.transform().angle()));
    // Most have only moved along with their carrier, and keep their shape.
    Matrix place = c.placeOn(body ? body->object() : c.object());
    if (c._builtBy != place || c._fixtures.empty()) build(c, place);
    if (c._fixtures.empty()) detach(c);  // too small to be anywhere; a body forgets only what it holds
}

// Box2D refuses polygons without an area.
static bool hasArea(const Convex& c) {
    float area = 0;
    for (int i = 0; i < c.count; ++i) {
        Vec2 p = c.points[i], q = c.points[(i + 1) % c.count];
        // Adds up to twice the area, positive for counterclockwise corners. A strip of 1 by 0.01
        // has enough of it, 0.02, but fails the test for the shorter side.
        area += p.x * q.y - p.y * q.x;
    }
    Rect box = c.bounds();
    return area > 1e-4f && std::min(box.width, box.height) > 0.02f;
}

static bool isSoundPiece(const Convex& piece) {
    return isSound(piece.radius) &&
           std::all_of(piece.points, piece.points + piece.count, [](Vec2 point) { return isSound(point); });
}

static std::vector<Convex> placed(std::vector<Convex> pieces, Vec2 offset, const Matrix& place) {
    // A circle can't become an ellipse, so it grows by the larger stretch: radius 0.5 under scale
    // (2, 1) becomes 1.
    float stretch = std::max(place.direction({1, 0, 0}).length(), place.direction({0, 1, 0}).length());
    bool mirrored = place.m[0][0] * place.m[1][1] < place.m[0][1] * place.m[1][0];
    for (auto& piece : pieces) {
        for (int i = 0; i < piece.count; ++i) piece.points[i] = place.point(piece.points[i] + offset).xy();
        // Mirroring turns the winding round; without the reversal hasArea would see a negative
        // area and the piece would be dropped.
        if (mirrored) std::reverse(piece.points, piece.points + piece.count);
        piece.radius *= stretch;
    }
    return pieces;
}

void Physics::build(Collider& c, const Matrix& place) {
    auto& pieces = c._built;
    if (c._builtBy != place || pieces.empty()) pieces = placed(c.shape(), c._offset, place);
    markUnsound(c._isUnsound, !std::ranges::all_of(pieces, isSoundPiece), c);
    // One unsound piece discards them all before any number reaches Box2D.
    if (c._isUnsound) pieces.clear();
    std::erase_if(pieces,
                  [](auto& piece) { return piece.count == 1 ? !(piece.radius > 0) : !hasArea(piece); });

    for (auto* fixture : c._fixtures) c._carrier->DestroyFixture(fixture);
    c._fixtures.clear();
    for (auto& piece : pieces) {
        // These may live on the stack, since CreateFixture copies the shape.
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
    c._builtBy = place;
    if (auto* body = World::bodyOf(c._carrier)) body->apply();
}

}
