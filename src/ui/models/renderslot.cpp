/*
 * Takes a slot from loading through showing and idling to free, and deals out the tickets for
 * slots. setModel starts a load that ends in onModelLoaded, where the model is parked, switched
 * off, until setRenderingEnabled shows it. Each use of the slot has its own `_receiver`, so a
 * model that arrives after a reset is recycled.
 */
#include "ui/models/renderslot.h"

namespace Tavik {

void AnimatedModelRenderProperty::initialize() {
    if (camera) {
        // One bit, such as 1u << 5 = 32 for layer 5, so ModelLayer must be set before this runs.
        camera->cullingMask = 1u << ModelLayer;
        camera->target = Texture::target(int(textureSize.x), int(textureSize.y));
    }
    reset();
}

void AnimatedModelRenderProperty::setModel(const std::string& modelPath, const std::string& modelId) {
    if (modelId == currentModelId) return LogUtil::logWarning("Same model has been set: " + modelId);
    currentModelId = modelId;
    refCount = 1;
    _receiver = std::make_shared<AnimatedModelRenderProperty*>(this);
    loadModelFuture =
        futures::map(sLoadModelFunc(modelPath),
                     [receiver = std::weak_ptr(_receiver)](const Ref<AnimatedModelController>& model) {
                         if (auto slot = receiver.lock()) return (*slot)->onModelLoaded(model);
                         model->recycle();
                     });
}

void AnimatedModelRenderProperty::onModelLoaded(const Ref<AnimatedModelController>& ctrl) {
    currentModelCtrl = ctrl;
    ctrl->setLayer(ModelLayer);
    if (modelSpawnPoint)
        ctrl->object().setParent(&modelSpawnPoint->object());  // so it lasts as the studio does
    setRenderingEnabled(false);
}

void AnimatedModelRenderProperty::resetModel() {
    if (!currentModelCtrl || !modelSpawnPoint) return;
    // The offset is added as it is, not turned by the spawn point's rotation.
    currentModelCtrl->transform().setPlace({modelSpawnPoint->position() + currentModelCtrl->spawnOffset,
                                            modelSpawnPoint->rotation(),
                                            {1, 1, 1}});
}

void AnimatedModelRenderProperty::setRenderingEnabled(bool enabled) {
    if (currentModelCtrl) currentModelCtrl->object().setActive(enabled);
    if (!enabled) resetModel();
    if (camera) camera->object().setActive(enabled);
}

void AnimatedModelRenderProperty::reduceRefCount() {
    refCount = std::max(refCount - 1, 0);
    if (refCount == 0) setRenderingEnabled(false);
}

void AnimatedModelRenderProperty::reset() {
    // The handle is emptied first, so that setRenderingEnabled below does not touch the destroyed
    // model.
    if (auto model = std::exchange(currentModelCtrl, nullptr)) model->recycle();
    currentModelId.clear();
    refCount = 0;
    loadModelFuture = {};
    _receiver = nullptr;
    setRenderingEnabled(false);
}

// ---- tickets

void AnimatedModelRenderTicket::release() const { pool->releaseTicket(*this); }

// Filled downwards, since tickets are taken from the back: a count of 3 gives 2, 1, 0 and hands
// out 0 first.
AnimatedModelRenderTicketPool::AnimatedModelRenderTicketPool(int count) {
    while (count > 0) _free.push_back(--count);
}

bool AnimatedModelRenderTicketPool::acquireTicket(AnimatedModelRenderTicket& ticket) {
    ticket = {};
    if (_free.empty()) return false;
    ticket = {_free.back(), this};
    _free.pop_back();
    return true;
}

}
