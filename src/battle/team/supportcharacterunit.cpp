/*
 * Prepares a follower for each of his lives and moves him along behind his leader. His components
 * are registered once and serve later lives too. A call to updateByOrder reaches the movement
 * component, which asks the leader for the place that belongs to the follower's index, keeps it
 * inside the stage and takes one step towards it. Questions about targets go on to the target
 * component, and a cast of the main weapon goes to the animation.
 */
#include "battle/team/supportcharacterunit.h"

#include "battle/combat/shapearea.h"
#include "battle/equipment/weaponcontrolcomponent.h"
#include "battle/monsters/surroundings.h"
#include "battle/presentation/characteranimationcontroller.h"
#include "battle/team/targetcomponent.h"

namespace Tavik {

void SupportCharacterUnit::initialize() {
    // joinLeader does nothing when the target is his leader already, so a leader kept from an
    // earlier life would stop him from taking a new place.
    quitLeader();
    // The exchange returns the old value, so this block runs in the first call alone; a second run
    // would register the components again.
    if (!std::exchange(_isInited, true)) {
        _renderer = object().getInChildren<Renderer>();
        _animController = object().get<SupportCharacterSkeletonAnimationController>();
        registerUnitComponent<WeaponControlComponent>();
        registerUnitComponent(_movementComponent);
        registerUnitComponent(_targetComponent);
    }
    if (_animController) _animController->initializeByUnit(this);
}

void SupportCharacterUnit::clear() {
    TargetableUnit::clear();
    quitLeader();
}

void SupportCharacterUnit::setRendererActive(bool enable) {
    if (_renderer) _renderer->setEnabled(enable);
}

void SupportCharacterUnit::joinLeader(Ref<ILeaderUnit> target) {
    if (target != leader()) _followerUnitImp.joinLeader(this, target);
}

void SupportCharacterUnit::updateByOrder(float deltaTime, const FollowerPathParam& param) {
    if (_movementComponent) _movementComponent->updateSnakePos(deltaTime, param);
}

void SupportCharacterUnit::onMainWeaponCast(DungeonWeaponInstance&) {
    if (_animController) _animController->playMainWeaponCastAnimation();
}

Ref<ITargetSceneObject> SupportCharacterUnit::getClosestTarget(Vec3 atPosition,
                                                               Ref<ITargetSceneObject> exclude) {
    // Before the first initialize there is no target component, and the answer is null.
    return _targetComponent ? _targetComponent->getClosestTargetAt(atPosition, exclude) : nullptr;
}

Ref<ITargetSceneObject> SupportCharacterUnit::getRandomTarget(Ref<ITargetSceneObject>) {
    return _targetComponent ? _targetComponent->getRandomTargetOnScreen() : nullptr;
}

void SupportCharacterUnit::MovementComponent::updateSnakePos(float deltaTime,
                                                             const FollowerPathParam& param) {
    SupportCharacterUnit& follower = *character();
    Ref<ILeaderUnit> leader = follower.leader();
    if (!leader) return;
    Vec3 position;
    float angle;
    getSnakePathAsQueue(position, angle, follower.groupIdx(), *leader, param, deltaTime);
    // The new position comes back with a z of 0, so the depth is set here, between the step and
    // the write to the transform. Two units below the leader gives a z that is 0.002 less than
    // his.
    setZOrder(leader->unit().position(), position);
    follower.transform().setPosition(position);
    follower.transformHolder->setPositionAndAngle(position.xy(), angle);
}

bool SupportCharacterUnit::MovementComponent::getSnakePathAsQueue(Vec3& newPos, float& facingAngle, int idx,
                                                                  ILeaderUnit& leader,
                                                                  const FollowerPathParam& param,
                                                                  float deltaTime) const {
    // Used for both limits below. The boss wall comes second and works on the point that the stage
    // limit has returned.
    constexpr float ELBOW_ROOM = 0.5f;
    Vec2 from = owner->position().xy(), goal = leader.getMovementPathPositionByIdx(idx).xy();
    // Before the leader has gone anywhere they stand in a row beside him, which a bridge is too narrow for.
    goal = Surroundings::insideBossWall(Surroundings::insideStage(goal, ELBOW_ROOM), ELBOW_ROOM);
    float distance = (goal - from).length(), step = param.leaderSpeed * DUNGEON_SCALE * deltaTime;
    // Within one step he lands on the goal itself, so he neither overshoots nor divides by a
    // distance of zero. With a step of 0.5, a distance of 3 takes him a sixth of the way, and a
    // distance of 0.4 lets him arrive.
    bool arrives = distance == 0 || distance <= step;
    newPos = {arrives ? goal : from + (goal - from) / distance * step, 0};
    // He faces where the leader faces, not where his own step leads.
    facingAngle = leader.unit().transformHolder->angle;
    return true;
}

}
