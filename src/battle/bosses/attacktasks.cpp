/*
 * Tasks of a boss's behaviour tree that mark a target, start an animation and cast a skill. An
 * indicator task asks its subclass for the geometry through mark() when it starts, then lets
 * updateTarget() move the indicator on each update until the timer runs out. The indicator comes
 * through a callback, so the code copes with its absence. The animation and casting tasks finish
 * within a single update.
 */
#include "battle/bosses/attacktasks.h"

#include "battle/bosses/bossanimationcontroller.h"
#include "battle/bosses/bossskills.h"
#include "battle/space/geometry.h"

namespace Tavik::Gloamrun::Dungeon::Monster::Behaviour {

void ShowTargetIndicator::fields(FieldList& f) {
    f("duration", duration)("indicatorTemplatePath", indicatorTemplatePath);
    f("fromUnit", fromUnit)("type", type)("width", width);
}

Vec2 ShowTargetIndicator::positionOf(SharedDamageableUnit& field) const {
    auto unit = valueOf(field);
    return unit ? unit->targetingPosition() : bossPosition();
}

void ShowTargetIndicator::onStart() {
    _timer = duration;
    Mark shown = mark();
    AreaIndicatorParam param;
    if (type == IndicatorType::Line)
        param.setForward(duration, shown.from, shown.to, shown.width, false);
    else
        param.setCenter(duration, shown.center, {}, {shown.width, shown.width}, false);

    // The callback holds this only weakly. Once hideIndicator() has dropped it, or a new start has
    // replaced it, a late indicator finds no task and is recycled at once instead of staying on
    // the field.
    _waiter = makePtr<ShowTargetIndicator*>(this);
    auto arrival = AreaIndicator::quickShow(indicatorTemplatePath, param, bossUnit);
    arrival.onSuccess([waiter = std::weak_ptr(_waiter)](const Ref<AreaIndicator>& indicator) {
        if (auto task = waiter.lock())
            (*task)->_indicator = indicator;
        else
            indicator->recycle();
    });
}

TaskStatus ShowTargetIndicator::onUpdate() {
    // Until the indicator has arrived only the timer runs, so the task takes its full duration
    // either way.
    if (_indicator) {
        updateTarget();
        _indicator->update(DungeonTime::deltaTime());
    }
    _timer -= DungeonTime::deltaTime();
    return _timer <= 0 ? TaskStatus::Success : TaskStatus::Running;
}

void ShowTargetIndicator::hideIndicator() {
    _waiter = nullptr;
    // The field is emptied before recycling, so a second call finds nothing to give back.
    if (auto indicator = std::exchange(_indicator, nullptr)) indicator->recycle();
}

void ShowTargetFromUnitToPosAction::fields(FieldList& f) {
    ShowTargetIndicator::fields(f);
    f("toPos", toPos)("isScaleByDungeonScale", isScaleByDungeonScale);
}

ShowTargetIndicator::Mark ShowTargetFromUnitToPosAction::mark() {
    // The target point serves both as the end of a band and as the centre of an area.
    return {positionOf(fromUnit), valueOf(toPos), valueOf(toPos),
            isScaleByDungeonScale ? width * DUNGEON_SCALE : width};
}

void ShowTargetFromUnitToPosAction::updateTarget() {
    // Only a band is moved, with both ends read anew; an area stays where it was first shown.
    if (type == IndicatorType::Line) _indicator->updateStartPosAndDir(positionOf(fromUnit), valueOf(toPos));
}

void ShowTargetToUnitAction::fields(FieldList& f) {
    ShowTargetIndicator::fields(f);
    f("toUnit", toUnit);
}

ShowTargetIndicator::Mark ShowTargetToUnitAction::mark() {
    return {positionOf(fromUnit), positionOf(toUnit), positionOf(fromUnit), width};
}

void ShowTargetToUnitAction::updateTarget() {
    _indicator->updateStartPosAndDir(positionOf(fromUnit), positionOf(toUnit));
}

TaskStatus PlaySkeletonAnimation::onUpdate() {
    if (auto controller = object().get<BossUnitSkeletonAnimationController>())
        controller->playAnimation(animationName);
    // Succeeds even without a controller, and does not wait for the animation to end.
    return TaskStatus::Success;
}

void FireProjectile::fields(FieldList& f) {
    f("skillId", skillId)("isCustomTarget", isCustomTarget)("castPos", castPos)("targetPos", targetPos);
}

TaskStatus FireProjectile::onUpdate() {
    // Stays null without a custom target, and castSkill() then takes the unit's own holder.
    Ptr<TransformHolder2D> pivot;
    if (isCustomTarget) {
        Vec2 from = valueOf(castPos);
        pivot = makePtr<TransformHolder2D>();
        pivot->setPositionAndAngle(from, AngleExtension::angle0360(valueOf(targetPos) - from, {1, 0}));
    }
    return successIf(bossUnit->skillControlComp->castSkill(*bossUnit, skillId, pivot));
}

}
