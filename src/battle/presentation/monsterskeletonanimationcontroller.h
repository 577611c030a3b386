/*
 * Plays walk, death and hit flash for foes with a skeleton figure. Setup copies the motions for
 * the figure, starts the walk and takes the delay of death from the dead motion. The template
 * holds the shared steps, and the class for monsters maps the calls of the animation centre onto
 * them.
 */
#pragma once
// Animates a monster that is a figure of moving parts, for kinds that are large or few.
#include "battle/presentation/hitflash.h"
#include "battle/presentation/monsteranimationcenter.h"
#include "battle/presentation/skeletonanimationcontroller.h"
#include "battle/stats/unitstatcomponentdata.h"

namespace Tavik {

// What such a monster and a boss have in common: a walk, a death that takes as long as its motion, and a
// flash.
template <class T, class TTEMPLATE> class FoeAnimationController
    : public UnitSkeletonAnimationController<T, TTEMPLATE> {
public:
    static constexpr float DAMAGE_FLASH_DURATION = HitFlash::DURATION;

    // Takes the flash away.
    void resetMaterial() {
        _flash.reset();
        // Stopping the timer alone would leave the last opacity on the renderer.
        if (_flashing) _flashing->values.set(runtime::FLASH_OPACITY, 0.0f);
    }

protected:
    void onInitAnimTemplate(const TTEMPLATE& record, Actor* animState) override {
        UnitSkeletonAnimationController<T, TTEMPLATE>::onInitAnimTemplate(record, animState);
        _walkAnim = SkeletonAnimationExtension::createRuntimeAnimation(record.walkAnimation, animState);
        this->playAnimation(_walkAnim);
    }
    // Runs after the template has been read, so the motion is known. If the figure lacks it the
    // duration is 0, and so is the delay.
    void onInitWithUnit(T& owner) override { owner.setDieDelay(this->deadAnimation.duration()); }

    void appear() {
        resetMaterial();
        // Empties the track of the dead motion too, before the walk starts afresh.
        this->resetAnimations();
        this->playAnimation(_walkAnim);
    }
    void die() {
        resetMaterial();
        // Played on the request's own track and not as a one-shot, which would leave when done and
        // let the other tracks show again.
        this->playAnimation(this->deadAnimation);
    }
    void flashIfHurt(const TakeEffectResult& result, Ref<Renderer> renderer) {
        if (!hasFlag(result.flags, TargetHitFlag::Damaged)) return;
        // Remembered because the later steps of the flash are not handed a renderer.
        _flashing = renderer;
        _flash.start();
    }
    void stepFlash(bool isVisible) {
        if (!DungeonTime::enabled()) return;
        // The opacity is the time left over 0.25 seconds: 0.125 left gives 0.5. Once 0 has been
        // handed out in view, nothing more is written.
        if (auto opacity = _flash.step(DungeonTime::deltaTime(), isVisible); opacity && _flashing)
            _flashing->values.set(runtime::FLASH_OPACITY, *opacity);
    }
    // The dead keep looking where they did.
    void faceForward() {
        auto* stats = this->unit ? this->unit->statData() : nullptr;
        // Without stats the figure is not turned either.
        if (stats && stats->isAlive())
            this->updateUnitSkeletonDirection(this->unit->transformHolder->forward());
    }

    RuntimeSkeletonAnimation _walkAnim;

private:
    HitFlash _flash;
    Ref<Renderer> _flashing;
};

class MonsterUnitSkeletonAnimationController
    : public FoeAnimationController<DamageableUnit, MonsterUnitAnimationTemplateSO>,
      public IMonsterUnitAnimationController {
public:
    void OnInitWithUnit(MonsterUnit& monsterUnit) override;
    void OnTakeEffectAnimation(const TakeEffectResult& result, Ref<Renderer> renderer) override {
        flashIfHurt(result, renderer);
    }
    void OnUpdate(float deltaTime, bool isVisibleThisFrame) override;
    void OnLateUpdate(bool isVisibleThisFrame) override { stepFlash(isVisibleThisFrame); }
    void playSpawnAnimation() override { appear(); }
    void playDieAnimation() override { die(); }
    // Replaces the one-shot of the base, so both ways to report a death end in the same motion.
    void playDieAnimation(const DamageableUnit::DieEventData&) override { die(); }
    void updateUnitDirection() override { faceForward(); }
    void playDieKnockBack(const Unit&, const Unit&) override {}

protected:
    // Called by `initialize` only when there is a figure, so `skAnim` is set. If the figure also
    // ran by itself, it would be stepped twice.
    void onInitSkeleton(Actor&) override { skAnim->runs = false; }  // the centre steps it
};

class StaticMonsterUnitSkeletonAnimationController : public MonsterUnitSkeletonAnimationController {};

}
