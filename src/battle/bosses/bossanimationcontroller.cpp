/*
 * Collects a boss's animations from his record and plays them by name. Setting up fills one list,
 * in which find() both looks names up and keeps duplicates out. Spawning and dying go through
 * appear() and die() first and then fire an event for other components.
 */
#include "battle/bosses/bossanimationcontroller.h"

#include "battle/effects/vfxmanager.h"

namespace Tavik {

void BossUnitSkeletonAnimationController::fields(FieldList& f) {
    FoeAnimationController::fields(f);
    f("dieEffect", dieEffect);
}

void BossUnitSkeletonAnimationController::onInitAnimTemplate(const BossUnitAnimationTemplateSO& record,
                                                             Actor* animState) {
    FoeAnimationController::onInitAnimTemplate(record, animState);
    auto add = [&](const SkeletonAnimationRequest& request) {
        addRuntimeAnimation(SkeletonAnimationExtension::createRuntimeAnimation(request, animState));
    };
    // The order decides who wins a shared name: these four come first, then the record's list, and
    // the walk last.
    for (auto* request : {&record.attack1, &record.attack2, &record.idleAnimation, &record.deadAnimation})
        add(*request);
    for (auto& request : record.animationList) add(request);
    addRuntimeAnimation(_walkAnim);
}

const RuntimeSkeletonAnimation* BossUnitSkeletonAnimationController::find(std::string_view name) const {
    // Both sides are lowered, so "Attack" and "attack" count as one name, here and when adding.
    // The pointer returned holds only until the list grows.
    for (auto& animation : _runtimeSkeletonAnimations)
        if (lowerText(animation.animationName) == lowerText(name)) return &animation;
    return nullptr;
}

void BossUnitSkeletonAnimationController::addRuntimeAnimation(const RuntimeSkeletonAnimation& anim) {
    if (anim.isValid() && !find(anim.animationName)) _runtimeSkeletonAnimations.push_back(anim);
}

void BossUnitSkeletonAnimationController::playAnimation(std::string_view animationName) {
    auto* animation = find(animationName);
    // With the walk on track 0, a single-shot animation on track 1 leaves when done; one that
    // loops, or shares the walk's track, does not.
    if (auto playing = animation ? playAnimation(*animation) : nullptr)
        playing->leavesWhenDone = !animation->loop && animation->trackIndex > _walkAnim.trackIndex;
}

// A boss loses his listeners in the pool, so this one comes anew with each life.
void BossUnitSkeletonAnimationController::onActivated() {
    if (unit) _spawnReg = unit->onSpawnEvent.register_([this](MonsterUnit&) { playSpawnAnimation(); });
}

void BossUnitSkeletonAnimationController::playSpawnAnimation() {
    appear();
    onSpawnAnimationEvent.fire();
}

void BossUnitSkeletonAnimationController::playDieAnimation(const DamageableUnit::DieEventData& evData) {
    die();
    // Only the effect depends on withAnimation; the event below fires for every death.
    if (evData.withAnimation) VFXmanager::emit({.emitPos = transform().at(), .template_ = dieEffect});
    onDieAnimationEvent.fire();
}

void BossUnitSkeletonAnimationController::onLateFrame() {
    stepFlash(true);
    updateUnitDirection();
}

}
