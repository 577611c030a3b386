#pragma once
// The audio system: plays the sounds of a library on its channels, which are child objects.
//
//   BGM   one tune at a time: "lobby" or "default", "dungeon", "boss"
//   SFX   effects that overlap: "monster_hit", "map_obj_hit", "heal", "getexp", "reward", "dungeon_levelup",
//         "smallclick", and the library's `namedEffects`
//
// Other channels can be had, but no sound is made for them yet.
#include "platform/audio/audio.h"
#include "platform/audio/audiolibrary.h"
#include "platform/audio/engineaudiochannel.h"
#include "runtime/audio/mixer.h"
#include "runtime/names.h"

namespace Tavik {

class EngineAudioSystem final : public SceneComponent, public IAudioSystem {
public:
    static constexpr float AudioVolumeOn = 0, AudioVolumeOff = -80;  // decibels

    Asset<runtime::AudioMixer> audioMixer;
    AssetReference audioLibraryRef;
    void fields(FieldList& f);

    // A copy of the template, ready to play. It stays when the scene changes.
    static Future<Ref<IAudioSystem>> createTemplateFuture(const std::string& templateKey);

    // Takes in the channels and loads the library. Fails where there is none.
    Future<bool> initialize();
    bool isLibraryLoaded() const { return bool(_audioLibrary); }

    // Nothing happens when there is a child of that name.
    void addChannel(const std::string& name) override;
    void stop(const std::string& channel);

    void setMasterVolume(float value) override;
    // Channels are either silent, at 0, or at full volume.
    void setVolume(const std::string& channel, float value) override;
    void setMutedAll(bool muted) override;
    void setMuted(const std::string&, bool) {}  // does nothing: one channel is silenced by its volume

    // False, and a line in the log, for a channel or effect that does not exist; unknown music is a failure.
    // Volume and loop are those of the channel's sources.
    Future<bool> loadOrPlaySound(const std::string& channel, const std::string& name, float volume,
                                 bool loop) override;
    void playOneShot(const std::string& name) override { loadOrPlaySound("SFX", name, 1, false); }
    void playOneShot(const std::string& name, float) override { playOneShot(name); }
    void play(const std::string& channel, const std::string& name) override {
        loadOrPlaySound(channel, name, 1, false);
    }
    void loadAudio(const std::string& name) override { play("BGM", name); }
    // Forgets all effects, whatever the name; each is loaded again when it is next played.
    void unloadSound(const std::string& name);

private:
    using Clip = TavikAudioLibrary::Clip;
    struct AudioClipCache {
        Ptr<AudioClip> clip;
        Clip loadingFuture;  // none when the load has ended
    };
    Future<bool> playEffect(EngineAudioChannel& channel, const std::string& name);
    Future<bool> playMusic(EngineAudioChannel& channel, const std::string& name);

    OrderedMap<std::string, Ref<EngineAudioChannel>> _channels;
    Ptr<TavikAudioLibrary> _audioLibrary;
    OrderedMap<std::string, AudioClipCache> _sfxClipCache;
    int _musicRequests = 0;
};

}
