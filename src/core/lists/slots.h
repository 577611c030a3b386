#pragma once
// The memory under slot lists: an array that grows without moving what it holds, and a view of it.
#include <bit>
#include <memory>
#include <vector>

#include "basics/error.h"

namespace Tavik {

// Each growth adds a chunk as large as all before.
template <class T> class Slots {
public:
    explicit Slots(int firstChunk) : _first(firstChunk) { grow(); }

    int size() const { return _size; }
    void grow() {
        int more = _size ? _size : _first;
        _chunks.push_back(std::make_unique<T[]>(more));
        _size += more;
    }
    T& operator[](int i) const {
        if (i < 0 || i >= _size) [[unlikely]]
            runtime::throwOutside(i, _size);
        if (i < _first) return _chunks[0][i];
        int chunk = std::bit_width(unsigned(i) / unsigned(_first));
        return _chunks[chunk][i - (_first << (chunk - 1))];
    }

private:
    std::vector<std::unique_ptr<T[]>> _chunks;
    int _first, _size = 0;
};

// The first slots of a list, as many as there were when the view was taken. It shows what is removed or put
// into them later, and stays readable when the list lets go of them. Empty slots hold T{}.
template <class T> class SlotView {
public:
    SlotView() = default;
    SlotView(std::shared_ptr<const Slots<T>> slots, int size) : _slots(std::move(slots)), _size(size) {}

    int size() const { return _size; }
    bool empty() const { return _size == 0; }
    // A copy: what is called through it lives on, even if it removes itself.
    T operator[](int i) const {
        if (i < 0 || i >= _size) [[unlikely]]
            runtime::throwOutside(i, _size);
        return (*_slots)[i];
    }

private:
    std::shared_ptr<const Slots<T>> _slots;
    int _size = 0;
};

}
