#pragma once
// A named thing in the scene: a place, components and children. Templates are trees of the same kind that
// stand outside of the scene: readable, never active, and none of their hooks ever runs.
#include <string>
#include <vector>

#include "runtime/component.h"

namespace runtime {

class Scene;

class SceneObject final : public Object {
public:
    static constexpr int KEPT = 60;  // flags of service objects: not saved, not edited, not unloaded

    std::string name;
    int layer = 0;  // 0 to 31, see layers.h
    int flags = 0;
    bool keptAcrossScenes = false;

    bool isTemplate() const { return !_inScene; }
    Transform& transform() const { return *_transform; }
    RectTransform& rectTransform() const;  // throws where the transform is a plain one
    // Gives the object a RectTransform in place of its plain transform.
    RectTransform& useRect();

    bool activeSelf() const { return _active; }
    bool isActive() const { return _activeInScene; }
    void setActive(bool value);

    SceneObject* parent() const { return _parent; }
    // Moves the object below another one, or to the top for none; it stays where it is in the world when
    // asked.
    void setParent(SceneObject* parent, bool keepWorld = true);
    int siblingIndex() const;
    void setSiblingIndex(int index);  // beyond the last: the last
    int childCount() const { return static_cast<int>(_children.size()); }
    SceneObject& child(int index) const;
    // A copy, safe to walk while they change.
    std::vector<SceneObject*> children() const { return _children; }

    // A direct child by its name, or one further down by a path "hand/finger"; none when there is no such
    // child.
    Ref<SceneObject> find(std::string_view path) const;
    std::string path() const;                      // from the top, for logs
    bool isBelow(const SceneObject& other) const;  // also true for itself

    template <class T> T& add() { return static_cast<T&>(add(classOf<T>())); }
    SceneComponent& add(const ClassInfo& type);

    // Components by class, base class or interface, in their order on the object. An empty Ref when there is
    // none.
    template <class T> Ref<T> get() const {
        for (auto* c : _components)
            if (T* found = castTo<T>(*c)) return found;
        return {};
    }
    template <class T, class Visitor> void forEach(Visitor visitor) const {
        for (std::size_t i = 0; i < _components.size(); ++i)
            if (T* found = castTo<T>(*_components[i])) visitor(*found);
    }
    template <class T> std::vector<Ref<T>> getAll() const {
        std::vector<Ref<T>> all;
        collect(all);
        return all;
    }
    // The object itself first, then its children, depth first.
    template <class T> Ref<T> getInChildren(bool inactiveToo = false) const {
        if (!_activeInScene && !inactiveToo && !isTemplate()) return {};
        if (auto own = get<T>()) return own;
        for (auto* kid : _children)
            if (auto found = kid->getInChildren<T>(inactiveToo)) return found;
        return {};
    }
    template <class T> std::vector<Ref<T>> getAllInChildren(bool inactiveToo = false) const {
        std::vector<Ref<T>> all;
        visit([&](const SceneObject& o) { o.collect(all); }, inactiveToo);
        return all;
    }
    // The object itself first, then its parents, upwards.
    template <class T> Ref<T> getInParents(bool inactiveToo = false) const {
        for (auto* o = this; o; o = o->_parent)
            if (o->_activeInScene || inactiveToo || isTemplate())
                if (auto found = o->get<T>()) return found;
        return {};
    }
    template <class T> std::vector<Ref<T>> getAllInParents(bool inactiveToo = false) const {
        std::vector<Ref<T>> all;
        for (auto* o = this; o; o = o->_parent)
            if (o->_activeInScene || inactiveToo || isTemplate()) o->collect(all);
        return all;
    }

    // Calls the visitor for this object and everything below it, depth first. It must not change the tree.
    template <class Visitor> void visit(Visitor visitor, bool inactiveToo = false) const {
        if (!_activeInScene && !inactiveToo && !isTemplate()) return;
        visitor(*this);
        for (auto* kid : _children) kid->visit(visitor, inactiveToo);
    }
    const std::vector<SceneComponent*>& components() const { return _components; }

    // Trees outside of the scene, for loaders. Whoever makes one discards it as a whole.
    static SceneObject& makeTemplate(std::string name, SceneObject* parent = nullptr);
    // Frees a tree at once, without any hook; the scene does that at the frame's end with what was destroyed.
    static void discardTree(SceneObject& root);
    static void discard(SceneComponent& ofTemplate);  // the same for one component

private:
    friend class Scene;
    friend class SceneComponent;
    friend class Transform;
    SceneObject(std::string name, SceneObject* parent, bool inScene);
    ~SceneObject() override;

    template <class T> static T* castTo(SceneComponent& c);
    template <class T> void collect(std::vector<Ref<T>>& all) const {
        for (auto* c : _components)
            if (T* found = castTo<T>(*c)) all.push_back(found);
    }
    std::vector<SceneObject*>& siblings() const;
    void demandAlive() const;  // throws when it is destroyed

    Transform* _transform = nullptr;
    SceneObject* _parent = nullptr;
    std::vector<SceneObject*> _children;
    std::vector<SceneComponent*> _components;  // the transform is the first
    bool _inScene, _active = true, _activeInScene = false;
};

template <class T> T* SceneObject::castTo(SceneComponent& c) {
    if (!c.isAlive()) return nullptr;
    static const std::size_t target = ClassInfo::castTargets++;
    auto& casts = c._class->casts;
    auto* address = reinterpret_cast<char*>(&c);
    if (target >= casts.size()) casts.resize(target + 1, ClassInfo::UNTRIED);
    if (casts[target] == ClassInfo::UNTRIED) {
        auto* found = reinterpret_cast<char*>(dynamic_cast<T*>(&c));
        casts[target] = found ? found - address : ClassInfo::NO_CAST;
    }
    return casts[target] == ClassInfo::NO_CAST ? nullptr : reinterpret_cast<T*>(address + casts[target]);
}

template <class T> T* findOn(SceneObject& object) {
    if constexpr (std::is_same_v<T, SceneObject>)
        return &object;
    else
        return object.get<T>().orNull();
}

}
