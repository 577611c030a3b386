#pragma once
// A list that tells what changes in it. The player's saved rows lie in such lists.
//
// docs/choosing.md tells which list or map to use.
#include "reactive/changes.h"
#include "reactive/container.h"

namespace Tavik {

template <class T> using CollectionBase =
    ReactiveContainer<List<T>, CollectionAddEvent<T>, CollectionRemoveEvent<T>, CollectionReplaceEvent<T>>;

template <class T> class ReactiveCollection : public CollectionBase<T> {
public:
    using value_type = T;

    ReactiveCollection() : ReactiveCollection(List<T>()) {}
    explicit ReactiveCollection(List<T> items) : CollectionBase<T>(makePtr<List<T>>(std::move(items))) {}
    // Works on the given list itself. Nobody hears of what others change in it.
    explicit ReactiveCollection(Ptr<List<T>> items)
        : CollectionBase<T>(items ? std::move(items) : makePtr<List<T>>()) {}

    // To change an item, set a changed copy.
    const T& operator[](int index) const { return std::as_const(items())[index]; }
    // The first item equal to this one, or -1.
    int indexOf(const T& item) const {
        for (int i = 0; i < this->size(); ++i)
            if (sameItem((*this)[i], item)) return i;
        return -1;
    }
    bool contains(const T& item) const { return indexOf(item) >= 0; }

    // An index outside of the list throws before anything changes. Setting is always a replacement, also by
    // an equal item.
    void set(int index, T item) {
        T old = std::exchange(items()[index], std::move(item));
        if (this->isObserved())
            this->announce(CollectionReplaceEvent<T>{index, std::move(old), items()[index]});
    }
    void add(T item) { insert(this->size(), std::move(item)); }
    void insert(int index, T item) {
        if (index < 0 || index > this->size()) runtime::throwOutside(index, this->size());
        items().insert(items().begin() + index, std::move(item));
        if (this->isObserved()) this->announce(CollectionAddEvent<T>{index, items()[index]});
    }
    void removeAt(int index) {
        T old = std::move(items()[index]);
        items().erase(items().begin() + index);
        if (this->isObserved()) this->announce(CollectionRemoveEvent<T>{index, std::move(old)});
    }
    // Removes the first item equal to this one. Whether there was one.
    bool remove(const T& item) {
        int index = indexOf(item);
        if (index >= 0) removeAt(index);
        return index >= 0;
    }

    // For lists of fields, in which it stands as an array of its items. Nobody hears of what is read into it.
    List<T>& storedItems() { return items(); }

private:
    List<T>& items() const { return *this->_contents; }
};

// The same list for those who may change it, and for those who may only read it.
template <class T> using IReactiveCollection = ReactiveCollection<T>;
template <class T> using IReadOnlyReactiveCollection = const ReactiveCollection<T>;

}
