#pragma once
// Small components beside a projectile that turn its body or let a collider grow, by the clock of the battle.
// Each puts things back as they were when it is deactivated. Hits do not depend on them.
#include "battle/clock/dungeontime.h"
#include "runtime/physics/collider.h"

namespace Tavik {

class RotateProjectile final : public SceneComponent {
public:
    float rotationSpeed = 0;  // degrees a second
    void fields(FieldList& f);
    void onCreated() override { _originalRotation = transform().localRotation(); }
    void onFrame() override;
    void onDeactivated() override { transform().setLocalRotation(_originalRotation); }

private:
    Vec3 _originalRotation;
};

template <class Shape, class Size> class ScaleCollider : public SceneComponent {
public:
    float scaleSpeed = 0;   // units a second
    Ref<Shape> myCollider;  // the first one here or below, where none is named
    void fields(FieldList& f) {
        SceneComponent::fields(f);
        f("scaleSpeed", scaleSpeed)("myCollider", myCollider);
    }

    void onCreated() override {
        if (!myCollider) myCollider = object().template getInChildren<Shape>();
        _original = size();
    }
    void onFrame() override { resize(grown(size(), scaleSpeed * DungeonTime::deltaTime())); }
    void onDeactivated() override {
        if (myCollider) resize(_original);
    }

private:
    virtual Size size() const = 0;
    virtual Size grown(Size size, float amount) const = 0;
    virtual void resize(const Size& size) = 0;

    Size _original{};
};

class ScaleBoxCollider final : public ScaleCollider<runtime::BoxCollider, Vec2> {
    Vec2 size() const override { return myCollider->size(); }
    Vec2 grown(Vec2 size, float amount) const override { return size + Vec2{amount, amount}; }
    void resize(const Vec2& size) override { myCollider->setSize(size); }
};

class ScaleCircleCollider final : public ScaleCollider<runtime::CircleCollider, float> {
    float size() const override { return myCollider->radius(); }
    float grown(float radius, float amount) const override { return radius + amount; }
    void resize(const float& radius) override { myCollider->setRadius(radius); }
};

// All its points go the same way, up and to the right: the shape drifts, and keeps its size.
class ScalePolygonCollider final : public ScaleCollider<runtime::PolygonCollider, std::vector<Vec2>> {
    std::vector<Vec2> size() const override { return myCollider->points(); }
    std::vector<Vec2> grown(std::vector<Vec2> points, float amount) const override;
    void resize(const std::vector<Vec2>& points) override { myCollider->setPoints(points); }
};

}
