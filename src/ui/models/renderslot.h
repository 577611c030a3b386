#pragma once
// One place in the studio: a camera, the texture that it draws into, and the model that stands before it.
//
// It is free (no id), loading (an id and no model), shown, or idle: nobody refers to it, and it keeps its
// model in case somebody asks for the same again.
#include "runtime/draw/camera.h"
#include "runtime/transform.h"
#include "ui/models/modelcontroller.h"

namespace Tavik {

struct AnimatedModelRenderProperty {
    static inline int ModelLayer = 0;
    // Makes a new model for each call.
    static inline std::function<ModelFuture(const std::string& path)> sLoadModelFunc = loadAnimatedModel;

    void fields(FieldList& f) {
        f("camera", camera)("modelSpawnPoint", modelSpawnPoint)("textureSize", textureSize);
    }
    Ref<Camera> camera;
    Ref<Transform> modelSpawnPoint;
    Vec2 textureSize{256, 256};

    std::string currentModelId;
    Ref<AnimatedModelController> currentModelCtrl;
    int refCount = 0;
    ModelFuture loadModelFuture;

    void initialize();
    Ptr<Texture> renderTexture() const { return camera ? camera->target : Ptr<Texture>(); }
    bool isLoading() const { return !currentModelId.empty() && !currentModelCtrl; }

    // Begins to load, for its first user. A model that comes after the slot has gone on is destroyed.
    void setModel(const std::string& modelPath, const std::string& modelId);
    void onModelLoaded(const Ref<AnimatedModelController>& ctrl);
    void resetModel();  // puts it at the spawn point
    void setRenderingEnabled(bool enabled);
    void setPostProcessEnabled(bool) {}

    void addRefCount() { ++refCount; }
    void reduceRefCount();  // the last one switches the rendering off
    void reset();           // frees it

private:
    // Leads the load back here, for as long as it is this slot's.
    std::shared_ptr<AnimatedModelRenderProperty*> _receiver;
};

// The right to one slot.
class AnimatedModelRenderTicketPool;
struct AnimatedModelRenderTicket {
    int index = -1;
    AnimatedModelRenderTicketPool* pool = nullptr;
    void release() const;
};

// Hands out the lowest at first, and then the one that was released last.
class AnimatedModelRenderTicketPool {
public:
    explicit AnimatedModelRenderTicketPool(int count = 0);
    bool acquireTicket(AnimatedModelRenderTicket& ticket);
    void releaseTicket(const AnimatedModelRenderTicket& ticket) { _free.push_back(ticket.index); }

private:
    std::vector<int> _free;
};

}
