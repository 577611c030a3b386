#pragma once
// A list in the order of a key that is computed from each element.
//
//   auto days = SortedSeqExtension::sortBy(*calendar, [](auto& day) { return day->order; },
//                                          [](auto& day) { return day->id; });
#include <algorithm>
#include <functional>

#include "core/pair.h"
#include "reactive/older/seq.h"
#include "reactive/view.h"

namespace ZephEngine::observable {

// Keys are expected to differ and to stay as they are. Two elements with equal keys make the construction
// fail; later, the one that comes last takes the other's place.
template <class Face, class SK, class V> class SortedView : public DerivedView<Face, int, V> {
public:
    template <class Source> SortedView(Source& source, std::function<SK(const V&)> sortKey, bool ascending)
        : _sortKey(std::move(sortKey)), _ascending(ascending) {
        for (const V& item : source) {
            SK key = _sortKey(item);
            if (holds(place(key), key))
                throw ArgumentException(
                    formatText("An item with the same key has already been added. Key: {0}", key));
            upsert(key, item);
        }
        this->follow(source);
    }

protected:
    List<SK> _keys;  // of each element

private:
    void handleAdded(const int&, const V& item) override { upsert(_sortKey(item), item); }
    void handleRemoved(const int&, const V& old) override { remove(_sortKey(old), old); }
    void handleUpdated(const int&, const V& item, const V& old) override {
        SK oldKey = _sortKey(old), key = _sortKey(item);
        if (DefaultEquals<SK>()(oldKey, key)) return upsert(key, item);
        doAll([&] { remove(oldKey, old); }, [&] { upsert(key, item); });
    }

    void upsert(const SK& key, const V& item) {
        int at = place(key);
        if (holds(at, key)) return this->update(at, item);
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

    int compare(const SK& a, const SK& b) const {
        return _ascending ? compareDefault(a, b) : compareDefault(b, a);
    }
    // Where the key is, or where it would come.
    int place(const SK& key) const {
        auto before = [this](const SK& a, const SK& b) { return compare(a, b) < 0; };
        return static_cast<int>(std::lower_bound(_keys.begin(), _keys.end(), key, before) - _keys.begin());
    }
    bool holds(int at, const SK& key) const { return at < this->size() && compare(_keys[at], key) == 0; }

    std::function<SK(const V&)> _sortKey;
    bool _ascending;
};

template <class SK, class V> using SortedSeq = SortedView<SeqMutation<V>, SK, V>;

namespace SortedSeqExtension {
// Elements with equal primary keys are ordered by the secondary one.
template <class V, class Primary, class Secondary> Ptr<Seq<V>> sortBy(Seq<V>& source, Primary primarySortKey,
                                                                      Secondary secondarySortKey,
                                                                      bool ascending = true) {
    auto sortKey = [primarySortKey, secondarySortKey](const V& item) {
        auto primary = primarySortKey(item);
        return Pair{std::move(primary), secondarySortKey(item)};
    };
    using SK = std::invoke_result_t<decltype(sortKey), const V&>;
    return makePtr<SortedSeq<SK, V>>(source, std::move(sortKey), ascending);
}
}

}
