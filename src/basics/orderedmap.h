#pragma once
// A hash map that is walked in the order of insertion; a new entry takes the place freed last.
//
//   for (auto [key, value] : map) ...
//
// Adding and removing end every walk that is under way: its next step throws. References to values last until
// an entry is added.
#include <algorithm>
#include <cstdint>
#include <optional>
#include <vector>

#include "basics/equality.h"
#include "basics/error.h"
#include "basics/text.h"

namespace runtime {

template <class K, class V, class Hash = DefaultHash<K>, class Equals = DefaultEquals<K>> class OrderedMap {
    struct Slot {
        std::optional<K> key;  // none: the place is free
        V value{};
        std::uint32_t hash = 0;
        int next = -1;  // in the same bucket, or the place freed before this one
    };

public:
    using key_type = K;
    using mapped_type = V;

    template <class Value> struct Entry {
        const K& key;
        Value& value;
    };
    template <class Map, class Value> class Iterator {
    public:
        Iterator(Map* map, std::size_t at) : _map(map), _at(at), _version(map->_version) { skipFree(); }
        Entry<Value> operator*() const { return {*_map->_slots[_at].key, _map->_slots[_at].value}; }
        Iterator& operator++() {
            if (_version != _map->_version)
                throw InvalidOperationException("Collection was modified during a walk.");
            ++_at;
            skipFree();
            return *this;
        }
        bool operator==(const Iterator& o) const { return _at == o._at; }

    private:
        void skipFree() {
            while (_at < _map->_slots.size() && !_map->_slots[_at].key) ++_at;
        }
        Map* _map;
        std::size_t _at;
        std::uint32_t _version;
    };

    OrderedMap() = default;
    OrderedMap(const OrderedMap&) = default;
    OrderedMap(OrderedMap&& o) noexcept { swap(o); }  // leaves an empty map, not half of one
    OrderedMap& operator=(OrderedMap o) noexcept {
        swap(o);
        return *this;
    }

    int size() const { return _count; }
    bool empty() const { return _count == 0; }

    V* find(const auto& key) { return at(indexOf(key)); }
    const V* find(const auto& key) const { return const_cast<OrderedMap*>(this)->find(key); }
    bool contains(const auto& key) const { return indexOf(key) >= 0; }

    // Throws KeyNotFoundException when the key is absent.
    V& get(const auto& key) {
        if (V* found = find(key)) return *found;
        throw KeyNotFoundException(formatText("The given key '{0}' was not present in the dictionary.", key));
    }
    const V& get(const auto& key) const { return const_cast<OrderedMap*>(this)->get(key); }

    // Throws ArgumentException when the key is there already.
    V& add(K key, V value) {
        if (contains(key))
            throw ArgumentException(
                formatText("An item with the same key has already been added. Key: {0}", key));
        return insert(std::move(key), std::move(value));
    }
    // Adds or replaces.
    void set(K key, V value) {
        if (V* found = find(key))
            *found = std::move(value);
        else
            insert(std::move(key), std::move(value));
    }
    // The value of the key, made when it is absent.
    V& obtain(K key) {
        V* found = find(key);
        return found ? *found : insert(std::move(key), V{});
    }

    // Whether it was there; `old` receives what it held.
    bool remove(const auto& key, V* old = nullptr) {
        int i = indexOf(key);
        if (i < 0) return false;
        Slot& slot = _slots[i];
        int* link = &_buckets[slot.hash % _buckets.size()];
        while (*link != i) link = &_slots[*link].next;
        *link = slot.next;
        V value = std::exchange(slot.value, V{});  // goes last: its end may reach this map again
        [[maybe_unused]] std::optional<K> gone = std::exchange(slot.key, std::nullopt);
        slot.next = std::exchange(_free, i);
        --_count;
        ++_version;
        if (old) *old = std::move(value);
        return true;
    }

    void clear() {
        std::vector<Slot> gone;
        gone.swap(_slots);
        _buckets.clear();
        _free = -1;
        _count = 0;
        ++_version;
    }

    auto begin() { return Iterator<OrderedMap, V>(this, 0); }
    auto end() { return Iterator<OrderedMap, V>(this, _slots.size()); }
    auto begin() const { return Iterator<const OrderedMap, const V>(this, 0); }
    auto end() const { return Iterator<const OrderedMap, const V>(this, _slots.size()); }

    std::vector<K> keys() const {
        std::vector<K> all;
        all.reserve(_count);
        for (auto [key, value] : *this) all.push_back(key);
        return all;
    }
    std::vector<V> values() const {
        std::vector<V> all;
        all.reserve(_count);
        for (auto [key, value] : *this) all.push_back(value);
        return all;
    }

private:
    void swap(OrderedMap& o) noexcept {
        std::swap(_slots, o._slots);
        std::swap(_buckets, o._buckets);
        std::swap(_free, o._free);
        std::swap(_count, o._count);
        _version = o._version = std::max(_version, o._version) + 1;  // ends the walks of both
    }
    static std::uint32_t hashOf(const auto& key) {
        // Numbers hash to themselves; this spreads them over the buckets.
        return static_cast<std::uint32_t>((Hash()(key) * 0x9E3779B97F4A7C15ull) >> 32);
    }
    V* at(int i) { return i < 0 ? nullptr : &_slots[i].value; }
    int indexOf(const auto& key) const {
        if (_count == 0) return -1;
        auto hash = hashOf(key);
        for (int i = _buckets[hash % _buckets.size()]; i >= 0; i = _slots[i].next)
            if (_slots[i].hash == hash && Equals()(*_slots[i].key, key)) return i;
        return -1;
    }
    V& insert(K key, V value) {
        auto hash = hashOf(key);
        int i = _free;
        if (i >= 0) {
            _free = _slots[i].next;
        } else {
            i = static_cast<int>(_slots.size());
            _slots.emplace_back();
            if (_slots.size() > _buckets.size()) rehash();
        }
        int& bucket = _buckets[hash % _buckets.size()];
        Slot& slot = _slots[i];
        slot.key = std::move(key);
        slot.value = std::move(value);
        slot.hash = hash;
        slot.next = std::exchange(bucket, i);
        ++_count;
        ++_version;
        return slot.value;
    }
    void rehash() {
        _buckets.assign(_slots.size() < 4 ? 8 : _slots.size() * 2, -1);
        for (int i = 0; i < static_cast<int>(_slots.size()); ++i)
            if (_slots[i].key) _slots[i].next = std::exchange(_buckets[_slots[i].hash % _buckets.size()], i);
    }

    std::vector<Slot> _slots;
    std::vector<int> _buckets;  // first slot of each, or -1
    int _free = -1, _count = 0;
    std::uint32_t _version = 0;
};

}
