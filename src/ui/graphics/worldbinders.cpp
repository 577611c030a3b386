/*
 * Turns properties into settings of particle systems and colliders, and clicks on a collider into
 * callbacks. A property is followed only where its flag allows it. changeInteractable also decides
 * whether clicks count, since onPointerClicked ignores a collider that is missing or disabled.
 */
#include "ui/graphics/worldbinders.h"

#include "platform/audio/audio.h"

namespace Tavik::UI {

void ParticleSystemBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("myParticleSystem", myParticleSystem)("canTriggerEmit", canTriggerEmit);
    f("canChangeSimulationSpeed", canChangeSimulationSpeed)("canChangeEmissionRate", canChangeEmissionRate);
}

void ParticleSystemBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    if (canChangeSimulationSpeed)
        monitor<float>("simulationSpeed", [this](float speed) { myParticleSystem->simulationSpeed = speed; });
    if (canChangeEmissionRate)
        monitor<float>("emissionRate", [this](float rate) { myParticleSystem->emissionRate = rate; });
    if (canTriggerEmit) monitor("emit", &ParticleSystemBinder::triggerEmit);
}

// False is ignored and does not stop particles that are playing; true stops them first so that
// they start over.
void ParticleSystemBinder::triggerEmit(bool emits) {
    if (!emits || !isThere(myParticleSystem, "Particle System")) return;
    myParticleSystem->stop();
    myParticleSystem->play();
}

// ---- colliders

void ColliderBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("myCollider", myCollider)("canChangeInteractable", canChangeInteractable);
    f("useDoubleClick", useDoubleClick)("onSubmitSoundEvent", onSubmitSoundEvent);
}

void ColliderBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    // changeInteractable is virtual, so this also reaches the override in
    // ColliderInteractableBinder. Without a collider at this point the property is not followed,
    // and it does not switch that class's two objects either.
    if (canChangeInteractable && myCollider) monitor("interactable", &ColliderBinder::changeInteractable);
}

void ColliderBinder::changeInteractable(bool value) {
    if (isThere(myCollider, "Box Collider 2D")) myCollider->setEnabled(value);
}

void ColliderBinder::onPointerClicked(const runtime::PointerEvent& event) {
    if (!myCollider || !myCollider->enabled()) return;
    // Returns before the sound, which is for left clicks only.
    if (event.button == runtime::PointerButton::Right) return call("rightClickCallback");
    if (event.button != runtime::PointerButton::Left) return;
    if (!onSubmitSoundEvent.empty()) ViewAudio::playOneShot(onSubmitSoundEvent);
    // With useDoubleClick, a count of 1, 2 or 3 calls left, double or left; without it each of
    // them calls left.
    call(useDoubleClick && event.clicks == 2 ? "doubleClickCallback" : "leftClickCallback");
}

void ColliderInteractableBinder::fields(FieldList& f) {
    ColliderBinder::fields(f);
    f("enableState", enableState)("disableState", disableState);
}

void ColliderInteractableBinder::changeInteractable(bool value) {
    ColliderBinder::changeInteractable(value);
    if (enableState) enableState->setActive(value);
    if (disableState) disableState->setActive(!value);
}

}
