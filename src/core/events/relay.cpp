/*
 * Keeps lasting and one-time listeners in two vectors and calls each from the back by index.
 * Listeners run foreign code that may change the vectors, so one is copied or moved out before it
 * is called. The flag `once` picks the vector; lookup and single removal look only at the lasting
 * one.
 */
#include "core/events/relay.h"

#include <algorithm>

namespace ZephEngine {

bool RelayCore::contains(const Listener& listener) const {
    return std::find(_listeners.begin(), _listeners.end(), listener) != _listeners.end();
}

bool RelayCore::add(Listener listener, bool once, bool allowDuplicates) {
    auto& list = once ? _once : _listeners;
    if (!allowDuplicates && std::find(list.begin(), list.end(), listener) != list.end()) return false;
    list.push_back(std::move(listener));
    return true;
}

bool RelayCore::remove(const Listener& listener) {
    auto found = std::find(_listeners.rbegin(), _listeners.rend(), listener);
    if (found == _listeners.rend()) return false;
    Listener gone = std::move(*found);  // goes last: its end may reach this relay again
    _listeners.erase(std::next(found).base());
    return true;
}

void RelayCore::removeAll(bool once) {
    auto& list = once ? _once : _listeners;
    // The size at the start bounds the loop, so listeners added while others are destroyed cannot
    // keep it running forever.
    for (auto count = list.size(); count-- > 0 && !list.empty();) {
        Listener gone = std::move(list.back());
        list.pop_back();
    }
}

void RelayCore::dispatch(const void* args) {
    // Counting down passes over newcomers: with three listeners, one added while index 2 runs
    // lands at 3, and index 1 is next.
    for (auto i = _listeners.size(); i-- > 0;) {
        if (i >= _listeners.size())
            throw runtime::IndexOutOfRangeException(
                "Fewer listeners than expected. See guidelines in Relay on using RemoveListener and "
                "RemoveAll within Relay listeners.");
        if (Listener listener = _listeners[i])
            listener.call(args);
        else
            _listeners.erase(_listeners.begin() + i);
    }
    for (auto i = _once.size(); i-- > 0;) {
        if (i >= _once.size()) continue;  // a listener emptied the list
        // Taken out before the call, so a nested dispatch cannot run it a second time.
        Listener listener = std::move(_once[i]);
        _once.erase(_once.begin() + i);
        if (listener) listener.call(args);
    }
}

}
