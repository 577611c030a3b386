#pragma once
// A binary min-heap. Equal items leave it in an order of their own, on which timed tasks rely: A, B, C pushed
// in that order leave as A, C, B. (std::priority_queue has another one.)
//
//   for (auto& item : heap) ...   walks the items in ascending order and leaves them where they are
#include <algorithm>
#include <iterator>
#include <vector>

#include "basics/equality.h"
#include "basics/error.h"
#include "basics/names.h"

namespace ZephEngine {

template <class T> class Heap {
public:
    Heap() { _items.reserve(16); }

    int size() const { return int(_items.size()); }

    void push(T item) {
        _dirty = true;
        _items.push_back(std::move(item));
        for (std::size_t at = _items.size() - 1; at > 0;) {
            std::size_t parent = (at - 1) / 2;
            if (!isSmaller(at, parent)) break;
            std::swap(_items[at], _items[parent]);
            at = parent;
        }
    }

    // The smallest item; both throw when there is none.
    const T& top() const {
        if (_items.empty()) throw Exception("Heap size was zero");
        return _items[0];
    }
    T pop() {
        top();
        _dirty = true;
        std::swap(_items.front(), _items.back());
        T smallest = std::move(_items.back());
        _items.pop_back();
        sink(0);
        return smallest;
    }

    // Takes out what `leaves` picks. Where that is nothing, equal items keep their order too.
    template <class F> std::vector<T> takeIf(F leaves) {
        auto first =
            std::stable_partition(_items.begin(), _items.end(), [&](const T& item) { return !leaves(item); });
        std::vector<T> taken(std::make_move_iterator(first), std::make_move_iterator(_items.end()));
        if (taken.empty()) return taken;
        _dirty = true;
        _items.erase(first, _items.end());
        for (auto at = _items.size() / 2; at-- > 0;) sink(at);
        return taken;
    }

    // One step of a walk. It reads the heap anew each time, so the heap may change meanwhile.
    class Iterator {
    public:
        explicit Iterator(const Heap& heap) : _heap(heap) {}
        const T& operator*() const { return _heap._sorted[_at]; }
        Iterator& operator++() {
            ++_at;
            return *this;
        }
        bool operator==(std::default_sentinel_t) const {
            return _at >= std::min(_heap._sorted.size(), _heap._items.size());
        }

    private:
        const Heap& _heap;
        std::size_t _at = 0;
    };
    Iterator begin() const {
        if (_dirty) {
            _sorted = _items;
            std::sort(_sorted.begin(), _sorted.end(),
                      [](const T& a, const T& b) { return runtime::compareDefault(a, b) < 0; });
            _dirty = false;
        }
        return Iterator(*this);
    }
    std::default_sentinel_t end() const { return {}; }

private:
    bool isSmaller(std::size_t a, std::size_t b) const {
        return runtime::compareDefault(_items[a], _items[b]) < 0;
    }

    // A child rises only when it is strictly smaller, the right one only when smaller than the left one too.
    void sink(std::size_t at) {
        for (;;) {
            std::size_t left = 2 * at + 1, right = left + 1, smallest = at;
            if (left < _items.size() && isSmaller(left, smallest)) smallest = left;
            if (right < _items.size() && isSmaller(right, smallest)) smallest = right;
            if (smallest == at) return;
            std::swap(_items[at], _items[smallest]);
            at = smallest;
        }
    }

    std::vector<T> _items;
    mutable std::vector<T> _sorted;  // for walks; made anew after a change
    mutable bool _dirty = true;
};

}
