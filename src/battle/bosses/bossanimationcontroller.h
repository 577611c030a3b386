#pragma once
// Animates a boss. Beside his walk and his death it plays what his tree asks for, by name.
#include "battle/bosses/bossunit.h"
#include "battle/presentation/monsterskeletonanimationcontroller.h"

namespace Tavik {

class BossUnitSkeletonAnimationController final
    : public FoeAnimationController<BossUnit, BossUnitAnimationTemplateSO> {
public:
    VFXTemplate dieEffect;
    void fields(FieldList& f);

    // For the other components of his template.
    VoEvent<> onSpawnAnimationEvent, onDieAnimationEvent;

    using FoeAnimationController::playAnimation;
    // Whatever the case of its letters; nothing for a name that his file does not list. One that does not
    // loop and lies above the walk gives way to that again when it is done.
    void playAnimation(std::string_view animationName);
    // Of two with the same name the first stays. One that the figure lacks is ignored.
    void addRuntimeAnimation(const RuntimeSkeletonAnimation& anim);

    void playSpawnAnimation();
    void playTakeEffectAnimation(const TakeEffectResult& result) { flashIfHurt(result, skAnim); }
    void playDieAnimation(const DamageableUnit::DieEventData& evData) override;
    void updateUnitDirection() { faceForward(); }

    void onActivated() override;
    void onLateFrame() override;

protected:
    void onInitAnimTemplate(const BossUnitAnimationTemplateSO& record, Actor* animState) override;

private:
    const RuntimeSkeletonAnimation* find(std::string_view name) const;
    std::vector<RuntimeSkeletonAnimation> _runtimeSkeletonAnimations;
    Registration _spawnReg;
};

// The sheets of a monster that is drawn from them, by name; a file <key>.spritesheet.json.
struct MonsterSpriteSheetData {
    std::vector<std::string> names;
    std::vector<Asset<Material>> materials;
    void fields(FieldList& f) { f("names", names)("materials", materials); }
};

}
