#pragma once
// A map under other keys, which are computed from its values.
//
//   auto byTemplate = ReIndexedMapExtension::reIndexBy(items, [](auto& item) { return item->templateId; });
#include "reactive/older/map.h"

namespace ZephEngine::observable {

// The new keys must differ. Two equal ones make the construction fail; later, the change that brings the
// second one fails, and the first value stays.
template <class KO, class KN, class V> class ReIndexedMap final
    : public DerivedView<MapMutation<KN, V>, KO, V> {
public:
    ReIndexedMap(Map<KO, V>& source, std::function<KN(const V&)> indexFn)
        : _source(source), _indexFn(std::move(indexFn)) {
        for (const auto& [key, value] : source) handleAdded(key, value);
        this->follow(source);
    }

    Ptr<Seq<V>> values() override { return _source->values(); }

private:
    void handleAdded(const KO&, const V& value) override { this->add(_indexFn(value), value); }
    void handleRemoved(const KO&, const V& old) override { this->remove(_indexFn(old)); }
    void handleUpdated(const KO&, const V& value, const V& old) override {
        KN oldKey = _indexFn(old), key = _indexFn(value);
        if (DefaultEquals<KN>()(oldKey, key)) return this->update(key, value);
        doAll([&] { this->remove(oldKey); }, [&] { this->add(key, value); });
    }

    SourceRef<Map<KO, V>> _source;
    std::function<KN(const V&)> _indexFn;
};

namespace ReIndexedMapExtension {
template <class KO, class V, class Fn> auto reIndexBy(Map<KO, V>& source, Fn indexFn) {
    using KN = std::decay_t<std::invoke_result_t<Fn&, const V&>>;
    return Ptr<Map<KN, V>>(makePtr<ReIndexedMap<KO, KN, V>>(source, std::move(indexFn)));
}
}

}
