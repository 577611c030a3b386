#pragma once
// One state of a ComponentStateMachine, on the machine's own scene object. It is enabled while it is current.
#include <any>
#include <limits>

#include "core/events/smartevent.h"
#include "core/lists/listextension.h"
#include "core/scenetools/recyclable.h"
#include "core/states/stateid.h"
#include "runtime/names.h"
#include "runtime/sceneobject.h"

namespace Tavik {

struct IStateMachine {
    virtual ~IStateMachine() = default;
    virtual float getTime() const = 0;  // seconds since its start, by its own scale
};

template <class A> class State : public SceneComponent, public ZephEngineBridge::IPoolableComponent {
public:
    virtual const A& state() const = 0;
    int stateId() const { return state().value; }

    // The numbers of the states that may not follow this one.
    List<int> bannedSerialStates;
    virtual bool canSerial(int serialState) const {
        return !ZephEngine::ListExtension::contains(bannedSerialStates, serialState);
    }
    virtual bool canSerial(const A& serialState) const { return canSerial(serialState.value); }
    virtual bool isReady(const std::any& param) const { return _isReady(param); }

    // Told the state that was left, or none, and the one that comes.
    ZephEngine::Event<const A*>& onEnterEvent() { return _onEnterEvent; }
    ZephEngine::Event<const A*>& onExitEvent() { return _onExitEvent; }

    float timeScale() const { return _timeScale; }
    // Seconds since the last entry, by the state's own scale. The others count by the machine's time.
    float stateTimerFrame() const { return _stateTimerFrame; }
    float lastEnterTime() const { return _lastEnterTime; }
    float lastExitTime() const { return _lastExitTime; }
    float timeSinceLastEnter() const { return currentScaledTime() - _lastEnterTime; }
    float timeSinceLastExit() const { return currentScaledTime() - _lastExitTime; }

    // ---- What the machine calls

    void assignMachine(const IStateMachine& machine) { _machine = machine; }
    void start() override {}
    void clear() override {
        _lastEnterTime = _lastExitTime = NEVER;
        _onEnterEvent.clear();
        _onExitEvent.clear();
        bannedSerialStates.clear();
        _stateTimerFrame = 0;
        setEnabled(false);
    }

    virtual void onEnter(const A* prevState, const std::any& param) {
        _stateTimerFrame = 0;
        _lastEnterTime = currentScaledTime();
        setEnabled(true);
        _onEnter(prevState, param);
        _onEnterEvent.fire(prevState);
    }
    virtual void onExit(const A* nextState) {
        _lastExitTime = currentScaledTime();
        setEnabled(false);
        _onExit(nextState);
        _onExitEvent.fire(nextState);
    }
    virtual void tick(float deltaTime) {
        _stateTimerFrame += deltaTime * _timeScale;
        internalUpdate(deltaTime * _timeScale);
    }

    void fields(FieldList& f) {
        SceneComponent::fields(f);
        f("bannedSerialStates", bannedSerialStates);
    }

    bool inPool() const override { return _inPool; }
    void setInPool(bool waits) override { _inPool = waits; }

protected:
    // What a state does.
    virtual bool _isReady(const std::any&) const { return true; }
    virtual void _onEnter(const A* /*prevState*/, const std::any& /*param*/) {}
    virtual void _onExit(const A* /*nextState*/) {}
    virtual void internalUpdate(float deltaTime) = 0;

    void banSerialState(const A& id) { bannedSerialStates.push_back(id.value); }
    void unbanSerialState(const A& id) {
        auto found = std::find(bannedSerialStates.begin(), bannedSerialStates.end(), id.value);
        if (found != bannedSerialStates.end()) bannedSerialStates.erase(found);
    }
    void unbanAllSerialStates() { bannedSerialStates.clear(); }

    float currentScaledTime() const { return _machine->getTime(); }

    float _timeScale = 1;

private:
    static constexpr float NEVER = std::numeric_limits<float>::lowest();

    Ref<const IStateMachine> _machine;
    ZephEngine::SmartEvent<const A*> _onEnterEvent, _onExitEvent;
    float _stateTimerFrame = 0, _lastEnterTime = NEVER, _lastExitTime = NEVER;
    bool _inPool = false;
};

}
