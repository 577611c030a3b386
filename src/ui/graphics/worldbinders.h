#pragma once
// Binders for what belongs to the world rather than the canvas: particles, and colliders that can be clicked.
#include "runtime/canvas/gestures.h"
#include "runtime/effects/particlesystem.h"
#include "runtime/physics/collider.h"
#include "ui/view/binder.h"

namespace Tavik::UI {

// Follows "simulationSpeed" and "emissionRate"; an "emit" that is true starts the particles anew.
class ParticleSystemBinder : public ViewBinder {
public:
    Ref<ParticleSystem> myParticleSystem;
    bool canChangeSimulationSpeed = false, canChangeEmissionRate = false, canTriggerEmit = true;
    void fields(FieldList& f);
    void onCreated() override { takeOwn(myParticleSystem); }
    void monitorProperties() override;

private:
    void triggerEmit(bool emits);
};

// A button in the world: "leftClickCallback", "doubleClickCallback", "rightClickCallback", "interactable".
class ColliderBinder : public ViewBinder, public runtime::PointerHandler {
public:
    Ref<runtime::BoxCollider> myCollider;
    bool canChangeInteractable = false, useDoubleClick = false;
    std::string onSubmitSoundEvent;
    void fields(FieldList& f);
    void onCreated() override { takeOwn(myCollider); }
    void monitorProperties() override;

    virtual void changeInteractable(bool value);
    int gestures() const override { return CLICK; }
    void onPointerClicked(const runtime::PointerEvent& event) override;
};

// Shows one object while it can be clicked, and another while it cannot.
class ColliderInteractableBinder : public ColliderBinder {
public:
    Ref<SceneObject> enableState, disableState;
    void fields(FieldList& f);
    void changeInteractable(bool value) override;
};

}
