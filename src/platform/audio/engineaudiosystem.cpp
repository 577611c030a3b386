/*
 * Turns a channel name and a sound name into a clip of the library and plays it on that channel.
 * createTemplateFuture copies a template and runs initialize, which indexes the child channels and
 * loads the library; until that is done, loadOrPlaySound answers false. Effects pass through a
 * cache that also holds running loads, so requests for one name share a load. Music has a request
 * counter instead, which lets the latest tune win. Volumes do not touch the channels but set
 * parameters of the mixer.
 */
#include "platform/audio/engineaudiosystem.h"

#include <cmath>

#include "platform/assets/assetmanager.h"
#include "runtime/names.h"
#include "runtime/scene.h"

namespace Tavik {

namespace {

struct Sound {
    std::string_view name;
    // A pointer to a member function, so the tables can be constants and nothing is loaded before
    // an entry is called on a library.
    TavikAudioLibrary::Clip (TavikAudioLibrary::*load)();
};
// Searched before the library's named effects, so a name listed here hides a named effect with the
// same key.
constexpr Sound EFFECTS[] = {
    {"monster_hit", &TavikAudioLibrary::getDungeonMonsterHitFuture},
    {"map_obj_hit", &TavikAudioLibrary::getDungeonMapObjectHitFuture},
    {"heal", &TavikAudioLibrary::getDungeonHealFuture},
    {"getexp", &TavikAudioLibrary::getDungeonGetExpFuture},
    {"reward", &TavikAudioLibrary::getCommonUIRewardFuture},
    {"dungeon_levelup", &TavikAudioLibrary::getDungeonLevelUpFuture},
    {"smallclick", &TavikAudioLibrary::getCommonUIClickFuture},
};
constexpr Sound MUSIC[] = {
    {"lobby", &TavikAudioLibrary::getLobbyMusicFuture},
    {"default", &TavikAudioLibrary::getLobbyMusicFuture},
    {"dungeon", &TavikAudioLibrary::getBattleMusicFuture},
    {"boss", &TavikAudioLibrary::getBossMusicFuture},
};

// The future is empty for an unknown name.
TavikAudioLibrary::Clip load(std::span<const Sound> sounds, TavikAudioLibrary& library,
                             std::string_view name) {
    for (auto& sound : sounds)
        if (sound.name == name) return (library.*sound.load)();
    return {};
}

struct VolumeParameter {
    std::string_view channel, parameter;
};
// A channel that is missing here is ignored by setVolume and not reached by setMutedAll.
constexpr VolumeParameter VOLUMES[] = {{"BGM", "BGMVolume"}, {"SFX", "SFXVolume"}, {"UI", "UIVolume"}};

}

void EngineAudioSystem::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("audioMixer", audioMixer)("audioLibraryRef", audioLibraryRef);
}

Future<Ref<IAudioSystem>> EngineAudioSystem::createTemplateFuture(const std::string& templateKey) {
    using System = Ref<IAudioSystem>;
    // The key is captured by value, because the template may arrive after the caller's string is
    // gone.
    auto create = [templateKey](const Ptr<EngineAudioSystem>& original) {
        if (!original) return futures::failure<System>("There is no audio system at " + templateKey);
        Ref system = runtime::instantiate(*original);
        system->object().flags = SceneObject::KEPT;
        system->object().keptAcrossScenes = true;
        // Replaces the bool of initialize by the system, so the caller receives it only when its
        // channels and library are ready.
        auto ready = system->initialize().map([system](bool) { return System(system); });
        // The copy is kept across scenes, so one that failed to initialize has to be destroyed
        // here or it would stay.
        ready.onFailure([system](const std::exception_ptr&) {
            if (system) runtime::destroy(system->object());
        });
        return ready;
    };
    return AssetManager::loadTemplateAsync<EngineAudioSystem>(templateKey).flatmap(create);
}

Future<bool> EngineAudioSystem::initialize() {
    // Without this a second call would find the channels of the first and report them as
    // duplicates.
    _channels.clear();
    for (auto& channel : object().getAllInChildren<EngineAudioChannel>()) {
        if (_channels.contains(channel->channelName()))
            return futures::failure<bool>("Two audio channels have the name " + channel->channelName());
        _channels.add(channel->channelName(), channel);
    }
    // A repeated call renews the channels but keeps the library it has.
    if (isLibraryLoaded()) return futures::sTrue();
    if (!audioLibraryRef) return futures::failure<bool>("The audio system has no sound library.");
    auto library = AssetReferenceExtension::getOrLoadAssetAsync<TavikAudioLibrary>(audioLibraryRef);
    return futures::tryMap(library, [self = Ref(*this)](const Ptr<TavikAudioLibrary>& loaded) {
        if (!loaded) throw Exception("There is no sound library at " + self->audioLibraryRef.toText());
        self->_audioLibrary = loaded;
        return true;
    });
}

