/*
 * Renders a written recipe to the samples of one clip. renderSound checks the numbers and has the
 * notes read, then makes each note from an Oscillator, shapes it by an Envelope and lays it on a
 * Tape at its time. The echo comes after all tracks, since it repeats their mixture, and the
 * loudness last, since it is measured over the whole.
 */
#include "runtime/audio/recipe.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "basics/error.h"
#include "basics/text.h"
#include "runtime/audio/notes.h"
#include "runtime/vector.h"

namespace runtime {

void SoundTrack::fields(FieldList& f) {
    f("wave", wave)("volume", volume)("at", at)("attack", attack)("decay", decay)("sustain", sustain)(
        "release", release)("slide", slide)("vibrato", vibrato)("detune", detune)("tone", tone)("notes",
                                                                                                notes);
}
void SoundRecipe::fields(FieldList& f) {
    f("step", step)("volume", volume)("loop", loop)("echo", echo)("echoTime", echoTime)("tracks", tracks);
}

namespace {

constexpr int RATE = AudioClip::RATE;
constexpr float SOFTEST_ATTACK = 0.002f;  // anything shorter is heard as a click
constexpr float MAX_SECONDS = 300;

// Rounds off the jumps of square and saw, which would whistle otherwise. `phase` and `step` count in turns.
float blunt(float phase, float step) {
    // Just after the jump t runs from 0 to 1 and the result from -1 to 0. With step 0.1 and phase
    // 0.05, t is 0.5 and the result -0.25.
    if (phase < step) {
        float t = phase / step;
        return t + t - t * t - 1;
    }
    // Just before the jump t runs from -1 to 0 and the result from 0 to 1. Taken from a saw, both
    // sides meet at 0: 1 - 1 before the turn, -1 + 1 after it.
    if (phase > 1 - step) {
        float t = (phase - 1) / step;
        return t * t + t + t + 1;
    }
    return 0;
}

class Oscillator {
public:
    explicit Oscillator(Wave wave) : _wave(wave) {}

    float next(float frequency) {
        // At most half a turn for each sample, so taking off 1 once is enough to bring the phase
        // below 1 again.
        float step = std::min(frequency / RATE, 0.5f);
        _phase += step;
        if (_phase >= 1) {
            _phase -= 1;
            ++_turns;
        }
        auto sine = [](float turns) { return std::sin(2 * PI * turns); };
        switch (_wave) {
            case Wave::Sine:
                return sine(_phase);
            case Wave::Triangle:
                return 4 * std::abs(_phase - 0.5f) - 1;
            case Wave::Square: {
                // The square falls in the middle of its turn, so the phase is shifted by a half to
                // bring that fall to 0, where blunt looks for it: 0.52 becomes 0.02. It is
                // subtracted because this jump goes down.
                float half = _phase < 0.5f ? _phase + 0.5f : _phase - 0.5f;
                return 0.6f * ((_phase < 0.5f ? 1.0f : -1.0f) + blunt(_phase, step) - blunt(half, step));
            }
            case Wave::Saw:
                return 0.6f * (2 * _phase - 1 - blunt(_phase, step));
            case Wave::Bell: {
                // The upper tones are no whole multiples of the note. From the wrapped phase alone
                // they would jump at each turn, so the turns already made are added back.
                float turns = static_cast<float>(_turns) + _phase;
                return 0.6f * sine(_phase) + 0.25f * sine(turns * 2.76f) + 0.15f * sine(turns * 5.4f);
            }
            case Wave::Noise:
                return noise(step);
        }
        return 0;
    }

private:
    // Straight lines between random points, eight for each turn of the note.
    float noise(float step) {
        // The cap lets no more than one random point pass for each sample. As _along starts at 1,
        // the first call draws a point at once and the line sets out from 0.
        _along += std::min(8 * step, 1.0f);
        if (_along >= 1) {
            _along -= 1;
            _from = _to;
            _random = _random * 1664525 + 1013904223;
            // The upper 24 bits become a number from -1 to just below 1; 1 << 23 gives 0.
            _to = static_cast<float>(_random >> 8) / (1 << 23) - 1;
        }
        return lerp(_from, _to, _along);
    }

