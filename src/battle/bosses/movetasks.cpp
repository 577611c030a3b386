/*
 * Moves the boss in steps or in one jump. A rush fixes its goal and its duration in `headFor` and
 * then counts down, while a walk aims anew at its unit in each update; both leave the step itself
 * to `BossUnit::moveTowardsPos`. The goals of rushes and teleports go through `allowedPlace`
 * first, those of a walk do not.
 */
#include "battle/bosses/movetasks.h"

#include "battle/bosses/sensetasks.h"
#include "battle/combat/shapearea.h"
#include "battle/monsters/surroundings.h"
#include "battle/space/geometry.h"

namespace Tavik::Gloamrun::Dungeon::Monster::Behaviour {

// The stage comes last, so its limit has the final word over the wall's.
static Vec2 allowedPlace(const BossUnit& boss, Vec2 point, bool mindsTheWall) {
    if (mindsTheWall) point = Surroundings::insideBossWall(point, boss.colliderRadius());
    return Surroundings::insideStage(point);
}

void RushBehaviour::fields(FieldList& f) {
    MonsterTargetUnitActionBehaviour::fields(f);
    f("isClampInsideBossWall", isClampInsideBossWall)("speed", speed)("passThrough", passThrough);
    f("minDistance", minDistance)("extraDistance", extraDistance);
}

float RushBehaviour::minScaledDistance() const { return minDistance * DUNGEON_SCALE; }

void RushBehaviour::headFor(Vec2 goal) {
    Vec2 from = bossPosition(), way = goal - from;
    // With minDistance 5 and extraDistance 2, a goal 3 table units away gives a run of 7, and one
    // 8 away gives a run of 10.
    float length = std::max(way.length(), minScaledDistance()) + extraDistance * DUNGEON_SCALE;
    _goal = allowedPlace(*bossUnit, from + way.normalized() * length, isClampInsideBossWall);
    // Measured to the goal after clamping, so a run that the wall cuts short also ends sooner.
    _dashTimer = VoMath::safeDivide(distance(from, _goal), speed * DUNGEON_SCALE);
}

TaskStatus RushBehaviour::onUpdate() {
    // Asked before the step: with 0.05 s left and frames of 0.02 s he takes three more steps, and
    // Success comes in the fourth update.
    if (_dashTimer <= 0) return TaskStatus::Success;
    bossUnit->moveTowardsPos(DungeonTime::deltaTime(), _goal, targetUnit(), speed, passThrough);
    _dashTimer -= DungeonTime::deltaTime();
    return TaskStatus::Running;
}

void Dash::onStart() {
    if (auto unit = targetUnit()) headFor(unit->targetingPosition());
}

void MoveToPosActionBehavior::fields(FieldList& f) {
    RushBehaviour::fields(f);
    f("targetPos", targetPos);
}

void MoveTowardsPlayer::fields(FieldList& f) {
    MonsterTargetUnitActionBehaviour::fields(f);
    f("progressTime", progressTime)("speed", speed);
}

TaskStatus MoveTowardsPlayer::onUpdate() {
    bool haveProgressTime = progressTime > 0;
    // With progressTime 0 the timer is at 0 from the start; asking it alone would end the task
    // before its one step.
    if (haveProgressTime && exitTime <= 0) return TaskStatus::Success;
    if (auto unit = targetUnit()) {
        // Nothing instead of 0, since `moveTowardsPos` would take a 0 as a speed and leave him
        // standing.
        auto pace = speed > 0 ? std::optional(speed) : std::nullopt;
        bossUnit->moveTowardsPos(DungeonTime::deltaTime(), unit->targetingPosition(), unit, pace, false);
    }
    // Runs on without a unit too, so that a timed walk ends in any case.
    exitTime -= DungeonTime::deltaTime();
    return haveProgressTime ? TaskStatus::Running : TaskStatus::Success;
}

TaskStatus TeleportToPos::onUpdate() {
    bossUnit->moveToPos(allowedPlace(*bossUnit, valueOf(targetPos), isClampInsideBoundary));
    return TaskStatus::Success;
}

TaskStatus TeleportTowardsPlayer::onUpdate() {
    auto hero = Surroundings::hero();
    if (!hero) return TaskStatus::Failure;
    // Clamping comes afterwards, so near the wall he may land closer to the hero than minDistance.
    Vec2 near = hero->targetingPosition() + randomWay(minDistance, maxDistance);
    bossUnit->moveToPos(allowedPlace(*bossUnit, near, true));
    return TaskStatus::Success;
}

}
