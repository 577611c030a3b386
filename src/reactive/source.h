#pragma once
// How lists and maps tell of their changes: first to the views that are computed from them, then to all
// listeners.
//
// A listener may change the container again while others have yet to hear of the change before. A view that
// heard of the later one first would be out of step for good, so changes wait in a queue until all views have
// heard of those before. Only a listener of such a view can notice: what it writes is stored at once, but
// told when it has returned.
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
    // For a catch block. Logs what no event has logged yet.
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

enum class ChangeKind { Added, Removed, Updated, Touched, Cleared };  // Touched: updated in place

template <class K, class V> struct Change {
    ChangeKind kind;
    K key{};
    V value{}, old{};
    std::uint64_t number = 0;  // in the order in which they were made
};

// `Events` are those for the listeners. Its tell() fires the one for a change.
template <class K, class V, class Events> class ChangeSource
    : public std::enable_shared_from_this<ChangeSource<K, V, Events>> {
public:
    using Key = K;
    using Value = V;

    ChangeSource(const ChangeSource&) = delete;
    ChangeSource& operator=(const ChangeSource&) = delete;
    virtual ~ChangeSource() = default;

    // Expires with the container, however that is held.
    std::weak_ptr<void> lifeline() const {
        if (!_lifeline) _lifeline = std::make_shared<char>();
        return _lifeline;
    }

    // For views: hears of every later change before all listeners, once and in the order of the changes.
    // A part of the container itself goes on when all listeners are ended.
    Registration registerView(Callback<Change<K, V>> take, bool isPart = false) {
        auto& state = *obtainState();
        if (!state.tellingViews) std::erase_if(state.views, [](auto& view) { return view.expired(); });
        auto view = std::make_shared<View>();
        view->source = this->weak_from_this().lock();
        view->take = std::move(take);
        view->known = state.made;
        view->isPart = isPart;
        state.views.push_back(view);
        return Registration(std::move(view));
    }

protected:
    ChangeSource() = default;

    // Without events there is nobody to tell, and no Change needs to be made.
    bool isObserved() const { return bool(_state); }

    // A listener may destroy the container: touch nothing of it afterwards.
    void announce(Change<K, V> change) {
        if (!_state) return;
        if (_state->views.empty()) return _state->events.tell(change);
        auto state = _state;
        change.number = ++state->made;
        // A view's listener has written: the call below that tells the views goes on with it.
        if (state->tellingViews) return state->forViews.push(std::move(change));
        Failures failures;
        bool waits = !state->forListeners.empty();
        if (waits) state->forListeners.push(change);
        state->tellViews(change, failures);
        if (!waits) failures.run([&] { state->events.tell(change); });
        while (!state->forListeners.empty())
            failures.run([&, next = state->forListeners.pop()] { state->events.tell(next); });
        if (Events::THROWS) failures.finish();
    }

    template <class E> std::shared_ptr<E> event(E Events::*which) {
        return {this->weak_from_this().lock(), &(obtainState()->events.*which)};
    }

    // Ends all listeners, and the views that are no part of the container.
    void endListeners() {
        auto state = _state;
        if (!state) return;
        state->events.clear();
        for (std::size_t i = 0; i < state->views.size(); ++i)
            if (auto view = state->views[i].lock(); view && !view->isPart) view->unregister();
    }

private:
    struct View final : runtime::RegistrationBody {
        std::shared_ptr<void> source;
        Callback<Change<K, V>> take;  // none: ended
        std::uint64_t known = 0;      // the last change that was made before it came
        bool isPart = false;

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

    struct State {
        Events events;
        std::vector<std::weak_ptr<View>> views;
        Queue<Change<K, V>> forViews, forListeners;  // what was written while the views were told of another
        std::uint64_t made = 0;
        bool tellingViews = false;

        explicit State(const FindOwner& owner) : events(owner) {}

        void tellViews(const Change<K, V>& change, Failures& failures) {
            tellingViews = true;
            ScopeGuard end([this] { tellingViews = false; });
            tellEachView(change, failures);
            while (!forViews.empty()) {
                auto next = forViews.pop();
                tellEachView(next, failures);
                forListeners.push(std::move(next));
            }
        }
        void tellEachView(const Change<K, V>& change, Failures& failures) {
            for (std::size_t i = 0; i < views.size(); ++i)
                if (auto view = views[i].lock()) view->hear(change, failures);
        }
    };

    const std::shared_ptr<State>& obtainState() {
        if (_state) return _state;
        // Asked at each registration: within its constructor a container is not shared yet.
        auto findOwner = [this, life = lifeline()]() -> std::shared_ptr<void> {
            return life.expired() ? nullptr : this->weak_from_this().lock();
        };
        return _state = std::make_shared<State>(findOwner);
    }

    std::shared_ptr<State> _state;  // made for the first one who asks
    mutable std::shared_ptr<void> _lifeline;
};

// How a view reads its source. One that was made with makePtr lives as long as the view; a plain member may
// go first, and reading it then throws.
template <class Source> class SourceRef {
public:
    SourceRef(Source& source) : _source(&source), _lifeline(source.lifeline()) {}
    Source& operator*() const {
        if (_lifeline.expired()) runtime::throwMissing(typeName<Source>());
        return *_source;
    }
    Source* operator->() const { return &**this; }

private:
    Source* _source;
    std::weak_ptr<void> _lifeline;
};

// For who follows several events with one handle.
namespace ChangeEventsExtension {

// Listeners that are left out are not registered; the handle is empty when all are.
template <class Source, class K = typename Source::Key, class V = typename Source::Value>
Registration register_(Source& source, std::type_identity_t<Callback<K, V>> onAdded,
                       std::type_identity_t<Callback<K, V>> onRemoved,
                       std::type_identity_t<Callback<K, V, V>> onUpdated) {
    RegistrationGroup all;
    if (onAdded) all += source.onAdded()->register_(std::move(onAdded));
    if (onRemoved) all += source.onRemoved()->register_(std::move(onRemoved));
    if (onUpdated) all += source.onUpdated()->register_(std::move(onUpdated));
    return all.size() ? RegistrationGroup::asOne(std::move(all)) : Registration();
}

}

}
