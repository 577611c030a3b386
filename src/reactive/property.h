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
// As with events, dropping the handle ends the listening. docs/choosing.md compares the two.
#include <vector>

#include "basics/names.h"
#include "reactive/event.h"
#include "reactive/null.h"

namespace Tavik {

template <class T> class IReadOnlyReactiveProperty : public IVoEvent<T> {
public:
    virtual const T& value() const = 0;
    // Tells everybody the value again, after a change inside it that no comparison can see.
    virtual void notifyChanged() = 0;
    // Listens for as long as the property lasts. Such a listener reaches a screen or a scene object through
    // `live`, never through a plain `this`.
    virtual void registerForGood(Callback<T> listener) = 0;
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
    Registration add(Listener listener, bool once);
    void keep(Registration handle);
    void fire(const void* args);
    // For good; an announcement under way still reaches everybody.
    void dispose();
    bool isDisposed() const { return _disposed; }
    bool isEmpty() const { return _entries.empty(); }

private:
    struct Entry;
    struct Handle;
    std::vector<std::shared_ptr<Entry>> _entries;
    std::vector<Registration> _kept;
    int _passes = 0;
    bool _disposed = false;
};

template <class T> class ReactiveProperty : public IReactiveProperty<T> {
public:
    ReactiveProperty() : ReactiveProperty(T{}) {}
    explicit ReactiveProperty(T initialValue) : _state(std::make_shared<State>(std::move(initialValue))) {}
    ReactiveProperty(const ReactiveProperty&) = delete;
    ReactiveProperty& operator=(const ReactiveProperty&) = delete;

    const T& value() const final { return _state->value; }
    operator const T&() const { return value(); }
    void setValue(T newValue) final {
        if (isNull(value()) || !DefaultEquals<T>()(value(), newValue))
            setValueAndForceFire(std::move(newValue));
    }
    void setValueAndForceFire(T newValue) {
        std::swap(_state->value, newValue);  // the old one goes last: its end may reach others
        notifyChanged();
    }
    // For changes in place. Nobody hears of them before notifyChanged.
    T& refValue() { return _state->value; }
    void notifyChanged() final {
        if (_state->isDisposed() || _state->isEmpty()) return;
        auto state = _state;  // a listener may destroy the property
        typename Callback<T>::Args args(state->value);
        state->fire(&args);
    }

    // Calls the listener at once, then at every change. Once: at once and at the next change.
    // A cleared property calls nobody and gives an empty handle.
    Registration register_(Callback<T> listener) final { return add(listener, false); }
    Registration registerOnce(Callback<T> listener) final { return add(listener, true); }
    void registerForGood(Callback<T> listener) final {
        auto state = _state;
        state->keep(add(listener, false));
    }

    // Drops the listeners for good. The value stays and can still be set.
    void clear() final {
        auto state = _state;
        state->dispose();
    }

    std::string toText() const { return isNull(value()) ? "NULL" : runtime::toText(value()); }

private:
    struct State : PropertyCore {
        T value;
        explicit State(T v) : value(std::move(v)) {}
    };

    Registration add(const Callback<T>& listener, bool once) {
        auto state = _state;
        if (state->isDisposed()) return {};
        if (listener) listener(T(state->value));
        return state->add(listener, once);
    }

    std::shared_ptr<State> _state;
};

// A text that may be missing; it is at first.
using StringReactiveProperty = ReactiveProperty<std::optional<std::string>>;

}
