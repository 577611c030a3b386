/*
 * Shares a fixed number of render slots among callers who ask for models by id. A request joins
 * the slot that has its id, or takes a ticket for a free one and starts a load, which is watched
 * so that a failure gives the slot back. `_renderingModels` maps each id to its ticket and must
 * agree with the slots' currentModelId, since free looks up the one by the other. While slots
 * load, the loading camera's picture is copied into their textures.
 */
#include "ui/models/studio.h"

#include <algorithm>

#include "platform/assets/assetmanager.h"
#include "runtime/scene.h"

namespace Tavik {

using Answer = Validation<SetAnimatedModelResult>;

Future<bool> AnimatedModelStudio::createStudio(AssetLoadOption option) {
    if (trimText(_studioPath).empty()) return futures::sFalse();
    auto load = AssetManager::assetLoader().loadAssetAsync<SceneObject>(_studioPath, option);
    return futures::tryMap(load, [](const Ptr<SceneObject>& source) {
        if (!source) throw TavikAssetException("The studio " + _studioPath + " cannot be loaded.");
        runtime::instantiate(*source).name = source->name;
        return true;
    });
}

void AnimatedModelStudio::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("modelLayer", modelLayer)("loadingCamera", loadingCamera)("renderProperties", renderProperties);
}

void AnimatedModelStudio::onCreated() {
    // The slots turn the layer into a bit of a 32-bit mask, where a shift by 32 or more is
    // undefined.
    if (modelLayer < 0 || modelLayer > 31) throw ArgumentException("The modelLayer must be from 0 to 31.");
    _instance = this;
    object().keptAcrossScenes = true;
    object().flags = SceneObject::KEPT;
    // Must precede the loop, as each slot's initialize builds its camera's mask from it.
    AnimatedModelRenderProperty::ModelLayer = modelLayer;
    for (auto& slot : renderProperties) slot.initialize();
    _ticketPool = AnimatedModelRenderTicketPool(int(renderProperties.size()));
    if (!loadingCamera) loadingCamera = object().getInChildren<LoadingCameraBlits>(true);
    renderLoading = bool(loadingCamera);
}

// ---- slots

Answer AnimatedModelStudio::setModel(const std::string& modelPath, const std::string& modelId) {
    auto refuse = [](const std::string& why) { return Answer::failure(makeError(Exception(why))); };
    const std::string& id = modelId.empty() ? modelPath : modelId;
    int index = -1;
    // Before the idle slots are freed, so that one of them may serve again.
    if (_allowRender && !modelPath.empty() && tryGetModelRenderingIndex(id, index))
        renderProperties[index].addRefCount();
    // Runs for refused requests too, so these also let idle models go. A slot joined above has a
    // user again and stays.
    freeIdleSlots();
    if (!_allowRender) return refuse("Rendering animated model is not allowed.");
    if (modelPath.empty()) return refuse("Animated model name/skin is null.");

    bool isNew = index < 0;
    // Idle slots have given their tickets back by now. With three slots in use for a, b and c, a
    // request for d ends here, and the message lists those three.
    if (isNew && !acquireModelRenderIndex(id, index)) {
        std::vector<std::string> ids;
        for (auto& slot : renderProperties) ids.push_back(slot.currentModelId);
        return refuse(formatText("No available animated model index for setting {0}, rendered models: {1}",
                                 modelPath, joinText(ids, ", ")));
    }
    auto& slot = renderProperties[index];
    if (isNew) slot.setModel(modelPath, id);
    // Filled before watchLoad: if the load has failed already, the slot may be freed there and
    // lose its future, which the caller still needs to learn of the failure.
    SetAnimatedModelResult result{slot.loadModelFuture, slot.renderTexture(), index,
                                  renderLoading && loadingCamera};
    if (isNew) watchLoad(index);
    return Answer::success(result);
}

void AnimatedModelStudio::watchLoad(int index) {
    updateLoadingCamera();
    ModelFuture load = renderProperties[index].loadModelFuture;
    load.onComplete(live(this, [this, index](const auto&) {
        // Not by what this load tells: the slot may have gone on to another one.
        auto& slot = renderProperties[index];
        if (slot.loadModelFuture && slot.loadModelFuture.isFailure()) free(index);
        // After a success the slot has its model, because loadModelFuture completes only once
        // onModelLoaded has run, so it no longer counts as waiting.
        updateLoadingCamera();
    }));
}

void AnimatedModelStudio::clearModel(int index) {
    // The last user leaves the model in its slot, where the same id can find it until the next
    // setModel frees what is idle.
    if (auto& slot = renderProperties[index]; !slot.currentModelId.empty()) slot.reduceRefCount();
}

bool AnimatedModelStudio::tryGetModelRenderingIndex(const std::string& modelName, int& index) const {
    auto* ticket = _renderingModels.find(modelName);
    index = ticket ? ticket->index : -1;
    return ticket;
}

bool AnimatedModelStudio::acquireModelRenderIndex(const std::string& modelName, int& index) {
    AnimatedModelRenderTicket ticket;
    // The lookup comes first, so an id that already has a slot draws no second ticket.
    if (!_renderingModels.find(modelName) && _ticketPool.acquireTicket(ticket))
        _renderingModels.add(modelName, ticket);
    return tryGetModelRenderingIndex(modelName, index);
}

void AnimatedModelStudio::freeIdleSlots() {
    // Goes backwards because the ticket released last is handed out first: after freeing 2 and
    // then 0, slot 0 is the next to serve.
    for (int index = int(renderProperties.size()) - 1; index >= 0; --index)
        if (auto& slot = renderProperties[index]; !slot.currentModelId.empty() && slot.refCount < 1)
            free(index);
}

void AnimatedModelStudio::free(int index) {
    auto& slot = renderProperties[index];
    // Expects a slot whose id is in the map. The ticket is released before its entry goes, and
    // reset comes last, since it clears the id that both lookups need.
    _renderingModels.find(slot.currentModelId)->release();
    _renderingModels.remove(slot.currentModelId);
    slot.reset();
}

// ---- the sign of loading

void AnimatedModelStudio::updateLoadingCamera() {
    bool isWaiting = std::ranges::any_of(renderProperties, &AnimatedModelRenderProperty::isLoading);
    if (loadingCamera) loadingCamera->object().setActive(renderLoading && isWaiting);
}

void LoadingCameraBlits::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("renderSize", renderSize);
}

void LoadingCameraBlits::onCreated() {
    object().get<Camera>()->target = Texture::target(int(renderSize.x), int(renderSize.y));
}

void LoadingCameraBlits::onRendered(const Camera& camera) {
    for (auto& slot : object().getInParents<AnimatedModelStudio>()->renderProperties)
        if (slot.isLoading() && slot.renderTexture()) blit(*camera.target, *slot.renderTexture());
}

}
