/*
 * Finds the targets in a projectile's hit area and hands them to a callback. arm() has to come
 * before scan(), which does nothing without a buffer, and disarm() gives that buffer back.
 */
#include "battle/projectiles/projectilehits.h"

#include "battle/clock/dungeontime.h"
#include "battle/combat/damagesystem.h"

namespace Tavik {

void ProjectileHits::arm(const ProjectileParam& param) {
    constexpr int USUAL_ROOM = 64;
    _area = param.hitBox;
    _layers = param.hitLayerMask;
    // Arming again keeps the buffer already held, so none goes astray.
    if (!_buffer) _buffer = ColliderBufferPool::instance().getBuffer2D(USUAL_ROOM, false);
}

void ProjectileHits::disarm() {
    // The member is emptied first, so a second call does nothing.
    if (auto buffer = std::exchange(_buffer, nullptr)) buffer->recycle();
}

void ProjectileHits::scan(const Projectile& projectile, Vec2 direction,
                          const std::function<void(Ref<ITargetSceneObject>)>& onTarget) const {
    auto isOver = [&] { return projectile.pendingRecycle() || projectile.inPool(); };
    if (!_buffer || isOver() || DungeonTime::isPaused()) return;
    // Both ends count: with {0, 60} a shot aged exactly 60 still hurts.
    if (projectile.age() < activeTime.x || projectile.age() > activeTime.y) return;

    auto buffer = _buffer;  // a hit may disarm
    int count = DamageSystem::Util::hitScan(_area, buffer.get(), {_layers, false},
                                            projectile.transform().at(), direction);
    if (count > 0) DamageSystem::Util::tryHit(count, *buffer, onTarget, isOver);
}

}