    Wave _wave;
    float _phase = 0;
    int _turns = 0;
    float _along = 1, _from = 0, _to = 0;
    std::uint32_t _random = 1;
};

// How strong a note is at a time; it always begins and ends at 0, without a jump.
struct Envelope {
    float attack, decay, sustain, release, held;

    Envelope(const SoundTrack& t, float held)
        : attack(std::max(t.attack, SOFTEST_ATTACK)),
          decay(t.decay),
          sustain(t.sustain),
          release(std::max(t.release, SOFTEST_ATTACK)),
          held(held) {
        // Without sustain the note rings out by itself, however long it is written: attack 0.1 and
        // decay 0.4 make held 0.5. renderSound counts on this when it shares such notes.
        if (sustain <= 0) this->held = attack + decay;
    }
    float length() const { return held + release; }
    float at(float time) const {
        if (time <= held) return before(time);
        float left = std::max(0.0f, 1 - (time - held) / release);
        // Falls from the level reached when the note ended, even if that was in the middle of the
        // attack, so nothing jumps there. Halfway through the release a quarter is left.
        return before(held) * left * left;
    }

private:
    float before(float time) const {
        // Without a decay the rise stops at the sustain level, as there is nothing to bring it
        // down from 1 but a jump.
        if (time < attack) return (decay > 0 ? 1 : sustain) * time / attack;
        float left = decay > 0 ? std::max(0.0f, 1 - (time - attack) / decay) : 0;
        return sustain + (1 - sustain) * left * left * left;
    }
};

std::vector<float> renderNote(const SoundTrack& track, int pitch, float held) {
    Envelope envelope(track, held);
    std::vector<float> samples(static_cast<std::size_t>(std::ceil(envelope.length() * RATE)));
    Oscillator one(track.wave), other(track.wave);
    // The share of the way that the filter goes towards each new sample. At 1 it follows at once,
    // so a tone of 0 changes nothing.
    float soften = track.tone > 0 ? 1 - std::exp(-2 * PI * track.tone / RATE) : 1;
    float soft = 0, softer = 0, frequency = 0;
    for (std::size_t i = 0; i < samples.size(); ++i) {
        float time = static_cast<float>(i) / RATE;
        if (i % 16 == 0) {  // often enough for the ear
            // The slide grows evenly over the decay and then stays: -12 with a decay of 0.4 is -6
            // after 0.2 seconds. The vibrato takes a quarter of a second to reach its full width.
            float slide = track.decay > 0 ? track.slide * std::min(1.0f, time / track.decay) : 0;
            float sway = track.vibrato * std::min(1.0f, time * 4) * std::sin(2 * PI * 5.5f * time);
            frequency = 440 * std::exp2((static_cast<float>(pitch) - 69 + slide + sway) / 12);
        }
        float sample = one.next(frequency);
        if (track.detune != 0)
            sample = 0.5f * (sample + other.next(frequency * std::exp2(track.detune / 12)));
        soft += soften * (sample - soft);
        // The same filter a second time, which takes away more of what lies above the tone.
        softer += soften * (soft - softer);
        samples[i] = envelope.at(time) * softer;
    }
    return samples;
}

void check(const SoundRecipe& r) {
    auto within = [](float value, float low, float high, const char* name) {
        // Written as a negation so that NaN, for which both comparisons are false, is refused too.
        if (!(value >= low && value <= high))
            throw FormatException(formatText("{0} is {1}, not between {2} and {3}", name, value, low, high));
    };
    within(r.step, 0.005f, 60, "step");
    within(r.volume, 0, 1, "volume");
    // Staying below 1 is what makes the loop in addEcho end; at 0.9 it adds 43 repeats.
    within(r.echo, 0, 0.9f, "echo");
    within(r.echoTime, 0.01f, 5, "echoTime");
    for (auto& t : r.tracks) {
        if (t.decay <= 0 && t.sustain <= 0) throw FormatException("a track needs decay or sustain");
        within(t.volume, 0, 10, "volume of a track");
        within(t.sustain, 0, 1, "sustain");
        within(t.detune, -24, 24, "detune");
        within(t.slide, -96, 96, "slide");
        within(t.vibrato, 0, 24, "vibrato");
        within(t.tone, 0, 20000, "tone");
        for (float seconds : {t.at, t.attack, t.decay, t.release})
            within(seconds, 0, 60, "a time of a track");
    }
}

// Adds sounds at their places; in a loop, what hangs over the end goes on at the begin.
class Tape {
public:
    Tape(std::size_t length, bool loop) : _samples(length), _loop(loop) {}

