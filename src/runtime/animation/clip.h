#pragma once
// A movement, written as curves over time. A file holds it where it is used,
//
//   "clip": {"tracks": {"alpha": [[0, 0], [0.1, 1]], "paper:scale": [[0, 0.7], [0.14, 1.04], [0.2, 1]]}}
//
// or names it, "clip": "UI/Kit[pop in]", where UI/Kit.motions.json is  {"pop in": {"tracks": ...}, ...}.
//
// A track is named for what it moves. What stands before a colon is the path of an object below the animated
// one.
//
//   scale, scale.x, scale.y, turn   the object's own; a turn is in degrees
//   x, y                            its local position; of a box, the distance from its anchors
//   active                          on from 0.5 upwards
//   alpha, color.a, Image.color.r   a number or switch among the fields of a component: of the one that is
//                                   named, else of the first that has such a field
#include "basics/orderedmap.h"
#include "basics/ptr.h"
#include "runtime/curve.h"

namespace runtime {

class SceneObject;

// What happens at the end. Default is Once; the last three never end.
NAMED_ENUM(WrapMode, int, Default = 0, Once = 1, Loop = 2, PingPong = 4, ClampForever = 8);

struct AnimationClip {
    std::string name;
    WrapMode wrapMode = WrapMode::Default;
    OrderedMap<std::string, Curve> tracks;
    void fields(FieldList& f) { f("name", name)("wrapMode", wrapMode)("tracks", tracks); }

    bool isEmpty() const { return tracks.size() == 0; }
    bool ends() const { return wrapMode == WrapMode::Default || wrapMode == WrapMode::Once; }
    float length() const;  // in seconds, up to its last key

    // Poses the object as the clip has it at that time, whether it is active or not.
    void sample(SceneObject& object, float time) const;

    std::string toText() const { return name; }
    static std::optional<AnimationClip> fromText(std::string_view key);
};

// How components hold a clip: their copies share it.
using SharedClip = Ptr<AnimationClip>;
inline bool hasTracks(const SharedClip& clip) { return clip && !clip->isEmpty(); }

void registerClips();

}
