/*
 * Loads the component's sound when it is created and plays it late in the frame after an
 * activation.
 */
#include "platform/audio/audiotriggers.h"

#include "basics/names.h"
#include "platform/audio/audio.h"

namespace Tavik {

void VoEnableAudioTrigger::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("soundAsset_Enable", soundAsset_Enable);
}
void VoEnableAudioTrigger::onCreated() {
    if (soundAsset_Enable) ViewAudio::loadAudio(soundAsset_Enable.id);
}
void VoEnableAudioTrigger::onLateFrame() {
    // The exchange clears the request even when no asset is set.
    if (std::exchange(_isDue, false) && soundAsset_Enable) ViewAudio::playOneShot(soundAsset_Enable.id);
}

}
