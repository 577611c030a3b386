/*
 * Steers a model through one component and loads new ones. A load picks the asset type from the
 * path, and the makeModel overload for that type builds an object around a figure or copies a
 * template, so callers get the same handle either way. Animation calls pass through to the
 * animator that onCreated settles on.
 */
#include "ui/models/modelcontroller.h"

#include "platform/assets/assetmanager.h"
#include "runtime/figures/figurerenderer.h"
#include "runtime/scene.h"

namespace Tavik {

void AnimatedModelController::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("animator", animator)("spawnOffset", spawnOffset);
}

void AnimatedModelController::onCreated() {
    if (!animator) animator = object().getInChildren<runtime::Animator>();
}

void AnimatedModelController::setLayer(int layer) {
    for (auto& transform : object().getAllInChildren<Transform>(true)) transform->object().layer = layer;
}

void AnimatedModelController::setMeshLayer(int layer) {
    // Objects without a Renderer keep their layer: after setLayer(3) and setMeshLayer(5) a bare
    // child is on 3 and a drawn one on 5.
    for (auto& renderer : object().getAllInChildren<Renderer>(true)) renderer->object().layer = layer;
}

void AnimatedModelController::setAnimatorUpdateMode(runtime::AnimatorUpdateMode mode) {
    if (animator) animator->updateMode = mode;
}

void AnimatedModelController::setAnimatorParameter(Parameter key, float value) {
    if (animator) animator->setFloat(key, value);
}

void AnimatedModelController::setAnimatorTrigger(const std::string& name) {
    if (animator) animator->setTrigger(name);
}

void AnimatedModelController::setAnimatorController(Ptr<runtime::AnimatorController> controller) {
    if (animator) animator->setController(std::move(controller));
}

void AnimatedModelController::recycle() { runtime::destroy(object()); }

void AnimatedModelController::clear() {
    transform().setPosition({});
    transform().setRotation({});
}

// ---- of figures

void SkeletonAnimatedModelController::fields(FieldList& f) {
    AnimatedModelController::fields(f);
    f("sortingLayer", sortingLayer)("sortingOrder", sortingOrder)("_skeleton", _skeleton);
}

void SkeletonAnimatedModelController::onCreated() {
    AnimatedModelController::onCreated();
    if (_skeleton.empty())
        for (auto& figure : object().getAllInChildren<runtime::FigureRenderer>(true))
            _skeleton.push_back(figure);
    for (auto& renderer : _skeleton) {
        renderer->setSortingLayer(sortingLayer);
        // Added, not assigned, so that the figures keep their order among themselves: with a
        // sortingOrder of 10, orders 0 and 2 become 10 and 12.
        renderer->sortingOrder += sortingOrder;
    }
}

// ---- loading

static Ref<AnimatedModelController> makeModel(const std::string& name, const Ptr<runtime::Figure>& figure) {
    SceneObject& model = runtime::createObject(name);
    auto& renderer = model.add<runtime::FigureRenderer>();
    renderer.actor.setFigure(figure);
    renderer.actor.play(0, renderer.motion, true);
    model.add<runtime::Animator>();
    // Comes last, so that its onCreated finds the renderer and the animator on the object.
    return model.add<SkeletonAnimatedModelController>();
}

static Ref<AnimatedModelController> makeModel(const std::string&,
                                              const Ptr<AnimatedModelController>& source) {
    return runtime::instantiate(*source);
}

template <class Source> static ModelFuture loadFrom(const std::string& path) {
    // The callback holds its own copy of the path, as it may run after the caller's string is
    // gone.
    return futures::tryMap(AssetManager::assetLoader().loadAssetAsync<Source>(path),
                           [path](const Ptr<Source>& source) {
                               if (!source)
                                   throw TavikAssetException("The model " + path + " cannot be loaded.");
                               return makeModel(path, source);
                           });
}

ModelFuture loadAnimatedModel(const std::string& path) {
    // Case and slash count: "Figures/Wren" loads a figure, "figures/Wren" a template. The loader
    // gets the whole path, prefix included.
    return path.starts_with("Figures/") ? loadFrom<runtime::Figure>(path)
                                        : loadFrom<AnimatedModelController>(path);
}

}
