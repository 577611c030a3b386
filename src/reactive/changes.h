/*
 * Holds the records that reactive containers build after a write and pass to their events. A
 * record keeps its own copies of the key or items, so it stays usable when the container changes
 * again. Equality and hash read the same fields, so equal records hash alike as long as
 * DefaultEquals and DefaultHash agree. List records chain their fields in order, while map records
 * mix the key's hash with shifted value hashes.
 */
#pragma once
// What reactive collections and dictionaries tell about one change.
//
// Items are compared by their own type's equality: two changes of the same saved row are equal even where its
// level or count differs.
#include <cstdint>

#include "basics/names.h"
#include "reactive/null.h"

namespace Tavik {

template <class T> bool sameItem(const T& a, const T& b) { return DefaultEquals<T>()(a, b); }
template <class T> std::int32_t hashOfItem(const T& item) {
    // Null is caught first, so DefaultHash never has to deal with it.
    return isNull(item) ? 0 : static_cast<std::int32_t>(DefaultHash<T>()(item));
}
// The first number is the seed and each item is folded in from left to right, so order counts:
// seed 2 and an item hash of 5 give 794 ^ 5 = 799. Unsigned arithmetic lets a large product wrap,
// where a signed one would be undefined.
template <class... T> std::int32_t chainHash(std::uint32_t hash, const T&... items) {
    ((hash = (hash * 397) ^ static_cast<std::uint32_t>(hashOfItem(items))), ...);
    return static_cast<std::int32_t>(hash);
}

template <class T> struct CollectionAddEvent {
    int index = 0;
    T item{};

    bool operator==(const CollectionAddEvent& o) const { return index == o.index && sameItem(item, o.item); }
    std::int32_t hash() const { return chainHash(index, item); }
    std::string toText() const { return formatText("CollectionAddEvent({0}, {1})", index, item); }
};

template <class T> struct CollectionMoveEvent {
    int oldIndex = 0, newIndex = 0;
    T item{};

    bool operator==(const CollectionMoveEvent& o) const {
        return oldIndex == o.oldIndex && newIndex == o.newIndex && sameItem(item, o.item);
    }
    std::int32_t hash() const { return chainHash(oldIndex, newIndex, item); }
};

template <class T> struct CollectionRemoveEvent {
    int index = 0;  // where the item was
    T item{};

    bool operator==(const CollectionRemoveEvent& o) const {
        return index == o.index && sameItem(item, o.item);
    }
    std::int32_t hash() const { return chainHash(index, item); }
};

template <class T> struct CollectionReplaceEvent {
    int index = 0;
    T oldItem{}, newItem{};

    bool operator==(const CollectionReplaceEvent& o) const {
        return index == o.index && sameItem(oldItem, o.oldItem) && sameItem(newItem, o.newItem);
    }
    std::int32_t hash() const { return chainHash(index, oldItem, newItem); }
};

template <class K, class V> struct DictionaryAddEvent {
    K key{};
    V value{};

    bool operator==(const DictionaryAddEvent& o) const {
        return sameItem(key, o.key) && sameItem(value, o.value);
    }
    // The shift keeps equal key and value hashes from cancelling out: 5 and 5 give 5 ^ 20 = 17,
    // not 0.
    std::int32_t hash() const { return hashOfItem(key) ^ (hashOfItem(value) << 2); }
    std::string toText() const { return formatText("Key:{0} Value:{1}", key, value); }
};

template <class K, class V> struct DictionaryRemoveEvent {
    K key{};
    V value{};  // what the key held

    bool operator==(const DictionaryRemoveEvent& o) const {
        return sameItem(key, o.key) && sameItem(value, o.value);
    }
    std::int32_t hash() const { return hashOfItem(key) ^ (hashOfItem(value) << 2); }
    std::string toText() const { return formatText("Key:{0} Value:{1}", key, value); }
};

template <class K, class V> struct DictionaryReplaceEvent {
    K key{};
    V oldValue{}, newValue{};

    bool operator==(const DictionaryReplaceEvent& o) const {
        return sameItem(key, o.key) && sameItem(oldValue, o.oldValue) && sameItem(newValue, o.newValue);
    }
    std::int32_t hash() const {
        // Shifting the two values in opposite directions tells a change from its reverse: with key
        // hash 1, old 8 and new 4 give 32, old 4 and new 8 give 19. New hashes from 0 to 3 all
        // shift to 0, so equality must decide there.
        return hashOfItem(key) ^ (hashOfItem(oldValue) << 2) ^ (hashOfItem(newValue) >> 2);
    }
    std::string toText() const {
        return formatText("Key:{0} OldValue:{1} NewValue:{2}", key, oldValue, newValue);
    }
};

}
