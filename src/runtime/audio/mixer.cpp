/*
 * Turns volumes in decibels into the factors by which voices multiply their samples. setFloat
 * changes a value in the info, then refresh works out the gains anew. Voices hold the same
 * AudioGroup objects and so follow the change without being told.
 */
#include "runtime/audio/mixer.h"

#include <cmath>

namespace runtime {

void AudioGroupInfo::fields(FieldList& f) { f("name", name)("parameter", parameter)("decibels", decibels); }
void AudioMixerInfo::fields(FieldList& f) {
    f("masterParameter", masterParameter)("masterDecibels", masterDecibels)("groups", groups);
}

AudioMixer::AudioMixer(AudioMixerInfo info) : _info(std::move(info)) {
    for (auto& group : _info.groups) {
        _groups.push_back(makePtr<AudioGroup>());
        _groups.back()->name = group.name;
    }
    refresh();
}

void AudioMixer::refresh() {
    // 0 gives 1, -20 gives 0.1. Multiplying the group's gain by the master's is the same as adding
    // their decibels, except that -80 in either one makes silence.
    auto gain = [](float decibels) { return decibels > -80 ? std::pow(10.0f, decibels / 20) : 0; };
    for (std::size_t i = 0; i < _groups.size(); ++i)
        _groups[i]->gain = gain(_info.groups[i].decibels) * gain(_info.masterDecibels);
}

float* AudioMixer::find(std::string_view parameter) {
    // A group for which the file names no parameter has an empty one, which an empty name would
    // otherwise match.
    if (parameter.empty()) return nullptr;
    if (parameter == _info.masterParameter) return &_info.masterDecibels;
    for (auto& group : _info.groups)
        if (parameter == group.parameter) return &group.decibels;
    return nullptr;
}

bool AudioMixer::setFloat(std::string_view parameter, float decibels) {
    float* value = find(parameter);
    if (!value) return false;
    *value = decibels;
    refresh();
    return true;
}

std::optional<float> AudioMixer::getFloat(std::string_view parameter) const {
    const float* value = const_cast<AudioMixer*>(this)->find(parameter);
    return value ? std::optional(*value) : std::nullopt;
}

Ptr<AudioGroup> AudioMixer::group(std::string_view name) const {
    for (auto& group : _groups)
        if (group->name == name) return group;
    return {};
}

}
