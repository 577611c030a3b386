/*
 * Turns what a hero does into motions on his figure. On setup the template is copied into requests
 * and blend spaces of his own, and the spaces are then started. Each late frame compares his place
 * with the last one, moves both spaces towards standing or walking and checks whether a fall has
 * to be taken back. Casts go over all this on the one-shot track.
 */
#include "battle/presentation/characteranimationcontroller.h"

#include "battle/combat/battlesound.h"
#include "battle/effects/vfxmanager.h"
#include "battle/stats/unitstatcomponentdata.h"
#include "platform/tavikgameplaystatics.h"

namespace Tavik {

using namespace SkeletonAnimationExtension;

void HeroAnimationController::onInitAnimTemplate(const CharacterUnitAnimationTemplateSO& record,
                                                 Actor* animState) {
    UnitSkeletonAnimationController::onInitAnimTemplate(record, animState);
    _mainWeaponAttackAnimation = createRuntimeAnimation(record.mainSkillCastAnimation, animState);
    _lowerBlendSpace = createRuntimeBlendSpace(record.locomotionLowerBlendSpace, animState);
    _upperBlendSpace = createRuntimeBlendSpace(record.locomotionUpperBlendSpace, animState);
}

void HeroAnimationController::onInitWithUnit(Unit& owner) {
    // Must come before `enter`, as it would also empty the tracks that the spaces have just
    // filled.
    resetAnimations();  // a hero from the pool may still be dying
    // Otherwise a hero who is set down in a new place would count as walking in his first frame.
    _lastUnitPos = owner.position().xy();
    for (auto* space : {&_lowerBlendSpace, &_upperBlendSpace}) {
        space->enter();
        // `enter` leaves each track with the weight from its request, so without this the walk
        // could show until the first late frame.
        space->update();
    }
}

void HeroAnimationController::playCast() { playOnce(_mainWeaponAttackAnimation, animationState()); }

void HeroAnimationController::onLateFrame() {
    if (!unit) return;
    updateUnitSkeletonDirection(unit->transformHolder->forward());
    Vec2 position = unit->position().xy();
    // Compares with the place of the last frame and stores the new one in the same step.
    bool hasMoved = position != std::exchange(_lastUnitPos, position);
    for (auto* space : {&_lowerBlendSpace, &_upperBlendSpace}) {
        space->setParameter(hasMoved ? 1 : 0, _walkBlendDamping, Time::deltaTime());
        space->update();
    }
    standUpIfAlive();
}

// His fall stands still with the battle's clock while he is offered a second life, and must not go on in it.
void HeroAnimationController::standUpIfAlive() {
    Actor* actor = animationState();
    auto oneShot = actor ? actor->playing(ONE_SHOT_TRACK) : nullptr;
    // Casts use this track as well, so only the dead motion may be cleared; a living hero's strike
    // plays on.
    if (!oneShot || oneShot->motion != deadAnimation.cachedAnimation) return;
    auto* stats = UnitStat::getStatOf(unit->entity);
    if (stats && stats->isAlive()) actor->clear(ONE_SHOT_TRACK);
}

void CharacterSkeletonAnimationController::fields(FieldList& f) {
    HeroAnimationController::fields(f);
    f("_walkBlendDamping", _walkBlendDamping);
}

void CharacterSkeletonAnimationController::show(VFXTemplate CharacterUnitAnimationTemplateSO::*effect) {
    // The member pointer lets one function serve all three effects of the record. Without a
    // template nothing is shown.
    if (animTemplate) VFXmanager::emit({.emitPos = transform().at(), .template_ = (*animTemplate).*effect});
}

void CharacterSkeletonAnimationController::playUltimateAnimation() {
    playCast();
    show(&CharacterUnitAnimationTemplateSO::ultimateEffect);
    playBattleSound("ultimate");
}

void CharacterSkeletonAnimationController::playTakeEffectAnimation(const TakeEffectResult& evPayload) {
    if (hasFlag(evPayload.flags, TargetHitFlag::Healed)) show(&CharacterUnitAnimationTemplateSO::healEffect);
    // A hit may carry the damage flag and yet take no health; then there is neither effect nor
    // vibration.
    if (hasFlag(evPayload.flags, TargetHitFlag::Damaged) && evPayload.healthChange < 0) {
        show(&CharacterUnitAnimationTemplateSO::hurtEffect);
        TavikGamePlayStatics::performVibration(true);
    }
}

}
