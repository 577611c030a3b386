#pragma once
// Plays the clip of the state that it is in, and goes from state to state by rules:
//
//   "Animator": {"controller": {"start": "idle", "on": {"hurt": "flinch"}, "states": {
//       "idle":   {"clip": "Bat[hover]", "on": {"speed > 0.1": "fly"}},
//       "fly":    {"clip": "Bat[flap]", "on": {"speed < 0.1": "idle", "!awake": "idle"}, "fade": 0.1},
//       "flinch": {"clip": "Bat[flinch]", "next": "idle"}}}}
//
// A controller that several share is a file, Bat.animator.json, and named by its key.
//
// A state whose clip is over goes on to its "next". Without one it stays if it has rules of its own; else the
// animator comes to rest in a state without a name, and the pose stays. A state that the controller does not
// know is one without a clip, so whoever waits for its end never waits long. Each state lasts at least until
// the onFrame of the next frame has seen it.
#include "runtime/animation/playback.h"

namespace runtime {

// From a condition to the state that it leads to. A condition is a trigger or a parameter that is true,
// "!parameter", or a parameter, one of < > =, and a number.
using AnimatorRules = OrderedMap<std::string, std::string>;

struct AnimatorState {
    SharedClip clip;
    float speed = 1;
    float fade = 0;  // seconds in which it takes over
    std::string next;
    AnimatorRules on;
    void fields(FieldList& f) { f("clip", clip)("speed", speed)("fade", fade)("next", next)("on", on); }
};

struct AnimatorController {
    std::string start;
    OrderedMap<std::string, AnimatorState> states;
    AnimatorRules on;  // hold in every state
    void fields(FieldList& f) { f("start", start)("states", states)("on", on); }

    std::string toText() const { return start; }
    static std::optional<AnimatorController> fromText(std::string_view key);
};

NAMED_ENUM(AnimatorUpdateMode, int, Normal, UnscaledTime);

class Animator : public SceneComponent {
public:
    static constexpr auto FRAME_ROW = BAND_CANVAS;

    float speed = 1;
    AnimatorUpdateMode updateMode = AnimatorUpdateMode::UnscaledTime;
    void fields(FieldList& f);

    const Ptr<AnimatorController>& controller() const { return _controller; }
    void setController(Ptr<AnimatorController> controller);  // begins at its start

    // Begin the state anew. While the object is inactive, it waits there to be played.
    void play(const std::string& state) { enter(state, std::nullopt); }
    void crossFade(const std::string& state, float partOfItsLength);
    const std::string& currentState() const { return _state; }

    // Parameters go by their name or, faster, by its hash. One that was never set is 0.
    struct Parameter {
        int hash;
        Parameter(int hash) : hash(hash) {}
        Parameter(std::string_view name) : hash(stringToHash(name)) {}
        Parameter(const std::string& name) : Parameter(std::string_view(name)) {}
        Parameter(const char* name) : Parameter(std::string_view(name)) {}
    };
    static int stringToHash(std::string_view name);
    float getFloat(Parameter parameter) const;
    void setFloat(Parameter parameter, float value) { _parameters.set(parameter.hash, {value, false}); }
    // Moves it towards the value, of which it has the most after `dampTime` seconds.
    void setFloat(Parameter parameter, float value, float dampTime, float deltaTime);
    void setInteger(Parameter parameter, int value) { setFloat(parameter, float(value)); }
    void setBool(Parameter parameter, bool value) { setFloat(parameter, value); }
    // A trigger is true until a rule has used it.
    void setTrigger(Parameter parameter) { _parameters.set(parameter.hash, {1, true}); }

    void onActivated() override;
    void onLateFrame() override;
    void onDeactivated() override;

private:
    const AnimatorState& stateNamed(const std::string& name) const;
    void enter(std::string state, std::optional<float> fadeSeconds);
    bool follow(const AnimatorRules& rules);
    bool holds(std::string_view condition);

    struct Value {
        float number = 0;
        bool isTrigger = false;
    };
    Ptr<AnimatorController> _controller;
    OrderedMap<int, Value> _parameters;
    std::string _state;
    bool _hasState = false;  // since its object was last switched off
    std::int64_t _enteredInFrame = 0;
    Playback _playback;
};

}
