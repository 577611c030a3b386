/*
 * Helpers that act on objects listed in their fields or found below them. One hands binders
 * another scope, one picks a backing's alpha from what is active on it, and one passes calls on to
 * particle systems.
 */
#include "ui/fitting/fixtures.h"

#include <algorithm>

namespace Tavik {

void VoScopeOverrider::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("bindersToOverride", bindersToOverride);
}

void VoScopeOverrider::onCreated() {
    // Without a scope on this object, the binders keep the one they have.
    if (auto scope = object().get<ComponentScope>())
        for (auto& binder : bindersToOverride) binder->setScope(scope);
}

void LayoutCanvasGroupAlphaChanger::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("contentObjects", contentObjects)("backgroundCanvas", backgroundCanvas);
    f("alphaHasContent", alphaHasContent)("alphaEmptyContent", alphaEmptyContent);
}

bool LayoutCanvasGroupAlphaChanger::hasActiveContent() const {
    // Missing entries count as inactive, so an empty list gives alphaEmptyContent.
    return std::ranges::any_of(contentObjects,
                               [](auto& content) { return content && content->activeSelf(); });
}

void LayoutCanvasGroupAlphaChanger::updateBackGroundAlpha() {
    if (backgroundCanvas) backgroundCanvas->alpha = hasActiveContent() ? alphaHasContent : alphaEmptyContent;
}

// Logs an empty reference and lets the caller skip it, so the remaining systems still run.
static bool isThere(const Ref<ParticleSystem>& system) {
    if (!system) LogUtil::logError("Particle System is null");
    return bool(system);
}

void SimpleEmitParticle::emit(int count) {
    for (auto& system : _particleSystems)
        if (isThere(system)) system->emit(count);
}

void SimpleEmitParticle::play() {
    for (auto& system : _particleSystems)
        if (isThere(system)) system->play();
}

}
