/*
 * Keeps the list of voices, mixes them on the sound device's thread and clears away those that are
 * over. play and playOneShot make a voice and hand it to start, which adds it under the lock. The
 * device then calls Audio::mix to add the voices up, and step takes the finished ones out. Without
 * a device, step moves the voices on by the time that has passed, so they end as usual.
 */
#include "runtime/audio/audio.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <memory_resource>
#include <mutex>

#include "basics/log.h"
#include "runtime/time/time.h"

namespace runtime {

Voice::Voice(Ptr<AudioClip> clip, Ptr<AudioGroup> group, bool loop)
    : _clip(std::move(clip)),
      _group(std::move(group)),
      _loop(loop),
      _frame(Time::frameCount()),
      _level(loop ? 0 : gain()) {}  // a loop may begin in the middle of a sound

void Voice::mix(float* out, int count) {
    // From silence to full volume takes 0.005 * 44100 = 220.5 samples, about 5 ms.
    constexpr float GLIDE = 1 / (0.005f * AudioClip::RATE);
    auto& samples = _clip->samples;
    float target = gain();
    for (int i = 0; i < count; ++i) {
        // The last step is cut to what is left, so a fade lands on exactly 0, which the test after
        // the loop relies on.
        _level += std::clamp(target - _level, -GLIDE, GLIDE);
        out[i] += _level * samples[_at];
        if (++_at < samples.size()) continue;
        _at = 0;
        if (_loop) continue;
        _done = true;
        return;
    }
    if (_stopped && _level == 0) _done = true;
}

// With 100 samples, _at 90 and count 30, a loop goes on at 20 and any other sound is done. A
// stopped voice ends without a fade, as nobody hears it.
void Voice::skip(std::size_t count) {
    _at += count;
    if (_stopped || (!_loop && _at >= _clip->samples.size())) _done = true;
    _at %= _clip->samples.size();
}

struct Audio::State {
    std::mutex lock;
    std::vector<std::shared_ptr<Voice>> voices;  // under the lock; the oldest first
    SDL_AudioDeviceID device = 0;
    std::vector<std::string>* recorded = nullptr;
    std::int64_t skipped = 0;  // samples since the start, without a device
};

Audio::State& Audio::state() {
    // Never freed: the device's thread may still ask for it while the program ends.
    static auto& state = *new State;
    return state;
}

void Audio::open() {
    if (state().device) return;
    SDL_AudioSpec wanted{};
    wanted.freq = AudioClip::RATE;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 1;
    wanted.samples = 1024;
    wanted.callback = [](void*, Uint8* bytes, int size) {
        mix(reinterpret_cast<float*>(bytes), size / static_cast<int>(sizeof(float)));
    };
    // The last 0 allows SDL no other format, so the callback gets the mono floats at RATE that mix
    // works with.
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0)
        state().device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (state().device)
        SDL_PauseAudioDevice(state().device, 0);
    else
        Log::info(std::string("No sound: ") + SDL_GetError());
}

void Audio::close() {
    if (auto device = std::exchange(state().device, 0)) SDL_CloseAudioDevice(device);
}

// The buffer is cleared first because voices add to it. A peak of 1.0 lies 0.3 above the bend and
// becomes 0.7 + 0.3 * tanh(1), about 0.93.
void Audio::mix(float* out, int count) {
    std::fill_n(out, count, 0.0f);
    {
        std::lock_guard guard(state().lock);
        for (auto& voice : state().voices)
            if (!voice->_done) voice->mix(out, count);
    }
    // Many sounds at once may be too much: what lies above 0.7 is pressed together instead of cut off.
    for (int i = 0; i < count; ++i)
        if (float over = std::abs(out[i]) - 0.7f; over > 0)
            out[i] = std::copysign(0.7f + 0.3f * std::tanh(over / 0.3f), out[i]);
}

void Audio::step() {
    auto& s = state();
    auto now = static_cast<std::int64_t>(Time::unscaledTime() * AudioClip::RATE);
    // skipped moves on with a device too, so that after close the first silent step skips one
    // frame and not the whole time before.
    auto passed = static_cast<std::size_t>(now - std::exchange(s.skipped, now));
    // Freed at the next step, neither under the lock nor by the device's thread.
    static auto& ended = *new std::vector<std::shared_ptr<Voice>>;
    ended.clear();
    std::lock_guard guard(s.lock);
    if (!s.device)
        for (auto& voice : s.voices) voice->skip(passed);
    for (auto& voice : s.voices)
        if (voice->_done) ended.push_back(std::move(voice));
    // Moving a shared pointer out leaves null, which marks the places to erase.
    std::erase(s.voices, nullptr);
}

// A battle starts sounds in most of its frames: their memory serves again.
static std::shared_ptr<Voice> makeVoice(Ptr<AudioClip> clip, Ptr<AudioGroup> group, bool loop) {
    static auto* memory = new std::pmr::synchronized_pool_resource;
    return std::allocate_shared<Voice>(std::pmr::polymorphic_allocator<Voice>(memory), std::move(clip),
                                       std::move(group), loop);
}

std::shared_ptr<Voice> Audio::play(Ptr<AudioClip> clip, Ptr<AudioGroup> group, bool loop) {
    // Voices rely on this: mix reads samples[_at] at once, and skip divides by the size.
    if (!clip || clip->samples.empty()) return nullptr;
    return start(makeVoice(std::move(clip), std::move(group), loop));
}

std::shared_ptr<Voice> Audio::playOneShot(Ptr<AudioClip> clip, Ptr<AudioGroup> group) {
    if (!clip || clip->samples.empty()) return nullptr;
    {
        // The lock ends with this block, as start takes it again and one thread must not lock a
        // std::mutex twice.
        std::lock_guard guard(state().lock);
        for (auto& v : state().voices)
            if (v->_isShot && v->_frame == Time::frameCount() && v->_clip == clip && v->_group == group)
                return v;
    }
    auto voice = makeVoice(std::move(clip), std::move(group), false);
    voice->_isShot = true;
    return start(std::move(voice));
}

std::shared_ptr<Voice> Audio::start(std::shared_ptr<Voice> voice) {
    auto& s = state();
    if (s.recorded) s.recorded->push_back(voice->_clip->name);
    std::lock_guard guard(s.lock);
    // Stopped voices that still fade do not count, so the list may be longer than MAX_VOICES for a
    // moment.
    auto playing = std::count_if(s.voices.begin(), s.voices.end(), [](auto& v) { return v->isPlaying(); });
    if (playing >= MAX_VOICES) {
        auto oldest = std::find_if(s.voices.begin(), s.voices.end(),
                                   [](auto& v) { return v->isPlaying() && !v->_loop; });
        if (oldest == s.voices.end()) oldest = s.voices.begin();
        (*oldest)->stop();
    }
    s.voices.push_back(voice);
    return voice;
}

void Audio::record(std::vector<std::string>* names) { state().recorded = names; }

int Audio::voiceCount() {
    std::lock_guard guard(state().lock);
    auto& voices = state().voices;
    return static_cast<int>(
        std::count_if(voices.begin(), voices.end(), [](auto& v) { return v->isPlaying(); }));
}

}
