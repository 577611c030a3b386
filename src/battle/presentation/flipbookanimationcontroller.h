#pragma once
// Animates the monsters that come by the hundred. It steps no figure: it writes five values, and a
// FlipBookRenderer picks its picture by them. It also throws the dying monster back from whoever killed it.
#include "battle/effects/vfxtemplate.h"
#include "battle/presentation/hitflash.h"
#include "battle/presentation/monsteranimationcenter.h"

namespace Tavik {

class MonsterUnitFlipBookAnimationController : public SceneComponent, public IMonsterUnitAnimationController {
public:
    static constexpr float DamageFlashDuration = HitFlash::DURATION;
    static constexpr float KB_DURATION = 0.3f, KB_VEL = 3;  // of the throw, which eases out

    float dieDelay = 0.45f;
    bool animateHurtOpacity = true;
    VFXTemplate dieEffect;  // where it dies in view
    void fields(FieldList& f);

    void OnInitWithUnit(MonsterUnit& unit) override;
    void OnTakeEffectAnimation(const TakeEffectResult& result, Ref<Renderer> renderer) override;
    void OnUpdate(float, bool) override {}
    void OnLateUpdate(bool isVisibleThisFrame) override;
    void playSpawnAnimation() override;
    void playDieAnimation() override;
    void updateUnitDirection() override;
    void playDieKnockBack(const Unit& victim, const Unit& murderer) override;

    // Writes the values to the renderer; takes them away and forgets them.
    void apply();
    void clear();
    void onActivated() override { apply(); }
    void onDeactivated() override { clear(); }

private:
    struct Values {
        float flashOpacity = 0, startTime = 0, flipX = 0, state = 0, flashStartTime = 0;
    };
    void begin(float state);
    void stepKnockBack(float deltaTime, bool isVisible);

    Ref<Renderer> _renderer;
    Ref<MonsterUnit> _unit;
    Values _values;
    HitFlash _flash;
    float _kbTimer = -1;
    Vec2 _kbVel;
};

}