    void add(const std::vector<float>& sound, std::size_t at, float volume) {
        if (!_loop && at + sound.size() > _samples.size()) _samples.resize(at + sound.size());
        for (float sample : sound) {
            // Only a loop comes here, since the tape has otherwise grown to fit. On a tape of 10
            // samples, a sound placed at 25 begins at 5.
            if (at >= _samples.size()) at %= _samples.size();
            _samples[at++] += volume * sample;
        }
    }
    void addEcho(float part, std::size_t distance) {
        // The repeats are made from a copy, since add writes to _samples and may move them;
        // otherwise each echo would be echoed again.
        const auto dry = _samples;
        float volume = part;
        for (std::size_t i = 1; volume > 0.01f; ++i, volume *= part) add(dry, i * distance, volume);
    }
    std::vector<float> finish(float volume) {
        // Slightly above 0, so that pure silence is not divided by 0. Track volumes therefore
        // count only against each other: a peak of 2 with volume 0.5 scales everything by 0.25.
        float loudest = 1e-9f;
        for (float s : _samples) loudest = std::max(loudest, std::abs(s));
        for (float& s : _samples) s *= volume / loudest;
        return std::move(_samples);
    }

private:
    std::vector<float> _samples;
    bool _loop;
};

}

Ptr<AudioClip> renderSound(const SoundRecipe& recipe, std::string name) {
    check(recipe);
    std::vector<Melody> melodies;
    int steps = 0;
    for (auto& track : recipe.tracks) {
        melodies.push_back(readNotes(track.notes));
        steps = std::max(steps, melodies.back().steps);
    }
    if (steps == 0) throw FormatException("a sound without tracks");
    if (static_cast<float>(steps) * recipe.step > MAX_SECONDS)
        throw FormatException("longer than five minutes");

    auto place = [](double seconds) { return static_cast<std::size_t>(std::lround(seconds * RATE)); };
    // A loop is exactly as long as its steps, which keeps it in time when it comes round.
    // Otherwise the tape starts empty and grows with its notes.
    Tape tape(recipe.loop ? place(double(steps) * recipe.step) : 0, recipe.loop);
    for (std::size_t i = 0; i < melodies.size(); ++i) {
        auto& track = recipe.tracks[i];
        std::map<std::pair<int, int>, std::vector<float>> rendered;  // tunes repeat their notes
        for (auto& note : melodies[i].notes) {
            // Notes without sustain sound alike at each length and share the key 0. The volume is
            // no part of the key because it is applied when the sound is added.
            auto& sound = rendered[{note.pitch, track.sustain > 0 ? note.length : 0}];
            if (sound.empty())
                sound = renderNote(track, note.pitch, static_cast<float>(note.length) * recipe.step);
            tape.add(sound, place(double(note.step) * recipe.step + track.at), track.volume * note.volume);
        }
    }
    if (recipe.echo > 0) tape.addEcho(recipe.echo, place(recipe.echoTime));
    return makePtr<AudioClip>(AudioClip{std::move(name), tape.finish(recipe.volume)});
}

}
