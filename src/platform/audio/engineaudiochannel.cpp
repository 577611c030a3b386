/*
 * Spreads clips over the audio sources of one scene object, which are gathered on creation and
 * added to on demand. A clip goes either to an idle source or to one chosen by index.
 */
#include "platform/audio/engineaudiochannel.h"

#include "runtime/sceneobject.h"

namespace Tavik {

void EngineAudioChannel::onCreated() { _audioSources = object().getAll<AudioSource>(); }

// New sources sound like the first one.
AudioSource& EngineAudioChannel::addSource() {
    auto& source = object().add<AudioSource>();
    if (!_audioSources.empty()) {
        source.outputGroup = _audioSources[0]->outputGroup;
        source.loop = _audioSources[0]->loop;
    }
    _audioSources.push_back(source);
    return source;
}

AudioSource& EngineAudioChannel::getAudioSource() {
    // Searched from the back, so the first source is the last to be taken. With three sources all
    // busy, the size 3 is not below the limit, and the first is returned although it is playing.
    for (auto source = _audioSources.rbegin(); source != _audioSources.rend(); ++source)
        if (!(*source)->isPlaying()) return **source;
    return _audioSources.size() < AUDIO_SOURCE_LIMIT ? addSource() : *_audioSources[0];
}

AudioSource& EngineAudioChannel::getAudioSourceByIndex(int index) {
    bool exists = index >= 0 && index < static_cast<int>(_audioSources.size());
    // A new source goes to the end of the list: index 5 with two sources gives the one at index 2.
    return exists ? *_audioSources[index] : addSource();
}

void EngineAudioChannel::play(AudioSource& source, const Ptr<AudioClip>& clip) {
    source.clip = clip;
    source.play();
}

void EngineAudioChannel::playAudioClip(const Ptr<AudioClip>& clip) { play(getAudioSource(), clip); }
void EngineAudioChannel::playAudioClip_Force(const Ptr<AudioClip>& clip, int index) {
    play(getAudioSourceByIndex(index), clip);
}
void EngineAudioChannel::playAudioClipOneShot(const Ptr<AudioClip>& clip) {
    getAudioSource().playOneShot(clip);
}

void EngineAudioChannel::stop() {
    for (auto& source : _audioSources) source->stop();
}

}
