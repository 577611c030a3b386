#pragma once
// The four events through which an observable list or map tells of its changes. A list tells the position, a
// map the key. The contents change first; listeners hear of it before the writing call returns.
//
//   _handles += cards->onAdded()->register_([this](int index, const Ptr<Card>& card) { ... });
//
// A container that others hold on to is made with makePtr: a handle on one of its events keeps it alive, and
// with it whatever it is computed from. The container itself keeps no listener.
#include "reactive/event.h"

namespace Tavik {

template <class K, class V> class IObservableEventHandler
    : public std::enable_shared_from_this<IObservableEventHandler<K, V>> {
public:
    IObservableEventHandler(const IObservableEventHandler&) = delete;
    IObservableEventHandler& operator=(const IObservableEventHandler&) = delete;
    virtual ~IObservableEventHandler() = default;

    Ptr<IVoEvent<K, V>> onAdded() { return event(&Events::added); }         // key, value
    Ptr<IVoEvent<K, V>> onRemoved() { return event(&Events::removed); }     // key, what it held
    Ptr<IVoEvent<K, V, V>> onUpdated() { return event(&Events::updated); }  // key, new value, old value
    Ptr<IVoEvent<>> onCleared() { return event(&Events::cleared); }

    // Grows with every change, before it is announced.
    std::uint32_t version() const { return _version; }

protected:
    IObservableEventHandler() = default;

    // What a listener's handle keeps alive: this container, or the one that it is a part of.
    virtual std::shared_ptr<void> keeper() { return this->weak_from_this().lock(); }

    // Without events there is nobody to tell.
    bool isObserved() const { return bool(_events); }

    // Listeners may change or destroy the container, so they are given copies of what it holds. An old value
    // must be the caller's own. A container touches nothing of itself after the last announcement.
    void onAdd(const K& key, const V& value) {
        if (_events && _events->added.count()) _events->added.fire(K(key), V(value));
    }
    void onRemove(const K& key, const V& oldValue) {
        if (_events && _events->removed.count()) _events->removed.fire(K(key), oldValue);
    }
    void onUpdate(const K& key, const V& newValue, const V& oldValue) {
        if (_events && _events->updated.count()) _events->updated.fire(K(key), V(newValue), oldValue);
    }
    void onClear() {
        if (_events) _events->cleared.fire();
    }

    // Ends all listeners.
    void endListeners() {
        auto self = keeper();
        if (!_events) return;
        _events->added.clear();
        _events->removed.clear();
        _events->updated.clear();
        _events->cleared.clear();
    }

    std::uint32_t _version = 0;

private:
    struct Events {
        VoEvent<K, V> added, removed;
        VoEvent<K, V, V> updated;
        VoEvent<> cleared;
        explicit Events(std::weak_ptr<void> owner)
            : added(owner), removed(owner), updated(owner), cleared(owner) {}
    };

    template <class E> std::shared_ptr<E> event(E Events::*which) {
        auto owner = keeper();
        if (!_events) _events = std::make_unique<Events>(owner);
        return {owner, &((*_events).*which)};
    }

    std::unique_ptr<Events> _events;  // made for the first one who asks
};

// For who follows several events with one handle.
namespace ObservableEventHandlerExtension {

// Listeners that are left out are not registered; the handle is empty when all are.
template <class K, class V> Registration register_(IObservableEventHandler<K, V>& source,
                                                   std::type_identity_t<Callback<K, V>> onAdded,
                                                   std::type_identity_t<Callback<K, V>> onRemoved,
                                                   std::type_identity_t<Callback<K, V, V>> onUpdated) {
    RegistrationGroup all;
    if (onAdded) all += source.onAdded()->register_(std::move(onAdded));
    if (onRemoved) all += source.onRemoved()->register_(std::move(onRemoved));
    if (onUpdated) all += source.onUpdated()->register_(std::move(onUpdated));
    return all.size() ? RegistrationGroup::asOne(std::move(all)) : Registration();
}

// Tells the key, the new and the old value of every change; what is missing before or after is V{}. A list
// that is cleared tells nothing, a map tells of each entry.
template <class K, class V> Registration onAnyChange(IObservableEventHandler<K, V>& source,
                                                     std::type_identity_t<Callback<K, V, V>> listener) {
    return register_(
        source, [listener](const K& key, const V& value) { listener(key, value, V{}); },
        [listener](const K& key, const V& value) { listener(key, V{}, value); }, listener);
}

}

}
