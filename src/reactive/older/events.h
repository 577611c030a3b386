#pragma once
// The three events through which the engine's lists and maps tell of their changes. A list tells the
// position, a map the key.
//
//   _handle = products.onAdded()->register_([](const std::string& id, const Ptr<Product>& product) { ... });
//
// The contents change first, then the views that are computed from them, then the listeners hear of it,
// before the writing call returns. What they throw is logged and reaches the writer as one
// EventFireException, when all is done. A listener may write too: everybody hears of it at once, but when it
// is a change of the same kind, only after the one before.
//
// A container that others hold on to is made with makePtr: a handle on one of its events keeps it alive, and
// with it whatever it is computed from. The container itself keeps no listener.
#include "reactive/source.h"

namespace ZephEngine::observable {

template <class K, class V> struct ObservableEvents {
    static constexpr bool THROWS = true;
    SmartEvent<K, V> added, removed;
    SmartEvent<K, V, V> updated;

    explicit ObservableEvents(const FindOwner& owner) : added(owner), removed(owner), updated(owner) {}
    void tell(const Change<K, V>& change) {
        if (change.kind == ChangeKind::Added) return added.fire(change.key, change.value);
        if (change.kind == ChangeKind::Removed) return removed.fire(change.key, change.old);
        updated.fire(change.key, change.value, change.old);
    }
};

template <class K, class V> class ChangeEvents : public ChangeSource<K, V, ObservableEvents<K, V>> {
    using Events = ObservableEvents<K, V>;

public:
    Ptr<Event<K, V>> onAdded() { return this->event(&Events::added); }         // key, value
    Ptr<Event<K, V>> onRemoved() { return this->event(&Events::removed); }     // key, what it held
    Ptr<Event<K, V, V>> onUpdated() { return this->event(&Events::updated); }  // key, new value, old value
};

namespace ChangeEventsExtension {

// Calls at every change of this key; in a list, at every change that is told for this position.
template <class K, class V>
Registration monitor(ChangeEvents<K, V>& source, std::type_identity_t<K> key, Callback<> act) {
    auto check = [key = std::move(key), act = std::move(act)](const K& changed, const auto&...) {
        if (DefaultEquals<K>()(key, changed)) act();
    };
    return register_(source, check, check, check);
}

template <class K, class V> Registration onAnyChange(ChangeEvents<K, V>& source, Callback<> act) {
    auto always = [act = std::move(act)](const auto&...) { act(); };
    return register_(source, always, always, always);
}

}

}
