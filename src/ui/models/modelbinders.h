#pragma once
// Binders that show the model whose path is "animatedModel"; a blank one, or any "clearAnimatedModel", takes
// it away. Where they may, they hand "animatorTrigger" and "animatorController" (an asset's key) on to it, as
// soon as it is there. An inactive one holds no model.
#include "runtime/canvas/image.h"
#include "ui/models/modelcontroller.h"
#include "ui/view/binder.h"

namespace Tavik {

class AnimatedModelBinderBase : public ViewBinder {
public:
    using Action = std::function<void(AnimatedModelController&)>;

    void fields(FieldList& f);
    bool canSetTrigger = false, canSetAnimatorController = false;

    void monitorProperties() override;
    virtual void changeModel(const std::string& path);
    virtual void clearModel();
    virtual void setTrigger(const std::string& triggerName);
    void addPostSetModelAction(Action action);  // at once, unless the model is being loaded
    const Ref<AnimatedModelController>& currentModel() const { return _currentModel; }

    void onActivated() override;
    void onDeactivated() override { clearModel(); }

protected:
    virtual ModelFuture setModel(const std::string& path) = 0;
    virtual void postSetModel(const Ref<AnimatedModelController>& ctrl);
    virtual void onSetModelFailure(const std::exception_ptr& exception);
    virtual void dispatchPostSetAction(const Action& action);

    std::string modelPath;

private:
    void load();
    void changeAnimatorController(const std::string& name);

    Ref<AnimatedModelController> _currentModel;
    std::vector<Action> _postSetModelActions;
    FutureControl<Ref<AnimatedModelController>> _setModelFutureControl{this};
};

// In the world: the model becomes its child.
class AnimatedModelBinder : public AnimatedModelBinderBase {
public:
    void clearModel() override;

protected:
    ModelFuture setModel(const std::string& path) override;
    void postSetModel(const Ref<AnimatedModelController>& ctrl) override;
};

// A slot of the studio, shown on a RawImage. Views of one model on the same channel share the slot.
class StudioView {
public:
    Ref<runtime::RawImage> myRawImage;  // none: that of its object
    int modelRenderChannel = 0;

protected:
    void takeImage(const SceneObject& object);
    bool holdsSlot() const { return _modelRenderIndex >= 0; }
    // Gives up the slot that it had. Holds the reason where the studio refuses.
    Validation<ModelFuture> takeSlot(const std::string& modelPath);
    void showModel();
    void cleanUpModel();
    void forgetSlot();  // after a failed load, which has freed it

private:
    int _modelRenderIndex = -1;
    Color _color;
};

// On the canvas.
class ViewAnimatedModelTextureBinder : public AnimatedModelBinderBase, public StudioView {
public:
    void fields(FieldList& f);
    void clearModel() override;

    void onCreated() override { takeImage(object()); }
    void onActivated() override;
    void onDestroyed() override;

protected:
    ModelFuture setModel(const std::string& path) override;
    void postSetModel(const Ref<AnimatedModelController>& ctrl) override;
    void onSetModelFailure(const std::exception_ptr& exception) override;
};

// The same without any logic: its file names the model.
class ViewStaticAnimatedModelTexture : public SceneComponent, public StudioView {
public:
    ViewStaticAnimatedModelTexture() { modelRenderChannel = 2; }
    void fields(FieldList& f);
    std::string modelPath, animatorPath;

    void loadModel();
    void onCreated() override;
    void onActivated() override { loadModel(); }
    void onDeactivated() override;

private:
    FutureControl<Ref<AnimatedModelController>> _loadModelFutureControl{this};
    FutureControl<Ptr<runtime::AnimatorController>> _loadAnimatorFutureControl{this};
};

}
