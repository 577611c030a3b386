#pragma once
// Where an object is: position, rotation in degrees and scale, in its parent's space and in the world.
//
// Every object has one. World values are worked out when they are asked for and kept until something above
// moves. Rotations add up part by part, backwards inside of what is mirrored; that is exact where only z is
// turned, as in a flat world. Points always go through the exact matrix. z orders depth; a z scale of 0 is
// allowed.
#include "runtime/component.h"
#include "runtime/vector.h"

namespace runtime {

class Transform : public SceneComponent {
public:
    void fields(FieldList& f);

    virtual Vec3 localPosition() const { return _position; }
    Vec3 localRotation() const { return _rotation; }
    Vec3 localScale() const { return _scale; }
    virtual void setLocalPosition(Vec3 value);
    void setLocalRotation(Vec3 degrees);
    void setLocalScale(Vec3 value);

    Vec3 position() const { return matrix().position(); }
    Vec3 rotation() const;
    Vec3 scale() const;  // the product of all scales; a turn between them is not told
    void setPosition(Vec3 value);
    void setRotation(Vec3 degrees);
    // All three at once, to take along from one parent to another.
    struct Place {
        Vec3 position, rotation, scale;
    };
    Place place() const { return {position(), rotation(), scale()}; }
    void setPlace(const Place& world);
    // In the plane only, as most of a flat game wants it; depth and other turns stay.
    Vec2 at() const { return position().xy(); }
    void setAt(Vec2 value) { setPosition({value, position().z}); }
    float angle() const { return rotation().z; }
    void setAngle(float degrees) { setRotation({rotation().x, rotation().y, degrees}); }

    void move(Vec3 alongOwnAxes);
    Vec3 right() const { return axis({1, 0, 0}); }
    Vec3 up() const { return axis({0, 1, 0}); }
    Vec3 toWorld(Vec3 local) const { return matrix().point(local); }
    Vec3 toLocal(Vec3 world) const { return matrix().inverse().point(world); }

    const Matrix& matrix() const {  // from the object's own space into the world
        if (!_fresh) refresh();
        return _world;
    }

    // For parts of the runtime that keep a copy of world positions, such as physics: each transform that is
    // watched and has moved since the last call is given to the visitor once.
    void watch(int watchers = 1);
    void unwatch() { --_watchers; }
    template <class Visitor> static void takeMoved(Visitor visitor) {
        auto& all = movedSoFar();
        for (std::size_t i = 0; i < all.size(); ++i)
            if (Transform* t = all[i].orNull()) {
                t->_reported = false;
                t->matrix();  // fresh again, so that the next move is noticed
                visitor(*t);
            }
        all.clear();
    }

protected:
    void moved();  // world values of everything from here down are stale
    Vec3 _position, _rotation, _scale{1, 1, 1};

private:
    friend class Scene;
    friend class SceneObject;
    static std::vector<Ref<Transform>>& movedSoFar();
    const Transform* above() const;
    Vec3 axis(Vec3 local) const;
    void refresh() const;
    void report();

    // Fresh only while everything above is fresh too, so `moved` can stop at what is stale already.
    mutable Matrix _world;
    mutable bool _fresh = false;
    int _watchers = 0;
    bool _reported = false;
};

// The transform of a box on a canvas. Anchors are parts of the parent's box; the box spans them, larger by
// `sizeDelta`, with its pivot `offset` away from the anchors' own.
class RectTransform : public Transform {
public:
    void fields(FieldList& f);

    Vec3 localPosition() const override;
    void setLocalPosition(Vec3 value) override;

    Vec2 anchorMin() const { return _anchorMin; }
    Vec2 anchorMax() const { return _anchorMax; }
    Vec2 pivot() const { return _pivot; }
    Vec2 offset() const { return _offset; }
    Vec2 sizeDelta() const { return _sizeDelta; }
    void setAnchors(Vec2 min, Vec2 max);
    void setPivot(Vec2 value);
    void setOffset(Vec2 value);
    void setSizeDelta(Vec2 value);

    Vec2 size() const;
    void setSize(Vec2 value) { setSizeDelta(value - parentSize() * (_anchorMax - _anchorMin)); }
    Rect rect() const;  // in the object's own space: the pivot is at 0, 0

    // The transform as a box; none where it is a plain one.
    static RectTransform* of(Transform& transform) {
        return &transform.classInfo() == &classOf<RectTransform>() ? static_cast<RectTransform*>(&transform)
                                                                   : nullptr;
    }

private:
    Vec2 parentSize() const;
    Vec2 anchorPoint() const;  // from the parent's pivot
    mutable Vec2 _size;        // worked out together with the place
    Vec2 _anchorMin{0.5f, 0.5f}, _anchorMax{0.5f, 0.5f}, _pivot{0.5f, 0.5f}, _offset, _sizeDelta{100, 100};
};

}
