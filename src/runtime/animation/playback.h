#pragma once
// One clip that runs on an object: what clip players and animators have in common.
#include "runtime/animation/clip.h"
#include "runtime/animation/track.h"

namespace runtime {

class Playback {
public:
    // Poses the object for the clip's begin. During `fadeSeconds` each number glides from where it is now to
    // where the clip has it. A clip that is missing or empty is over at once.
    void start(SharedClip clip, SceneObject& object, float fadeSeconds);
    void advance(float seconds);
    void stop() { _isRunning = false; }  // leaves the object as it is

    bool isRunning() const { return _isRunning; }
    const SharedClip& clip() const { return _clip; }

private:
    float timeInClip() const;

    struct Moved {
        Track track;
        const Curve* curve;
        float fadesFrom;
    };
    SharedClip _clip;
    std::vector<Moved> _moved;
    double _time = 0;
    float _length = 0, _fadeSeconds = 0;
    bool _isRunning = false;
};

}
