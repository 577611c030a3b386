#pragma once
// A map that tells what changes in it. The properties of every screen lie in one.
//
//   auto world = makePtr<VoMap<ChunkKey, Ptr<Chunk>>>();
//   world->upsert(key, chunk);
//   if (const Ptr<Chunk>* found = world->find(key)) ...
//   for (auto [key, chunk] : *world) ...
//
// It is walked in the order of insertion; a new entry takes the place freed last. Adding and removing end a
// walk: its next step throws.
#include "core/pair.h"
#include "reactive/observable/seq.h"

namespace Tavik {

using ZephEngine::Pair;

// The map for those who read it and listen. Only its own kind changes it: a VoMap for everybody, a derived
// view as its source changes.
template <class K, class V> class IObservableMap : public IObservableEventHandler<K, V> {
public:
    int size() const { return _entries.size(); }
    bool empty() const { return _entries.empty(); }
    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }
    bool contains(const K& key) const { return _entries.contains(key); }
    // None when the key is absent. The pointer lasts until an entry is added or removed.
    const V* find(const K& key) const { return _entries.find(key); }
    // Throws KeyNotFoundException when the key is absent.
    const V& get(const K& key) const { return _entries.get(key); }
    std::vector<K> keys() const { return _entries.keys(); }
    virtual std::vector<V> values() const { return _entries.values(); }

    // The entries as a list, kept up to date from the first call on; it hears of a change before the map's
    // own listeners do. Each change then costs a search through that list, so leave it alone in large maps.
    Ptr<IObservableSeq<Pair<K, V>>> pairs() {
        if (!_pairs) _pairs = std::make_unique<Pairs>(*this);
        return std::shared_ptr<IObservableSeq<Pair<K, V>>>(this->keeper(), _pairs.get());
    }

protected:
    explicit IObservableMap(OrderedMap<K, V> entries = {}) : _entries(std::move(entries)) {}

    // Does nothing when the key is there already.
    void add(K key, V value) {
        if (contains(key)) return;
        V& stored = _entries.add(key, std::move(value));
        ++this->_version;
        if (!_pairs) return this->onAdd(key, stored);
        auto self = this->keeper();
        V added = stored;
        _pairs->add({key, added});
        this->onAdd(key, added);
    }
    // Throws KeyNotFoundException when the key is absent.
    void remove(K key) {
        V old{};
        if (!_entries.remove(key, &old)) get(key);
        ++this->_version;
        auto self = _pairs ? this->keeper() : nullptr;
        if (_pairs) _pairs->removeAt(_pairs->find(key));
        this->onRemove(key, old);
    }
    // Throws KeyNotFoundException when the key is absent. Is announced also for an equal value.
    void update(const K& key, V value) { replace(key, _entries.get(key), std::move(value)); }
    void upsert(const K& key, V value) {
        if (V* stored = _entries.find(key))
            replace(key, *stored, std::move(value));
        else
            add(key, std::move(value));
    }
    // Tells of each entry that goes, also of those that listeners add meanwhile, and then that all are gone.
    void clear() {
        auto self = this->keeper();
        while (!empty())
            for (auto& key : keys())
                if (contains(key)) remove(key);
        ++this->_version;
        this->onClear();
    }

private:
    struct Pairs final : IObservableSeq<Pair<K, V>> {
        IObservableMap& map;
        explicit Pairs(IObservableMap& m) : map(m) {
            for (auto [key, value] : m) this->add({key, value});
        }
        std::shared_ptr<void> keeper() override { return map.keeper(); }
        int find(const K& key) const {
            int i = 0;
            while (i < this->size() && !DefaultEquals<K>()((*this)[i].a, key)) ++i;
            return i;
        }
        using IObservableSeq<Pair<K, V>>::add, IObservableSeq<Pair<K, V>>::removeAt,
            IObservableSeq<Pair<K, V>>::set;
    };

    void replace(const K& key, V& stored, V value) {
        V old = std::exchange(stored, std::move(value));
        ++this->_version;
        if (!_pairs) return this->onUpdate(key, stored, old);
        auto self = this->keeper();
        K changed = key;
        V now = stored;
        _pairs->set(_pairs->find(changed), {changed, now});
        this->onUpdate(changed, now, old);
    }

    OrderedMap<K, V> _entries;
    std::unique_ptr<Pairs> _pairs;
};

template <class K, class V> class VoMap : public IObservableMap<K, V> {
    using Base = IObservableMap<K, V>;

public:
    VoMap() = default;
    explicit VoMap(OrderedMap<K, V> entries) : Base(std::move(entries)) {}

    using Base::add, Base::remove, Base::update, Base::upsert, Base::clear;

    // Tells that the value of the key has changed in place. Throws KeyNotFoundException when it is absent.
    void setDirty(const K& key, V oldValue) {
        const V& stored = this->get(key);
        ++this->_version;
        this->onUpdate(key, stored, oldValue);
    }
    // Ends all listeners, but not those of the pairs.
    void unregister() { this->endListeners(); }
};

}
