#pragma once
// A list as a map, under a key that is computed from each element.
#include <functional>

#include "reactive/observable/map.h"

namespace Tavik {

// Keys are expected to differ and to stay as they are. Where two elements share one, the first to arrive is
// shown, and the first to go takes the key with it.
//
// Clearing the source leaves all entries here: a list that is cleared does not tell what it held.
template <class K, class V> class IndexedSeq final : public DerivedView<IObservableMap<K, V>, int, V> {
public:
    IndexedSeq(IObservableSeq<V>& source, std::function<K(const V&)> indexFn)
        : _list(source), _indexFn(std::move(indexFn)) {
        for (int i = 0; i < source.size(); ++i) handleAdded(i, source[i]);
        this->follow(source);
    }

    // The elements of the source, in its order. Throws when the source has gone.
    std::vector<V> values() const override {
        std::vector<V> all;
        for (auto& item : *_list) all.push_back(item);
        return all;
    }

private:
    void handleAdded(const int&, const V& item) override { this->add(_indexFn(item), item); }
    void handleRemoved(const int&, const V& old) override { this->remove(_indexFn(old)); }
    void handleUpdated(const int&, const V& item, const V& old) override {
        K oldKey = _indexFn(old), key = _indexFn(item);
        if (DefaultEquals<K>()(oldKey, key)) return this->update(key, item);
        this->remove(oldKey);
        this->add(key, item);
    }

    ZephEngine::observable::SourceRef<IObservableSeq<V>> _list;
    std::function<K(const V&)> _indexFn;
};

namespace ObservableExtension {

template <class V, class Fn> auto indexBy(IObservableSeq<V>& source, Fn indexFn) {
    using K = std::decay_t<std::invoke_result_t<Fn&, const V&>>;
    return Ptr<IObservableMap<K, V>>(makePtr<IndexedSeq<K, V>>(source, std::move(indexFn)));
}

}

}
