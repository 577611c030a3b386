/*
 * Records filled by field name from the motion files. Each derived record lists the fields of its
 * base first, so a boss file also takes the idle, walk and dead motions. Controllers make runtime
 * copies of these requests, one for each unit, because the motion that is looked up belongs to a
 * single figure while the record is shared.
 */
#pragma once
// Which motion a unit plays on which occasion. Each is a file that many units share:
// <key>.monstermotions.json, <key>.bossmotions.json and <key>.heromotions.json.
#include "battle/effects/vfxtemplate.h"
#include "battle/presentation/blendspace.h"

namespace Tavik {

struct UnitAnimationTemplateSO {
    SkeletonAnimationRequest deadAnimation;
    void fields(FieldList& f) { f("deadAnimation", deadAnimation); }
};

struct MonsterUnitAnimationTemplateSO : UnitAnimationTemplateSO {
    SkeletonAnimationRequest idleAnimation, walkAnimation;
    void fields(FieldList& f) {
        UnitAnimationTemplateSO::fields(f);
        f("idleAnimation", idleAnimation)("walkAnimation", walkAnimation);
    }
};

struct BossUnitAnimationTemplateSO : MonsterUnitAnimationTemplateSO {
    SkeletonAnimationRequest attack1, attack2;
    std::vector<SkeletonAnimationRequest> animationList;  // all else that its tree asks for
    void fields(FieldList& f) {
        MonsterUnitAnimationTemplateSO::fields(f);
        f("attack1", attack1)("attack2", attack2)("animationList", animationList);
    }
};

struct CharacterUnitAnimationTemplateSO : UnitAnimationTemplateSO {
    SkeletonAnimationRequest mainSkillCastAnimation;
    // The two spaces need different layer indexes: each motion takes track layerIndex * 4 + i, and
    // the space that enters second would stop the tracks of the first.
    SkeletonBlendSpace1D locomotionUpperBlendSpace, locomotionLowerBlendSpace;
    VFXTemplate healEffect, hurtEffect, ultimateEffect;
    void fields(FieldList& f) {
        UnitAnimationTemplateSO::fields(f);
        f("mainSkillCastAnimation", mainSkillCastAnimation);
        f("locomotionUpperBlendSpace", locomotionUpperBlendSpace);
        f("locomotionLowerBlendSpace", locomotionLowerBlendSpace);
        f("healEffect", healEffect)("hurtEffect", hurtEffect)("ultimateEffect", ultimateEffect);
    }
};

}
