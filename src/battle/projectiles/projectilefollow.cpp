/*
 * Steers a projectile by smoothing its heading from where it faces to the vector that leads to its
 * target. A frame moves the shot first, then tests whether it has arrived, then runs the
 * reactions. Arrival is latched until clear(), so a target that moves off afterwards still counts
 * as reached. A shot that ends by arriving is only marked in that frame and goes back to its pool
 * in the next.
 */
#include "battle/projectiles/projectilefollow.h"

#include "battle/clock/dungeontime.h"

namespace Tavik {

// One step of a spring that comes to rest as fast as it can without swinging past its goal.
static Vec2 smoothTowards(Vec2 current, Vec2 goal, Vec2& velocity, float smoothTime, float step) {
    // The floor keeps the division finite when the smooth time passed in is zero.
    float stiffness = 2 / std::max(0.0001f, smoothTime);
    float x = stiffness * step;
    // With a smooth time equal to the step, x is 2 and decay is 1 / 6.8, about 0.147, where e^-2
    // is 0.135.
    float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);  // near enough to e^-x
    Vec2 stretch = current - goal;
    Vec2 push = (velocity + stretch * stiffness) * step;
    velocity = (velocity - push * stiffness) * decay;
    Vec2 result = goal + (stretch + push) * decay;
    // A positive product means the step went past the goal. From 0 towards 10, a result of 11
    // gives 10 * 1, so it lands on 10 with its velocity dropped.
    if (dot(goal - current, result - goal) <= 0) return result;
    velocity = {};
    return goal;
}

void ProjectileFollow::fields(FieldList& f) {
    ProjectileMove::fields(f);
    f("onReachedActions", onReachedActions)("followSmoothTime", followSmoothTime);
}

// The fallback is a direction, a hundred units long: at the speed that goes with it, the shot would be gone
// in a few frames.
void ProjectileFollow::setParameters(Vec2 spawnPos, Vec2 offset, float rotation, const TargetingStats& stats,
                                     Ref<ITarget> target, Vec2 fallbackPos) {
    constexpr float NEARBY = 4;
    ProjectileMove::setParameters(spawnPos, offset, rotation, stats, target, fallbackPos);
    // Has to follow the base call, as it tests the target set there and replaces the goal.
    if (!_target) _targetPos = transform().at() + Vec2::fromAngle(rotation) * NEARBY;
}

// The pointers lead into onReachedActions itself, so they hold only as long as that list is not
// resized.
void ProjectileFollow::getChildActionEvents(std::vector<const ActionEventHolder*>& buffer) const {
    ProjectileMove::getChildActionEvents(buffer);
    for (auto& holder : onReachedActions) buffer.push_back(&holder);
}

void ProjectileFollow::onFrame() {
    constexpr float NEAR_ENOUGH = 0.1f;
    if (_pendingRecycle) return recycle();
    ProjectileMove::onFrame();
    // The base frame can send the shot to its pool, and a pooled shot must not arrive.
    if (inPool() || DungeonTime::isPaused()) return;
    if (distance(transform().at(), _targetPos) < NEAR_ENOUGH) _isReached = true;
    if (_isReached) onReached();
}

void ProjectileFollow::moveTowardsTarget_Update() {
    float step = DungeonTime::deltaTime();
    updateTargetPos();
    Vec2 here = transform().at();
    // The heading is not normalised: its length grows with the distance, and that makes far shots
    // faster. Only _headingChange carries over to the next frame, since the start is again the
    // unit vector the shot faces. Multiplying by step turns the smooth time from frames into
    // seconds.
    Vec2 heading = smoothTowards(transform().right().xy(), _targetPos - here, _headingChange,
                                 followSmoothTime * step, Time::deltaTime());
    transform().setAngle(heading.angle());
    transform().setPosition(here + heading * (speed * step));
}

void ProjectileFollow::onReached() {
    for (auto& holder : onReachedActions) run(holder);
    _onReached();
    if (endsBy(ProjectileDestroyCondition::OnReached) && !inPool()) _pendingRecycle = true;
}

void ProjectileFollow::clear() {
    // Without this a reused shot would count as arrived in its first frame.
    _isReached = false;
    _headingChange = {};
    ProjectileMove::clear();
}

void ProjectileFollowDirectDamage::fields(FieldList& f) {
    ProjectileFollow::fields(f);
    f("multiplier", multiplier);
}

void ProjectileFollowDirectDamage::_onReached() {
    if (_target && _target->isValid()) _target->takeEffect(targetingStats);
}

}