void EngineAudioSystem::addChannel(const std::string& name) {
    if (object().find(name)) return;
    _channels.add(name, runtime::createObject(name, &object()).add<EngineAudioChannel>());
}

void EngineAudioSystem::stop(const std::string& channel) {
    if (auto* found = _channels.find(channel)) (*found)->stop();
}

void EngineAudioSystem::setMasterVolume(float value) {
    // Converts a linear factor to decibels: 1 gives 0, 0.5 about -6, 0.1 gives -20. Zero and
    // negative values have no logarithm and take -80 directly. The max below holds very small
    // factors there too: 0.00001 would give -100.
    float decibels = value > 0 ? 20 * std::log10(value) : AudioVolumeOff;
    audioMixer->setFloat("MasterVolume", std::max(decibels, AudioVolumeOff));
}

void EngineAudioSystem::setVolume(const std::string& channel, float value) {
    for (auto& volume : VOLUMES)
        if (volume.channel == channel)
            audioMixer->setFloat(volume.parameter, value == 0 ? AudioVolumeOff : AudioVolumeOn);
}

void EngineAudioSystem::setMutedAll(bool muted) {
    for (auto& volume : VOLUMES) setVolume(std::string(volume.channel), muted ? 0 : 1);
}

Future<bool> EngineAudioSystem::loadOrPlaySound(const std::string& channel, const std::string& name, float,
                                                bool) {
    if (!isLibraryLoaded()) return futures::sFalse();
    auto* found = _channels.find(channel);
    if (!found) {
        LogUtil::logError("Invalid Channel Name: " + channel);
        return futures::sFalse();
    }
    if (channel == "SFX") return playEffect(**found, name);
    if (channel == "BGM") return playMusic(**found, name);
    // The channel exists but has no sounds of its own, so this is false without a line in the log.
    return futures::sFalse();
}

Future<bool> EngineAudioSystem::playEffect(EngineAudioChannel& channel, const std::string& name) {
    auto* known = _sfxClipCache.find(name);
    // An entry without a future is a load that has ended. If it brought no clip, the answer is
    // false at once, and the library is not asked again until the cache is cleared.
    if (known && !known->loadingFuture) {
        if (!known->clip) return futures::sFalse();
        channel.playAudioClipOneShot(known->clip);
        return futures::sTrue();
    }

    // A running load is joined rather than started again.
    Clip loading = known ? known->loadingFuture : load(EFFECTS, *_audioLibrary, name);
    if (!loading) loading = _audioLibrary->getNamedEffectFuture(name);
    if (!loading) {
        LogUtil::logError("Not Supported Sound Name: " + name);
        return futures::sFalse();
    }
    // The entry is added before the callback is attached, so that a callback that runs at once
    // would replace the entry and not be overwritten by it.
    if (!known) {
        _sfxClipCache.add(name, {nullptr, loading});
        loading.onSuccess(live(this, [this, name](const Ptr<AudioClip>& clip) {
            _sfxClipCache.set(name, {clip, {}});
        }));
    }
    // Each request plays the clip for itself: two requests during one load are heard as two
    // sounds.
    return loading.map([channel = Ref(channel)](const Ptr<AudioClip>& clip) {
        if (!clip || !channel) return false;
        channel->playAudioClipOneShot(clip);
        return true;
    });
}

// A tune that takes long to load does not push aside one that was asked for after it.
Future<bool> EngineAudioSystem::playMusic(EngineAudioChannel& channel, const std::string& name) {
    Clip loading = load(MUSIC, *_audioLibrary, name);
    if (!loading) return futures::failure<bool>("Invalid BGM Name");
    // Counted only after the name is known to be valid, so a wrong name does not cancel a tune
    // that is still loading. If "lobby" is request 1 and "boss" request 2, a late "lobby" finds
    // the counter at 2 and answers false.
    int request = ++_musicRequests;
    return loading.map([self = Ref(*this), channel = Ref(channel), request](const Ptr<AudioClip>& clip) {
        if (!clip || !self || !channel || self->_musicRequests != request) return false;
        // Index 0 each time makes the new tune replace the old one on the same source.
        channel->playAudioClip_Force(clip, 0);
        return true;
    });
}

void EngineAudioSystem::unloadSound(const std::string&) { _sfxClipCache.clear(); }

}
