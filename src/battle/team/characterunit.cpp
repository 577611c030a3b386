/*
 * Runs the hero's frame and passes battle events on to his animation and his player. Each frame
 * turns the controller's input into a direction, updates the sub-components and then walks,
 * drawing the followers along his path. The body is reused: `initialize` opens each life and
 * `recycle` ends it, while sub-components are registered only once and kept.
 */
#include "battle/team/characterunit.h"

#include "battle/combat/shapearea.h"
#include "battle/combat/targetlookuptable.h"
#include "battle/equipment/weaponcontrolcomponent.h"
#include "battle/presentation/characteranimationcontroller.h"
#include "battle/stats/unitstatcomponentdata.h"
#include "battle/team/infodisplaycomponent.h"
#include "battle/team/interactcomponent.h"
#include "battle/team/targetcomponent.h"

namespace Tavik {

// His picture is wider than what can be hit of him, and is not to be drawn on a fence.
constexpr float ELBOW_ROOM = 0.35f;

void CharacterUnit::initialize() {
    TargetLookUpTable::registerTarget(this, object());
    _leaderImp.clearFollowers();
    // True only in the first life. Run again, this would register a second set of sub-components
    // and widen the radius by another 0.35.
    if (!std::exchange(_isInitialized, true)) {
        _movement.init(*this);
        _movement.radius += ELBOW_ROOM;
        _renderer = object().getInChildren<Renderer>();
        _animController = object().get<CharacterSkeletonAnimationController>();
        registerUnitComponent(weaponControlComp);
        registerUnitComponent(ultimateControlComp);
        registerUnitComponent(_targetComp);
        registerUnitComponent<CharacterInfoDisplayComponent>();
        registerUnitComponent<CharacterInteractComponent>();
    }
    // His last life may have ended with him lying on the ground, facing anywhere.
    transformHolder->setAngle(0);
    if (_animController) _animController->initializeByUnit(this);
}

void CharacterUnit::clear() {
    DamageableUnit::clear();
    _leaderImp.clearFollowers();
}

void CharacterUnit::recycle() {
    // The counterpart of the registration in `initialize`: he stops being a target before the base
    // class takes the body back.
    TargetLookUpTable::unregisterTarget(object());
    DamageableUnit::recycle();
}

void CharacterUnit::setRendererActive(bool enable) {
    if (_renderer) _renderer->setEnabled(enable);
}

void CharacterUnit::onFrame() {
    if (!DungeonTime::enabled()) return;
    // Comes first, as `walk` uses the direction that this resolves; otherwise he would move by the
    // last frame's input.
    _inputReceiver.resolveInput(_controller);
    updateUnitComponents(getDeltaTime());
    walk(getDeltaTime());
}

void CharacterUnit::walk(float deltaTime) {
    constexpr float SPEED_WITHOUT_STATS = 2;
    const UnitStatComponentData* stats = statData();
    float speed = stats ? stats->MoveSpeed : SPEED_WITHOUT_STATS;
    // A speed below zero counts as standing still, so a strong slowdown can't make him walk
    // backwards.
    Vec2 velocity = _inputReceiver.desiredMoveDirection * std::max(speed * DUNGEON_SCALE, 0.f);
    _movement.moveByVelocity_T(velocity, deltaTime, true);
    // Follows the move, so the path takes in his new position before the followers are placed
    // along it. They are given the unscaled speed, and without stats they aren't moved at all,
    // though he still walks at 2.
    _leaderImp.updateMovementPath(position(), deltaTime);
    if (stats) _leaderImp.updateFollowerPositions(deltaTime, speed);
}

void CharacterUnit::onLateFrame() {
    if (DungeonTime::enabled()) lateUpdateUnitComponents(getDeltaTime());
}

void CharacterUnit::onPhysicsStep() {
    if (DungeonTime::enabled()) fixedUpdateUnitComponents(getDeltaTime());
}

void CharacterUnit::onEffectTaken(const TakeEffectResult& result) {
    if (_animController) _animController->playTakeEffectAnimation(result);
}

void CharacterUnit::onDying(const DieEventData& eventData) {
    if (_animController) _animController->playDieAnimation(eventData);
}

void CharacterUnit::onDead(const DieEventData& eventData) {
    // Under no controller, or one that isn't the dungeon player's, the cast gives null and his
    // death goes unreported.
    if (auto* player = dungeonPlayerController()) player->handlePlayerDeath(this, eventData.murderer);
}

void CharacterUnit::onMainWeaponCast(DungeonWeaponInstance&) {
    if (_animController) _animController->playMainSkillCastAnimation();
}

void CharacterUnit::onUltimateCast() {
    if (_animController) _animController->playUltimateAnimation();
}

DungeonPlayerController* CharacterUnit::dungeonPlayerController() const {
    return dynamic_cast<DungeonPlayerController*>(_controller);
}

Ref<ITargetSceneObject> CharacterUnit::getClosestTarget(Vec3 atPosition,
                                                        Ref<ITargetSceneObject> excludeTarget) {
    // The target component exists only from the first `initialize` on; before that the answer is
    // no target.
    return _targetComp ? _targetComp->getClosestTargetAt(atPosition, excludeTarget) : nullptr;
}

Ref<ITargetSceneObject> CharacterUnit::getRandomTarget(Ref<ITargetSceneObject>) {
    return _targetComp ? _targetComp->getRandomTargetOnScreen() : nullptr;
}

}
