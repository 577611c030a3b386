/*
 * Turns recipes written as JSON into clips and measures the samples, and reads lines of notes into
 * steps, pitches and lengths. A recipe goes through the same path each time: parsed, read into a
 * SoundRecipe and rendered. Pitch, length and loudness are then worked out from the clip, so the
 * tests don't depend on how the waves are made.
 */
#include "runtime/audio/recipe.h"

#include <gtest/gtest.h>

#include <cmath>
#include <nlohmann/json.hpp>

#include "basics/json.h"
#include "basics/text.h"
#include "runtime/audio/notes.h"

using namespace runtime;

namespace {

Ptr<AudioClip> render(const char* text) {
    return renderSound(fromJson<SoundRecipe>(parseJson(text, "test"), "test"), "test");
}
// Gives the message of the refusal, or an empty text if the recipe was accepted.
std::string wrong(const char* text) {
    try {
        render(text);
    } catch (const FormatException& e) {
        return e.message();
    }
    return "";
}
float loudest(const AudioClip& clip) {
    float most = 0;
    for (float s : clip.samples) most = std::max(most, std::abs(s));
    return most;
}
// Counts the passages from below zero to above. A plain wave has one in each cycle, so the count
// divided by the seconds is its frequency.
int crossings(const AudioClip& clip) {
    int count = 0;
    for (std::size_t i = 1; i < clip.samples.size(); ++i)
        count += clip.samples[i - 1] < 0 && clip.samples[i] >= 0;
    return count;
}

}

TEST(Sound, ReadsNotes) {
    auto text = [](const std::string& line) {
        std::string all;
        auto melody = readNotes({line});
        for (auto& n : melody.notes)
            all += formatText("{0}:{1}x{2}{3} ", n.step, n.pitch, n.length, n.volume > 1 ? "!" : "");
        return all + toText(melody.steps);
    };
    // Each note is written as step:pitch and length, with the number of steps at the end. The bar
    // line takes no step, and a flat or sharp moves the pitch by one: F5 is 77, F#5 is 78.
    EXPECT_EQ(text("A4 C4 | Bb3 F#5"), "0:69x1 1:60x1 2:58x1 3:78x1 4");
    // A chord shares step 0, its two dashes make it three steps long and the ! counts for both
    // notes. A dash after a rest goes on resting, so the next note is at step 5.
    EXPECT_EQ(text("C4+E4! - - . - C4"), "0:60x3! 0:64x3! 5:60x1 6");
    // The inner group takes four steps and D4 a fifth, so the second round begins at 5 and the
    // line ends at 10.
    EXPECT_EQ(text("((C4 .)x2 D4)x2"), "0:60x1 2:60x1 4:62x1 5:60x1 7:60x1 9:62x1 10");
    // The last line is well formed but would unfold into nearly a billion notes, so it must be
    // refused for its size.
    for (auto* line :
         {"H4", "C", "C44", "C4+", "(C4", "C4)", "(C4)y", "(C4)x0", "", ". .", "(((C4)x999)x999)x999"})
        EXPECT_THROW(readNotes({line}), FormatException) << line;
}

TEST(Sound, HasThePitchLengthAndVolumeThatTheTextSays) {
    auto a =
        render(R"({"step": 1, "volume": 0.5, "tracks": [{"sustain": 1, "release": 0.1, "notes": ["A4"]}]})");
    // One step of a second and then a release of 0.1.
    EXPECT_NEAR(a->seconds(), 1.1, 0.001);
    EXPECT_NEAR(loudest(*a), 0.5, 1e-6);
    EXPECT_NEAR(crossings(*a) / a->seconds(), 440, 2);
    // A note that decays lasts as long as its decay, so the size of the step makes no difference
    // here.
    EXPECT_EQ(render(R"({"tracks": [{"decay": 0.2, "notes": ["A4"]}]})")->samples.size(),
              render(R"({"step": 9, "tracks": [{"decay": 0.2, "notes": ["A4"]}]})")->samples.size());
    EXPECT_EQ(wrong(R"({"tracks": []})"), "a sound without tracks");
    EXPECT_EQ(wrong(R"({"tracks": [{"notes": ["C4"]}]})"), "a track needs decay or sustain");
    // The tracks are empty too, but the step is complained about first.
    EXPECT_EQ(wrong(R"({"step": 0, "tracks": []})"), "step is 0, not between 0.005 and 60");
    // Six steps of 60 seconds are 360, above the limit of 300.
    EXPECT_EQ(wrong(R"({"step": 60, "tracks": [{"notes": ["(C4)x6"], "decay": 1}]})"),
              "longer than five minutes");
}

// No sample may jump further than the loudest wave does within itself.
TEST(Sound, NeverClicks) {
    for (auto* wave : {"sine", "triangle", "bell"})
        for (auto* rest : {R"("decay": 0.3)", R"("sustain": 0.5, "vibrato": 0.5, "detune": 0.2)"}) {
            // Doubled braces come out of formatText as single ones; {0} and {1} take the wave and
            // the envelope.
            auto clip = render(formatText(R"({{"step": 0.11, "volume": 1, "loop": true, "echo": 0.4,
                "tracks": [{{"wave": "{0}", {1}, "notes": ["A3 C4+E4 - . G4"]}}]}})",
                                          wave, rest)
                                   .c_str());
            // A3, the chord, the dash, the rest and G4 are five steps of 0.11 seconds. A loop has
            // exactly this length, although the decay of the last note and the echo would go on
            // longer.
            EXPECT_EQ(clip->samples.size(), std::lround(0.55 * AudioClip::RATE));
            auto& s = clip->samples;
            // The seam is the jump from the last sample back to the first when the loop repeats.
            // It may not be larger than the largest step inside the clip.
            float seam = std::abs(s.front() - s.back()), step = 0;
            for (std::size_t i = 1; i < s.size(); ++i) step = std::max(step, std::abs(s[i] - s[i - 1]));
            EXPECT_LT(step, 0.25) << wave;
            EXPECT_LE(seam, step) << wave;
        }
    // A saw jumps within each cycle, so only its two ends are checked here: they have to be near
    // zero.
    auto once = render(R"({"tracks": [{"wave": "saw", "sustain": 1, "notes": ["C3"]}]})");
    EXPECT_LT(std::abs(once->samples.front()) + std::abs(once->samples.back()), 0.01);
}
