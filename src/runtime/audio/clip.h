#pragma once
// A sound, ready to be played.
#include <string>
#include <vector>

namespace runtime {

struct AudioClip {
    static constexpr int RATE = 44100;  // samples a second; one channel, from -1 to 1

    std::string name;
    std::vector<float> samples;
    float seconds() const { return static_cast<float>(samples.size()) / RATE; }
};

}
