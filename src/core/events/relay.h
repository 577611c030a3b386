#pragma once
// A plain list of listeners that are held strongly: no handles, nothing allocated by a dispatch.
//
//   battleClock.timeScaleRelay.AddListener({this, &Projectile::onTimeScale});
//   battleClock.timeScaleRelay.RemoveListener({this, &Projectile::onTimeScale});
//
// A dispatch calls the newest listener first, then the one-time listeners in the same way. What a listener
// throws ends the dispatch and reaches the caller.
//
// While it runs, a listener may add others and remove itself. Removing others is a mistake: one that removes
// an older listener is called twice, and when too few are left the dispatch throws.
//
// It is for the battle clock and the state machines: see docs/choosing.md.
#include <memory>
#include <vector>

#include "basics/callback.h"
#include "basics/names.h"
#include "core/events/event.h"

namespace ZephEngine {

class RelayCore {
public:
    bool contains(const Listener& listener) const;
    bool isEmpty() const { return _listeners.empty() && _once.empty(); }
    bool add(Listener listener, bool once, bool allowDuplicates);
    bool remove(const Listener& listener);
    void removeAll(bool once);
    void dispatch(const void* args);

private:
    std::vector<Listener> _listeners, _once;
};

template <class... A> class Relay {
public:
    using Function = Callback<A...>;

    Relay() = default;
    Relay(const Relay&) = delete;
    Relay& operator=(const Relay&) = delete;

    // Whether an equal listener is there; one-time listeners are not looked at.
    bool Contains(const Function& listener) const { return _core->contains(listener); }
    // These two refuse a second equal listener of their kind and answer false.
    bool AddListener(const Function& listener, bool allowDuplicates = false) {
        return _core->add(listener, false, allowDuplicates);
    }
    bool AddOnce(const Function& listener, bool allowDuplicates = false) {
        return _core->add(listener, true, allowDuplicates);
    }
    // Removes the newest equal listener, never a one-time one. False when there is none.
    bool RemoveListener(const Function& listener) { return _core->remove(listener); }
    void RemoveAll(bool removePersistentListeners = true, bool removeOneTimeListeners = true) {
        auto core = _core;  // a listener may hold the last pointer to the relay's owner
        if (removePersistentListeners) core->removeAll(false);
        if (removeOneTimeListeners) core->removeAll(true);
    }

    // All listeners see one copy of the values.
    void Dispatch(const A&... values) {
        if (!_core->isEmpty()) dispatchCopies<Fired<A>...>(values...);
    }

private:
    template <class... Copy> void dispatchCopies(Copy... copies) {
        typename Function::Args args(copies...);
        auto core = _core;  // a listener may destroy the relay
        core->dispatch(&args);
    }

    std::shared_ptr<RelayCore> _core = std::make_shared<RelayCore>();
};

}
