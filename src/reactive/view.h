#pragma once
// What all views that are computed from a list or map have in common: they follow their source for as long as
// somebody holds them or a handle on one of their events, and keep it alive as long.
#include "reactive/source.h"

namespace ZephEngine::observable {

// `Face` is what the view shows itself as; K and V belong to the source.
template <class Face, class K, class V> class DerivedView : public Face {
protected:
    // To be called once the view holds what belongs to the source's present state.
    template <class Events> void follow(ChangeSource<K, V, Events>& source, bool isPart = false) {
        auto take = [this](const Change<K, V>& change) {
            auto self = this->weak_from_this().lock();  // a listener may drop the view
            switch (change.kind) {
                case ChangeKind::Added:
                    return handleAdded(change.key, change.value);
                case ChangeKind::Removed:
                    return handleRemoved(change.key, change.old);
                case ChangeKind::Updated:
                    return handleUpdated(change.key, change.value, change.old);
                case ChangeKind::Touched:
                    return handleTouched(change.key, change.value, change.old);
                case ChangeKind::Cleared:
                    return handleCleared();
            }
        };
        _source = source.registerView(take, isPart);
    }

private:
    virtual void handleAdded(const K& key, const V& value) = 0;
    virtual void handleRemoved(const K& key, const V& old) = 0;
    virtual void handleUpdated(const K& key, const V& value, const V& old) = 0;
    // The engine's own lists and maps never tell of these two.
    virtual void handleTouched(const K& key, const V& value, const V& old) { handleUpdated(key, value, old); }
    virtual void handleCleared() {}

    Registration _source;
};

}
