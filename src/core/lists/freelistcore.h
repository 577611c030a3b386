#pragma once
// A list of references whose places stay: a newcomer gets the lowest free place and its number as key.
//
//   auto all = monsters.asSpan();
//   for (int i = 0; i < all.size(); ++i)
//       if (auto monster = all[i]) monster->update();
//
// During such a walk items may come and go. One that is removed is not reached any more; a newcomer is when
// it gets a free place further on.
//
// An item is a Ptr or a Ref. The list has no lock: an owner that serves several threads holds its own.
#include <algorithm>

#include "basics/names.h"
#include "core/lists/slots.h"

namespace Tavik {

template <class T> class FreeListCore {
public:
    FreeListCore() = default;
    FreeListCore(const FreeListCore&) = delete;
    FreeListCore& operator=(const FreeListCore&) = delete;

    // Returns the key. Throws ObjectDisposedException when the list is disposed.
    int add(T item) {
        if (isDisposed()) throw ObjectDisposedException(std::string(typeName<FreeListCore>()));
        if (!_slots) _slots = std::make_shared<Slots<T>>(1);
        int key = static_cast<int>(std::find(_used.begin(), _used.end(), false) - _used.begin());
        if (key == static_cast<int>(_used.size())) _used.push_back(false);
        if (key == _slots->size()) _slots->grow();
        (*_slots)[key] = std::move(item);
        _used[key] = true;
        _claimed = std::max(_claimed, key + 1);
        return key;
    }

    // Remove each key once: its place may belong to another item by then. Throws KeyNotFoundException when
    // the place is free, and does nothing for one that the list doesn't have.
    void remove(int key) {
        if (key >= static_cast<int>(_used.size())) return;
        if (key < 0) runtime::throwOutside(key, _used.size());
        if (!_used[key]) throw KeyNotFoundException(formatText("key index {0} is not found.", key));
        // Goes last: its end may reach this list again.
        [[maybe_unused]] T gone = std::exchange((*_slots)[key], T{});
        _used[key] = false;
        if (key == _claimed - 1)
            while (_claimed > 0 && !_used[_claimed - 1]) --_claimed;
    }

    // Removes all items. Without `removeArray` the list keeps its memory, and lastIndex and isEmpty still
    // tell what they did; with it a disposed list can be used again.
    void clear(bool removeArray) { auto gone = takeAll(removeArray); }

    void dispose() {
        auto gone = takeAll(true);
        _claimed = DISPOSED;
    }

    SlotView<T> asSpan() const { return _claimed > 0 ? SlotView<T>(_slots, _claimed) : SlotView<T>(); }
    bool isEmpty() const { return _claimed == 0; }
    // One more than the highest key in use; -2 when the list is disposed.
    int lastIndex() const { return _claimed; }
    bool isDisposed() const { return _claimed == DISPOSED; }

private:
    static constexpr int DISPOSED = -2;

    // The caller drops them when the list is in order again, since that may reach it.
    std::vector<T> takeAll(bool removeArray) {
        std::vector<T> items;
        for (int i = 0; i < static_cast<int>(_used.size()); ++i)
            if (_used[i]) items.push_back(std::exchange((*_slots)[i], T{}));
        _used.assign(removeArray ? 0 : _used.size(), false);
        if (removeArray) {
            _slots = nullptr;
            _claimed = 0;
        }
        return items;
    }

    std::shared_ptr<Slots<T>> _slots;
    std::vector<bool> _used;
    int _claimed = 0;
};

}
