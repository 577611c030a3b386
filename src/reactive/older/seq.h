#pragma once
// The engine's list that tells what changes in it, and what its views are built on.
//
//   auto levels = makePtr<MutableSeq<int>>();
//   levels->add(3);
//   for (int level : *levels) ...
//
// A position outside of the list throws before anything changes. A walk throws at its next step when the list
// has changed.
//
// docs/choosing.md tells which list or map to use.
#include "reactive/older/events.h"

namespace ZephEngine::observable {

// A walk over a list, position by position.
template <class List> class SeqIterator {
public:
    using value_type = std::remove_cvref_t<decltype(std::declval<const List&>()[0])>;
    using difference_type = std::ptrdiff_t;

    SeqIterator() = default;
    SeqIterator(const List& list, int at) : _list(&list), _version(list._version), _at(at) {}
    decltype(auto) operator*() const { return (*_list)[_at]; }
    SeqIterator& operator++() {
        if (_version != _list->_version)
            throw InvalidOperationException("Collection was modified during a walk.");
        ++_at;
        return *this;
    }
    SeqIterator operator++(int) {
        SeqIterator before = *this;
        ++*this;
        return before;
    }
    bool operator==(const SeqIterator& o) const { return _at == o._at; }

private:
    const List* _list = nullptr;
    std::uint32_t _version = 0;
    int _at = 0;
};

// The list for those who read it and listen. Elements come by value: a view may compute them.
template <class T> class Seq : public ChangeEvents<int, T> {
public:
    virtual int size() const = 0;
    virtual T operator[](int index) const = 0;
    bool empty() const { return size() == 0; }
    SeqIterator<Seq> begin() const { return {*this, 0}; }
    SeqIterator<Seq> end() const { return {*this, size()}; }

protected:
    void tell(Change<int, T> change) {
        ++_version;
        this->announce(std::move(change));
    }

private:
    friend SeqIterator<Seq>;
    std::uint32_t _version = 0;
};

// A list with contents of its own, which only its own kind changes: a MutableSeq for everybody, a view as its
// source changes.
template <class T> class SeqMutation : public Seq<T> {
public:
    int size() const override { return static_cast<int>(_items.size()); }
    T operator[](int index) const override { return _items[index]; }
    // The first item equal to this one, or -1.
    int indexOf(const T& item) const {
        for (int i = 0; i < size(); ++i)
            if (DefaultEquals<T>()(_items[i], item)) return i;
        return -1;
    }

protected:
    void add(T item) { insert(size(), std::move(item)); }
    void insert(int index, T item) {
        if (index < 0 || index > size()) runtime::throwOutside(index, size());
        _items.insert(_items.begin() + index, item);
        this->tell({ChangeKind::Added, index, std::move(item)});
    }
    // Removes the first item equal to this one; throws when there is none.
    void remove(const T& item) { removeAt(indexOf(item)); }
    void removeAt(int index) {
        T old = _items[index];
        _items.erase(_items.begin() + index);
        this->tell({ChangeKind::Removed, index, {}, std::move(old)});
    }
    // Is told also for an equal item.
    void update(int index, T item) {
        T old = std::exchange(_items[index], item);
        this->tell({ChangeKind::Updated, index, std::move(item), std::move(old)});
    }

private:
    List<T> _items;
};

template <class T> class MutableSeq final : public SeqMutation<T> {
    using Base = SeqMutation<T>;

public:
    using Base::add, Base::insert, Base::remove, Base::removeAt, Base::update;
};

}
