#pragma once
// Elements that show one of several looks. The view picks by the state's text: the name of an enumeration's
// value, a number, or the text itself.
//
//   StateControlElement<ActiveInactiveState> glow{*this, "glow", ActiveInactiveState::inactive};
#include "ui/element/controls.h"

namespace Tavik {

NAMED_ENUM(ActiveInactiveState, std::int32_t, active, inactive);

// A value without a name goes by its number.
template <class T> std::string stateText(const T& state) {
    if constexpr (std::is_enum_v<T>)
        return enumDefined(state) ? std::string(enumName(state)) : toText(static_cast<std::int64_t>(state));
    else
        return toText(state);
}

template <class T> class StateControlElement : public UIElement {
public:
    // Begins with T's zero value; a text begins with no state at all.
    StateControlElement(Parent parent = {}, std::string_view path = {}) : UIElement(parent, path) {
        if constexpr (!std::is_same_v<T, std::string>) setCurrentState(T());
    }
    StateControlElement(Parent parent, std::string_view path, T state) : UIElement(parent, path) {
        setCurrentState(std::move(state));
    }
    explicit StateControlElement(T state) : StateControlElement({}, {}, std::move(state)) {}

    const T& currentState() const { return _currentState; }
    void setCurrentState(T state) {
        _currentState = std::move(state);
        setProperty("state", stateText(_currentState));
        onChangeState(_currentState);
    }

protected:
    // After every set. For the first state, a derived class calls it at the end of its own constructor.
    virtual void onChangeState(T) {}

private:
    T _currentState{};
};

// Shows no state until one is set.
template <class T> class StateButtonElement : public ButtonElement {
public:
    using ButtonElement::ButtonElement;

    virtual T currentState() const { return _currentState; }
    virtual void setCurrentState(T state) {
        _currentState = std::move(state);
        setProperty("state", getState(_currentState));
    }
    // Throws KeyNotFoundException for a value without a name.
    std::string getState(const T& state) const {
        if constexpr (std::is_enum_v<T>)
            if (!enumDefined(state))
                throw KeyNotFoundException("There is no state " + stateText(state) + ".");
        return stateText(state);
    }

private:
    T _currentState{};
};

}
