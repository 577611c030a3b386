#pragma once
// A value that tells its listeners when it changes.
//
//   ReactiveProperty<int> level{1};
//   _handles += level.register_([](int now) { ... });  // called at once with 1
//   level.setValue(2);                                 // and now with 2
//
// Listeners are called in the order in which they came, each with the newest value, also when another one has
// just changed it; who needs the old one for longer takes it as a copy. What a listener throws skips those
// behind it and reaches whoever set the value, which is stored.
//
// Unlike an event, a property keeps its listeners: dropping the handle does not end one, only unregister
// does. So a listener that needs a screen or a scene object reaches it through a reference that can tell its
// end.
#include <vector>

#include "reactive/event.h"
#include "reactive/null.h"

namespace Tavik {

template <class T> class IReadOnlyReactiveProperty : public IVoEvent<T> {
public:
    virtual const T& value() const = 0;
    // Tells everybody the value again, after a change inside it that no comparison can see.
    virtual void notifyChanged() = 0;
};

template <class T> class IReactiveProperty : public IReadOnlyReactiveProperty<T> {
public:
    // Stores and announces what differs from the value. An equal one is dropped, even where its fields
    // differ: saved records are equal when their keys are. Whatever replaces null counts as a change.
    virtual void setValue(T newValue) = 0;
};

// The listeners of a property, without its type.
class PropertyCore {
public:
    virtual ~PropertyCore() = default;
    Registration add(runtime::Closure* listener, bool once);  // takes over one hold on the listener
    void fire(const void* args);
    void dispose();
    bool isDisposed() const { return _disposed; }

private:
    struct Listener;
    friend void hold(PropertyCore* core) {
        if (core) ++core->_uses;
    }
    friend void release(PropertyCore* core) {
        if (core && --core->_uses == 0) delete core;
    }
    std::vector<std::shared_ptr<Listener>> _listeners;
    int _uses = 0, _passes = 0;
    bool _disposed = false;
};

template <class T> class ReactiveProperty : public IReactiveProperty<T> {
public:
    ReactiveProperty() : ReactiveProperty(T{}) {}
    explicit ReactiveProperty(T initialValue) : _state(new State(std::move(initialValue))) {}
    ReactiveProperty(const ReactiveProperty&) = delete;
    ReactiveProperty& operator=(const ReactiveProperty&) = delete;

    const T& value() const final { return _state->value; }
    operator const T&() const { return value(); }
    void setValue(T newValue) final {
        if (isNull(value()) || !DefaultEquals<T>()(value(), newValue))
            setValueAndForceFire(std::move(newValue));
    }
    void setValueAndForceFire(T newValue) {
        auto state = _state;
        state->value = std::move(newValue);
        announce(state);
    }
    // For changes in place. Nobody hears of them before notifyChanged.
    T& refValue() { return _state->value; }
    void notifyChanged() final { announce(_state); }

    // Calls the listener at once, then at every change. Once: at once and at the next change.
    // A cleared property calls nobody and gives an empty handle.
    Registration register_(Callback<T> listener) final { return add(listener, false); }
    Registration registerOnce(Callback<T> listener) final { return add(listener, true); }

    // Drops the listeners for good; an announcement under way still reaches them all. The value stays and can
    // still be set.
    void clear() final { Held<State>(_state)->dispose(); }

    std::string toText() const { return isNull(value()) ? "NULL" : runtime::toText(value()); }

private:
    // Held by every announcement: a listener may destroy the property.
    struct State final : PropertyCore {
        T value;
        explicit State(T v) : value(std::move(v)) {}
    };

    static void announce(Held<State> state) {
        if (state->isDisposed()) return;
        typename Callback<T>::Args args(state->value);
        state->fire(&args);
    }
    Registration add(const Callback<T>& listener, bool once) {
        auto state = _state;
        if (state->isDisposed()) return {};
        if (listener) listener(T(state->value));
        return state->add(listener.share(), once);
    }

    Held<State> _state;
};

// A text that may be missing; it is at first.
using StringReactiveProperty = ReactiveProperty<std::optional<std::string>>;

}
