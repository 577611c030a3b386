#include "platform/audio/audio.h"

namespace Tavik {

static runtime::Ref<IAudioSystem> installedSystem;
static runtime::Ref<IAudioPlayer> installedPlayer;

runtime::Ref<IAudioSystem> TavikAudio::system() { return installedSystem; }

void TavikAudio::initialize(runtime::Ref<IAudioSystem> system, const std::vector<std::string>& channels) {
    for (auto& name : channels) system->addChannel(name);
    installedSystem = system;
    ViewAudio::setAudioManager(system);
}

void TavikAudio::setMutedAll(bool muted) {
    if (installedSystem) installedSystem->setMutedAll(muted);
}

void ViewAudio::setAudioManager(runtime::Ref<IAudioPlayer> player) { installedPlayer = player; }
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
