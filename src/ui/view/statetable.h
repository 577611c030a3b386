#pragma once
// A table from the names of states to values, with a present state, for binders that pick one of several
// things by "state". A name that is not in it gives T's empty value.
#include <optional>

#include "reactive/event.h"
#include "ui/element/property.h"

namespace Tavik {

template <class T> class StateBinderImpl {
public:
    // Replaces the table. Throws ArgumentException at the second of two equal names.
    void initState(const std::vector<std::pair<std::string, T>>& states) {
        _values.clear();
        for (auto& [name, value] : states) _values.add(name, value);
    }
    // Tells the listeners, also of the same state again.
    void changeState(std::string state) {
        currentState = state;
        onStateChangedEvent.fire(state, valueOf(state));
    }
    T getCurrentStateValue() const { return currentState ? valueOf(*currentState) : T(); }
    T getStateValue(const UIProperty<std::string>& state) const { return valueOf(state.value); }
    T valueOf(const std::string& state) const {
        const T* found = _values.find(state);
        return found ? *found : T();
    }

    // The listeners stay.
    void clearStates() {
        _values.clear();
        currentState.reset();
    }
    void Dispose() {
        clearStates();
        onStateChangedEvent.clear();
    }

    std::optional<std::string> currentState;
    VoEvent<std::string, T> onStateChangedEvent;

private:
    OrderedMap<std::string, T> _values;
};

}
