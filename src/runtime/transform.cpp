/*
 * Keeps each object's place relative to its parent and works out world matrices from that. The
 * local setters store a value and call `moved`, which marks the transform and those below it as
 * stale and lists the watched ones; `refresh` builds the matrix anew through the parents. World
 * setters convert their value to the parent's space and then use the local ones. A box takes its
 * position and size from its parent's box, its anchors and its offset, during that same refresh.
 */
#include "runtime/transform.h"

#include "runtime/sceneobject.h"

namespace runtime {

void Transform::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("position", _position)("rotation", _rotation)("scale", _scale);
}

const Transform* Transform::above() const {
    auto* parent = object().parent();
    return parent ? &parent->transform() : nullptr;
}

void Transform::refresh() const {
    _world = Matrix::of(localPosition(), _rotation, _scale);
    if (auto* parent = above()) _world = parent->matrix() * _world;
    _fresh = true;
}

void Transform::moved() {
    // Stops here because what is below a stale transform is stale already: a child's refresh asks
    // for its parent's matrix first. So a watched transform is reported again only once its matrix
    // has been read.
    if (!_fresh) return;
    _fresh = false;
    if (_watchers) report();
    for (auto* kid : object()._children) kid->transform().moved();
}

std::vector<Ref<Transform>>& Transform::movedSoFar() {
    static auto& all = *new std::vector<Ref<Transform>>;
    return all;
}

void Transform::report() {
    // The flag keeps a transform from being listed twice.
    if (_reported) return;
    _reported = true;
    movedSoFar().push_back(this);
}

void Transform::watch(int watchers) {
    _watchers += watchers;
    if (watchers) report();
}

void Transform::setLocalPosition(Vec3 value) {
    _position = value;
    moved();
}
void Transform::setLocalRotation(Vec3 degrees) {
    _rotation = degrees;
    moved();
}
void Transform::setLocalScale(Vec3 value) {
    _scale = value;
    moved();
}

// Inside of what is mirrored, a turn goes the other way round.
static Vec3 mirrored(Vec3 rotation, Vec3 scaleAbove) {
    // Only one negative factor mirrors; two make a half turn. Under a scale of (-1, 1) a turn of
    // 30 becomes -30, under (-1, -1) it stays 30.
    return scaleAbove.x * scaleAbove.y < 0 ? Vec3{rotation.x, rotation.y, -rotation.z} : rotation;
}

Vec3 Transform::rotation() const {
    auto* parent = above();
    return parent ? parent->rotation() + mirrored(_rotation, parent->scale()) : _rotation;
}
Vec3 Transform::scale() const {
    auto* parent = above();
    return parent ? parent->scale() * _scale : _scale;
}
void Transform::setPosition(Vec3 value) {
    auto* parent = above();
    setLocalPosition(parent ? parent->toLocal(value) : value);
}
void Transform::setRotation(Vec3 degrees) {
    auto* parent = above();
    // Mirroring twice changes nothing, so this undoes what rotation() does. With a mirrored parent
    // turned by 20, a wanted 50 is stored as -30 and read as 20 + 30.
    setLocalRotation(parent ? mirrored(degrees - parent->rotation(), parent->scale()) : degrees);
}
void Transform::setPlace(const Place& world) {
    setPosition(world.position);
    setRotation(world.rotation);
    Vec3 outer = above() ? above()->scale() : Vec3{1, 1, 1};
    // A world scale of 3 under an outer 2 is stored as 1.5. Under an outer 0 no factor could reach
    // it, so the value is stored as it is.
    auto part = [](float world, float outer) { return outer == 0 ? world : world / outer; };
    setLocalScale({part(world.scale.x, outer.x), part(world.scale.y, outer.y), part(world.scale.z, outer.z)});
}

void Transform::move(Vec3 alongOwnAxes) {
    setPosition(position() + right() * alongOwnAxes.x + up() * alongOwnAxes.y +
                axis({0, 0, 1}) * alongOwnAxes.z);
}

Vec3 Transform::axis(Vec3 local) const {
    Vec3 d = matrix().direction(local);
    float length = d.length();
    // A scale of 0 leaves the direction without length; the local axis is returned then, which
    // avoids dividing by zero.
    return length > 0 ? d * (1 / length) : local;
}

// ---- boxes

void RectTransform::fields(FieldList& f) {
    Transform::fields(f);
    f("anchorMin", _anchorMin)("anchorMax", _anchorMax)("pivot", _pivot)("offset", _offset)("sizeDelta",
                                                                                            _sizeDelta);
}

static const RectTransform* boxOf(const SceneObject* o) {
    return o ? RectTransform::of(o->transform()) : nullptr;
}

Vec2 RectTransform::parentSize() const {
    auto* box = boxOf(object().parent());
    return box ? box->size() : Vec2{};
}
Vec2 RectTransform::size() const {
    // Called for its side effect: a refresh runs localPosition, which sets _size.
    matrix();
    return _size;
}
Rect RectTransform::rect() const {
    Vec2 s = size();
    return {-s.x * _pivot.x, -s.y * _pivot.y, s.x, s.y};
}

Vec2 RectTransform::anchorPoint() const {
    auto* box = boxOf(object().parent());
    // From the parent's pivot. In a parent 400 wide with pivot 0.5, both anchors at 1 give 400 *
    // (1 - 0.5) = 200, its right edge. The box's own pivot counts only where the anchors differ.
    return box ? box->size() * (_anchorMin + (_anchorMax - _anchorMin) * _pivot - box->_pivot) : Vec2{};
}
Vec3 RectTransform::localPosition() const {
    // Anchors 0 and 1 in a parent 400 wide, with a sizeDelta of -20, make 380. With equal anchors
    // sizeDelta is the size itself.
    _size = parentSize() * (_anchorMax - _anchorMin) + _sizeDelta;
    return {anchorPoint() + _offset, _position.z};
}
void RectTransform::setLocalPosition(Vec3 value) {
    // x and y are kept as the distance from the anchor point, so the box follows when its parent's
    // size changes; of _position, localPosition reads only z.
    _offset = value.xy() - anchorPoint();
    Transform::setLocalPosition(value);
}

void RectTransform::setAnchors(Vec2 min, Vec2 max) {
    _anchorMin = min;
    _anchorMax = max;
    moved();
}
void RectTransform::setPivot(Vec2 value) {
    _pivot = value;
    moved();
}
void RectTransform::setOffset(Vec2 value) {
    _offset = value;
    moved();
}
void RectTransform::setSizeDelta(Vec2 value) {
    _sizeDelta = value;
    // Reaches the children too, whose sizes and anchor points depend on this size.
    moved();
}

}
