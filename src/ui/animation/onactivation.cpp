/*
 * Looks for a player once, on creation, and starts it at each activation; without a player nothing
 * happens.
 */
#include "ui/animation/onactivation.h"

#include "runtime/sceneobject.h"

namespace Tavik {

void VoEnableAnimationTrigger::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("animation", _animation);
}

void VoEnableAnimationTrigger::onCreated() {
    if (!_animation) _animation = object().get<runtime::ClipPlayer>();
}

void VoEnableAnimationTrigger::onActivated() {
    if (_animation) _animation->play();
}

}
