/*
 * Turns changes of controls into calls of an action's listeners. An enabled action stands in the
 * input state's `listening` list, and onControl() gets each change from there. Plain bindings are
 * then read afresh from the current controls and the furthest one becomes the value, while tap
 * bindings only count taps and leave the value alone. Texts for interactions and processors are
 * parsed once, in the constructor, so a bad one fails on loading and not in play.
 */
#include "runtime/input/actions.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "basics/json.h"
#include "basics/log.h"
#include "runtime/input/inputstate.h"
#include "runtime/time/time.h"

namespace runtime {

void InputBinding::fields(FieldList& f) {
    f("name", name)("path", path)("interactions", interactions)("processors", processors)("groups", groups)(
        "parts", parts);
}
void InputActionInfo::fields(FieldList& f) {
    f("name", name)("type", type)("expectedControl", expectedControl)("initialStateCheck", initialStateCheck)(
        "bindings", bindings);
}
void InputMapInfo::fields(FieldList& f) { f("name", name)("actions", actions); }
void InputScheme::fields(FieldList& f) { f("name", name)("bindingGroup", bindingGroup); }
void InputActionsInfo::fields(FieldList& f) { f("name", name)("maps", maps)("schemes", schemes); }

namespace {

constexpr double TAP_GAP = 0.5;  // seconds from one tap to the next

// "MultiTap(tapCount=3)": the number, where the text calls that function with that one argument.
std::optional<float> argumentOf(std::string_view text, std::string_view call) {
    if (!text.starts_with(call) || !text.ends_with(')')) return std::nullopt;
    // `call` ends just before the number: "StickDeadzone(min=0.2)" has 22 characters, 18 of them
    // the call, which leaves 3 for "0.2" and one for the bracket.
    return parseNumber<float>(text.substr(call.size(), text.size() - call.size() - 1));
}

template <class Owned>
auto& findNamed(const std::vector<std::unique_ptr<Owned>>& all, std::string_view name) {
    // Of several with the same name, the first is found.
    for (auto& one : all)
        if (one->name() == name) return *one;
    throw KeyNotFoundException(formatText("No input named \"{0}\".", name));
}

}

InputAction::InputAction(InputActionInfo info) : _info(std::move(info)) {
    for (auto& binding : _info.bindings) {
        // One entry for each binding of the file, at the same index: read() and onControl() use
        // one index for both lists.
        auto& made = _bindings.emplace_back();
        auto fail = [&](const std::string& what) {
            throw FormatException(formatText("Input action \"{0}\": unknown \"{1}\"", name(), what));
        };
        if (!binding.interactions.empty()) {
            // A missing or unreadable number becomes 0 and is refused below, since 0 taps means a
            // plain binding.
            made.taps = static_cast<int>(argumentOf(binding.interactions, "MultiTap(tapCount=").value_or(0));
            if (made.taps < 1) fail(binding.interactions);
        }
        if (binding.processors.empty()) continue;
        for (auto& text : splitText(binding.processors, ',')) {
            auto deadZone = argumentOf(text, "StickDeadzone(min=");
            // A dead zone below 1 keeps the divisor in read() above zero.
            if (text != "NormalizeVector2" && !(deadZone && *deadZone >= 0 && *deadZone < 1)) fail(text);
            made.processors.push_back({!deadZone, deadZone.value_or(0)});
        }
    }
}

void InputAction::enable() {
    // A second entry in the list would make the action hear each change twice.
    if (isEnabled()) return;
    inputState().listening.push_back(this);
    // Taken over silently: neither `started` nor `performed` is told of what is held already.
    if (_info.initialStateCheck) _value = readAll();
}

void InputAction::disable() {
    // The destructor comes here too, so the list keeps no pointer to an action that is gone.
    // Listeners are not told that the value falls to zero.
    std::erase(inputState().listening, this);
    _value = {};
    _taps = 0;
}

bool InputAction::isEnabled() const {
    auto& all = inputState().listening;
    return std::find(all.begin(), all.end(), this) != all.end();
}

Vec2 InputAction::read(std::size_t i) const {
    auto& binding = _info.bindings[i];
    Vec2 value = Input::value(binding.path);
    for (auto& part : binding.parts) {
        float pushed = Input::value(part.path).x;
        if (part.name == "Up") value.y += pushed;
        if (part.name == "Down") value.y -= pushed;
        if (part.name == "Right") value.x += pushed;
        if (part.name == "Left") value.x -= pushed;
    }
    // Up and Right together give {1, 1}, which becomes about {0.71, 0.71}, so that a diagonal is
    // no faster than a straight way.
    if (!binding.parts.empty()) value = value.normalized();
    for (auto& processor : _bindings[i].processors) {
        // What lies beyond the dead zone is stretched to the full range: with 0.2, a length of 0.6
        // gives (0.6 - 0.2) / 0.8 = 0.5, and anything up to 0.2 gives 0. Processors work in the
        // order of the text, each on the result of the one before.
        float length = value.length(), reach = 1 - processor.deadZone;
        if (processor.normalize)
            value = value.normalized();
        else
            value = value.normalized() * std::clamp((length - processor.deadZone) / reach, 0.0f, 1.0f);
    }
    return value;
}

Vec2 InputAction::readAll() const {
    // Starts at rest, and only a greater length replaces it, so of equal ones the first binding
    // wins.
    Vec2 furthest;
    for (std::size_t i = 0; i < _bindings.size(); ++i)
        if (Vec2 value = read(i); _bindings[i].taps == 0 && value.lengthSquared() > furthest.lengthSquared())
            furthest = value;
    return furthest;
}

// `value` matters only to taps; a plain binding reads the controls again, so the new value must be
// stored before this is called.
void InputAction::onControl(std::string_view path, Vec2 value) {
    for (std::size_t i = 0; i < _bindings.size(); ++i) {
        auto& binding = _info.bindings[i];
        bool mine = binding.path == path || std::any_of(binding.parts.begin(), binding.parts.end(),
                                                        [&](auto& part) { return part.path == path; });
        if (!mine) continue;
        if (int taps = _bindings[i].taps) {
            // Only the press counts; the release comes with 0.
            if (value.x > 0) countTap(taps);
            continue;
        }
        Vec2 before = _value;
        bool wasPressed = isPressed();
        _value = readAll();
        bool rests = _value == Vec2{}, changed = _value != before;
        if (changed && before == Vec2{}) tell(started);
        // A button is performed once, when its length reaches 0.5. A value going from 0.5 to 0.8
        // is performed again, but not on its return to zero.
        bool performs = _info.type == ActionType::PassThrough ? changed
                        : _info.type == ActionType::Button    ? !wasPressed && isPressed()
                                                              : changed && !rests;
        if (performs) tell(performed);
        // readAll() has looked at all plain bindings already, so a further match would have
        // nothing to add.
        return;
    }
}

void InputAction::countTap(int needed) {
    // The gap runs from the last tap, not the first: three taps at 0, 0.4 and 0.8 seconds belong
    // together.
    if (Time::unscaledTime() - _lastTap > TAP_GAP) _taps = 0;
    _lastTap = Time::unscaledTime();
    if (++_taps == 1) tell(started);
    if (_taps < needed) return;
    // Back to zero before the listeners run, so that the next tap begins a new series.
    _taps = 0;
    tell(performed);
}

void InputAction::tell(const Listeners& listeners) {
    // Goes through a copy, since a listener may change the list. One that throws is logged, and
    // the rest still hear.
    for (auto& listener : Listeners(listeners)) try {
            listener(*this);
        } catch (...) {
            Log::caught("input action " + name());
        }
}

InputMap::InputMap(const InputMapInfo& info) : _name(info.name) {
    // Held by pointer because the list of listening actions keeps their addresses, which must not
    // move.
    for (auto& action : info.actions) _actions.push_back(std::make_unique<InputAction>(action));
}
void InputMap::enable() {
    for (auto& action : _actions) action->enable();
}
void InputMap::disable() {
    for (auto& action : _actions) action->disable();
}
InputAction& InputMap::operator[](std::string_view action) const { return findNamed(_actions, action); }

InputActions::InputActions(InputActionsInfo info) : _info(std::move(info)) {
    for (auto& map : _info.maps) _maps.push_back(std::make_unique<InputMap>(map));
}
Ptr<InputActions> InputActions::parse(std::string_view text, const std::string& file) {
    return makePtr<InputActions>(fromJson<InputActionsInfo>(parseJson(text, file), file));
}
InputMap& InputActions::operator[](std::string_view map) const { return findNamed(_maps, map); }

}
