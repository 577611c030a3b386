#pragma once
// How an attack skill looks, Templates/SkillTemplate/<name>.skill.json:
//
//   {"actionEventHolder": {"template": "Templates/Projectile/Arrow"},
//    "hitTemplate": {"vfxType": "ParticleSystem", "assetTemplate": "VisualEffect/Skills/Splinters"}}
#include "battle/effects/vfxtemplate.h"
#include "battle/projectiles/actionevent.h"

namespace Tavik {

struct SkillTemplateSO {
    ActionEventHolder actionEventHolder;  // the projectile
    bool inheritPivotDirection = false;   // an orbit turns with its owner
    VFXTemplate onCastEffectTemplate, hitTemplate, expireTemplate;
    bool playDefaultHitSound = true;

    void fields(FieldList& f) {
        f("actionEventHolder", actionEventHolder)("inheritPivotDirection", inheritPivotDirection);
        f("onCastEffectTemplate", onCastEffectTemplate)("hitTemplate", hitTemplate);
        f("expireTemplate", expireTemplate)("playDefaultHitSound", playDefaultHitSound);
    }
};

}
