#pragma once
// A short visual effect as the files of skills, heroes and pick-ups name it:
//
//   "hitTemplate": {"vfxType": "ParticleSystem", "assetTemplate": "VisualEffect/Puff"}
//
// One that is left out shows nothing.
#include "runtime/assets/reference.h"
#include "runtime/names.h"

namespace Tavik {

NAMED_ENUM(VFXType, std::int32_t, None, ObjectTemplate, ParticleSystem);

struct VFXTemplate {
    bool sizeInheritParent = false, angleInheritParent = false;  // whether those of a request count
    VFXType vfxType = VFXType::None;
    // Has a particle system on its root. The effect is one particle of that, with its companions.
    Asset<SceneObject> assetTemplate;

    void fields(FieldList& f) {
        f("sizeInheritParent", sizeInheritParent)("angleInheritParent", angleInheritParent);
        f("vfxType", vfxType)("assetTemplate", assetTemplate);
    }
};

struct VFXRequest {
    Vec3 emitPos = {};
    Vec3 size = {1, 1, 1};
    float angle = 0;  // degrees
    VFXTemplate template_ = {};
};

}
