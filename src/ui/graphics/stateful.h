#pragma once
// Binders that show one of several looks, as "state" says. Each look lists its states, with commas between
// them; the first that has the state is taken:
//
//   "ViewStatefulGraphicColorBinder": {"colors": {"blue": "#3b78d8", "gold, yellow": "#ffd75e"}}
#include "ui/view/binder.h"

namespace Tavik {

// Whether a state is among those that a text lists: "idle, walk".
bool listsState(std::string_view states, std::string_view state);

// What all of them offer, whatever they choose between.
class StatefulBinderBase : public ViewBinder {
public:
    void monitorProperties() override;
    void changeState(const std::string& state);
    const std::string& currentState() const { return _currentState; }

    Callback<> onStateChange;  // after each change

protected:
    virtual void doChangeState(const std::string& state) = 0;

private:
    std::string _currentState;
};

template <class T> class ViewStatefulBase : public StatefulBinderBase {
public:
    struct Look {
        std::string stateName;  // one or more
        T value;
    };
    using StateDict = std::vector<Look>;

    void onCreated() override { getStateDict(); }
    // Builds the table anew. Until then it knows nothing of changes to the settings.
    const StateDict& getStateDict() { return _stateDict.emplace(generateStateDict()); }

protected:
    virtual StateDict generateStateDict() = 0;
    static StateDict tableOf(const OrderedMap<std::string, T>& settings) {
        StateDict table;
        for (auto [states, value] : settings) table.push_back({states, value});
        return table;
    }

    // Who holds the binder may give it a state before its object has ever been active.
    const StateDict& stateDict() {
        if (!_stateDict) onCreated();
        return *_stateDict;
    }
    // None where no look lists the state.
    const T* lookOf(std::string_view state) {
        for (auto& look : stateDict())
            if (listsState(look.stateName, state)) return &look.value;
        return nullptr;
    }

private:
    std::optional<StateDict> _stateDict;
};

// Shows those of its children whose names list the state, and hides the others.
class ViewStatefulBinder : public ViewStatefulBase<Ref<SceneObject>> {
protected:
    StateDict generateStateDict() override;
    void doChangeState(const std::string& state) override;
};

}
