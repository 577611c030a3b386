#pragma once
// The flow of the game, or of one of its parts, as states of which one is active:
//
//   machine.registerState(makePtr<LobbyState>(), "MainBase");
//   machine.changeState(GameStateID::Lobby);
//
// A change runs at once: the old state's exit, the listeners, the new state's entry. One change may be asked
// for during an entry; it follows when the entry is through. During an exit, in a listener and while the
// machine is cleared, asking throws. Whatever is thrown in there reaches the caller; the machine then accepts
// changes again, from the state in which it was left.
#include <map>

#include "basics/names.h"
#include "core/events/relay.h"
#include "core/states/sharedvalue.h"
#include "core/states/stateid.h"

namespace Tavik {

template <class ID> class StateMachine;

// What the states of one group share, by name.
using SharedData = OrderedMap<std::string, SharedValue>;

template <class ID> class GameFlowState {
public:
    virtual ~GameFlowState() = default;

    virtual const ID& stateId() const = 0;
    // The machine is being cleared; it comes to every state, active or not.
    virtual void cleanUp() {}

    const std::string& groupName() const { return _groupName; }

protected:
    virtual void onEnter() = 0;
    virtual void onExit(const ID* nextState) = 0;  // none: the machine is being cleared

    Ptr<StateParam> stateParam;     // of the present entry
    const ID* prevState = nullptr;  // the state that was left for this one

    void goToState(const ID& state, Ptr<StateParam> param = {}) {
        machine().changeState(state, std::move(param));
    }
    Ptr<GameFlowState> currentGameState() const { return machine().currentGameState(); }
    bool isCurrentGameState() const { return currentGameState()->stateId() == stateId(); }

    void setSharedData(const std::string& key, SharedValue data) {
        machine().getSharedDataDictionary(_groupName).set(key, std::move(data));
    }
    // False, and the default, when there is no such data. Throws when it is no T.
    template <class T> bool tryGetSharedDataAs(const std::string& key, T& data) const {
        const SharedValue* found = machine().getSharedDataDictionary(_groupName).find(key);
        std::optional<T> value = found ? found->as<T>() : T{};
        if (!value) throw InvalidCastException("\"" + key + "\" is no " + std::string(typeName<T>()) + ".");
        data = std::move(*value);
        return found;
    }

private:
    friend class StateMachine<ID>;
    StateMachine<ID>& machine() const {
        if (!_machine) runtime::throwMissing(typeName<StateMachine<ID>>());
        return *_machine;
    }
    StateMachine<ID>* _machine = nullptr;  // none for a state that was never registered
    std::string _groupName;
};

template <class ID> class StateMachine {
public:
    using State = GameFlowState<ID>;

    StateMachine() = default;
    StateMachine(const StateMachine&) = delete;
    StateMachine& operator=(const StateMachine&) = delete;
    ~StateMachine() {
        for (auto& state : _states)
            if (state->_machine == this) state->_machine = nullptr;
    }

    // Called with the state that is being left, or none, and the one that comes.
    ZephEngine::Relay<const ID*, const ID*> onBeforeChangeStateFromTo;

    // The first state with an identifier stays; later ones are ignored.
    void registerState(const Ptr<State>& state, const std::string& groupName) {
        if (find(state->stateId())) return;
        state->_machine = this;
        state->_groupName = groupName;
        _states.push_back(state);
    }

    const Ptr<State>& currentGameState() const { return _active; }  // none before the first change

    // The same map with each call, also after `clear`.
    SharedData& getSharedDataDictionary(const std::string& groupName) { return _groupSharedData[groupName]; }

    void changeState(const ID& id, Ptr<StateParam> param = {}) {
        Ptr<State> next = find(id);
        if (!next) return LogUtil::logError("Cannot Change State - State Not Found: " + id.toText());
        if (!_allowChangeState) throw NotSupportedException("Changing State Here is not allowed!");
        if (!_readyToChangeState) {
            if (_queued) throw NotSupportedException("Cannot queue more than one state change!!!");
            _queued = next;
            _queuedParam = std::move(param);
            return;
        }
        _queued = nullptr;
        _queuedParam = nullptr;
        std::weak_ptr life = _life;
        change(next, std::move(param));
        if (life.expired()) return;
        if (auto queued = _queued) changeState(queued->stateId(), _queuedParam);
    }

    // Leaves the active state and cleans up all of them, in the order in which they were registered. Shared
    // data and listeners stay.
    void clear() {
        std::weak_ptr life = _life;
        auto ready = refuseChanges();
        if (auto queued = std::exchange(_queued, nullptr))
            LogUtil::log(formatText("State Machine Clear - ignoring queued state: {0}",
                                    typeName(typeid(*queued.get()))));
        _queuedParam = nullptr;
        exit(_active, nullptr);
        if (life.expired()) return;
        _active = nullptr;
        for (std::size_t i = 0; !life.expired() && i < _states.size(); ++i) Ptr<State>(_states[i])->cleanUp();
    }

private:
    Ptr<State> find(const ID& id) const {
        for (auto& state : _states)
            if (state->stateId() == id) return state;
        return {};
    }

    // Until the guard that it gives ends.
    auto refuseChanges() {
        _allowChangeState = _readyToChangeState = false;
        return ScopeGuard([this, life = std::weak_ptr(_life)] {
            if (!life.expired()) _allowChangeState = _readyToChangeState = true;
        });
    }

    void change(const Ptr<State>& next, Ptr<StateParam> param) {
        std::weak_ptr life = _life;
        auto ready = refuseChanges();
        const ID *prev = _active ? &_active->stateId() : nullptr, *id = &next->stateId();
        exit(_active, id);
        if (life.expired()) return;
        _allowChangeState = _readyToChangeState = false;  // the exit may have cleared the machine
        onBeforeChangeStateFromTo.Dispatch(prev, id);
        if (life.expired()) return;
        _active = next;

        _allowChangeState = true;  // a change that is asked for from here on waits
        next->stateParam = std::move(param);
        next->prevState = prev;
        next->onEnter();
    }

    static void exit(Ptr<State> left, const ID* nextId) {
        if (!left) return;
        left->onExit(nextId);
        left->stateParam = nullptr;
    }

    std::shared_ptr<char> _life = std::make_shared<char>();  // a state or listener may destroy the machine
    List<Ptr<State>> _states;
    std::map<std::string, SharedData> _groupSharedData;
    Ptr<State> _active, _queued;
    Ptr<StateParam> _queuedParam;
    bool _allowChangeState = true;    // false while a state is being left
    bool _readyToChangeState = true;  // false also while one is being entered
};

}
