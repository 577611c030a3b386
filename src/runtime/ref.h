#pragma once
// A checked reference to a scene object, a component or an interface of one. False from the moment the target
// is destroyed; using it then throws NullReferenceException.
//
// Every scene object and component has a slot in one table while its memory lasts. The slot's generation is
// odd while the target is alive and changes when it dies, so a reference is a pointer and two numbers, free
// to copy.
#include <cstdint>
#include <functional>

#include "basics/error.h"
#include "basics/typename.h"

namespace runtime {

class Object;
class SceneObject;

constexpr std::uint32_t MAX_OBJECTS = 1u << 20;
inline constinit std::uint32_t generations[MAX_OBJECTS] = {};  // slot 0 is never alive
inline constinit Object* objects[MAX_OBJECTS] = {};

// The base of SceneObject and SceneComponent.
class Object {
public:
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();
    bool isAlive() const { return generations[_slot] == _generation; }
    std::int32_t instanceId() const { return _id; }  // never given twice in a run

protected:
    Object();
    void die() {
        if (isAlive()) ++generations[_slot];
    }

private:
    template <class> friend class Ref;
    friend class Scene;
    std::uint32_t _slot, _generation;
    std::int32_t _id;
    bool _ending = false;     // destroy has begun: nothing wakes it again
    Object* _copy = nullptr;  // set only while a tree with this object in it is being copied
};

template <class T> void takes(T*);
template <class T> T* findOn(SceneObject& object);  // sceneobject.h

template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : _target(target) {
        if (target) look(*target);
    }
    Ref(T& target) : Ref(&target) {}
    // From a derived type. Plain substitution, since a concept would remember the answer from where U was
    // incomplete.
    template <class U, class = decltype(takes<T>(static_cast<U*>(nullptr)))> Ref(const Ref<U>& o)
        : _target(o ? o._target : nullptr), _slot(o._slot), _generation(o._generation) {}

    explicit operator bool() const { return generations[_slot] == _generation; }
    T& operator*() const {
        if (!*this) [[unlikely]]
            throwMissing(typeName<T>());
        return *_target;
    }
    T* operator->() const { return &**this; }
    T* orNull() const { return *this ? _target : nullptr; }

    // Empty references and those to what is gone are all equal.
    template <class U, class = decltype(static_cast<T*>(nullptr) == static_cast<U*>(nullptr))>
    friend bool operator==(const Ref& a, const Ref<U>& b) {
        return a.id() == b.id();
    }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }
    std::uint64_t id() const { return *this ? std::uint64_t(_generation) << 32 | _slot : 0; }

    // For field lists: points into the copy when the target's tree is being copied ...
    void repoint() {
        Object* from = *this ? objects[_slot] : nullptr;
        if (!from || !from->_copy) return;
        auto shift = reinterpret_cast<char*>(_target) - reinterpret_cast<char*>(from);
        _target =
            reinterpret_cast<T*>(reinterpret_cast<char*>(from->_copy) + shift);  // same class, same layout
        _slot = from->_copy->_slot;
        _generation = from->_copy->_generation;
    }
    // ... and takes the object, or its component, that fits.
    bool bind(void* sceneObject) {
        *this = Ref(findOn<T>(*static_cast<SceneObject*>(sceneObject)));
        return bool(*this);
    }

private:
    template <class> friend class Ref;
    void look(T& target) {
        const Object* object;
        if constexpr (std::is_base_of_v<Object, T>)
            object = &target;
        else
            object = dynamic_cast<const Object*>(&target);  // an interface
        if (object) _slot = object->_slot, _generation = object->_generation;
    }
    T* _target = nullptr;
    std::uint32_t _slot = 0, _generation = 1;
};

}

template <class T> struct std::hash<runtime::Ref<T>> {
    std::size_t operator()(const runtime::Ref<T>& r) const { return std::hash<std::uint64_t>()(r.id()); }
};
