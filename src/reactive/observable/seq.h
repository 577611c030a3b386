#pragma once
// A list that tells what changes in it: what a screen shows as cards, icons or rows.
//
//   auto cards = makePtr<VoSeq<Ptr<Card>>>();
//   cards->add(card);
//   for (auto& card : *cards) ...
//
// A position outside of the list throws before anything changes. A walk throws at its next step when the list
// has changed.
//
// docs/choosing.md tells which list or map to use.
#include "reactive/observable/events.h"
#include "reactive/older/seq.h"

namespace Tavik {

// The list for those who read it and listen. Only its own kind changes it: a VoSeq for everybody, a derived
// view as its source changes.
template <class T> class IObservableSeq : public IObservableEventHandler<int, T> {
    using Iterator = ZephEngine::observable::SeqIterator<IObservableSeq>;

public:
    using value_type = T;
    int size() const { return static_cast<int>(_items.size()); }
    bool empty() const { return _items.empty(); }
    auto begin() const { return Iterator(*this, 0); }
    auto end() const { return Iterator(*this, size()); }
    // The reference lasts until the list changes.
    const T& operator[](int index) const { return _items[index]; }
    // The first item equal to this one, or -1.
    int indexOf(const T& item) const {
        for (int i = 0; i < size(); ++i)
            if (DefaultEquals<T>()(_items[i], item)) return i;
        return -1;
    }

protected:
    explicit IObservableSeq(List<T> items = {}) : _items(std::move(items)) {}

    void add(T item) { insert(size(), std::move(item)); }
    void insert(int index, T item) {
        if (index < 0 || index > size()) runtime::throwOutside(index, size());
        _items.insert(_items.begin() + index, std::move(item));
        ++_version;
        if (this->isObserved()) this->announce({ChangeKind::Added, index, _items[index]});
    }
    // Removes the first item equal to this one and gives its position. Throws when there is none.
    int remove(const T& item) {
        int index = indexOf(item);
        removeAt(index);
        return index;
    }
    void removeAt(int index) {
        T old = std::move(_items[index]);
        _items.erase(_items.begin() + index);
        ++_version;
        if (this->isObserved()) this->announce({ChangeKind::Removed, index, {}, std::move(old)});
    }
    // Is announced also for an equal item.
    void update(int index, T item) {
        T old = std::exchange(_items[index], std::move(item));
        ++_version;
        if (this->isObserved()) this->announce({ChangeKind::Updated, index, _items[index], std::move(old)});
    }
    // Tells only that all are gone, and nothing when there were none.
    void clear() {
        if (!empty()) clearAll();
    }
    void clearAll() {
        auto gone = std::exchange(_items, {});
        ++_version;
        if (this->isObserved()) this->announce({ChangeKind::Cleared});
    }

private:
    friend Iterator;
    List<T> _items;
    std::uint32_t _version = 0;
};

template <class T> class VoSeq : public IObservableSeq<T> {
    using Base = IObservableSeq<T>;

public:
    // With room for so many items.
    explicit VoSeq(int capacity = 8) : Base(room(capacity)) {}
    explicit VoSeq(List<T> items) : Base(std::move(items)) {}

    using Base::add, Base::insert, Base::remove, Base::removeAt, Base::clear;
    void set(int index, T item) { this->update(index, std::move(item)); }

    // Adds what `make` gives until there are `count` items.
    void ensureSeqCount(int count, const auto& make) {
        auto self = this->weak_from_this().lock();
        for (int missing = count - this->size(); missing > 0; --missing) add(make());
    }

private:
    static List<T> room(int capacity) {
        if (capacity < 0) throw ArgumentOutOfRangeException("capacity");
        List<T> items;
        items.reserve(capacity);
        return items;
    }
};

}
