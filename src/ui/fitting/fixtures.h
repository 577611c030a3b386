#pragma once
// Small things that are built into the views of panels.
#include "runtime/canvas/canvas.h"
#include "runtime/canvas/watcher.h"
#include "runtime/effects/particlesystem.h"
#include "ui/view/binder.h"

namespace Tavik {

// Lets binders that stand elsewhere listen to the scope of this object, in place of the nearest above them.
class VoScopeOverrider : public SceneComponent {
public:
    void fields(FieldList& f);
    List<Ref<ViewBinder>> bindersToOverride;
    void onCreated() override;
};

// Fades a backing by whether anything stands on it. It looks whenever its box changes its size, as that of a
// row does when something comes or goes.
class LayoutCanvasGroupAlphaChanger : public SceneComponent, public runtime::BoxWatcher {
public:
    void fields(FieldList& f);
    List<Ref<SceneObject>> contentObjects;
    Ref<runtime::GroupAlpha> backgroundCanvas;
    float alphaHasContent = 1, alphaEmptyContent = 0;

    bool hasActiveContent() const;
    void updateBackGroundAlpha();
    void onStarted() override { updateBackGroundAlpha(); }
    void onRectResized() override { updateBackGroundAlpha(); }
};

// Works all particle systems that are active at and below it when it is created.
class SimpleEmitParticle : public SceneComponent {
public:
    void emit(int count);
    void play();
    void onCreated() override { _particleSystems = object().getAllInChildren<ParticleSystem>(); }

private:
    std::vector<Ref<ParticleSystem>> _particleSystems;
};

}
