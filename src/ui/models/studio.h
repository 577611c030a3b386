#pragma once
// Films models far away from the world, each into a texture that a screen can show (modelbinders.h). It has a
// few slots; who asks with the same id shares one. The start-up makes it from LocalUI/ModelStudio.
//
// A figure alone needs none of this: a FigureImage draws it right on the canvas.
#include "platform/assets/assetloader.h"
#include "runtime/draw/renderlistener.h"
#include "ui/models/renderslot.h"

namespace Tavik {

struct SetAnimatedModelResult {
    ModelFuture modelCtrlFuture;  // where it fails, the slot is free again and needs no clearModel
    Ptr<Texture> texture;
    int index = -1;
    bool renderLoading = false;  // the texture shows a sign of loading meanwhile
};

// Copies what the camera beside it sees into the textures of all slots that wait for their model.
class LoadingCameraBlits : public SceneComponent, public runtime::RenderListener {
public:
    void fields(FieldList& f);
    Vec2 renderSize{128, 128};

    void onCreated() override;
    void onRendered(const Camera& camera) override;
};

class AnimatedModelStudio : public SceneComponent {
public:
    static const Ref<AnimatedModelStudio>& instance() { return _instance; }  // empty until one is created
    static void setStudioAssetPath(std::string path) { _studioPath = std::move(path); }
    // False without a path; fails where the template cannot be loaded.
    static Future<bool> createStudio(AssetLoadOption option);

    void fields(FieldList& f);
    int modelLayer = 0;
    Ref<LoadingCameraBlits> loadingCamera;  // none: the one below it, if any
    List<AnimatedModelRenderProperty> renderProperties;
    bool renderLoading = false;

    void setAllowRender(bool value) { _allowRender = value; }  // it is not at first
    // For the flow of the game: while it starts again, there are neither new models nor a sign of loading.
    void setOpen(bool isOpen) { renderLoading = _allowRender = isOpen; }
    void enablePostProcess(bool) {}

    // An empty id is the path. Each success needs its clearModel.
    Validation<SetAnimatedModelResult> setModel(const std::string& modelPath, const std::string& modelId);
    void enableModelCamera(int renderIndex) { renderProperties[renderIndex].setRenderingEnabled(true); }
    void clearModel(int index);

    // The index is -1 where they give false.
    bool tryGetModelRenderingIndex(const std::string& modelName, int& index) const;
    bool acquireModelRenderIndex(const std::string& modelName, int& index);

    void onCreated() override;

private:
    void watchLoad(int index);
    void freeIdleSlots();
    void free(int index);
    void updateLoadingCamera();

    static inline Ref<AnimatedModelStudio> _instance;
    static inline std::string _studioPath;

    AnimatedModelRenderTicketPool _ticketPool;
    OrderedMap<std::string, AnimatedModelRenderTicket> _renderingModels;
    bool _allowRender = false;
};

}
