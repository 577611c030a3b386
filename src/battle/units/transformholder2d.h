#pragma once
// Where a unit or a projectile is and where it faces, for those who follow it or fire from it. They share it,
// since it outlives its owner: when the generation has changed, the owner has begun another life, and the one
// they knew ended at `lastDisabledPosition`.
#include "runtime/names.h"
#include "runtime/transform.h"

namespace Tavik {

struct TransformHolder2D {
    Vec2 position;
    float angle = 0;  // degrees from +x, anticlockwise
    bool enabled = true;
    Vec2 lastEnabledPosition, lastDisabledPosition;
    int generation = 0;

    Vec2 forward() const { return Vec2::fromAngle(angle); }

    void setEnabled(bool value) {
        enabled = value;
        (value ? lastEnabledPosition : lastDisabledPosition) = position;
        if (value) ++generation;
    }
    void setAngle(float value) { angle = value; }
    void setPosition(Vec2 value) { position = value; }
    void setPositionAndAngle(Vec2 newPosition, float newAngle) {
        position = newPosition;
        angle = newAngle;
    }
    void setFromTransform(const Transform& from) { setPositionAndAngle(from.at(), from.angle()); }
};

}
