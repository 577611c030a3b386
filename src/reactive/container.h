#pragma once
// What reactive lists and maps have in common: their contents, and the events that tell what changes in them.
//
// The contents change first; listeners hear of it before the writing call returns. What they throw is logged
// and never reaches the writer. A listener may even destroy the container, but not what an announcement uses.
#include "reactive/event.h"

namespace Tavik {

template <class Contents, class Added, class Removed, class Replaced> class ReactiveContainer {
public:
    ReactiveContainer(const ReactiveContainer&) = delete;
    ReactiveContainer& operator=(const ReactiveContainer&) = delete;

    int size() const { return static_cast<int>(_contents->size()); }
    auto begin() const { return std::as_const(*_contents).begin(); }
    auto end() const { return std::as_const(*_contents).end(); }

    // Tells of the reset and the new count, not of each removal.
    void clear() {
        auto contents = _contents;
        Contents gone = std::exchange(*contents, {});  // goes last: an item's end may reach the container
        if (auto events = _events) {
            events->reset.fire();
            if (!gone.empty()) events->countChanged.fire(static_cast<int>(contents->size()));
        }
    }

    // Each gives nothing once the container is disposed.
    Ptr<IVoEvent<Added>> addEvent() { return event(&Events::added); }
    Ptr<IVoEvent<Removed>> removeEvent() { return event(&Events::removed); }
    Ptr<IVoEvent<Replaced>> replaceEvent() { return event(&Events::replaced); }
    Ptr<IVoEvent<int>> countChangedEvent() { return event(&Events::countChanged); }
    Ptr<IVoEvent<>> resetEvent() { return event(&Events::reset); }

    // Ends all listeners. The contents stay and can still be changed.
    void dispose() {
        _disposed = true;
        auto events = _events;
        if (!events) return;
        events->reset.clear();
        events->added.clear();
        events->removed.clear();
        events->replaced.clear();
        events->countChanged.clear();
    }

protected:
    explicit ReactiveContainer(Ptr<Contents> contents) : _contents(std::move(contents)) {}

    // Without events there is nobody to tell, and no change record needs to be made.
    bool isObserved() const { return bool(_events); }
    void announce(const Added& change) { announce(&Events::added, change); }
    void announce(const Removed& change) { announce(&Events::removed, change); }
    void announce(const Replaced& change) {
        auto events = _events;
        events->replaced.fire(change);
    }

    Ptr<Contents> _contents;

private:
    struct Events {
        VoEvent<Added> added;
        VoEvent<Removed> removed;
        VoEvent<Replaced> replaced;
        VoEvent<int> countChanged;
        VoEvent<> reset;
    };

    template <class E> Ptr<E> event(E Events::*which) {
        if (_disposed) return {};
        if (!_events) _events = makePtr<Events>();
        return std::shared_ptr<E>(_events, &((*_events).*which));
    }
    template <class Change> void announce(VoEvent<Change> Events::*event, const Change& change) {
        auto contents = _contents;
        auto events = _events;
        ((*events).*event).fire(change);
        events->countChanged.fire(static_cast<int>(contents->size()));
    }

    Ptr<Events> _events;  // made for the first one who asks
    bool _disposed = false;
};

}
