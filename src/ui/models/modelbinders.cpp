/*
 * Shows animated models that load asynchronously, either as children of an object in the world or
 * as the picture of a studio slot. A new path drops the old model and starts a load; the model
 * that arrives becomes the current one, and actions that waited for it, such as a trigger, then
 * run on it. Turning inactive gives up the model but keeps the path, so turning active can load it
 * again. The canvas variants also hold a slot index, which goes back to the studio except after a
 * failed load.
 */
#include "ui/models/modelbinders.h"

#include "platform/assets/assetmanager.h"
#include "ui/models/studio.h"

namespace Tavik {

using Model = Ref<AnimatedModelController>;
using runtime::AnimatorController;

constexpr Color INVISIBLE{0, 0, 0, 0};

static void logFailure(const std::string& what, const std::exception_ptr& cause) {
    LogUtil::logException(Exception(what + " (" + messageOf(cause) + ")"));
}

static Future<Ptr<AnimatorController>> loadAnimatorController(const std::string& name) {
    auto load = AssetManager::assetLoader().loadAssetAsync<AnimatorController>(
        name, AssetLoadOption::TrackAssetExist);
    return futures::tryMap(load, [name](const Ptr<AnimatorController>& controller) {
        // A missing asset becomes a failed future here, so callers deal with a controller or an
        // exception, not with null.
        if (!controller) throw TavikAssetException("There is no animator controller " + name + ".");
        return controller;
    });
}

// ---- what both binders do

void AnimatedModelBinderBase::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("canSetTrigger", canSetTrigger)("canSetAnimatorController", canSetAnimatorController);
}

void AnimatedModelBinderBase::monitorProperties() {
    ViewBinder::monitorProperties();
    monitorProperty("clearAnimatedModel", [this](const IUIProperty&) {
        // The path goes too, otherwise the next activation would load the model again.
        modelPath.clear();
        clearModel();
    });
    monitor("animatedModel", &AnimatedModelBinderBase::changeModel);
    if (canSetAnimatorController)
        monitor("animatorController", &AnimatedModelBinderBase::changeAnimatorController);
    if (canSetTrigger) monitor("animatorTrigger", &AnimatedModelBinderBase::setTrigger);
}

void AnimatedModelBinderBase::changeModel(const std::string& path) {
    bool isBlank = trimText(path).empty();
    // A path that is already shown or loading is left alone. A failed load empties modelPath, so
    // the same path can be tried again after it.
    if (!isBlank && path == modelPath) return;
    clearModel();
    // Waiting actions were meant for the former path. clearModel() leaves them in the queue, so a
    // load cut short by deactivation still finds them when it is repeated.
    _postSetModelActions.clear();
    modelPath = isBlank ? "" : path;
    load();
}

void AnimatedModelBinderBase::onActivated() { load(); }

void AnimatedModelBinderBase::load() {
    if (modelPath.empty()) return;
    _setModelFutureControl.setFuture(
        setModel(std::string(modelPath)), [this](const Model& model) { postSetModel(model); },
        [this](const std::exception_ptr& cause) { onSetModelFailure(cause); });
}

void AnimatedModelBinderBase::clearModel() {
    _setModelFutureControl.clear();
    _currentModel = nullptr;
}

void AnimatedModelBinderBase::postSetModel(const Model& ctrl) {
    _currentModel = ctrl;
    // The queue is emptied before the first action runs, so an action may add others without
    // disturbing this loop. The current model is checked before each action, and if one of them
    // clears it, the rest do nothing.
    for (auto& action : std::exchange(_postSetModelActions, {})) dispatchPostSetAction(action);
}

void AnimatedModelBinderBase::onSetModelFailure(const std::exception_ptr& exception) {
    logFailure("Unable to load animated model: " + std::exchange(modelPath, {}), exception);
}

void AnimatedModelBinderBase::addPostSetModelAction(Action action) {
    // Once the load is complete, an action that finds no model is dropped, not kept for a later
    // one.
    if (_setModelFutureControl.isCompleted()) return dispatchPostSetAction(action);
    _postSetModelActions.push_back(std::move(action));
}

