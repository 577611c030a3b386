#pragma once
// Heroes stand, walk and look where their units go, and strike when their main weapon fires:
//
//   {"CharacterSkeletonAnimationController": {"animTemplate": "Figures/Hero"}}
//
// The unit calls initializeByUnit, and tells of casts, hits and its death.
#include "battle/presentation/skeletonanimationcontroller.h"

namespace Tavik {

// What the lead and those who follow him have in common.
class HeroAnimationController
    : public UnitSkeletonAnimationController<Unit, CharacterUnitAnimationTemplateSO> {
public:
    void onLateFrame() override;

protected:
    void onInitAnimTemplate(const CharacterUnitAnimationTemplateSO& record, Actor* animState) override;
    void onInitWithUnit(Unit& owner) override;
    void playCast();

    float _walkBlendDamping = 0.05f;  // seconds from standing to a full walk

private:
    void standUpIfAlive();

    RunTimeSkeletonBlendSpace1D _lowerBlendSpace, _upperBlendSpace;
    RuntimeSkeletonAnimation _mainWeaponAttackAnimation;
    Vec2 _lastUnitPos;
};

class CharacterSkeletonAnimationController : public HeroAnimationController {
public:
    void fields(FieldList& f);
    void playMainSkillCastAnimation() { playCast(); }
    void playUltimateAnimation();
    // Shows healing, and health that is lost; that also shakes the device.
    void playTakeEffectAnimation(const TakeEffectResult& evPayload);

private:
    void show(VFXTemplate CharacterUnitAnimationTemplateSO::*effect);
};

class SupportCharacterSkeletonAnimationController : public HeroAnimationController {
public:
    void playMainWeaponCastAnimation() { playCast(); }
};

}
