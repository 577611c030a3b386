/*
 * Drives a monster's picture through five values that are kept here and copied to the renderer by
 * `apply`. Spawning, dying, hits and turns change the values and then write them out. The late
 * update fades the flash and moves a body that was thrown back, both by the battle's clock.
 * `OnInitWithUnit` has to come before `updateUnitDirection`, which reads the unit without a check.
 */
#include "battle/presentation/flipbookanimationcontroller.h"

#include "battle/effects/materialpropertyoverride.h"
#include "battle/effects/vfxmanager.h"
#include "battle/monsters/monsterunit.h"

namespace Tavik {

static constexpr float SHAPE_LIVES = 0, SHAPE_DIES = 1;

void MonsterUnitFlipBookAnimationController::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("_renderer", _renderer)("dieDelay", dieDelay)("animateHurtOpacity", animateHurtOpacity);
    f("dieEffect", dieEffect);
}

void MonsterUnitFlipBookAnimationController::apply() {
    static const int FLASH_START_TIME = runtime::propertyId("_Flash_StartTime");
    if (!_renderer) return;
    // All five values go out together, so a change to `_values` shows only after the next `apply`.
    forEachMaterial(*_renderer, [this](const Material* material, runtime::PropertyValues& block) {
        if (!material) return block.clear();
        block.set(runtime::FLASH_OPACITY, _values.flashOpacity);
        block.set(runtime::START_TIME, _values.startTime);
        block.set(runtime::FLIP_X, _values.flipX);
        block.set(runtime::STATE, _values.state);
        block.set(FLASH_START_TIME, _values.flashStartTime);
    });
}

void MonsterUnitFlipBookAnimationController::clear() {
    // Forgotten here as well, so that `apply` on the next activation does not bring back the old
    // state.
    _values = {};
    if (_renderer) _renderer->clearValues();
}

void MonsterUnitFlipBookAnimationController::OnInitWithUnit(MonsterUnit& unit) {
    _unit = unit;
    unit.setDieDelay(dieDelay);
    apply();
}

void MonsterUnitFlipBookAnimationController::begin(float state) {
    _values.startTime = float(Time::time());
    _values.state = state;
    apply();
}

void MonsterUnitFlipBookAnimationController::playSpawnAnimation() {
    // Flash, opacity and throw of an earlier life are ended first; `begin` then writes the cleared
    // opacity along with the new state.
    _flash.reset();
    _values.flashOpacity = 0;
    _kbTimer = -1;
    begin(SHAPE_LIVES);
}

void MonsterUnitFlipBookAnimationController::playDieAnimation() {
    begin(SHAPE_DIES);
    if (_renderer && _renderer->isVisible())
        VFXmanager::emit({.emitPos = transform().at(), .template_ = dieEffect});
}

void MonsterUnitFlipBookAnimationController::OnTakeEffectAnimation(const TakeEffectResult& result,
                                                                   Ref<Renderer>) {
    if (!hasFlag(result.flags, TargetHitFlag::Damaged)) return;
    _flash.start();
    _values.flashStartTime = float(DungeonTime::time());
    apply();
}

void MonsterUnitFlipBookAnimationController::OnLateUpdate(bool isVisibleThisFrame) {
    if (!DungeonTime::enabled()) return;
    float deltaTime = DungeonTime::deltaTime();
    // The flash is stepped even where its opacity is not wanted, so that its timer still runs out.
    if (auto opacity = _flash.step(deltaTime, isVisibleThisFrame); opacity && animateHurtOpacity) {
        _values.flashOpacity = *opacity;
        apply();
    }
    stepKnockBack(deltaTime, isVisibleThisFrame);
}

void MonsterUnitFlipBookAnimationController::playDieKnockBack(const Unit& victim, const Unit& murderer) {
    // Only the direction counts, not the distance: the killer may stand near or far and the throw
    // starts at the same speed.
    _kbVel = (victim.position() - murderer.position()).xy().normalized() * KB_VEL;
    _kbTimer = KB_DURATION;
}

void MonsterUnitFlipBookAnimationController::stepKnockBack(float deltaTime, bool isVisible) {
    // A negative timer means no throw. As this is checked first, the factor below cannot turn
    // negative and pull the body back.
    if (_kbTimer < 0) return;
    // The speed falls evenly with the time left: 3 at 0.3 seconds, 1.5 at 0.15. Out of sight the
    // time runs on but the body stays.
    if (isVisible) transform().move(_kbVel * (_kbTimer / KB_DURATION * deltaTime));
    _kbTimer -= deltaTime;
}

void MonsterUnitFlipBookAnimationController::updateUnitDirection() {
    float toTheRight = _unit->lookTarget.x - _unit->position().x;
    // A target straight above or below leaves the monster looking where it did.
    if (toTheRight == 0) return;
    float flipX = toTheRight > 0 ? 1 : 0;
    // Writes to the renderer only when the side has really changed.
    if (std::exchange(_values.flipX, flipX) != flipX) apply();
}

}