void AnimatedModelBinderBase::dispatchPostSetAction(const Action& action) {
    if (_currentModel) action(*_currentModel);
}

void AnimatedModelBinderBase::setTrigger(const std::string& triggerName) {
    addPostSetModelAction([triggerName](auto& model) { model.setAnimatorTrigger(triggerName); });
}

void AnimatedModelBinderBase::changeAnimatorController(const std::string& name) {
    loadAnimatorController(name).onComplete(live(this, [this, name](const auto& loaded) {
        if (loaded.hasException())
            return logFailure("Unable to set animator controller: " + name, loaded.exception());
        // Model and controller may arrive in either order: if the model is there, the controller
        // is set at once, and while the model is loading it waits in the queue.
        addPostSetModelAction(
            [controller = loaded.value()](auto& model) { model.setAnimatorController(controller); });
    }));
}

// ---- in the world

// Unless the binder has it by then.
static void recycleInNextFrame(const Model& model, const Ref<AnimatedModelBinder>& binder) {
    NextFrame::execute(
        [=] {
            if (model && !(binder && binder->currentModel() == model)) model->recycle();
        },
        1);
}

ModelFuture AnimatedModelBinder::setModel(const std::string& path) {
    // Nobody may be waiting any more when it comes.
    return futures::map(
        AnimatedModelRenderProperty::sLoadModelFunc(path),
        [self = Ref<AnimatedModelBinder>(this)](const Model& model) { recycleInNextFrame(model, self); });
}

void AnimatedModelBinder::postSetModel(const Model& ctrl) {
    // The model is not taken over, so the check that setModel() has arranged for the next frame
    // recycles it. The path stays, and the next activation loads again.
    if (!object().isActive()) return;
    ctrl->object().setParent(&object(), false);
    ctrl->transform().setLocalPosition({});
    ctrl->transform().setLocalRotation({});
    ctrl->transform().setLocalScale({1, 1, 1});
    // Comes last, so that waiting actions run on a model that already stands in its place.
    AnimatedModelBinderBase::postSetModel(ctrl);
}

void AnimatedModelBinder::clearModel() {
    // Has to come before the base call, which forgets the model. By the next frame the binder no
    // longer has it, unless it took the same one again.
    if (currentModel()) recycleInNextFrame(currentModel(), this);
    AnimatedModelBinderBase::clearModel();
}

// ---- a slot of the studio

void StudioView::takeImage(const SceneObject& object) {
    if (!myRawImage) myRawImage = object.get<runtime::RawImage>();
    _color = myRawImage->color;
}

Validation<ModelFuture> StudioView::takeSlot(const std::string& modelPath) {
    auto answer = AnimatedModelStudio::instance()->setModel(
        modelPath, formatText("{0}#{1}", modelPath, modelRenderChannel));
    // The former slot is given up even if the studio refuses the new one. This must precede the
    // storing of the new index, because it ends by setting the index to -1.
    cleanUpModel();
    if (answer.hasException()) return Validation<ModelFuture>::failure(answer.exception());
    auto& slot = answer.value();
    _modelRenderIndex = slot.index;
    myRawImage->texture = slot.texture;
    // Until the model arrives, the image is either plain white, so that the slot's texture shows
    // untinted, or fully transparent. showModel() then brings back the image's own colour.
    myRawImage->color = slot.renderLoading ? Color{1, 1, 1, 1} : INVISIBLE;
    return Validation<ModelFuture>::success(slot.modelCtrlFuture);
}

void StudioView::showModel() {
    myRawImage->color = _color;
    if (holdsSlot()) AnimatedModelStudio::instance()->enableModelCamera(_modelRenderIndex);
}

void StudioView::cleanUpModel() {
    // The studio may already be gone, in which case only the view's own state is reset.
    if (auto& studio = AnimatedModelStudio::instance(); studio && holdsSlot())
        studio->clearModel(_modelRenderIndex);
    forgetSlot();
}

