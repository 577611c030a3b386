#pragma once
// A hash map that is walked in the order of insertion; a new entry takes the place freed last.
//
//   for (auto [key, value] : map) ...
//
// Adding and removing end every walk that is under way: its next step throws. References to values last until
// an entry is added.
//
// docs/choosing.md tells which list or map to use.
#include <algorithm>
#include <cstdint>
#include <memory>
#include <vector>

#include "basics/equality.h"
#include "basics/text.h"

namespace runtime {

// Numbers the entries of a map: from 0 on, in the order of insertion. It finds them by the hashes of their
// keys, and knows nothing else of them.
class EntryIndex {
public:
    static constexpr int NONE = -1;

    int count() const { return _count; }
    int end() const { return static_cast<int>(_places.size()); }  // behind the last entry there ever was

    // All entries with that hash: for (int i = first(hash); i != NONE; i = next(i, hash))
    int first(std::uint32_t hash) const { return _count ? match(_buckets[hash >> _shift], hash) : NONE; }
    int next(int i, std::uint32_t hash) const { return match(_places[i].next, hash); }

    int add(std::uint32_t hash);
    void remove(int i);
    void clear();
    void swap(EntryIndex& other) noexcept;

    // For walks: the entry at that place or the first one behind it; a number that every change changes.
    int skipFree(int i) const {
        while (i < end() && _places[i].isFree) ++i;
        return i;
    }
    std::uint32_t version() const { return _version; }
    void requireVersion(std::uint32_t version) const {
        if (version != _version) throwChanged();
    }

private:
    struct Place {
        std::uint32_t hash;
        int next;  // in the same bucket, or the place freed before this one
        bool isFree;
    };
    int match(int i, std::uint32_t hash) const {
        while (i != NONE && _places[i].hash != hash) i = _places[i].next;
        return i;
    }
    void enlarge();
    [[noreturn]] static void throwChanged();

    std::vector<Place> _places;
    std::vector<int> _buckets;  // the newest entry of each; the highest bits of a hash tell its bucket
    int _shift = 32, _free = NONE, _count = 0;
    std::uint32_t _version = 0;
};

[[noreturn]] void throwNoSuchKey(const std::string& key);
[[noreturn]] void throwSameKey(const std::string& key);

template <class K, class V, class Hash = DefaultHash<K>, class Equals = DefaultEquals<K>> class OrderedMap {
    struct Slot {
        K key{};
        V value{};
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
        using value_type = Entry<Value>;
        using difference_type = std::ptrdiff_t;

        Iterator() = default;
        Iterator(Map* map, int at) : _map(map), _at(at), _version(map->_index.version()) {}
        Entry<Value> operator*() const { return {_map->_slots[_at].key, _map->_slots[_at].value}; }
        Iterator& operator++() {
            _map->_index.requireVersion(_version);
            _at = _map->_index.skipFree(_at + 1);
            return *this;
        }
        Iterator operator++(int) {
            Iterator before = *this;
            ++*this;
            return before;
        }
        bool operator==(const Iterator& o) const { return _at == o._at; }

    private:
        Map* _map = nullptr;
        int _at = 0;
        std::uint32_t _version = 0;
    };

    OrderedMap() = default;
    OrderedMap(const OrderedMap& o) : _index(o._index) {
        makeRoom(o._index.end());
        for (int i = 0; i < _room; ++i) _slots[i] = o._slots[i];
    }
    OrderedMap(OrderedMap&& o) noexcept { swap(o); }  // leaves an empty map, not half of one
    OrderedMap& operator=(OrderedMap o) noexcept {
        swap(o);
        return *this;
    }

    int size() const { return _index.count(); }
    bool empty() const { return size() == 0; }

    V* find(const auto& key) {
        int i = indexOf(key);
        return i < 0 ? nullptr : &_slots[i].value;
    }
    const V* find(const auto& key) const { return const_cast<OrderedMap*>(this)->find(key); }
    bool contains(const auto& key) const { return indexOf(key) >= 0; }

    // Throws KeyNotFoundException when the key is absent.
    V& get(const auto& key) {
        if (V* found = find(key)) return *found;
        throwNoSuchKey(toText(key));
    }
    const V& get(const auto& key) const { return const_cast<OrderedMap*>(this)->get(key); }

    // Throws ArgumentException when the key is there already.
    V& add(K key, V value) {
        if (contains(key)) throwSameKey(toText(key));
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
        Slot gone = std::exchange(_slots[i], Slot());  // goes last: its end may reach this map again
        _index.remove(i);
        if (old) *old = std::move(gone.value);
        return true;
    }

    void clear() {
        auto gone = std::move(_slots);
        _room = 0;
        _index.clear();
    }

    auto begin() { return Iterator<OrderedMap, V>(this, _index.skipFree(0)); }
    auto end() { return Iterator<OrderedMap, V>(this, _index.end()); }
    auto begin() const { return Iterator<const OrderedMap, const V>(this, _index.skipFree(0)); }
    auto end() const { return Iterator<const OrderedMap, const V>(this, _index.end()); }

    std::vector<K> keys() const {
        std::vector<K> all;
        all.reserve(size());
        for (auto [key, value] : *this) all.push_back(key);
        return all;
    }
    std::vector<V> values() const {
        std::vector<V> all;
        all.reserve(size());
        for (auto [key, value] : *this) all.push_back(value);
        return all;
    }

private:
    void swap(OrderedMap& o) noexcept {
        _slots.swap(o._slots);
        std::swap(_room, o._room);
        _index.swap(o._index);
    }
    static std::uint32_t hashOf(const auto& key) {
        // Numbers hash to themselves; this spreads them over the buckets.
        return static_cast<std::uint32_t>((Hash()(key) * 0x9E3779B97F4A7C15ull) >> 32);
    }
    int indexOf(const auto& key) const {
        auto hash = hashOf(key);
        int i = _index.first(hash);
        while (i >= 0 && !Equals()(_slots[i].key, key)) i = _index.next(i, hash);
        return i;
    }
    V& insert(K key, V value) {
        int i = _index.add(hashOf(key));
        if (i >= _room) makeRoom(std::max(4, 2 * i));
        _slots[i].key = std::move(key);
        _slots[i].value = std::move(value);
        return _slots[i].value;
    }
    void makeRoom(int count) {
        std::unique_ptr<Slot[]> slots(count ? new Slot[count] : nullptr);
        for (int i = 0; i < _room; ++i) slots[i] = std::move(_slots[i]);
        _slots = std::move(slots);
        _room = count;
    }

    EntryIndex _index;
    std::unique_ptr<Slot[]> _slots;
    int _room = 0;
};

}
