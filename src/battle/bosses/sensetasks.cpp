/*
 * Answers what a tree asks about time, health and distance, and stores units and points for the
 * tasks that follow. `GetCharacter` fills the variable "player", on which tasks without a named
 * unit fall back, so it has to run before them. `SetBossTarget` hands a unit to the boss, and
 * `GetCharacterPos` leaves a point in a shared variable for others to read. None of these tasks
 * waits: each update ends in Success or Failure.
 */
#include "battle/bosses/sensetasks.h"

#include "battle/clock/deadline.h"
#include "battle/combat/shapearea.h"
#include "battle/monsters/surroundings.h"
#include "battle/space/geometry.h"
#include "battle/stats/unitstatcomponentdata.h"
#include "runtime/random.h"

namespace Tavik::Gloamrun::Dungeon::Monster::Behaviour {

static bool holds(float value, Comparison operation, float other) {
    // The margin is absolute, whatever is compared. Between health ratios 0.45 equals 0.5, but for
    // a squared range of 25 only distances from about 4.99 to 5.01 are equal.
    constexpr float SAME = 0.1f;
    switch (operation) {
        case Comparison::LessThan:
            return value < other;
        case Comparison::LessThanOrEqualTo:
            return value <= other;
        case Comparison::EqualTo:
            return std::abs(value - other) < SAME;
        case Comparison::NotEqualTo:
            return std::abs(value - other) > SAME;
        case Comparison::GreaterThanOrEqualTo:
            return value >= other;
        case Comparison::GreaterThan:
            return value > other;
    }
    return false;
}

Vec2 randomWay(float shortest, float longest) {
    // Direction first, then length: swapping the two draws would change what a given seed leads
    // to. The length is drawn evenly, so places lie denser towards the inner edge.
    Vec2 direction = Vec2::fromAngle(Random::range(0.0f, 360.0f));
    return direction * Random::range(shortest, longest);
}

TaskStatus SkillCooldownCondition::onUpdate() {
    if (time > Time::time()) return TaskStatus::Failure;
    // Only a success starts the wait, so asking often does not prolong it. With a cooldown of 3, a
    // success at 10 s is followed by failures until about 13 s.
    time = deadlineIn(cooldown);
    return TaskStatus::Success;
}

TaskStatus UnitHpCondition::onUpdate() {
    auto unit = valueOf(targetUnit);
    auto* stats = unit ? unit->statData() : nullptr;
    if (!stats) return TaskStatus::Failure;
    // 300 of 1000 health gives 0.3, which is LessThan a `targetHealth` of 0.5.
    float healthRatio = VoMath::safeDivide(stats->health(), stats->MaxHealth);
    return successIf(holds(healthRatio, operation, valueOf(targetHealth)));
}

TaskStatus RangeComparision::onUpdate() {
    auto first = valueOf(unit1), second = valueOf(unit2);
    if (!first || !second) return TaskStatus::Failure;
    Vec2 between = first->targetingPosition() - second->targetingPosition();
    // Squares keep the order of distances and spare the root: units 3 and 4 apart along the axes
    // give 25, which is LessThan 36 for a range of 6.
    return successIf(holds(between.lengthSquared(), operation, valueOf(range) * valueOf(range)));
}

TaskStatus GetCharacter::onUpdate() {
    // Succeeds without a hero too and then stores none; the tasks that need him fail by
    // themselves.
    valueOf(target) = variables().get<Ref<DamageableUnit>>("player") = Surroundings::hero();
    return TaskStatus::Success;
}

TaskStatus SetBossTarget::onUpdate() {
    auto unit = valueOf(target);
    // Without a unit the boss keeps the target he had.
    if (unit) bossUnit->setTarget(unit);
    return successIf(bool(unit));
}

void GetCharacterPos::fields(FieldList& f) {
    MonsterTargetUnitActionBehaviour::fields(f);
    f("storePos", storePos)("isRandomCircle", isRandomCircle)("minRadius", minRadius)("maxRadius", maxRadius);
    f("isSetOffset", isSetOffset)("isOffsetRelativeByDir", isOffsetRelativeByDir)("offset", offset);
    f("minDistance", minDistance)("maxDistance", maxDistance);
    f("isClampInsideBossWall", isClampInsideBossWall)("isClampInsideStageBoundary",
                                                      isClampInsideStageBoundary);
}

float GetCharacterPos::minScaledDistance() const { return minDistance * DUNGEON_SCALE; }
float GetCharacterPos::maxScaledDistance() const { return maxDistance * DUNGEON_SCALE; }

TaskStatus GetCharacterPos::onUpdate() {
    auto unit = targetUnit();
    if (!unit) return TaskStatus::Failure;
    Vec2 point = unit->targetingPosition(), boss = bossPosition();
    if (isRandomCircle) point += randomWay(minRadius, maxRadius);
    if (isSetOffset) {
        // The direction is taken to the point as the random step left it. With the boss at (0, 0),
        // the point at (5, 0) and an offset of (0, 2), the result is (7, 0).
        float turn = isOffsetRelativeByDir ? AngleExtension::angle0360(point - boss, {0, 1}) : 0;
        point += Vector2Extension::rotate(valueOf(offset), turn);
    }
    // Measured once, after the shifts, and used for both limits. They move the point along this
    // line, and the clamps below may still bring it nearer than minDistance.
    Vec2 way = point - boss;
    if (minDistance > 0 && way.length() < minScaledDistance())
        point = boss + way.normalized() * minScaledDistance();
    if (maxDistance > 0 && way.length() > maxScaledDistance())
        point = boss + way.normalized() * maxScaledDistance();
    if (isClampInsideBossWall) point = Surroundings::insideBossWall(point, bossUnit->colliderRadius());
    if (isClampInsideStageBoundary) point = Surroundings::insideStage(point);
    valueOf(storePos) = point;
    return TaskStatus::Success;
}

}
