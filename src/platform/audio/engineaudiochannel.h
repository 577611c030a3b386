#pragma once
// A channel of the audio system: a scene object with sources that play side by side. Its name is the
// object's.
#include "core/names.h"
#include "runtime/audio/audiosource.h"

namespace Tavik {

class EngineAudioChannel final : public SceneComponent {
public:
    static constexpr int AUDIO_SOURCE_LIMIT = 3;

    const std::string& channelName() const { return object().name; }

    void playAudioClip(const Ptr<AudioClip>& clip);
    void playAudioClip_Force(const Ptr<AudioClip>& clip, int index);  // on that very source
    void playAudioClipOneShot(const Ptr<AudioClip>& clip);            // over what its source plays already
    void stop();

    // The last source that is idle; else a new one, or beyond the limit the first.
    AudioSource& getAudioSource();
    // A new one where there is none with that index.
    AudioSource& getAudioSourceByIndex(int index);

    void onCreated() override;

private:
    AudioSource& addSource();
    void play(AudioSource& source, const Ptr<AudioClip>& clip);

    List<Ref<AudioSource>> _audioSources;
};

}
