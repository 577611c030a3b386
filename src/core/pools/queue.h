#pragma once
// First in, first out, in memory that stays when the queue gets empty. One without items holds none at first.
#include <utility>
#include <vector>

namespace ZephEngine {

template <class T> class Queue {
public:
    bool empty() const { return _first == _items.size(); }
    int size() const { return static_cast<int>(_items.size() - _first); }
    void push(T item) { _items.push_back(std::move(item)); }

    // The oldest item; the queue must hold one.
    T pop() {
        T item = std::move(_items[_first++]);
        if (_first * 2 > _items.size()) {  // half of it is spent: move up, so that it cannot grow for ever
            _items.erase(_items.begin(), _items.begin() + _first);
            _first = 0;
        }
        return item;
    }
    void clear() {
        _items.clear();
        _first = 0;
    }

private:
    std::vector<T> _items;
    std::size_t _first = 0;
};

}
