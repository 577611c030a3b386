#pragma once
// What makes a projectile hurt: in every frame it looks who is in its hit area. A target that stays there
// refuses the same shot for its hit cooldown, and such a refusal is no hit.
#include "battle/combat/colliderbuffer.h"
#include "battle/projectiles/projectile.h"

namespace Tavik {

class ProjectileHits {
public:
    Vec2 activeTime{0, 60};  // the ages from which and up to which it hurts
    const ShapeArea& area() const { return _area; }

    void arm(const ProjectileParam& param);
    void disarm();

    // Calls back for each target in the area, until the projectile has expired. A rectangle lies ahead of it.
    void scan(const Projectile& projectile, Vec2 direction,
              const std::function<void(Ref<ITargetSceneObject>)>& onTarget) const;

    static bool isHit(TargetHitFlag flags) {
        return hasValue(flags) && !hasFlag(flags, TargetHitFlag::Invincible);
    }

private:
    ShapeArea _area;
    LayerMask _layers = 0;
    Ptr<ColliderBuffer2D> _buffer;
};

}
