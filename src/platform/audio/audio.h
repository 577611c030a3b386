#pragma once
// What the game's code sees of its sound: named sounds on the channels "BGM", "SFX", "UI" and "VO".
//
//   ViewAudio::playOneShot("smallclick");
//   ViewAudio::play("BGM", "lobby");
//
// EngineAudioSystem tells which names there are.
#include "core/names.h"
#include "runtime/ref.h"

namespace Tavik {

class IAudioPlayer {
public:
    virtual ~IAudioPlayer() = default;
    virtual void playOneShot(const std::string& name) = 0;  // an effect
    virtual void loadAudio(const std::string& name) = 0;    // plays it as music
    virtual void play(const std::string& channel, const std::string& name) = 0;
};

class IAudioSystem : public IAudioPlayer {
public:
    virtual void addChannel(const std::string& name) = 0;
    virtual void setMasterVolume(float value) = 0;  // 0 to 1
    virtual void setVolume(const std::string& channel, float value) = 0;
    virtual void setMutedAll(bool muted) = 0;
    // True once the sound plays; it may have to be loaded first.
    virtual Future<bool> loadOrPlaySound(const std::string& channel, const std::string& name, float volume,
                                         bool loop) = 0;
    using IAudioPlayer::playOneShot;
    virtual void playOneShot(const std::string& name, float timeScale) = 0;
};

// What a start-up parameter says about how the audio system is made.
struct AudioSystemCreateParam {
    virtual ~AudioSystemCreateParam() = default;
};
struct EngineAudioSystemCreateParam : AudioSystemCreateParam {
    std::string templateKey;
};

// The audio system of the run. There is none until the start-up has made it.
class TavikAudio {
public:
    static Ref<IAudioSystem> system();
    static void initialize(Ref<IAudioSystem> system, const std::vector<std::string>& channels);
    static void setMutedAll(bool muted);
};

// Lets the user interface be heard. Silent while no player is installed.
class ViewAudio {
public:
    static void setAudioManager(Ref<IAudioPlayer> player);
    static void play(const std::string& channel, const std::string& name);
    static void playOneShot(const std::string& name);
    static void loadAudio(const std::string& name);
};

}
