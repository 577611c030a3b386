/*
 * Turns a projectile's body and shifts a polygon's points, each by a rate times the battle clock's
 * step, so both depend on time rather than on the number of frames.
 */
#include "battle/projectiles/projectileextras.h"

namespace Tavik {

void RotateProjectile::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("rotationSpeed", rotationSpeed);
}

void RotateProjectile::onFrame() {
    transform().setAngle(transform().angle() + rotationSpeed * DungeonTime::deltaTime());
}

std::vector<Vec2> ScalePolygonCollider::grown(std::vector<Vec2> points, float amount) const {
    for (Vec2& point : points) point += {amount, amount};
    return points;
}

}
