/*
 * Keeps the entry numbers of a hash map in chains, one for each bucket, linked through `next`.
 * Removed places form a further chain that starts at `_free`, and add() takes from it before it
 * appends. Changes raise the version, by which walks notice them.
 */
#include "basics/orderedmap.h"

#include "basics/error.h"

namespace runtime {

int EntryIndex::add(std::uint32_t hash) {
    int i = _free;
    if (i != NONE) {
        _free = _places[i].next;
    } else {
        i = end();
        _places.emplace_back();
        if (_places.size() > _buckets.size()) enlarge();
    }
    int& bucket = _buckets[hash >> _shift];
    _places[i] = {hash, std::exchange(bucket, i), false};
    ++_count;
    ++_version;
    return i;
}

void EntryIndex::remove(int i) {
    int* link = &_buckets[_places[i].hash >> _shift];
    while (*link != i) link = &_places[*link].next;
    *link = _places[i].next;
    _places[i] = {0, std::exchange(_free, i), true};
    --_count;
    ++_version;
}

// Twice as many buckets; there are none free, as the last place is still to be filled.
void EntryIndex::enlarge() {
    // A shift of 29 gives 1 << 3 = 8 buckets at first; the ninth place lowers it to 28, for 16.
    _shift = _buckets.empty() ? 29 : _shift - 1;
    _buckets.assign(std::size_t(1) << (32 - _shift), NONE);
    for (int i = 0; i + 1 < end(); ++i)
        _places[i].next = std::exchange(_buckets[_places[i].hash >> _shift], i);
}

void EntryIndex::clear() {
    // The version goes on from its old value; starting again at 0 could let an older walk pass its
    // check.
    auto version = _version;
    *this = EntryIndex();
    _version = version + 1;
}

void EntryIndex::swap(EntryIndex& o) noexcept {
    std::swap(*this, o);
    _version = o._version = std::max(_version, o._version) + 1;  // ends the walks of both
}

void EntryIndex::throwChanged() { throw InvalidOperationException("Collection was modified during a walk."); }

void throwNoSuchKey(const std::string& key) {
    throw KeyNotFoundException(formatText("The given key '{0}' was not present in the dictionary.", key));
}
void throwSameKey(const std::string& key) {
    throw ArgumentException(formatText("An item with the same key has already been added. Key: {0}", key));
}

}
