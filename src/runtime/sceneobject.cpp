/*
 * Hands out the slots that references rely on, and builds, changes and frees trees of objects and
 * components. Objects in the scene and templates share this code, and _inScene decides between
 * them: added components, switched flags and a new parent are passed on to Scene, while a template
 * changes only its own data and frees parts at once. The transform has to stay first among the
 * components, and an object's parent decides which sibling list holds it.
 */
#include "runtime/sceneobject.h"

#include <algorithm>

#include "runtime/scene.h"

namespace runtime {

// ---- slots of references

static std::vector<std::uint32_t>& freeSlots() {
    // Never freed, so an object destroyed while the process exits can still return its slot.
    static auto& slots = *new std::vector<std::uint32_t>;
    return slots;
}

Object::Object() {
    static std::uint32_t nextSlot = 1;
    static std::int32_t nextId = 0;
    auto& free = freeSlots();
    // The slot returned last is reused first. Fresh slots begin at 1, so slot 0 is never given out
    // and at most MAX_OBJECTS - 1 objects exist at once.
    if (!free.empty()) {
        _slot = free.back();
        free.pop_back();
    } else if (nextSlot < MAX_OBJECTS) {
        _slot = nextSlot++;
    } else {
        throw InvalidOperationException("There are too many scene objects.");
    }
    _generation = ++generations[_slot];  // odd: alive
    _id = ++nextId;
    objects[_slot] = this;
}

Object::~Object() {
    die();
    objects[_slot] = nullptr;
    freeSlots().push_back(_slot);
}

// ---- components

std::vector<CopyStep> copyStepsOf(const Type& record) {
    // Two plain 4-byte fields at offsets 8 and 12 become one step of 8 bytes at 8. A gap before
    // the next field, or a field that is not plain, begins a new step, so padding is not copied.
    std::vector<CopyStep> steps;
    for (auto& f : record.fields) {
        if (!f.type->plain) {
            steps.push_back({f.offset, 0, f.type});
        } else if (!steps.empty() && !steps.back().type &&
                   steps.back().offset + steps.back().size == f.offset) {
            steps.back().size += f.type->size;  // neighbours are copied in one go
        } else {
            steps.push_back({f.offset, f.type->size, nullptr});
        }
    }
    return steps;
}

Transform& SceneComponent::transform() const { return _object->transform(); }
RectTransform& SceneComponent::rectTransform() const { return _object->rectTransform(); }

void SceneComponent::setEnabled(bool value) {
    _enabled = value;
    if (_object && !_object->isTemplate()) Scene::get().notify(*this);
}

// ---- objects

SceneObject::SceneObject(std::string name, SceneObject* parent, bool inScene)
    : name(std::move(name)), _parent(parent), _inScene(inScene) {}
// Frees neither children nor components; discardTree does that.
SceneObject::~SceneObject() = default;

SceneObject& SceneObject::makeTemplate(std::string name, SceneObject* parent) {
    if (parent && !parent->isTemplate())
        throw InvalidOperationException("A template cannot lie in the scene.");
    auto* o = new SceneObject(std::move(name), parent, false);
    if (parent) parent->_children.push_back(o);
    o->_transform = &o->add<Transform>();
    return *o;
}

void SceneObject::discard(SceneComponent& ofTemplate) {
    SceneObject& owner = ofTemplate.object();
    if (&ofTemplate == owner._transform) throw InvalidOperationException("Every object has a transform.");
    std::erase(owner._components, &ofTemplate);
    delete &ofTemplate;
}

// Does not take the root out of its parent's list, so the caller must drop that pointer.
void SceneObject::discardTree(SceneObject& root) {
    for (auto* kid : root._children) discardTree(*kid);
    for (auto* c : root._components) delete c;
    delete &root;
}

void SceneObject::demandAlive() const {
    if (!isAlive()) throwMissing(typeName<SceneObject>());
}

SceneComponent& SceneObject::add(const ClassInfo& type) {
    demandAlive();
    SceneComponent* c = type.make();
    // Both are set before the scene adopts the component, since lookups by class read _class.
    c->_object = this;
    c->_class = &type;
    _components.push_back(c);
    if (_inScene) Scene::get().adopt(*c);
    return *c;
}

RectTransform& SceneObject::rectTransform() const {
    if (auto* rect = RectTransform::of(*_transform)) return *rect;
    throw InvalidCastException(path() + " has no RectTransform.");
}

RectTransform& SceneObject::useRect() {
    if (auto* rect = dynamic_cast<RectTransform*>(_transform)) return *rect;
    auto& rect = add<RectTransform>();
    rect._position = _transform->_position;
    rect._rotation = _transform->_rotation;
    rect._scale = _transform->_scale;
    rect.setOffset(_transform->_position.xy());
    // add() put the new one last: [T, A, B, R] becomes [R, A, B, T]. The new transform is then
    // first, and the template branch below can drop the old one with pop_back.
    std::swap(_components.front(), _components.back());
    auto* old = std::exchange(_transform, &rect);
    old->moved();  // for everything below
    rect.watch(std::exchange(old->_watchers, 0));
    if (_inScene) {
        destroy(*old);
    } else {
        _components.pop_back();
        delete old;
    }
    return rect;
}

void SceneObject::setActive(bool value) {
    _active = value;
    if (_inScene) Scene::get().refresh(*this);
}

std::vector<SceneObject*>& SceneObject::siblings() const {
    return _parent ? _parent->_children : Scene::get()._roots;
}

void SceneObject::setParent(SceneObject* parent, bool keepWorld) {
    if (parent == _parent) return;
    if (!_inScene || (parent && parent->isTemplate()))
        throw InvalidOperationException(
            "A template cannot be moved into the scene, nor an object into a template.");
    demandAlive();
    if (parent) parent->demandAlive();
    if (parent && parent->isBelow(*this)) throw ArgumentException(name + " cannot become its own child.");

    // The place is read under the old parent, and the object leaves its old list before _parent
    // changes, because siblings() picks the list by _parent.
    auto place = _transform->place();
    std::erase(siblings(), this);
    _parent = parent;
    siblings().push_back(this);
    _transform->moved();
    if (keepWorld) _transform->setPlace(place);
    Scene::get().refresh(*this);
}

int SceneObject::siblingIndex() const {
    // A template without a parent is in no list; siblings() would return the scene's roots.
    if (!_parent && !_inScene) return 0;
    auto& all = siblings();
    return static_cast<int>(std::find(all.begin(), all.end(), this) - all.begin());
}

void SceneObject::setSiblingIndex(int index) {
    if (!_parent && !_inScene) return;
    auto& all = siblings();
    auto from = std::find(all.begin(), all.end(), this);
    if (from == all.end()) return;  // destroyed
    // In [A, B, C, D], moving A to 2 gives [B, C, A, D], and moving D to 1 gives [A, D, B, C]. A
    // negative index means the first place.
    auto to = all.begin() + std::clamp(index, 0, static_cast<int>(all.size()) - 1);
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
}

SceneObject& SceneObject::child(int index) const {
    if (index < 0 || index >= childCount()) throwOutside(index, _children.size());
    return *_children[index];
}

// For "hand/finger" the first child named "hand" is asked for "finger". If it has none, the result
// is empty, even when a later sibling is also called "hand".
Ref<SceneObject> SceneObject::find(std::string_view path) const {
    auto name = path.substr(0, path.find('/'));
    for (auto* kid : _children)
        if (kid->name == name)
            return name.size() == path.size() ? Ref(kid) : kid->find(path.substr(name.size() + 1));
    return {};
}

std::string SceneObject::path() const { return _parent ? _parent->path() + "/" + name : name; }

// Walks up the parents, so the cost grows with depth, not with the size of the tree. setParent
// relies on it to keep loops out.
bool SceneObject::isBelow(const SceneObject& other) const {
    for (auto* o = this; o; o = o->_parent)
        if (o == &other) return true;
    return false;
}

}
