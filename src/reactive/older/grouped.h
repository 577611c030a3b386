#pragma once
// The elements of a list in groups, each of them a list of its own in the order of the source.
//
//   auto byCatalogue = GroupExtension::groupBy(*products, [](auto& p) { return p->catalogueId; });
//   Ptr<Seq<Ptr<Product>>> offers = (*byCatalogue)["gems"];
#include "reactive/older/filtered.h"

namespace ZephEngine::observable {

// The map holds the groups that have elements. A group that gets empty leaves it, and is the same one when
// its key comes back. The map itself never tells of updates.
template <class K, class V> class Group final : public DerivedView<MapMutation<K, Ptr<Seq<V>>>, int, V> {
public:
    Group(Seq<V>& source, std::function<K(const V&)> selector)
        : _source(source), _selector(std::move(selector)) {
        for (int i = 0; i < source.size(); ++i) handleAdded(i, source[i]);
        this->follow(source);
    }

    // The group of any key; without elements it is an empty one that fills when they come.
    Ptr<Seq<V>> operator[](const K& key) {
        if (auto group = this->find(key)) return *group;
        if (auto* group = _empty.find(key)) return *group;
        return _empty.add(key, newGroup(key));
    }

private:
    void handleAdded(const int&, const V& item) override {
        K key = _selector(item);
        if (this->contains(key)) return;
        auto group = (*this)[key];
        _empty.remove(key);
        this->add(key, group);
    }
    // A group hears by itself that it gets empty. But one that was made while a listener had already removed
    // its only element has never held any.
    void handleRemoved(const int&, const V& old) override { retireIfEmpty(_selector(old)); }
    void handleUpdated(const int& index, const V& item, const V& old) override {
        K oldKey = _selector(old);
        if (DefaultEquals<K>()(oldKey, _selector(item))) return;
        doAll([&] { retireIfEmpty(oldKey); }, [&] { handleAdded(index, item); });
    }

    Ptr<Seq<V>> newGroup(const K& key) {
        auto group = FilteredSeqExtension::filterBy(*_source, [selector = _selector, key](const V& item) {
            return DefaultEquals<K>()(selector(item), key);
        });
        // As its first view, this map hears that a group is empty before the group's listeners do.
        _watches += group->registerView([this, key](const auto&) {
            auto self = this->weak_from_this().lock();
            retireIfEmpty(key);
        });
        return group;
    }
    void retireIfEmpty(const K& key) {
        auto group = this->find(key);
        if (!group || !(*group)->empty()) return;
        _empty.add(key, *group);
        this->remove(key);
    }

    SourceRef<Seq<V>> _source;
    std::function<K(const V&)> _selector;
    OrderedMap<K, Ptr<Seq<V>>> _empty;
    RegistrationGroup _watches;
};

namespace GroupExtension {
template <class V, class Fn> auto groupBy(Seq<V>& source, Fn selector) {
    using K = std::decay_t<std::invoke_result_t<Fn&, const V&>>;
    return makePtr<Group<K, V>>(source, std::move(selector));
}
}

}