void StudioView::forgetSlot() {
    _modelRenderIndex = -1;
    if (!myRawImage) return;
    myRawImage->texture = nullptr;
    myRawImage->color = _color;
}

// ---- on the canvas

void ViewAnimatedModelTextureBinder::fields(FieldList& f) {
    AnimatedModelBinderBase::fields(f);
    f("myRawImage", myRawImage)("modelRenderChannel", modelRenderChannel);
}

ModelFuture ViewAnimatedModelTextureBinder::setModel(const std::string& path) {
    auto slot = takeSlot(path);
    if (!slot.hasException()) return slot.value();
    logFailure("Unable to set animated model: " + path, slot.exception());
    // A refusal takes the same path as a failed load, so onSetModelFailure() empties modelPath
    // here as well.
    return futures::failure<Model>(slot.exception());
}

void ViewAnimatedModelTextureBinder::postSetModel(const Model& ctrl) {
    AnimatedModelBinderBase::postSetModel(ctrl);
    // A model that arrives while the object is inactive gives its slot back at once. The path
    // remains for onActivated().
    object().isActive() ? showModel() : clearModel();
}

void ViewAnimatedModelTextureBinder::onSetModelFailure(const std::exception_ptr& exception) {
    // Not cleanUpModel(): the failed load has already freed the slot, and its index must not be
    // cleared a second time.
    forgetSlot();
    AnimatedModelBinderBase::onSetModelFailure(exception);
}

void ViewAnimatedModelTextureBinder::clearModel() {
    AnimatedModelBinderBase::clearModel();
    cleanUpModel();
}

void ViewAnimatedModelTextureBinder::onActivated() {
    // A slot that is still held means that the model is shown or on its way, so a second load is
    // not needed.
    if (!holdsSlot()) AnimatedModelBinderBase::onActivated();
}

// An inactive one may still be waiting for its model.
void ViewAnimatedModelTextureBinder::onDestroyed() {
    cleanUpModel();
    AnimatedModelBinderBase::onDestroyed();
}

// ---- without logic

void ViewStaticAnimatedModelTexture::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("myRawImage", myRawImage)("modelRenderChannel", modelRenderChannel);
    f("modelPath", modelPath)("animatorPath", animatorPath);
}

void ViewStaticAnimatedModelTexture::onCreated() {
    trimText(modelPath).empty() ? setEnabled(false) : takeImage(object());
}

void ViewStaticAnimatedModelTexture::loadModel() {
    if (holdsSlot()) return;
    Future<Ptr<AnimatorController>> animator;
    // Started before the model's load, so that both can run side by side. With a blank path the
    // future stays empty, and onArrival stops after showing the model.
    if (!trimText(animatorPath).empty()) animator = loadAnimatorController(animatorPath);
    auto slot = takeSlot(modelPath);
    if (slot.hasException()) return LogUtil::logException(slot.exception());

    auto onArrival = [this, animator](const Model& model) {
        // The model is shown without waiting for its controller, which is set whenever it arrives.
        showModel();
        if (!animator) return;
        _loadAnimatorFutureControl.setFuture(
            animator,
            [model](const Ptr<AnimatorController>& controller) { model->setAnimatorController(controller); },
            [](const std::exception_ptr& cause) { LogUtil::logException(cause); });
    };
    _loadModelFutureControl.setFuture(slot.value(), onArrival, [this](const std::exception_ptr& cause) {
        // With the slot forgotten, holdsSlot() is false, and the next activation tries the same
        // path again.
        forgetSlot();
        LogUtil::logException(cause);
    });
}

void ViewStaticAnimatedModelTexture::onDeactivated() {
    // Both waits end before the slot is given up, so that a late model or controller does not
    // reach a view without a slot.
    _loadModelFutureControl.clear();
    _loadAnimatorFutureControl.clear();
    cleanUpModel();
}

}
