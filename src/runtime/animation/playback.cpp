/*
 * Binds a clip's curves to tracks on an object at start, then writes them all on each advance,
 * blended with the values read at start while the fade lasts.
 */
#include "runtime/animation/playback.h"

namespace runtime {

void Playback::start(SharedClip clip, SceneObject& object, float fadeSeconds) {
    _moved.clear();
    _clip = std::move(clip);
    _isRunning = hasTracks(_clip);
    if (!_isRunning) return;
    for (auto [name, curve] : _clip->tracks) {
        Track track(object, name);
        _moved.push_back({track, &curve, track.read()});
    }
    _time = 0;
    _length = _clip->length();
    _fadeSeconds = fadeSeconds;
    advance(0);
}

void Playback::advance(float seconds) {
    if (!_isRunning) return;
    _time += seconds;
    float time = timeInClip();
    float weight = _time < _fadeSeconds ? float(_time) / _fadeSeconds : 1;
    // A fade longer than the clip is still finished. The advance(0) from start never ends a clip,
    // so even one of length 0 runs until time passes.
    if (_clip->ends() && _time >= std::max(_length, _fadeSeconds) && seconds > 0) _isRunning = false;
    // By number and on a copy: what a track switches on may start another clip here.
    for (std::size_t i = 0; i < _moved.size(); ++i) {
        Moved moved = _moved[i];
        float value = moved.curve->evaluate(time);
        moved.track.write(weight < 1 ? lerp(moved.fadesFrom, value, weight) : value);
    }
}

float Playback::timeInClip() const {
    if (_length <= 0) return 0;
    if (_clip->wrapMode == WrapMode::Loop) return float(std::fmod(_time, _length));
    // Runs back after each full length: with length 2, time 3 gives 2 - |3 - 2| = 1.
    if (_clip->wrapMode == WrapMode::PingPong)
        return _length - std::abs(float(std::fmod(_time, 2.0 * _length)) - _length);
    return float(_time);
}

}
