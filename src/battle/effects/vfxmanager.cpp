/*
 * Collects requests for effects during a frame and emits the particles late in it. Particle
 * requests wait in a queue, and each template has a container whose copies do the emitting; object
 * templates are just noted in a map. Requests without an inherited angle share one copy, while
 * those with one take a copy each. Once the queue is done, the containers are cleared for the next
 * frame.
 */
#include "battle/effects/vfxmanager.h"

#include "battle/space/geometry.h"
#include "core/time/asyncoperations.h"
#include "runtime/effects/particlesystem.h"
#include "runtime/scene.h"

namespace Tavik {

// The place is a reference to the owner's slot, so a copy made here is found again by the next
// call.
SceneObject& ObjectContainer::copyIn(Ref<SceneObject>& place) {
    if (place) return *place;
    place = runtime::instantiate(*sourceTemplate, &object());
    place->get<ParticleSystem>()->stop(true);  // it emits what it is asked for, and nothing by itself
    return *place;
}

SceneObject& ObjectContainer::getSingleReuseObject() { return copyIn(_singleReuseObject); }

SceneObject& ObjectContainer::getObj(bool withAngle) {
    if (!withAngle) return getSingleReuseObject();
    // A slot is added only when all are handed out: with two slots, the third request makes a
    // third, and the index below stays in range.
    if (_handedOut == _turnedCopies.size()) _turnedCopies.emplace_back();
    return copyIn(_turnedCopies[_handedOut++]);
}

static bool showsSomething(const VFXTemplate& effect) {
    return effect.assetTemplate && effect.vfxType != VFXType::None;
}

VFXmanager& VFXmanager::instance() {
    static Ref<VFXmanager> manager;
    // Tested on every call, so an empty reference leads to a new manager and not to a null access.
    if (!manager) manager = runtime::createObject("VFXmanager").add<VFXmanager>();
    return *manager;
}

void VFXmanager::emit(const VFXRequest& request) {
    auto& effect = request.template_;
    if (!showsSomething(effect)) return;
    if (effect.vfxType == VFXType::ParticleSystem)
        instance().addEmitQueue(request);
    else if (effect.vfxType == VFXType::ObjectTemplate)
        instance().templateFXmap.try_emplace(effect.assetTemplate.get(), effect.assetTemplate);
    else
        throw ArgumentOutOfRangeException("vfxType");
}

void VFXmanager::lazyEmit(const std::string& effectName, Vec2 pos) {
    auto load = Assets::load<SceneObject>("VisualEffect/" + effectName);
    ZephEngineBridge::AsyncOperationHandleExtension::toFuture(load).onSuccess(
        [pos](const Ptr<SceneObject>& asset) {
            emit({.emitPos = pos, .template_ = {.vfxType = VFXType::ParticleSystem, .assetTemplate = asset}});
        });
}

void VFXmanager::addEmitQueue(const VFXRequest& request) {
    if (showsSomething(request.template_)) _particleRequestsQueue.push_back(request);
}

void VFXmanager::emitQueuedEffects() {
    // The try is inside the loop, so one failing request is logged by its template's name and the
    // others still emit. The queue is emptied afterwards, so a failed one is not tried again.
    for (auto& request : _particleRequestsQueue) try {
            emit_PFX(checkExistingEffect_PFX(request), request);
        } catch (...) {
            runtime::Log::caught(request.template_.assetTemplate->name);
        }
    _particleRequestsQueue.clear();
}

ParticleSystem& VFXmanager::checkExistingEffect_PFX(const VFXRequest& request) {
    auto& source = request.template_.assetTemplate;
    // A template seen for the first time gets an empty entry here, which is filled below.
    auto& container = pfxMap[source.get()];
    if (!container) {
        container = runtime::createObject(source->name + "_container", &object()).add<ObjectContainer>();
        container->init(source);
    }
    return *container->getObj(request.template_.angleInheritParent).get<ParticleSystem>();
}

void VFXmanager::emit_PFX(ParticleSystem& particleSystem, const VFXRequest& request) {
    Transform& place = particleSystem.transform();
    place.setPosition(request.emitPos);
    // Without its flag, the scale or angle of the copy stays as it is.
    if (request.template_.sizeInheritParent) place.setLocalScale(request.size);
    if (request.template_.angleInheritParent) place.setAngle(AngleExtension::clamp0360(request.angle));
    particleSystem.emit(1);
}

void VFXmanager::onLateFrame() {
    // Has to come before the clearing, since the queue is what takes copies from the containers.
    emitQueuedEffects();
    for (auto& [source, container] : pfxMap)
        if (container) container->clear();
}

}
