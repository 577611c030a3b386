#pragma once
// Views whose elements are computed from those of a source, each one once: when it arrives or is replaced.
//
//   auto elements = MappedVoSeqExtension::map(*cards, [](const Ptr<Card>& card) { return card->element(); });
#include <functional>

#include "reactive/observable/map.h"

namespace Tavik {

// Holds at each position what the function gave for the source's element there. An element that others move
// keeps what was computed with its old position.
template <class A, class B> class MappedVoSeq final : public DerivedView<IObservableSeq<B>, int, A> {
public:
    using MapFn = std::function<B(int index, const A& item)>;

    MappedVoSeq(IObservableSeq<A>& source, MapFn map) : _map(std::move(map)) {
        for (int i = 0; i < source.size(); ++i) this->add(_map(i, source[i]));
        this->follow(source);
    }

private:
    void handleAdded(const int& index, const A& item) override { this->insert(index, _map(index, item)); }
    void handleRemoved(const int& index, const A&) override { this->removeAt(index); }
    void handleUpdated(const int& index, const A& item, const A&) override {
        this->update(index, _map(index, item));
    }
    void handleCleared() override { this->clear(); }

    MapFn _map;
};

namespace MappedVoSeqExtension {

template <class A, class Fn> auto map(IObservableSeq<A>& source, Fn mapFn) {
    using B = std::decay_t<std::invoke_result_t<Fn&, const A&>>;
    return Ptr<IObservableSeq<B>>(makePtr<MappedVoSeq<A, B>>(
        source, [mapFn = std::move(mapFn)](int, const A& item) { return mapFn(item); }));
}

}

// Holds for each key of the source what the function gave for its value.
template <class K, class V, class V2> class ValueMappedVoMap final
    : public DerivedView<IObservableMap<K, V2>, K, V> {
public:
    ValueMappedVoMap(IObservableMap<K, V>& source, std::function<V2(const V&)> map) : _map(std::move(map)) {
        for (auto [key, value] : source) this->add(key, _map(value));
        this->follow(source);
    }

private:
    void handleAdded(const K& key, const V& value) override { this->add(key, _map(value)); }
    void handleRemoved(const K& key, const V&) override { this->remove(key); }
    void handleUpdated(const K& key, const V& value, const V&) override { this->update(key, _map(value)); }

    std::function<V2(const V&)> _map;
};

}
