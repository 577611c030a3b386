#pragma once
// Groups of sounds under one master. The game sets their volumes by the names that the file gives them:
//
//   {"masterParameter": "MasterVolume",
//    "groups": [{"name": "BGM", "parameter": "BGMVolume", "decibels": -3}, {"name": "VO"}]}
//
// 0 decibels is full volume, -80 and below is silence.
#include <atomic>
#include <optional>
#include <string>
#include <vector>

#include "basics/fields.h"
#include "basics/ptr.h"

namespace runtime {

struct AudioGroupInfo {
    std::string name, parameter;
    float decibels = 0;
    void fields(FieldList& f);
};
struct AudioMixerInfo {
    std::string masterParameter;
    float masterDecibels = 0;
    std::vector<AudioGroupInfo> groups;
    void fields(FieldList& f);
};

// What a source plays into.
struct AudioGroup {
    std::string name;
    std::atomic<float> gain = 1;  // with the master's; read by the sound device's thread
};

class AudioMixer {
public:
    explicit AudioMixer(AudioMixerInfo info);

    // False for an unknown parameter.
    bool setFloat(std::string_view parameter, float decibels);
    std::optional<float> getFloat(std::string_view parameter) const;
    Ptr<AudioGroup> group(std::string_view name) const;  // empty for an unknown one

private:
    float* find(std::string_view parameter);
    void refresh();
    AudioMixerInfo _info;
    std::vector<Ptr<AudioGroup>> _groups;  // one for each of the info's
};

}
