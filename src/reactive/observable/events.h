#pragma once
// The four events through which an observable list or map tells of its changes. A list tells the position, a
// map the key.
//
//   _handles += cards->onAdded()->register_([this](int index, const Ptr<Card>& card) { ... });
//
// The contents change first, then the views that are computed from them, then the listeners hear of it,
// before the writing call returns. What they throw is logged and never reaches the writer.
//
// A container that others hold on to is made with makePtr: a handle on one of its events keeps it alive, and
// with it whatever it is computed from. The container itself keeps no listener. So a container, or an item
// of it, that keeps a handle on that very container keeps it alive for ever: it must end the handle itself.
#include "reactive/event.h"
#include "reactive/source.h"

namespace Tavik {

using ZephEngine::observable::Change, ZephEngine::observable::ChangeKind;

template <class K, class V> struct ObservableEvents {
    static constexpr bool THROWS = false;
    VoEvent<K, V> added, removed;
    VoEvent<K, V, V> updated;
    VoEvent<> cleared;

    explicit ObservableEvents(const ZephEngine::FindOwner& owner)
        : added(owner), removed(owner), updated(owner), cleared(owner) {}
    void tell(const Change<K, V>& change) {
        if (change.kind == ChangeKind::Added) return added.fire(change.key, change.value);
        if (change.kind == ChangeKind::Removed) return removed.fire(change.key, change.old);
        if (change.kind == ChangeKind::Cleared) return cleared.fire();
        updated.fire(change.key, change.value, change.old);
    }
    void clear() {
        added.clear();
        removed.clear();
        updated.clear();
        cleared.clear();
    }
};

template <class K, class V> class IObservableEventHandler
    : public ZephEngine::observable::ChangeSource<K, V, ObservableEvents<K, V>> {
    using Events = ObservableEvents<K, V>;

public:
    Ptr<IVoEvent<K, V>> onAdded() { return this->event(&Events::added); }         // key, value
    Ptr<IVoEvent<K, V>> onRemoved() { return this->event(&Events::removed); }     // key, what it held
    Ptr<IVoEvent<K, V, V>> onUpdated() { return this->event(&Events::updated); }  // key, new value, old value
    Ptr<IVoEvent<>> onCleared() { return this->event(&Events::cleared); }
};

// For who follows several events with one handle.
namespace ObservableEventHandlerExtension {

using ZephEngine::observable::ChangeEventsExtension::register_;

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
