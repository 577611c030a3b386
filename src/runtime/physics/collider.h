#pragma once
// The shape of an object in physics. It belongs to the nearest RigidBody on its object or above; without one
// it stands still by itself and follows its transform.
#include <optional>
#include <vector>

#include "runtime/physics/convex.h"
#include "runtime/physics/query.h"
#include "runtime/scene.h"

class b2Body;
class b2Fixture;

namespace runtime {

class RigidBody;

class Collider : public SceneComponent {
public:
    ~Collider() override;
    void fields(FieldList& f);
    void onActivated() override;
    void onDeactivated() override;

    // A trigger is found by queries and pushes nothing.
    bool isTrigger() const { return _trigger; }
    void setTrigger(bool value);
    Vec2 offset() const { return _offset; }
    void setOffset(Vec2 value);

    Rect bounds() const;  // in the world
    RigidBody* body() const;

    // Other colliders that this one touches; how many were written.
    int overlap(const QueryFilter& filter, std::span<Ref<Collider>> found) const;

protected:
    // The shape in the object's own space, without the offset.
    virtual std::vector<Convex> shape() const = 0;
    void changed();

private:
    friend class Physics;
    friend class RigidBody;
    Matrix placeOn(const SceneObject& carrier) const;  // from the own space into that of the carrying body
    std::vector<b2Fixture*> _fixtures;                 // one for each convex piece
    std::vector<Convex> _built;      // what they were made from, in the space of the carrier
    std::optional<Matrix> _builtBy;  // none: has to be built anew
    b2Body* _carrier = nullptr;
    b2Body* _own = nullptr;  // where no RigidBody carries it
    int _layer = -1;         // the one that its contacts were made with
    bool _pending = false, _trigger = false, _isUnsound = false;
    Vec2 _offset;
};

class CircleCollider : public Collider {
public:
    void fields(FieldList& f);
    float radius() const { return _radius; }
    void setRadius(float value);

protected:
    std::vector<Convex> shape() const override;

private:
    float _radius = 0.5f;
};

class BoxCollider : public Collider {
public:
    void fields(FieldList& f);
    Vec2 size() const { return _size; }
    void setSize(Vec2 value);

protected:
    std::vector<Convex> shape() const override;

private:
    Vec2 _size{1, 1};
};

class PolygonCollider : public Collider {
public:
    void fields(FieldList& f);
    const std::vector<Vec2>& points() const { return _points; }
    void setPoints(std::vector<Vec2> value);

protected:
    std::vector<Convex> shape() const override;

private:
    std::vector<Vec2> _points;  // a simple outline, of either winding
};

}
