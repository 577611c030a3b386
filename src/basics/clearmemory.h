#pragma once
// A block of numbers, or of plain records of them, that are 0 at first: for pictures. What nobody has touched
// yet costs neither time nor memory.
#include <algorithm>
#include <cstddef>
#include <cstdlib>
#include <type_traits>
#include <utility>

namespace runtime {

// To be freed by std::free. The system is asked to hand over much memory in large pages, which takes a tenth
// of the time: else a large picture waits longer for its memory than for its painter.
void* clearBytes(std::size_t count);

template <class T> class ClearMemory {
    static_assert(std::is_trivially_copyable_v<T>);

public:
    explicit ClearMemory(std::size_t size = 0)
        : _first(static_cast<T*>(clearBytes(size * sizeof(T)))), _size(size) {}
    ClearMemory(const ClearMemory& other) : ClearMemory(other._size) {
        std::copy(other.begin(), other.end(), _first);
    }
    ClearMemory(ClearMemory&& other) noexcept
        : _first(std::exchange(other._first, nullptr)), _size(std::exchange(other._size, 0)) {}
    ClearMemory& operator=(ClearMemory other) noexcept {
        std::swap(_first, other._first);
        std::swap(_size, other._size);
        return *this;
    }
    ~ClearMemory() { std::free(_first); }

    std::size_t size() const { return _size; }
    bool empty() const { return _size == 0; }
    T* data() { return _first; }
    T* begin() { return _first; }
    T* end() { return _first + _size; }
    T& operator[](std::size_t i) { return _first[i]; }
    const T* data() const { return _first; }
    const T* begin() const { return _first; }
    const T* end() const { return _first + _size; }
    const T& operator[](std::size_t i) const { return _first[i]; }
    bool operator==(const ClearMemory& other) const {
        return std::equal(begin(), end(), other.begin(), other.end());
    }

private:
    T* _first;
    std::size_t _size;
};

}
