#pragma once
// Shows the short effects of the battle: hits, heals, puffs of smoke.
//
//   VFXmanager::emit({.emitPos = victim.position(), .template_ = hitTemplate});
//
// No object is made for an effect. Each template has a copy in the scene, which is carried from request to
// request at the end of the frame and emits one particle at each.
#include <unordered_map>

#include "battle/effects/vfxtemplate.h"

namespace Tavik {

// The copies of one template.
class ObjectContainer : public SceneComponent {
public:
    void init(Ptr<SceneObject> obj) { sourceTemplate = std::move(obj); }
    // With an angle, a copy that nobody else gets before the next `clear`; without, always the same one.
    SceneObject& getObj(bool withAngle);
    SceneObject& getSingleReuseObject();
    void clear() { _handedOut = 0; }

    Ptr<SceneObject> sourceTemplate;

private:
    SceneObject& copyIn(Ref<SceneObject>& place);
    Ref<SceneObject> _singleReuseObject;
    std::vector<Ref<SceneObject>> _turnedCopies;
    std::size_t _handedOut = 0;  // the first so many of them
};

class VFXmanager : public SceneComponent {
public:
    static constexpr auto FRAME_ROW = runtime::BAND_EFFECTS;  // what the late frame asks for shows at once
    static VFXmanager& instance();                            // made when the scene has none

    // Nothing for a request without a template. Throws ArgumentOutOfRangeException for an unknown type.
    static void emit(const VFXRequest& request);
    // The effect "VisualEffect/" + effectName, as soon as it is loaded.
    static void lazyEmit(const std::string& effectName, Vec2 pos);

    void addEmitQueue(const VFXRequest& request);
    void emitQueuedEffects();
    ParticleSystem& checkExistingEffect_PFX(const VFXRequest& request);
    static void emit_PFX(ParticleSystem& particleSystem, const VFXRequest& request);

    void onLateFrame() override;

    std::unordered_map<const SceneObject*, Ref<ObjectContainer>> pfxMap;
    // Templates of the type ObjectTemplate are only noted; they show nothing.
    std::unordered_map<const SceneObject*, Ptr<SceneObject>> templateFXmap;

private:
    std::vector<VFXRequest> _particleRequestsQueue;
};

}
