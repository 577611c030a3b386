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

template <class Face, class K, class V> class DerivedView;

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

protected:
    enum class Kind { Added, Removed, Updated, Touched, Cleared };  // Touched: updated in place
    struct Change {
        Kind kind;
        K key{};
        V value{}, old{};
        std::uint64_t number = 0;       // of all changes that were told, from 1
        const Change* outer = nullptr;  // of which derived views were being told when this one was made
    };

    IObservableEventHandler() = default;

    // Without events there is nobody to tell, and no Change needs to be made.
    bool isObserved() const { return bool(_events); }

    // Derived views hear first, so everybody else finds them up to date. A listener may destroy the
    // container: touch nothing of it afterwards.
    void announce(Change change) {
        auto* events = _events.get();
        std::shared_ptr<Events> pinned;
        change.number = ++events->told;
        if (events->views.count()) {
            pinned = _events;
            change.outer = std::exchange(events->telling, &change);
            ScopeGuard end([&] { events->telling = change.outer; });
            events->views.fire(change);
        }
        switch (change.kind) {
            case Kind::Added:
                return events->added.fire(change.key, change.value);
            case Kind::Removed:
                return events->removed.fire(change.key, change.old);
            case Kind::Updated:
            case Kind::Touched:
                return events->updated.fire(change.key, change.value, change.old);
            case Kind::Cleared:
                return events->cleared.fire();
        }
    }

    // Ends all listeners, derived views among them.
    void endListeners() {
        auto events = _events;
        if (!events) return;
        events->added.clear();
        events->removed.clear();
        events->updated.clear();
        events->cleared.clear();
        events->views.clear();
    }

private:
    template <class Face, class K2, class V2> friend class DerivedView;

    struct Events {
        VoEvent<K, V> added, removed;
        VoEvent<K, V, V> updated;
        VoEvent<> cleared;
        VoEvent<Change> views;
        std::uint64_t told = 0;
        const Change* telling = nullptr;
        explicit Events(const std::weak_ptr<void>& owner)
            : added(owner), removed(owner), updated(owner), cleared(owner), views(owner) {}
    };
    template <class E> std::shared_ptr<E> event(E Events::*which) {
        auto self = this->weak_from_this().lock();
        if (!_events) _events = std::make_shared<Events>(self);
        return {self, &((*_events).*which)};
    }

    std::shared_ptr<Events> _events;  // made for the first one who asks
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
