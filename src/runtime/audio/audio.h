#pragma once
// Mixes all sounds that play and hands them to the sound device. Without a device they play silently and last
// as long as they would be heard.
#include <atomic>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "basics/ptr.h"
#include "runtime/audio/clip.h"
#include "runtime/audio/mixer.h"

namespace runtime {

// One sound that plays; whoever started it may stop it.
class Voice {
public:
    Voice(Ptr<AudioClip> clip, Ptr<AudioGroup> group, bool loop);
    bool isPlaying() const { return !_stopped && !_done; }
    void stop() { _stopped = true; }  // it fades within a few milliseconds, which is heard as at once

private:
    friend class Audio;
    float gain() const { return _stopped ? 0 : _group ? _group->gain.load() : 1; }
    void mix(float* out, int count);
    void skip(std::size_t count);

    const Ptr<AudioClip> _clip;
    const Ptr<AudioGroup> _group;
    const bool _loop;
    bool _isShot = false;
    std::int64_t _frame;
    std::size_t _at = 0;
    std::atomic<bool> _stopped = false, _done = false;
    float _level;  // follows the gain smoothly, so that nothing clicks
};

class Audio {
public:
    static constexpr int MAX_VOICES = 32;  // the oldest one that is no loop makes room for a new one

    // The program that has a window opens the device, and closes it before it ends.
    static void open();
    static void close();

    // Without a clip nothing plays, and no voice comes back. A group is not needed.
    static std::shared_ptr<Voice> play(Ptr<AudioClip> clip, Ptr<AudioGroup> group, bool loop);
    // The same sound several times in one frame plays once: a hundred hits are not a hundred times as loud.
    static std::shared_ptr<Voice> playOneShot(Ptr<AudioClip> clip, Ptr<AudioGroup> group);

    // For tests: while a list is set, the name of each clip that begins to play is added to it.
    static void record(std::vector<std::string>* names);
    static int voiceCount();

    // Fills the next samples; called by the device's thread.
    static void mix(float* out, int count);
    // A part of the frame.
    static void step();

private:
    struct State;
    static State& state();
    static std::shared_ptr<Voice> start(std::shared_ptr<Voice> voice);
};

}
