/*
 * Holds the audio system of the run and the player behind ViewAudio, which initialize sets to the
 * same object.
 */
#include "platform/audio/audio.h"

namespace Tavik {

static Ref<IAudioSystem> installedSystem;
static Ref<IAudioPlayer> installedPlayer;

Ref<IAudioSystem> TavikAudio::system() { return installedSystem; }

void TavikAudio::initialize(Ref<IAudioSystem> system, const std::vector<std::string>& channels) {
    // The channels are added before the system is installed, so whoever gets it from system()
    // finds them there.
    for (auto& name : channels) system->addChannel(name);
    installedSystem = system;
    ViewAudio::setAudioManager(system);
}

void TavikAudio::setMutedAll(bool muted) {
    // Without a system the wish is dropped, not kept for a later initialize.
    if (installedSystem) installedSystem->setMutedAll(muted);
}

void ViewAudio::setAudioManager(Ref<IAudioPlayer> player) { installedPlayer = player; }
void ViewAudio::play(const std::string& channel, const std::string& name) {
    if (installedPlayer) installedPlayer->play(channel, name);
}
void ViewAudio::playOneShot(const std::string& name) {
    if (installedPlayer) installedPlayer->playOneShot(name);
}
void ViewAudio::loadAudio(const std::string& name) {
    if (installedPlayer) installedPlayer->loadAudio(name);
}

}
