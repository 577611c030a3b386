#pragma once
// A map that tells what changes in it. It is walked in the order of insertion.
//
// docs/choosing.md tells which list or map to use.
#include "reactive/changes.h"
#include "reactive/container.h"

namespace Tavik {

template <class K, class V> using DictionaryBase =
    ReactiveContainer<OrderedMap<K, V>, DictionaryAddEvent<K, V>, DictionaryRemoveEvent<K, V>,
                      DictionaryReplaceEvent<K, V>>;

template <class K, class V> class ReactiveDictionary : public DictionaryBase<K, V> {
public:
    using key_type = K;
    using mapped_type = V;

    ReactiveDictionary() : DictionaryBase<K, V>(makePtr<OrderedMap<K, V>>()) {}

    const V* find(const K& key) const { return entries().find(key); }
    bool contains(const K& key) const { return entries().contains(key); }
    // Throws KeyNotFoundException when the key is absent.
    const V& get(const K& key) const { return entries().get(key); }
    // In the same order.
    std::vector<K> keys() const { return entries().keys(); }
    std::vector<V> values() const { return entries().values(); }

    // Throws ArgumentException when the key is there already.
    void add(K key, V value) {
        V& stored = entries().add(key, std::move(value));
        if (this->isObserved()) this->announce(DictionaryAddEvent<K, V>{std::move(key), stored});
    }
    // Adds or replaces. It is a replacement also by an equal value.
    void set(K key, V value) {
        V* stored = entries().find(key);
        if (!stored) return add(std::move(key), std::move(value));
        V old = std::exchange(*stored, std::move(value));
        if (this->isObserved())
            this->announce(DictionaryReplaceEvent<K, V>{std::move(key), std::move(old), *stored});
    }
    // Whether it was there.
    bool remove(K key) {
        V old{};
        if (!entries().remove(key, &old)) return false;
        if (this->isObserved()) this->announce(DictionaryRemoveEvent<K, V>{std::move(key), std::move(old)});
        return true;
    }

private:
    OrderedMap<K, V>& entries() const { return *this->_contents; }
};

}
