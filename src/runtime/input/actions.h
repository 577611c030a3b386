#pragma once
// What the player's input means to the game: actions such as "Movement", bound to controls by a text file.
//
//   {"name": "Game", "maps": [{"name": "Player", "actions": [
//     {"name": "Movement", "type": "Value", "bindings": [
//       {"path": "2DVector", "parts": [{"name": "Up", "path": "<Keyboard>/w"}, ... "Down", "Left", "Right"]},
//       {"path": "<Gamepad>/leftStick", "processors": "NormalizeVector2,StickDeadzone(min=0.2)"}]},
//     {"name": "Ultimate", "type": "Button", "bindings": [
//       {"path": "<Touchscreen>/primaryTouch/tap", "interactions": "MultiTap(tapCount=3)"}]}]}]}
//
// An action listens only while it is enabled. Its callbacks run when the frame begins, in the order in which
// things happened.
#include <memory>
#include <string>
#include <vector>

#include "basics/callback.h"
#include "basics/fields.h"
#include "basics/ptr.h"
#include "runtime/vector.h"

namespace runtime {

NAMED_ENUM(ActionType, int,
           Value,   // the binding pushed furthest counts; performed at each change, but for the one to rest
           Button,  // performed when it goes down
           PassThrough,  // performed at every change, also when it goes up
);

// The file.
struct InputBinding {
    std::string name, path, interactions, processors, groups;
    std::vector<InputBinding> parts;
    void fields(FieldList& f);
};
struct InputActionInfo {
    std::string name;
    ActionType type = ActionType::Value;
    std::string expectedControl;
    bool initialStateCheck = false;  // what is held already when the action is enabled counts at once
    std::vector<InputBinding> bindings;
    void fields(FieldList& f);
};
struct InputMapInfo {
    std::string name;
    std::vector<InputActionInfo> actions;
    void fields(FieldList& f);
};
struct InputScheme {
    std::string name, bindingGroup;
    void fields(FieldList& f);
};
struct InputActionsInfo {
    std::string name;
    std::vector<InputMapInfo> maps;
    std::vector<InputScheme> schemes;
    void fields(FieldList& f);
};

class InputAction {
public:
    using Listeners = std::vector<Callback<InputAction>>;

    explicit InputAction(InputActionInfo info);  // throws FormatException for a processor that does not exist
    ~InputAction() { disable(); }
    InputAction(const InputAction&) = delete;
    InputAction& operator=(const InputAction&) = delete;

    const std::string& name() const { return _info.name; }
    const InputActionInfo& info() const { return _info; }
    void enable();
    void disable();
    bool isEnabled() const;

    Vec2 value() const { return _value; }  // zero while disabled
    bool isPressed() const { return _value.lengthSquared() >= 0.25f; }

    Listeners started;  // it left its rest, or the first of several taps came
    Listeners performed;

    // From the input: a control that may be one of its own has changed.
    void onControl(std::string_view path, Vec2 value);

private:
    struct Processor {
        bool normalize = false;
        float deadZone = 0;
    };
    struct Binding {
        std::vector<Processor> processors;
        int taps = 0;  // how many it takes; 0 for a plain binding
    };
    Vec2 read(std::size_t binding) const;
    Vec2 readAll() const;
    void countTap(int needed);
    void tell(const Listeners& listeners);

    const InputActionInfo _info;
    std::vector<Binding> _bindings;
    Vec2 _value;
    int _taps = 0;
    double _lastTap = 0;
};

class InputMap {
public:
    explicit InputMap(const InputMapInfo& info);
    const std::string& name() const { return _name; }
    void enable();
    void disable();
    InputAction& operator[](std::string_view action) const;  // throws KeyNotFoundException
    const std::vector<std::unique_ptr<InputAction>>& actions() const { return _actions; }

private:
    std::string _name;
    std::vector<std::unique_ptr<InputAction>> _actions;
};

class InputActions {
public:
    explicit InputActions(InputActionsInfo info);
    static Ptr<InputActions> parse(std::string_view text, const std::string& file);
    const InputActionsInfo& info() const { return _info; }
    InputMap& operator[](std::string_view map) const;  // throws KeyNotFoundException
    const std::vector<std::unique_ptr<InputMap>>& maps() const { return _maps; }

private:
    InputActionsInfo _info;
    std::vector<std::unique_ptr<InputMap>> _maps;
};

}
