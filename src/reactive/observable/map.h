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
//
// docs/choosing.md tells which list or map to use.
#include "core/pair.h"
#include "reactive/observable/seq.h"
#include "reactive/view.h"

namespace Tavik {

using ZephEngine::Pair, ZephEngine::observable::DerivedView;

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

    // The entries as a list, which hears of a change before the map's listeners do. While somebody holds it,
    // each change costs a search through it.
    Ptr<IObservableSeq<Pair<K, V>>> pairs() {
        auto pairs = _pairs.lock();
        if (!pairs) _pairs = pairs = std::make_shared<Pairs>(*this);
        return pairs;
    }

protected:
    explicit IObservableMap(OrderedMap<K, V> entries = {}) : _entries(std::move(entries)) {}

    // Does nothing when the key is there already.
    void add(K key, V value) {
        if (!contains(key)) insert(std::move(key), std::move(value));
    }
    // Throws KeyNotFoundException when the key is absent.
    void remove(K key) {
        V old{};
        if (!_entries.remove(key, &old)) get(key);
        if (this->isObserved()) this->announce({ChangeKind::Removed, std::move(key), {}, std::move(old)});
    }
    // Throws KeyNotFoundException when the key is absent. Is announced also for an equal value.
    void update(const K& key, V value) { replace(key, _entries.get(key), std::move(value)); }
    void upsert(const K& key, V value) {
        if (V* stored = _entries.find(key))
            replace(key, *stored, std::move(value));
        else
            insert(key, std::move(value));
    }
    // Tells of each entry that goes, also of those that listeners add meanwhile, and then that all are gone.
    // Only what a listener puts back a second time stays.
    void clear() {
        auto self = this->weak_from_this().lock();
        for (int round = 0; round < 2; ++round)
            for (auto& key : keys())
                if (contains(key)) remove(key);
        if (this->isObserved()) this->announce({ChangeKind::Cleared});
    }
    // Ends all listeners, derived views among them. Only the pairs go on.
    void unregister() { this->endListeners(); }

private:
    struct Pairs final : DerivedView<IObservableSeq<Pair<K, V>>, K, V> {
        explicit Pairs(IObservableMap& map) {
            for (auto [key, value] : map) this->add({key, value});
            this->follow(map, true);
        }
        void handleAdded(const K& key, const V& value) override { this->add({key, value}); }
        void handleRemoved(const K& key, const V&) override { this->removeAt(find(key)); }
        void handleUpdated(const K& key, const V& value, const V&) override {
            this->update(find(key), {key, value});
        }
        void handleTouched(const K&, const V&, const V&) override {}  // the pair shares the value
        int find(const K& key) const {
            int i = 0;
            while (!DefaultEquals<K>()((*this)[i].a, key)) ++i;
            return i;
        }
    };

    void insert(K key, V value) {
        V& stored = _entries.add(key, std::move(value));
        if (this->isObserved()) this->announce({ChangeKind::Added, std::move(key), stored});
    }
    void replace(const K& key, V& stored, V value) {
        V old = std::exchange(stored, std::move(value));
        if (this->isObserved()) this->announce({ChangeKind::Updated, key, stored, std::move(old)});
    }

    OrderedMap<K, V> _entries;
    std::weak_ptr<Pairs> _pairs;
};

template <class K, class V> class VoMap : public IObservableMap<K, V> {
    using Base = IObservableMap<K, V>;

public:
    VoMap() = default;
    explicit VoMap(OrderedMap<K, V> entries) : Base(std::move(entries)) {}

    using Base::add, Base::remove, Base::update, Base::upsert, Base::clear, Base::unregister;

    // Tells that the value of the key has changed in place; the pairs tell nothing. Throws
    // KeyNotFoundException when the key is absent.
    void setDirty(const K& key, const V& oldValue) {
        const V& stored = this->get(key);
        if (this->isObserved()) this->announce({ChangeKind::Touched, key, stored, oldValue});
    }
};

}
