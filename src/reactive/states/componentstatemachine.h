#pragma once
// States that are components of one scene object, together with their machine.
//
//   struct DungeonStateMachine final : ComponentStateMachine<DungeonStateID, StateBase> {};
//
// The machine finds its states when it is created. Only the current one is enabled, so only its hooks run;
// each frame the machine also ticks it, by a clock and the scales of machine and state.
//
// A change runs in one go: exit, event, entry, event. One that is asked for during an entry follows after it,
// the latest where there are several. During an exit and in the events asking throws. What an entry throws is
// logged, and the change goes on. What an exit throws reaches the caller: the old state is still the current
// one and goes on running, and the machine accepts changes.
#include "core/time/gameclock.h"
#include "core/time/nextframe.h"
#include "reactive/event.h"
#include "reactive/states/state.h"
#include "runtime/names.h"
#include "runtime/time/time.h"

namespace Tavik {

template <class A, class CustomState> class ComponentStateMachine : public SceneComponent,
                                                                    public IStateMachine {
public:
    using StateRef = Ref<CustomState>;
    using ChangeEvent = IVoEvent<const A*, const A*>;  // the state that is left, or none, and the next one

    ChangeEvent& onBeforeStateChangeFromTo() { return _onBeforeStateChangeFromTo; }
    ChangeEvent& onAfterStateChangeFromTo() { return _onAfterStateChangeFromTo; }

    // Tells which clock it goes by, in place of the engine's. It counts only before the machine is created.
    using GetTimeFunction = std::function<const ZephEngineBridge::IGameClock&()>;
    void setGetTimeFunction(GetTimeFunction func) { _getTimeFunction = std::move(func); }

    void onCreated() override {
        _clock = &currentClock();
        object().template forEach<CustomState>([this](CustomState& state) {
            auto& id = state.state();
            if (id.value >= static_cast<int>(_allStates.size())) _allStates.resize(id.value + 1);
            if (_allStates[id.value]) throw Exception("Duplicated State Found");
            _allStates[id.value] = state;
            if (!_defaultState || id.value < _defaultState->value) _defaultState = &id;
            state.assignMachine(*this);
            state.setEnabled(false);
        });
    }

    void onFrame() override {
        float step = _clock->deltaTime() * timeScale();
        _time += step;
        if (_currentState && _currentState->enabled()) _currentState->tick(step);
    }

    // Enters the state with the lowest number.
    void start() {
        _paused = false;
        _time = 0;
        forEachState([](CustomState& state) { state.start(); });
        if (!_defaultState) throw InvalidOperationException(object().path() + " has no states.");
        forceGoToState(*_defaultState);
    }
    // Back to how it was before `start`, without an exit; the listeners go.
    void clear() {
        _currentState = nullptr;
        _prevState = _queuedState = nullptr;
        _queuedParam.reset();
        _time = 0;
        _timeScale = 1;
        forEachState([](CustomState& state) { state.clear(); });
        _onBeforeStateChangeFromTo.clear();
        _onAfterStateChangeFromTo.clear();
        _readyToChangeState = _allowChangeState = true;
    }

    // Stops the machine's time and the hooks of the current state.
    void pause() { setPaused(true); }
    void unpause() { setPaused(false); }

    float timeScale() const { return _paused ? 0 : _timeScale; }
    void setTimeScale(float value) { _timeScale = value; }
    float getTime() const override { return _time; }

    const A* defaultState() const { return _defaultState; }
    const List<StateRef>& allStates() const { return _allStates; }  // by number; some places are empty
    const StateRef& currentState() const { return _currentState; }

    bool tryGetState(int number, StateRef& state) const {
        bool exists = number >= 0 && number < static_cast<int>(_allStates.size());
        state = exists ? _allStates[number] : StateRef();
        return bool(state);
    }
    bool tryGetState(const A& id, StateRef& state) const { return tryGetState(id.value, state); }
    // False also for a state of another type.
    template <class T> bool tryGetStateAs(const A& id, Ref<T>& state) const {
        StateRef found;
        state = tryGetState(id, found) ? dynamic_cast<T*>(found.orNull()) : nullptr;
        return bool(state);
    }

    bool isReady(const A& id, const std::any& param = {}) const {
        StateRef state;
        return tryGetState(id, state) && state->isReady(param);
    }
    bool canGoToState(const A& id) const { return _currentState && _currentState->canSerial(id); }

    // Changes the state one frame later. False when that is not possible: the object is inactive, there is no
    // current state, or it bans the other one, or that one does not exist or is not ready.
    bool tryGoToState(const A& id, std::any param = {}) {
        if (!object().isActive() || !canGoToState(id) || !isReady(id, param)) return false;
        ZephEngineBridge::NextFrame::execute(
            [self = Ref(this), next = &_allStates[id.value]->state(), param = std::move(param)] {
                if (self) self->forceGoToState(*next, param);
            },
            1);
        return true;
    }

    // Changes the state at once, without asking anybody.
    void forceGoToState(const A& id, std::any param = {}) {
        if (!_allowChangeState) throw NotSupportedException("Changing State Here is not allowed!");
        StateRef next = _allStates[id.value];
        if (!_readyToChangeState) {
            _queuedState = &next->state();
            _queuedParam = std::move(param);
            return;
        }
        change(next ? next->state() : id, next, param);
        if (auto* queued = std::exchange(_queuedState, nullptr))
            forceGoToState(*queued, std::exchange(_queuedParam, {}));
    }

protected:
    // Asked once, when the machine is created.
    virtual const ZephEngineBridge::IGameClock& currentClock() const {
        return _getTimeFunction ? _getTimeFunction() : ZephEngineBridge::EngineClock::instance();
    }

private:
    void change(const A& id, const StateRef& next, const std::any& param) {
        ScopeGuard ready([this] { _readyToChangeState = _allowChangeState = true; });
        _readyToChangeState = _allowChangeState = false;
        if (_currentState) leave(*_currentState, id);
        _onBeforeStateChangeFromTo.fire(_prevState, &id);
        _currentState = next;

        _allowChangeState = true;
        try {
            _currentState->onEnter(_prevState, param);
        } catch (...) {
            runtime::Log::caught(object().path());
        }
        _allowChangeState = false;
        _onAfterStateChangeFromTo.fire(_prevState, &id);
    }

    void leave(CustomState& left, const A& next) {
        try {
            left.onExit(&next);
        } catch (...) {
            setPaused(_paused);  // enables what stays current
            throw;
        }
        _prevState = &left.state();
        _readyToChangeState = _allowChangeState = false;  // the exit may have cleared the machine
    }

    void setPaused(bool value) {
        _paused = value;
        if (_currentState) _currentState->setEnabled(!value);
    }
    template <class F> void forEachState(F action) {
        for (std::size_t i = 0; i < _allStates.size(); ++i)
            if (auto* state = _allStates[i].orNull()) action(*state);
    }

    GetTimeFunction _getTimeFunction;
    const ZephEngineBridge::IGameClock* _clock = nullptr;
    List<StateRef> _allStates;
    StateRef _currentState;
    const A *_defaultState = nullptr, *_prevState = nullptr, *_queuedState = nullptr;
    std::any _queuedParam;
    VoEvent<const A*, const A*> _onBeforeStateChangeFromTo, _onAfterStateChangeFromTo;
    float _time = 0, _timeScale = 1;
    bool _paused = false;
    bool _allowChangeState = true;    // false while a state is being left and in the events
    bool _readyToChangeState = true;  // false during the whole change
};

}
