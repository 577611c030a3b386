#pragma once
// Between a monster and whatever animates it. The centre hands on what happens to the monster, steps the
// animation less often the more monsters there are, and tells the monster when it leaves the view.
#include "battle/units/damageableunit.h"
#include "runtime/draw/renderer.h"

namespace Tavik {

class MonsterInstanceManager;
class MonsterUnit;

class IMonsterUnitAnimationController {
public:
    virtual ~IMonsterUnitAnimationController() = default;
    virtual void OnInitWithUnit(MonsterUnit& unit) = 0;
    virtual void OnTakeEffectAnimation(const TakeEffectResult& result, Ref<Renderer> renderer) = 0;
    virtual void OnUpdate(float deltaTime, bool isVisibleThisFrame) = 0;
    virtual void OnLateUpdate(bool isVisibleThisFrame) = 0;
    virtual void playSpawnAnimation() = 0;
    virtual void playDieAnimation() = 0;
    virtual void updateUnitDirection() = 0;
    virtual void playDieKnockBack(const Unit& victim, const Unit& murderer) = 0;
};

class MonsterUnitAnimationControlCenter : public SceneComponent {
public:
    // Finds the controller beside it and the first renderer below it. Either may be missing.
    void init(Ref<MonsterUnit> owner);
    void playSpawnAnimation();
    void playTakeEffectAnimation(const TakeEffectResult& result);
    void playDieAnimation(const DamageableUnit::DieEventData& evData);

    void onFrame() override;
    void onLateFrame() override;

    Ref<MonsterUnit> unit;
    Ref<IMonsterUnitAnimationController> animationController;
    Ref<Renderer> animRenderer;
    bool isVisibleThisFrame = false;

private:
    bool isDue() const;
    void reportVisibility();

    static constexpr int NEVER = std::numeric_limits<int>::min();
    Ref<MonsterInstanceManager> _monsterInstanceManager;
    int _lastUpdateDirectionFrame = NEVER;
    bool _hasReported = false;  // since it appeared
};

// For a boss that is a flip-book: he has no turns, so his late step comes in every frame.
class BossUnitFlipBookAnimationController : public MonsterUnitAnimationControlCenter {
public:
    void onLateFrame() override;
};

}
