/*
 * Passes a monster's events to its animation controller and shares out the cost of stepping it.
 * `init` finds the parts, lets the controller meet the unit and only then starts the spawn motion.
 * Each frame sets the depth of the view and steps the controller if it is due; each late frame
 * steps the effects, turns the monster now and then and reports at the end whether it is seen.
 */
#include "battle/presentation/monsteranimationcenter.h"

#include "battle/monsters/monsterinstancemanager.h"
#include "battle/monsters/monsterunit.h"
#include "battle/space/fieldofview.h"

namespace Tavik {

void MonsterUnitAnimationControlCenter::init(Ref<MonsterUnit> owner) {
    animationController = object().get<IMonsterUnitAnimationController>();
    animRenderer = object().getInChildren<Renderer>(true);
    unit = owner;
    // Before the spawn motion, because a controller may look its motions up here.
    if (unit && animationController) animationController->OnInitWithUnit(*unit);
    _monsterInstanceManager = MonsterInstanceManager::instance();
    playSpawnAnimation();
}

void MonsterUnitAnimationControlCenter::playSpawnAnimation() {
    isVisibleThisFrame = true;
    _hasReported = false;
    // Makes the next late frame turn the monster at once instead of waiting out the usual frames.
    _lastUpdateDirectionFrame = NEVER;
    if (animationController) animationController->playSpawnAnimation();
}

void MonsterUnitAnimationControlCenter::playTakeEffectAnimation(const TakeEffectResult& result) {
    if (animationController) animationController->OnTakeEffectAnimation(result, animRenderer);
}

void MonsterUnitAnimationControlCenter::playDieAnimation(const DamageableUnit::DieEventData& evData) {
    // Counts as seen until the next report, so that the first late step of the death is not taken
    // for one out of sight.
    isVisibleThisFrame = true;
    _lastUpdateDirectionFrame = NEVER;
    if (!evData.withAnimation || !animationController) return;
    animationController->playDieAnimation();
    // Without a killer the victim is passed twice, which makes the difference of their places
    // zero.
    animationController->playDieKnockBack(*evData.victim,
                                          evData.murderer ? *evData.murderer : *evData.victim);
}

bool MonsterUnitAnimationControlCenter::isDue() const {
    constexpr int FOR_ONE_FRAME = 512;
    if (!_monsterInstanceManager) return true;
    // Up to 511 monsters give 1, so every frame; 1000 give 2 and 1600 give 4.
    int everyFrames = _monsterInstanceManager->monsterContainerCount() / FOR_ONE_FRAME + 1;
    // Reads the unit unchecked; both callers have made sure of it.
    return unit->isOnShowingChunk && unit->updatedFrame % everyFrames == 0;
}

void MonsterUnitAnimationControlCenter::onFrame() {
    if (!unit || !animRenderer) return;
    constexpr float DEPTH_PER_HEIGHT = 0.0064f;
    Transform& view = animRenderer->transform();
    Vec2 place = view.localPosition().xy();
    // By way of the monster's own place, so that the view's is worked out once a frame and not twice.
    float height = transform().at().y + (&view == &transform() ? 0 : place.y);
    // The depth follows the height on the field: a monster at 10 with its view 0.5 above it gets
    // 10.5 * 0.0064 = 0.0672.
    view.setLocalPosition({place, height * DEPTH_PER_HEIGHT});

    if (animationController && isDue())
        animationController->OnUpdate(DungeonTime::deltaTime(), animRenderer->isVisible());
}

void MonsterUnitAnimationControlCenter::onLateFrame() {
    if (!unit) return;
    if (animationController) {
        constexpr int TURNS_AFTER = 10;  // frames
        if (isDue()) animationController->OnLateUpdate(isVisibleThisFrame);
        // After a turn at frame 100 the next comes at 111. NEVER is the smallest int, so adding to
        // it cannot overflow.
        if (_lastUpdateDirectionFrame + TURNS_AFTER < unit->updatedFrame) {
            _lastUpdateDirectionFrame = unit->updatedFrame;
            animationController->updateUnitDirection();
        }
    }
    // Last, so the step above worked with what the frame before had found.
    reportVisibility();
}

void MonsterUnitAnimationControlCenter::reportVisibility() {
    if (!animRenderer) return;
    // The camera also draws what the frame of a wide window covers.
    bool isSeen = animRenderer->isVisible() && seenField().overlaps(animRenderer->bounds());
    // The first finding after a spawn is told in any case, later ones only when they differ.
    if (_hasReported && isSeen == isVisibleThisFrame) return;
    _hasReported = true;
    isVisibleThisFrame = isSeen;
    unit->outOfView(!isVisibleThisFrame);
}

void BossUnitFlipBookAnimationController::onLateFrame() {
    // Asks the renderer alone and does not tell the unit; `onFrame` is still the inherited one.
    isVisibleThisFrame = animRenderer && animRenderer->isVisible();
    if (!animationController) return;
    animationController->OnLateUpdate(isVisibleThisFrame);
    animationController->updateUnitDirection();
}

}
