#pragma once
// The three events through which the engine's lists and maps tell of their changes. A list tells the
// position, a map the key.
//
//   _handle = products.onAdded()->register_([](const std::string& id, const Ptr<Product>& product) { ... });
//
// The contents change first, then the views that are computed from them, then the listeners hear of it,
// before the writing call returns. What they throw is logged and reaches the writer as one
// EventFireException, when all is done. A listener may write too: whoever is still hearing of the change
// before hears of the new one afterwards.
//
// A container that others hold on to is made with makePtr: a handle on one of its events keeps it alive, and
// with it whatever it is computed from. The container itself keeps no listener.
#include "core/events/smartevent.h"

namespace ZephEngine::observable {

// Collects what listeners throw while the steps of one operation are done, so that none is left out.
class Failures {
public:
    // Whatever the step throws by itself goes on to the caller.
    template <class Step> void run(const Step& step) {
        try {
            step();
        } catch (const EventFireException&) {
            addCurrent();
        }
    }
    // For a catch block.
    void addCurrent();
    // Throws all of it as one EventFireException, if there is any.
    void finish();

private:
    std::vector<std::exception_ptr> _all;
};

template <class... Step> void doAll(const Step&... steps) {
    Failures failures;
    (failures.run(steps), ...);
    failures.finish();
}

enum class ChangeKind { Added, Removed, Updated };

template <class K, class V> struct Change {
    ChangeKind kind;
    K key{};
    V value{}, old{};
    std::uint64_t number = 0;  // of all changes of the container, from 1
};

template <class K, class V> class ChangeEvents : public std::enable_shared_from_this<ChangeEvents<K, V>> {
public:
    ChangeEvents(const ChangeEvents&) = delete;
    ChangeEvents& operator=(const ChangeEvents&) = delete;
    virtual ~ChangeEvents() = default;

    Ptr<Event<K, V>> onAdded() { return event(&Events::added); }         // key, value
    Ptr<Event<K, V>> onRemoved() { return event(&Events::removed); }     // key, what it held
    Ptr<Event<K, V, V>> onUpdated() { return event(&Events::updated); }  // key, new value, old value

    // For views: hears of every later change before all listeners, once and in the order of the changes.
    Registration registerView(Callback<Change<K, V>> take) {
        auto& events = *obtainEvents();
        if (!events.tellingViews) std::erase_if(events.views, [](auto& view) { return view.expired(); });
        auto view = std::make_shared<View>();
        view->source = this->weak_from_this().lock();
        view->take = std::move(take);
        view->known = events.made;
        events.views.push_back(view);
        return Registration(std::move(view));
    }

protected:
    ChangeEvents() = default;

    // Without events there is nobody to tell.
    bool isObserved() const { return bool(_events); }

    // A listener may destroy the container: touch nothing of it afterwards.
    void announce(Change<K, V> change) {
        auto events = _events;
        if (!events) return;
        change.number = ++events->made;
        events->forViews.push(std::move(change));
        if (events->tellingViews) return;  // a view's listener has written: the loop below goes on with it
        Failures failures;
        events->tellViews(failures);
        while (!events->forListeners.empty())
            failures.run([&, next = events->forListeners.pop()] { events->tellListeners(next); });
        failures.finish();
    }

private:
    struct View final : runtime::RegistrationBody {
        std::shared_ptr<void> source;
        Callback<Change<K, V>> take;  // none: ended
        std::uint64_t known = 0;      // the last change that was made before it came

        void unregister() override {
            take = {};
            auto gone = std::move(source);
        }
        void hear(const Change<K, V>& change, Failures& failures) {
            if (!take || change.number <= known) return;
            try {
                take(change);
            } catch (const std::exception&) {
                failures.addCurrent();
            }
        }
    };

    struct Events {
        SmartEvent<K, V> added, removed;
        SmartEvent<K, V, V> updated;
        std::vector<std::weak_ptr<View>> views;
        Queue<Change<K, V>> forViews, forListeners;  // what they still have to hear of
        std::uint64_t made = 0;
        bool tellingViews = false;

        explicit Events(const std::weak_ptr<void>& owner) : added(owner), removed(owner), updated(owner) {}

        // One change after the other, each to all views: in another order they would be out of step for good.
        void tellViews(Failures& failures) {
            tellingViews = true;
            ScopeGuard end([this] { tellingViews = false; });
            while (!forViews.empty()) {
                auto change = forViews.pop();
                for (std::size_t i = 0; i < views.size(); ++i)
                    if (auto view = views[i].lock()) view->hear(change, failures);
                forListeners.push(std::move(change));
            }
        }
        void tellListeners(const Change<K, V>& change) {
            switch (change.kind) {
                case ChangeKind::Added:
                    return added.fire(change.key, change.value);
                case ChangeKind::Removed:
                    return removed.fire(change.key, change.old);
                case ChangeKind::Updated:
                    return updated.fire(change.key, change.value, change.old);
            }
        }
    };

    const std::shared_ptr<Events>& obtainEvents() {
        if (!_events) _events = std::make_shared<Events>(this->weak_from_this());
        return _events;
    }
    template <class E> std::shared_ptr<E> event(E Events::*which) {
        return {this->weak_from_this().lock(), &((*obtainEvents()).*which)};
    }

    std::shared_ptr<Events> _events;  // made for the first one who asks
};

// For who follows several events with one handle.
namespace ChangeEventsExtension {

// Listeners that are left out are not registered; the handle is empty when all are.
template <class K, class V> Registration register_(ChangeEvents<K, V>& source,
                                                   std::type_identity_t<Callback<K, V>> onAdded,
                                                   std::type_identity_t<Callback<K, V>> onRemoved,
                                                   std::type_identity_t<Callback<K, V, V>> onUpdated) {
    RegistrationGroup all;
    if (onAdded) all += source.onAdded()->register_(std::move(onAdded));
    if (onRemoved) all += source.onRemoved()->register_(std::move(onRemoved));
    if (onUpdated) all += source.onUpdated()->register_(std::move(onUpdated));
    return all.size() ? RegistrationGroup::asOne(std::move(all)) : Registration();
}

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
