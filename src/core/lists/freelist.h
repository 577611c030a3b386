#pragma once
// An array of slots with lasting indices. A newcomer takes the slot freed last, or the next one never used.
//
// Callers edit slots in place and walk them up to `preferForLoopCount`, passing over free ones themselves:
//
//   for (int i = 0; i < entities.preferForLoopCount(); ++i)
//       if (entities[i].alive) ...
//
// A slot never moves when the list grows. It ends when the list shrinks or is disposed; `values` keeps it.
#include <pthread.h>

#include <atomic>
#include <cassert>
#include <iterator>
#include <mutex>

#include "basics/names.h"
#include "core/lists/slots.h"

namespace Tavik {

// In place of a mutex where one thread does all the work. Debug builds check that.
class OneThread {
public:
    void lock() const { assert(pthread_equal(_thread, pthread_self())); }
    void unlock() const {}

private:
    [[maybe_unused]] pthread_t _thread = pthread_self();
};

template <class T, class Lock> class FreeListEnumerator;

// With std::recursive_mutex as Lock several threads can share the list, though not the contents of a slot.
template <class T, class Lock = OneThread> class FreeList {
public:
    explicit FreeList(int capacity = 4) : _initialCapacity(std::max(capacity, 1)) { initialize(); }
    FreeList(const FreeList&) = delete;
    FreeList& operator=(const FreeList&) = delete;

    // What follows throws ObjectDisposedException when the list is disposed.

    // Returns the index. When no slot is free the list doubles, and the index is its former capacity.
    int add(T value) {
        std::lock_guard hold(_gate);
        throwIfDisposed();
        if (_free == NONE) {
            _slots->grow();
            freeAllFrom(static_cast<int>(_nextFree.size()));
        }
        int index = take();
        (*_slots)[index] = std::move(value);
        return index;
    }

    // Reserves a slot, which the caller fills, and tells its index. False, and 0, when none is free.
    bool tryPop(int& index) {
        std::lock_guard hold(_gate);
        throwIfDisposed();
        bool found = _free != NONE;
        index = found ? take() : 0;
        return found;
    }

    // Frees a slot, which holds T{} from then on, asked for or not. Throws KeyNotFoundException when it is
    // free already.
    void remove(int index, bool /*setToDefault*/, bool shrinkWhenEmpty) {
        T gone{};  // both go last: their end may reach this list again
        std::shared_ptr<Slots<T>> goneSlots;
        std::lock_guard hold(_gate);
        throwIfDisposed();
        T& slot = (*_slots)[index];
        if (_nextFree[index] != IN_USE)
            throw KeyNotFoundException(formatText("key index {0} is not found.", index));
        _nextFree[index] = std::exchange(_free, index);
        std::swap(slot, gone);
        --_count;
        if (index == _bound - 1) _bound = index;
        if (_count == 0 && shrinkWhenEmpty) goneSlots = shrink();
    }

    // Frees and wipes every slot.
    void clear(bool shrinkWhenEmpty = true) {
        std::vector<T> gone;
        std::shared_ptr<Slots<T>> goneSlots;
        std::lock_guard hold(_gate);
        throwIfDisposed();
        if (shrinkWhenEmpty) goneSlots = shrink();
        if (goneSlots) return;
        for (int i = 0; i < _slots->size(); ++i) gone.push_back(std::exchange((*_slots)[i], T{}));
        freeAll();
    }

    // Ends the list; a second call does nothing.
    void Dispose() {
        std::shared_ptr<Slots<T>> gone;
        std::lock_guard hold(_gate);
        gone = std::move(_slots);
        _nextFree.clear();
        _free = NONE;
        _count = _bound = 0;
    }

    // How many slots are in use.
    int Count() const {
        std::lock_guard hold(_gate);
        return _count;
    }
    // Above every index in use, though not always by one. Needs no lock.
    int preferForLoopCount() const { return _bound.load(std::memory_order_relaxed); }

    // All slots, free ones too: its size is the capacity.
    SlotView<T> values() const {
        std::lock_guard hold(_gate);
        return _slots ? SlotView<T>(_slots, _slots->size()) : SlotView<T>();
    }

    // Throws IndexOutOfRangeException for an index beyond the capacity.
    T& operator[](int index) const {
        std::lock_guard hold(_gate);
        if (!_slots) [[unlikely]]
            runtime::throwOutside(index, 0);
        return (*_slots)[index];
    }

    // A walk over copies of the slots below preferForLoopCount. It holds the lock until it ends.
    auto begin() const { return FreeListEnumerator<T, Lock>(*this); }
    std::default_sentinel_t end() const { return {}; }

private:
    friend FreeListEnumerator<T, Lock>;
    static constexpr int NONE = -1, IN_USE = -2, MIN_SHRINK_SIZE = 16;

    void throwIfDisposed() const {
        if (!_slots) throw ObjectDisposedException("FreeList");
    }
    void initialize() {
        _slots = std::make_shared<Slots<T>>(_initialCapacity);
        freeAll();
    }
    // Starts anew when the list has grown long; returns what it had.
    std::shared_ptr<Slots<T>> shrink() {
        if (_slots->size() <= MIN_SHRINK_SIZE) return nullptr;
        auto old = _slots;
        initialize();
        return old;
    }
    void freeAll() {
        _count = _bound = 0;
        _free = NONE;
        freeAllFrom(0);
    }
    // The lowest is taken first.
    void freeAllFrom(int first) {
        _nextFree.resize(_slots->size());
        for (int i = _slots->size(); i-- > first;) _nextFree[i] = std::exchange(_free, i);
    }
    int take() {
        int index = std::exchange(_free, _nextFree[_free]);
        _nextFree[index] = IN_USE;
        ++_count;
        if (index >= _bound) _bound = index + 1;
        return index;
    }

    int _initialCapacity;
    std::shared_ptr<Slots<T>> _slots;  // none: the list is disposed
    std::vector<int> _nextFree;        // for each slot: IN_USE, or the one freed before it
    int _free = NONE, _count = 0;
    std::atomic<int> _bound = 0;
    mutable Lock _gate;
};

template <class T, class Lock> class FreeListEnumerator {
public:
    explicit FreeListEnumerator(const FreeList<T, Lock>& list) : _list(list), _hold(list._gate) {
        skipMissing();
    }

    T operator*() const { return _list[_index]; }
    FreeListEnumerator& operator++() {
        ++_index;
        skipMissing();
        return *this;
    }
    bool operator==(std::default_sentinel_t) const { return _index >= _list.preferForLoopCount(); }

private:
    void skipMissing() {
        if constexpr (requires(const T& value) { value == nullptr; })
            while (_index < _list.preferForLoopCount() && _list[_index] == nullptr) ++_index;
    }

    const FreeList<T, Lock>& _list;
    std::unique_lock<Lock> _hold;
    int _index = 0;
};

}
