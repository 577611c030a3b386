/*
 * Drives one Playback from a controller's states. Each late frame advances the clip, then looks
 * for a way out: the state's own rules, then the controller's, then its next once the clip is
 * over. Changes of state go through enter, which notes the frame so that no rule is tested before
 * a later one.
 */
#include "runtime/animation/animator.h"

#include "basics/text.h"
#include "runtime/assets/assets.h"
#include "runtime/time/time.h"

namespace runtime {

std::optional<AnimatorController> AnimatorController::fromText(std::string_view key) {
    auto controller = Assets::get<AnimatorController>(key);
    return controller ? std::optional(*controller) : std::nullopt;
}

void Animator::fields(FieldList& f) {
    SceneComponent::fields(f);
    f("controller", _controller)("speed", speed)("updateMode", updateMode);
}

void Animator::setController(Ptr<AnimatorController> controller) {
    _controller = std::move(controller);
    play(_controller ? _controller->start : "");
}

// ---- states

const AnimatorState& Animator::stateNamed(const std::string& name) const {
    static const auto& unknown = *new AnimatorState;
    auto* state = _controller ? _controller->states.find(name) : nullptr;
    return state ? *state : unknown;
}

// The fade is a share of the new clip's length: 0.25 of a clip of 2 seconds is 0.5 seconds.
void Animator::crossFade(const std::string& state, float partOfItsLength) {
    auto& clip = stateNamed(state).clip;
    enter(state, clip ? clip->length() * partOfItsLength : 0);
}

void Animator::enter(std::string state, std::optional<float> fadeSeconds) {
    _state = std::move(state);
    _hasState = true;
    _enteredInFrame = Time::frameCount();
    auto& entered = stateNamed(_state);
    _playback.start(entered.clip, object(), fadeSeconds.value_or(entered.fade));
}

void Animator::onActivated() {
    if (!_hasState && _controller) play(_controller->start);
    _enteredInFrame = Time::frameCount();
}

void Animator::onDeactivated() {
    if (!object().isActive()) _hasState = false;  // else it only pauses
}

void Animator::onLateFrame() {
    // Keeps the states alive: a track written by advance may switch on something that sets another
    // controller, while state still refers into this one.
    auto pinned = _controller;
    auto& state = stateNamed(_state);
    float seconds = updateMode == AnimatorUpdateMode::Normal ? Time::deltaTime() : Time::unscaledDeltaTime();
    _playback.advance(seconds * std::max(speed * state.speed, 0.0f));

    if (Time::frameCount() == _enteredInFrame) return;
    if (follow(state.on) || (pinned && follow(pinned->on))) return;
    // Only the state's own rules make it wait. Without them play gets an empty next, and the test
    // for an empty _state keeps that from being repeated each frame.
    bool waitsForRule = state.next.empty() && state.on.size() > 0;
    if (!_playback.isRunning() && !waitsForRule && !_state.empty()) play(state.next);
}

// ---- rules and parameters

bool Animator::follow(const AnimatorRules& rules) {
    // The first rule that fits wins. The condition is tested before the states are compared, so a
    // trigger is used up even by a rule that leads to the current state.
    for (auto [condition, state] : rules)
        if (holds(condition) && state != _state) {
            play(state);
            return true;
        }
    return false;
}

bool Animator::holds(std::string_view condition) {
    if (condition.starts_with('!')) return getFloat(condition.substr(1)) == 0;
    if (auto sign = condition.find_first_of("<>="); sign != condition.npos) {
        float value = getFloat(trimText(condition.substr(0, sign)));
        float limit = parseNumber<float>(condition.substr(sign + 1)).value_or(0);
        return condition[sign] == '<'   ? value < limit
               : condition[sign] == '>' ? value > limit
                                        : value == limit;
    }
    // Only a bare name uses up a trigger; "!name" and comparisons just read the number.
    auto* value = _parameters.find(stringToHash(condition));
    if (!value || value->number == 0) return false;
    if (value->isTrigger) value->number = 0;
    return true;
}

int Animator::stringToHash(std::string_view name) { return int(std::hash<std::string_view>()(name)); }

float Animator::getFloat(Parameter parameter) const {
    auto* value = _parameters.find(parameter.hash);
    return value ? value->number : 0;
}

void Animator::setFloat(Parameter parameter, float value, float dampTime, float deltaTime) {
    // With both times at 0.1 the part is 1 - 1/e, about 0.63, so a value of 0 gets to 6.3 on its
    // way to 10.
    float part = dampTime > 0 ? 1 - std::exp(-deltaTime / dampTime) : 1;
    setFloat(parameter, lerp(getFloat(parameter), value, part));
}

}
