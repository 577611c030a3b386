#pragma once
// What the views that are computed from a list or map have in common: they follow their source for as long as
// somebody holds them or one of their events' handles, and keep it alive as long.
//
// A listener may change the source while others have yet to hear of the change before. They hear of the later
// one first, which would put a view out of step for good. So each change knows the one during which it was
// made: a view takes that one first, and passes over it when it comes again.
#include "reactive/observable/events.h"

namespace Tavik {

// `Face` is what the view shows itself as; K and V belong to the source.
template <class Face, class K, class V> class DerivedView : public Face {
protected:
    using Source = IObservableEventHandler<K, V>;

    // Call it when the view holds what belongs to the source's present state.
    void follow(Source& source) {
        auto changes = source.event(&Source::Events::views);
        _seen = source._events->told;
        _source = changes->register_([this](const Change& change) {
            auto self = this->weak_from_this().lock();
            take(change);
        });
    }

    // For a value that now stands elsewhere in the view: the old one goes, then the new one comes, but before
    // the view hears of anything that a listener changes in between.
    void handleMoved(const K& key, const V& value, const V& old) {
        _coming = {&key, &value};
        ScopeGuard end([this] { _coming = {}; });
        handleRemoved(key, old);
        finishMove();
    }

private:
    using Change = typename Source::Change;
    using Kind = typename Source::Kind;

    virtual void handleAdded(const K& key, const V& value) = 0;
    virtual void handleRemoved(const K& key, const V& old) = 0;
    virtual void handleUpdated(const K& key, const V& value, const V& old) = 0;
    virtual void handleTouched(const K& key, const V& value, const V& old) { handleUpdated(key, value, old); }
    virtual void handleCleared() {}

    void take(const Change& change) {
        if (change.outer) take(*change.outer);
        finishMove();
        if (change.number <= _seen) return;
        _seen = change.number;
        switch (change.kind) {
            case Kind::Added:
                return handleAdded(change.key, change.value);
            case Kind::Removed:
                return handleRemoved(change.key, change.old);
            case Kind::Updated:
                return handleUpdated(change.key, change.value, change.old);
            case Kind::Touched:
                return handleTouched(change.key, change.value, change.old);
            case Kind::Cleared:
                return handleCleared();
        }
    }

    void finishMove() {
        auto [key, value] = std::exchange(_coming, {});
        if (key) handleAdded(*key, *value);
    }

    std::pair<const K*, const V*> _coming;  // what is still to be added of a move
    std::uint64_t _seen = 0;
    Registration _source;
};

}
