/*
 * Matches a state against comma lists and passes each new state on to the look or the children
 * that list it.
 */
#include "ui/graphics/stateful.h"

namespace Tavik {

bool listsState(std::string_view states, std::string_view state) {
    for (;;) {
        auto comma = states.find(',');
        // For "idle, walk" and the state "walk" the pieces are "idle" and " walk", which matches
        // once trimmed.
        if (trimText(states.substr(0, comma)) == state) return true;
        if (comma == states.npos) return false;
        states.remove_prefix(comma + 1);
    }
}

void StatefulBinderBase::monitorProperties() {
    ViewBinder::monitorProperties();
    monitor("state", &StatefulBinderBase::changeState);
}

void StatefulBinderBase::changeState(const std::string& state) {
    // Kept first, so that doChangeState and onStateChange already read the new state.
    _currentState = state;
    doChangeState(state);
    if (onStateChange) onStateChange();
}

ViewStatefulBinder::StateDict ViewStatefulBinder::generateStateDict() {
    StateDict table;
    for (auto* child : object().children()) table.push_back({child->name, child});
    return table;
}

void ViewStatefulBinder::doChangeState(const std::string& state) {
    for (auto& [states, child] : stateDict())
        if (child) child->setActive(listsState(states, state));
}

}
