#pragma once
// The engine's map that tells what changes in it, and what its views are built on. The older controllers keep
// the player's records in such maps.
//
//   KeyedSet<std::string, Ptr<Product>> products([](const Ptr<Product>& product) { return product->id; });
//   products.upsert(product);
//   if (auto found = products.find(id)) (*found)->buy();
//   for (auto [id, product] : products) ...
//
// It is walked in the order of insertion; a new entry takes the place freed last. Adding and removing end a
// walk: its next step throws.
//
// docs/choosing.md tells which list or map to use.
#include <functional>
#include <optional>

#include "core/pair.h"
#include "reactive/older/seq.h"
#include "reactive/view.h"

namespace ZephEngine::observable {

// The map for those who read it and listen. Values come by value: a view may compute them.
template <class K, class V> class Map : public ChangeEvents<K, V> {
public:
    class Iterator {
    public:
        using value_type = Pair<K, V>;
        using difference_type = std::ptrdiff_t;

        explicit Iterator(const Map& map) : _map(&map), _keys(map.keys()), _version(map._version) {}
        Pair<K, V> operator*() const { return {_keys[_at], _map->get(_keys[_at])}; }
        Iterator& operator++() {
            if (_version != _map->_version)
                throw InvalidOperationException("Collection was modified during a walk.");
            ++_at;
            return *this;
        }
        void operator++(int) { ++*this; }
        bool operator==(std::default_sentinel_t) const { return _at == _keys.size(); }

    private:
        const Map* _map;
        std::vector<K> _keys;
        std::size_t _at = 0;
        std::uint32_t _version;
    };

    virtual int size() const = 0;
    virtual bool contains(const K& key) const = 0;
    // Throws KeyNotFoundException when the key is absent.
    virtual V get(const K& key) const = 0;
    virtual std::vector<K> keys() const = 0;
    // The values as a list, which hears of a change before the map's listeners do. While somebody holds it,
    // each change costs a search through it.
    virtual Ptr<Seq<V>> values() = 0;

    bool empty() const { return size() == 0; }
    std::optional<V> find(const K& key) const {
        return contains(key) ? std::optional<V>(get(key)) : std::nullopt;
    }
    Iterator begin() const { return Iterator(*this); }
    std::default_sentinel_t end() const { return {}; }

protected:
    void tell(Change<K, V> change) {
        if (change.kind != ChangeKind::Updated) ++_version;
        this->announce(std::move(change));
    }

private:
    std::uint32_t _version = 0;  // for the walks
};

// What a map gives out lives as long as somebody holds it, and is the same for all who do.
template <class T, class Make> Ptr<T> obtainShared(std::weak_ptr<T>& kept, const Make& make) {
    std::shared_ptr<T> shared = kept.lock();
    if (!shared) kept = shared = make();
    return shared;
}

// The values of a map, or its pairs, as a list: new ones come last, whatever place they have in the map.
template <class K, class V, class T> class EntrySeq final : public DerivedView<SeqMutation<T>, K, V> {
public:
    using MakeItem = T (*)(const K& key, const V& value);

    EntrySeq(Map<K, V>& map, MakeItem make) : _make(make) {
        for (const auto& [key, value] : map) this->add(_make(key, value));
        this->follow(map);
    }

private:
    void handleAdded(const K& key, const V& value) override { this->add(_make(key, value)); }
    void handleRemoved(const K& key, const V& old) override { this->remove(_make(key, old)); }
    void handleUpdated(const K& key, const V& value, const V& old) override {
        this->update(this->indexOf(_make(key, old)), _make(key, value));
    }

    MakeItem _make;
};

// A map with contents of its own, which only its own kind changes: a MutableMap for everybody, a view as its
// source changes.
template <class K, class V> class MapMutation : public Map<K, V> {
public:
    int size() const override { return _entries.size(); }
    bool contains(const K& key) const override { return _entries.contains(key); }
    V get(const K& key) const override { return _entries.get(key); }
    std::vector<K> keys() const override { return _entries.keys(); }
    Ptr<Seq<V>> values() override {
        return obtainShared(_values, [this] {
            return makePtr<EntrySeq<K, V, V>>(*this, [](const K&, const V& value) { return value; });
        });
    }

protected:
    // Throws ArgumentException when the key is there already.
    void add(const K& key, V value) {
        _entries.add(key, value);
        this->tell({ChangeKind::Added, key, std::move(value)});
    }
    // These two throw KeyNotFoundException when the key is absent. An update is told also for an equal value.
    void remove(K key) {
        V old = _entries.get(key);
        _entries.remove(key);
        this->tell({ChangeKind::Removed, std::move(key), {}, std::move(old)});
    }
    void update(const K& key, V value) {
        V old = std::exchange(_entries.get(key), value);
        this->tell({ChangeKind::Updated, key, std::move(value), std::move(old)});
    }
    void upsert(const K& key, V value) {
        if (contains(key))
            update(key, std::move(value));
        else
            add(key, std::move(value));
    }
    // Tells of each entry that goes. The first one whose listeners fail ends it: the others stay.
    void clear() {
        auto self = this->weak_from_this().lock();
        for (const K& key : keys())
            if (contains(key)) remove(key);
    }

private:
    OrderedMap<K, V> _entries;
    std::weak_ptr<Seq<V>> _values;
};

template <class K, class V> class MutableMap final : public MapMutation<K, V> {
    using Base = MapMutation<K, V>;

public:
    using Base::add, Base::remove, Base::update, Base::upsert, Base::clear;

    // As values(), with the keys.
    Ptr<Seq<Pair<K, V>>> pairs() {
        return obtainShared(_pairs, [this] {
            return makePtr<EntrySeq<K, V, Pair<K, V>>>(*this, [](const K& key, const V& value) {
                return Pair<K, V>{key, value};
            });
        });
    }

private:
    std::weak_ptr<Seq<Pair<K, V>>> _pairs;
};

// A map that computes the key from the value, each time one is written.
template <class K, class V> class KeyedSet final : public MapMutation<K, V> {
    using Base = MapMutation<K, V>;

public:
    explicit KeyedSet(std::function<K(const V&)> keyFn) : _keyFn(std::move(keyFn)) {}

    void add(const V& value) { Base::add(_keyFn(value), value); }
    void update(const V& value) { Base::update(_keyFn(value), value); }
    void upsert(const V& value) { Base::upsert(_keyFn(value), value); }
    using Base::clear;

private:
    std::function<K(const V&)> _keyFn;
};

}
