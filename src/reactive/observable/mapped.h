#pragma once
// Views whose elements are computed from those of a source, each one once: when it arrives or is replaced.
//
//   auto elements = MappedVoSeqExtension::map(*cards, [](const Ptr<Card>& card) { return card->element(); });
#include "reactive/observable/map.h"
#include "reactive/older/mapped.h"

namespace Tavik {

template <class A, class B> class MappedVoSeq final
    : public ZephEngine::observable::MappedView<IObservableSeq<B>, A, B> {
public:
    using ZephEngine::observable::MappedView<IObservableSeq<B>, A, B>::MappedView;

private:
    void handleCleared() override { this->clear(); }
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

namespace ValueMappedMapExtension {

template <class K, class V, class Fn> auto mapValue(IObservableMap<K, V>& source, Fn mapFn) {
    using V2 = std::decay_t<std::invoke_result_t<Fn&, const V&>>;
    return Ptr<IObservableMap<K, V2>>(makePtr<ValueMappedVoMap<K, V, V2>>(source, std::move(mapFn)));
}

}

}
