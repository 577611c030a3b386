/*
 * Copies the passing elements of a list or map into a container of its own and keeps that in step
 * with the source. Both views fill themselves through handleAdded() and follow the source only
 * afterwards. The list has to translate the source's positions into its own, for which it keeps a
 * flag per source element; the map needs none, as the keys are the same on both sides. An element
 * that changes in place stays in or out until the source tells of an update.
 */
#pragma once
// Views that show what passes a test. It is asked once for each element that arrives or is replaced.
//
//   auto visible = FilteredMapExtension::filterBy(products, [](auto& p) { return p->visible; });
#include <algorithm>

#include "reactive/older/map.h"

namespace ZephEngine::observable {

template <class V> class FilteredSeq final : public DerivedView<SeqMutation<V>, int, V> {
public:
    FilteredSeq(Seq<V>& source, std::function<bool(const V&)> filter) : _filter(std::move(filter)) {
        for (int i = 0; i < source.size(); ++i) handleAdded(i, source[i]);
        this->follow(source);
    }

private:
    void handleAdded(const int& index, const V& item) override {
        bool passes = _filter(item);
        // A failing element gets a flag too, since the positions that the source tells later count
        // it.
        _passes.insert(_passes.begin() + index, passes);
        if (passes) this->insert(place(index), item);
    }
    void handleRemoved(const int& index, const V&) override {
        bool passed = _passes[index];
        _passes.erase(_passes.begin() + index);
        // Only flags before the index are counted, so erasing this one first does not alter the
        // place.
        if (passed) this->removeAt(place(index));
    }
    void handleUpdated(const int& index, const V& item, const V&) override {
        bool passes = _filter(item);
        // The new flag is stored before the list changes, because a listener that hears of that
        // change may write to the source again.
        bool passed = std::exchange(_passes[index], passes);
        if (passed && passes) return this->update(place(index), item);
        if (passed) return this->removeAt(place(index));
        if (passes) this->insert(place(index), item);
    }
    // Where the source's element at `index` stands here, or would stand.
    int place(int index) const {
        // With the flags 1, 0, 1, 1 the source's index 3 stands at 2 here, and index 1, which
        // fails, would go in at 1.
        return static_cast<int>(std::count(_passes.begin(), _passes.begin() + index, char(true)));
    }

    std::function<bool(const V&)> _filter;
    List<char> _passes;  // for each element of the source
};

template <class K, class V> class FilteredMap final : public DerivedView<MapMutation<K, V>, K, V> {
public:
    FilteredMap(Map<K, V>& source, std::function<bool(const V&)> filter) : _filter(std::move(filter)) {
        for (const auto& [key, value] : source) handleAdded(key, value);
        this->follow(source);
    }

private:
    void handleAdded(const K& key, const V& value) override {
        if (_filter(value)) this->add(key, value);
    }
    void handleRemoved(const K& key, const V&) override {
        // A value that failed the test was never added, and remove() throws for an absent key.
        if (this->contains(key)) this->remove(key);
    }
    void handleUpdated(const K& key, const V& value, const V& old) override {
        // With a test for more than 10, a change from 5 to 12 adds the key, 12 to 15 updates it,
        // 15 to 3 removes it, and 3 to 4 does nothing.
        if (_filter(value)) return this->upsert(key, value);
        handleRemoved(key, old);
    }

    std::function<bool(const V&)> _filter;
};

namespace FilteredSeqExtension {
// The type_identity_t keeps the filter out of deduction: V comes from the source alone, so a
// lambda can convert to the std::function.
template <class V>
Ptr<Seq<V>> filterBy(Seq<V>& source, std::type_identity_t<std::function<bool(const V&)>> filter) {
    return makePtr<FilteredSeq<V>>(source, std::move(filter));
}
}

namespace FilteredMapExtension {
template <class K, class V>
Ptr<Map<K, V>> filterBy(Map<K, V>& source, std::type_identity_t<std::function<bool(const V&)>> filter) {
    return makePtr<FilteredMap<K, V>>(source, std::move(filter));
}
}

}
