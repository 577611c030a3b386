#pragma once
// A list in the order of a key that is computed from each element.
//
//   auto byId = Observable::SortedSeqExtension::sortBy(*heroes, [](const Ptr<Hero>& hero) { return hero->id;
//   });
#include <algorithm>
#include <functional>

#include "reactive/observable/seq.h"
#include "reactive/observable/view.h"

namespace Tavik {

// Keys are expected to differ and to stay as they are. Two elements with equal keys make the construction
// fail; later, the one that comes last takes the other's place.
template <class SK, class V> class SortedVoSeq final : public DerivedView<IObservableSeq<V>, int, V> {
public:
    SortedVoSeq(IObservableSeq<V>& source, std::function<SK(const V&)> sortKey)
        : _sortKey(std::move(sortKey)) {
        for (int i = 0; i < source.size(); ++i) {
            SK key = _sortKey(source[i]);
            if (holds(place(key), key))
                throw ArgumentException(
                    formatText("An item with the same key has already been added. Key: {0}", key));
            upsert(key, source[i]);
        }
        this->follow(source);
    }

private:
    void handleAdded(const int&, const V& item) override { upsert(_sortKey(item), item); }
    void handleRemoved(const int&, const V& old) override { remove(_sortKey(old), old); }
    void handleUpdated(const int& index, const V& item, const V& old) override {
        SK oldKey = _sortKey(old), key = _sortKey(item);
        if (!DefaultEquals<SK>()(oldKey, key)) return this->handleMoved(index, item, old);
        upsert(key, item);
    }
    void handleCleared() override {
        _keys.clear();
        this->clearAll();
    }

    void upsert(const SK& key, const V& item) {
        int at = place(key);
        if (holds(at, key)) return this->set(at, item);
        _keys.insert(_keys.begin() + at, key);
        this->insert(at, item);
    }
    void remove(const SK& key, const V& old) {
        int at = place(key);
        if (!holds(at, key))
            return LogUtil::logWarning(
                "SortedSeq: attempt to remove a non-existing sort key. Please make sure the sort key is "
                "immutable");
        if (!DefaultEquals<V>()(old, (*this)[at]))
            return LogUtil::logWarning("SortedSeq: attempt to remove a removed value");
        _keys.erase(_keys.begin() + at);
        this->removeAt(at);
    }

    // Where the key is, or where it would come.
    int place(const SK& key) const {
        auto before = [](const SK& a, const SK& b) { return compareDefault(a, b) < 0; };
        return std::lower_bound(_keys.begin(), _keys.end(), key, before) - _keys.begin();
    }
    bool holds(int at, const SK& key) const {
        return at < this->size() && compareDefault(_keys[at], key) == 0;
    }

    std::function<SK(const V&)> _sortKey;
    List<SK> _keys;  // of each element
};

// The older lists have an extension of the same name.
namespace Observable::SortedSeqExtension {

template <class V, class Fn> auto sortBy(IObservableSeq<V>& source, Fn sortKey) {
    using SK = std::decay_t<std::invoke_result_t<Fn&, const V&>>;
    return makePtr<SortedVoSeq<SK, V>>(source, std::move(sortKey));
}

}

}
