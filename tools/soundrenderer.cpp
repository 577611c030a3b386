// Renders sounds to WAV files, for composers and for a look at their figures:
//
//   soundrenderer assets/Music/Lobby.clip.json lobby.wav
#include <cmath>
#include <cstdio>
#include <nlohmann/json.hpp>

#include "basics/json.h"
#include "runtime/audio/recipe.h"
#include "runtime/store/files.h"

using namespace runtime;

static std::string toWave(const AudioClip& clip) {
    std::string wave;
    // Appends the lowest byte first, as WAV wants it, and drops the bytes beyond the count. A
    // negative sample thus keeps its two's complement: -1 becomes FF FF.
    auto number = [&](std::uint32_t value, int bytes) {
        for (; bytes-- > 0; value >>= 8) wave += static_cast<char>(value);
    };
    // Two bytes a sample. The 36 below is what follows the first eight bytes of the file up to the
    // samples.
    auto size = static_cast<std::uint32_t>(clip.samples.size() * 2);
    wave += "RIFF", number(36 + size, 4), wave += "WAVEfmt ", number(16, 4);
    number(1, 2), number(1, 2);  // plain samples, one channel
    // Samples a second, bytes a second, bytes a sample and bits a sample, in the order of the
    // format.
    number(AudioClip::RATE, 4), number(AudioClip::RATE * 2, 4), number(2, 2), number(16, 2);
    wave += "data", number(size, 4);
    // Expects samples between -1 and 1: 1 is written as 32767, -0.5 as -16384.
    for (float s : clip.samples) number(static_cast<std::uint32_t>(std::lround(s * 32767)), 2);
    return wave;
}

int main(int count, char** arguments) try {
    if (count < 2 || count > 3) {
        std::puts("soundrenderer RECIPE [WAVE]");
        return 2;
    }
    std::string file = arguments[1];
    auto recipe = fromJson<SoundRecipe>(parseJson(readFile(file), file), file);
    auto clip = renderSound(recipe, file);
    auto& s = clip->samples;
    float peak = 0, jump = 0;
    double sum = 0;
    for (std::size_t i = 0; i < s.size(); ++i) {
        peak = std::max(peak, std::abs(s[i]));
        sum += s[i] * s[i];
        if (i > 0) jump = std::max(jump, std::abs(s[i] - s[i - 1]));
    }
    // Loudness is the mean square in decibels. The last figure compares the end with the start for
    // a loop and with silence otherwise; a large one is heard as a click.
    std::printf("%-36s %6.2f s  peak %.2f  loudness %6.1f dB  largest step %.3f  %s %.4f\n", file.c_str(),
                clip->seconds(), peak, 10 * std::log10(sum / double(s.size())), jump,
                recipe.loop ? "seam" : "ends", std::abs(s.back() - (recipe.loop ? s.front() : 0)));
    if (count == 3) writeFile(arguments[2], toWave(*clip));
    return 0;
} catch (const std::exception& e) {
    std::fprintf(stderr, "%s\n", e.what());
    return 1;
}
