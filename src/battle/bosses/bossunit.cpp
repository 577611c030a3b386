/*
 * Lets a tree drive the boss, and turns his touch, his wounds and his death into what the battle
 * sees. Tasks move him by `moveTowardsPos`, while the late frame attacks whomever `setTarget`
 * named as soon as they touch; both go through `checkIsCollidingCharacter`, which keeps
 * `isCollidingPlayer` up to date. Dying stops the tree, and death is announced before the base
 * class handles it.
 */
#include "battle/bosses/bossunit.h"

#include "battle/bosses/bossanimationcontroller.h"
#include "battle/bosses/bossskills.h"
#include "battle/events/dungeoneventsystem.h"
#include "battle/monsters/monsterinstancemanager.h"
#include "runtime/behaviour/behaviourtree.h"

namespace Tavik {

void BossUnit::onCreated() {
    MonsterUnit::onCreated();
    registerUnitComponent(skillControlComp);
    _bossAnimCtrl = object().getInChildren<BossUnitSkeletonAnimationController>();
    if (_bossAnimCtrl) _bossAnimCtrl->initializeByUnit(this);
    if (auto tree = object().get<runtime::BehaviourTree>())
        tree->variables.get<Ref<DamageableUnit>>("boss") = this;
}

void BossUnit::onLateFrame() {
    lateMove();
    // In a pause nothing is tested and nobody is hurt. The test fails for a null target, so the
    // dereference behind it needs no check of its own.
    if (DungeonTime::enabled() && checkIsCollidingCharacter(_chasingtarget)) attackTarget(*_chasingtarget);
}

bool BossUnit::checkIsCollidingCharacter(Ref<ITarget> target) {
    auto* character = dynamic_cast<Unit*>(target.orNull());
    if (!character || character->entity.tag != UnitEntity::Tag::Character) return false;
    Vec2 offset = target->targetingPosition() - targetingPosition();
    return isCollidingPlayer = checkAndSetIsCollidingPlayer(touchRadiusOf(*character), offset);
}

bool BossUnit::moveTowardsPos(float deltaTime, Vec2 targetPos, Ref<DamageableUnit> targetPlayer,
                              std::optional<float> speed, bool isPassThrough) {
    if (!targetPlayer) return false;
    // The touch is tested first, so `isCollidingPlayer` is refreshed even when he may pass
    // through.
    if (checkIsCollidingCharacter(targetPlayer) && !isPassThrough) return true;
    if (!speed)
        speed = statData() ? statData()->MoveSpeed * MonsterInstanceManager::instance()->speedMultiplier : 0;

    Vec2 way = targetPos - targetingPosition();
    float pace = *speed * DUNGEON_SCALE;
    // Slows the last step so that it ends on the place: with 0.3 to go, a pace of 5 and a step of
    // 0.1 s, the pace becomes 3. A step of 0 s never gets here, so nothing is divided by 0.
    if (pace * deltaTime > way.length()) pace = way.length() / deltaTime;
    movement.moveByVelocity_T(way.normalized() * pace, deltaTime, true);
    lookTarget = targetPos;
    return false;
}

void BossUnit::onEffectTaken(const TakeEffectResult& result) {
    MonsterUnit::onEffectTaken(result);
    if (_bossAnimCtrl && !inPool()) _bossAnimCtrl->playTakeEffectAnimation(result);
}

void BossUnit::onDying(const DieEventData& dyingEv) {
    // The tree goes first, so that no task moves him or starts another animation over his death.
    if (auto tree = object().get<runtime::BehaviourTree>()) tree->disableBehaviour();
    if (_bossAnimCtrl) _bossAnimCtrl->playDieAnimation(dyingEv);
    MonsterUnit::onDying(dyingEv);
}

void BossUnit::onDead(const DieEventData& dieEv) {
    // A copy, because `entity` may have changed by the time the listeners return; the comparison
    // below needs the old one.
    UnitEntity dead = entity;
    DungeonEventSystem::instance()->dispatchUnitEntityEvent(dead, UnitEntityEvent::Key::BossDisappear, dieEv);
    if (isAlive() && entity == dead) MonsterUnit::onDead(dieEv);  // unless who heard it has cleared the field
}

void BossUnit::clear() {
    MonsterUnit::clear();
    _chasingtarget = nullptr;
    _leaderImp.clearFollowers();
}

}
