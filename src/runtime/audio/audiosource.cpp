/*
 * Starts, keeps and stops the sounds of one scene object: play replaces the single main voice,
 * one-shots gather beside it, and stop ends both.
 */
#include "runtime/audio/audiosource.h"

#include <algorithm>

namespace runtime {

void AudioSource::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("clip", clip)("outputGroup", outputGroup)("loop", loop)("playOnCreation", playOnCreation);
}

void AudioSource::onActivated() {
    if (playOnCreation) play();
}

void AudioSource::play() {
    if (_voice) _voice->stop();
    if (isActive()) _voice = Audio::play(clip, outputGroup, loop);
}

void AudioSource::playOneShot(Ptr<AudioClip> sound) {
    if (!isActive()) return;
    std::erase_if(_shots, [](auto& shot) { return !shot->isPlaying(); });
    auto shot = Audio::playOneShot(std::move(sound), outputGroup);
    // Audio gives the same voice back for a sound repeated within a frame, and null without a
    // clip, so a voice is kept once and null not at all.
    if (shot && std::find(_shots.begin(), _shots.end(), shot) == _shots.end())
        _shots.push_back(std::move(shot));
}

void AudioSource::stop() {
    if (_voice) _voice->stop();
    for (auto& shot : _shots) shot->stop();
    _voice = nullptr;
    _shots.clear();
}

bool AudioSource::isPlaying() const {
    return (_voice && _voice->isPlaying()) ||
           std::any_of(_shots.begin(), _shots.end(), [](auto& shot) { return shot->isPlaying(); });
}

}
