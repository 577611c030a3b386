#pragma once
// The handle on a model that a screen shows: a figure, or a whole template with this on its root.
#include "core/names.h"
#include "core/scenetools/recyclable.h"
#include "runtime/animation/animator.h"
#include "runtime/draw/renderer.h"

namespace Tavik {

class AnimatedModelController : public SceneComponent, public ZephEngineBridge::IRecyclable {
public:
    using Parameter = runtime::Animator::Parameter;

    void fields(FieldList& f);
    Ref<runtime::Animator> animator;  // none: the first at or below it, if any
    Vec3 spawnOffset;

    void setLayer(int layer);      // of all its objects
    void setMeshLayer(int layer);  // of those that are drawn

    // Without an animator these do nothing.
    virtual void setAnimatorUpdateMode(runtime::AnimatorUpdateMode mode);
    void setAnimatorParameter(Parameter key, float value);
    void setAnimatorParameter(Parameter key, int value) { setAnimatorParameter(key, float(value)); }
    void setAnimatorParameter(Parameter key, bool value) { setAnimatorParameter(key, float(value)); }
    void setAnimatorTrigger(const std::string& name);
    void setAnimatorController(Ptr<runtime::AnimatorController> controller);

    void onCreated() override;

    // Models wait in no pool: one that is recycled is destroyed.
    void assignPool(std::weak_ptr<IObjectPool>) override {}
    void recycle() override;
    void start() override {}
    void clear() override;
    bool inPool() const override { return _inPool; }
    void setInPool(bool waits) override { _inPool = waits; }

private:
    bool _inPool = false;
};

// A model made of figures, which it sorts in when it is created.
class SkeletonAnimatedModelController : public AnimatedModelController {
public:
    void fields(FieldList& f);
    std::string sortingLayer = "Default";
    int sortingOrder = 0;  // is added to that of each

    void onCreated() override;

private:
    List<Ref<Renderer>> _skeleton;  // none: all figures at and below it
};

using ModelFuture = Future<Ref<AnimatedModelController>>;

// A new model in the scene: of the figure where the path is like "Figures/Wren", else of the template there.
// Fails where there is none.
ModelFuture loadAnimatedModel(const std::string& path);

}
