#pragma once
// Finds, changes and draws the items of lists.
//
// ListExtension walks by position and looks at the size before each step, so a callback may append to the
// list. EnumerableExtension takes whatever a range-for takes, also maps. ListExtensions grows lists, mixes
// them and draws by weight.
#include <algorithm>

#include "runtime/names.h"
#include "runtime/random.h"

namespace ZephEngine {

template <class L> using ItemOf = std::remove_cvref_t<decltype(*std::begin(std::declval<const L&>()))>;

namespace EnumerableExtension {

// The position of the first item whose key equals `element`, or -1.
template <class S, class V, class Key, class Equals>
int indexOf(const S& sequence, const V& element, Key keySelector, Equals equals) {
    int i = 0;
    for (auto&& item : sequence) {
        if (equals(keySelector(item), element)) return i;
        ++i;
    }
    return -1;
}
template <class S, class V, class Equals = DefaultEquals<ItemOf<S>>>
int indexOf(const S& sequence, const V& element, Equals equals = {}) {
    return indexOf(sequence, element, std::identity(), equals);
}
template <class S, class F> int firstIndexOf(const S& sequence, F predicate) {
    return indexOf(sequence, true, predicate, std::equal_to<bool>());
}

// The largest of the selected values; the default value when there is none.
template <class S, class F> auto maxOrDefault(const S& sequence, F selector) {
    using Value = std::decay_t<decltype(selector(*std::begin(sequence)))>;
    std::optional<Value> largest;
    for (auto&& item : sequence)
        if (Value value = selector(item); !largest || compareDefault(value, *largest) > 0) largest = value;
    return largest.value_or(Value{});
}

// What `selectFn` makes of every item that passes.
template <class S, class P, class F> auto toListWhere(const S& sequence, P predicate, F selectFn) {
    List<std::decay_t<decltype(selectFn(*std::begin(sequence)))>> result;
    for (auto&& item : sequence)
        if (predicate(item)) result.push_back(selectFn(item));
    return result;
}
template <class S, class F> auto toList(const S& sequence, F selectFn) {
    return toListWhere(
        sequence, [](auto&&) { return true; }, selectFn);
}

}

namespace ListExtension {

using EnumerableExtension::toList;

// The position of the first item that passes, or -1.
template <class L, class F> int firstIndexOf(const L& list, F condition) {
    for (std::size_t i = 0; i < list.size(); ++i)
        if (condition(list[i])) return static_cast<int>(i);
    return -1;
}
template <class L, class V, class Equals = DefaultEquals<ItemOf<L>>>
int indexOf(const L& list, const V& value, Equals equals = {}) {
    return firstIndexOf(list, [&](const auto& item) { return equals(item, value); });
}
template <class L, class F> bool any(const L& list, F predicate) {
    return firstIndexOf(list, predicate) >= 0;
}
template <class L, class V> bool contains(const L& list, const V& value) { return indexOf(list, value) >= 0; }

// The first item that passes, else the default value.
template <class L, class F> ItemOf<L> firstOrDefault(const L& list, F condition) {
    int i = firstIndexOf(list, condition);
    return i < 0 ? ItemOf<L>{} : list[i];
}

// Hands out copies: the list may grow under the action.
template <class L, class F> void forLoop(const L& list, F action) {
    for (std::size_t i = 0; i < list.size(); ++i) action(ItemOf<L>(list[i]));
}

template <class L, class F> auto map(const L& list, F mapFn) {
    List<std::decay_t<decltype(mapFn(list[0]))>> result;
    result.reserve(list.size());
    forLoop(list, [&](const ItemOf<L>& item) { result.push_back(mapFn(item)); });
    return result;
}

// The items by their keys. Throws ArgumentException when two have the same.
template <class L, class F> auto toDictionary(const L& list, F keyFn) {
    OrderedMap<std::decay_t<decltype(keyFn(list[0]))>, ItemOf<L>> result;
    for (const auto& item : list) result.add(keyFn(item), item);
    return result;
}

// Any item, each as likely as the others. Throws when there is none.
template <class L> ItemOf<L> random(const L& list) {
    if (list.empty()) throw IndexOutOfRangeException(0, 0);
    return list[Random::range(0, static_cast<int>(list.size()))];
}

// Takes the last item off the list and returns it. Throws when there is none.
template <class L> ItemOf<L> removeLast(L& list) {
    if (list.empty()) throw IndexOutOfRangeException(0, 0);
    ItemOf<L> last = std::move(list.back());
    list.pop_back();
    return last;
}

// Removes what passes and returns how many that were; asks from the last item to the first.
template <class L, class F> int removeWhere(L& list, F where) {
    int removed = 0;
    for (auto i = list.size(); i-- > 0;)
        if (where(std::as_const(list)[i])) {
            list.erase(list.begin() + i);
            ++removed;
        }
    return removed;
}

}

}

namespace Tavik {

namespace ListExtensions {

using ZephEngine::ItemOf;
using ZephEngine::ListExtension::indexOf;

// Appends what `createFn` makes until the list has `newCount` items; never removes one.
template <class T, class F> void ensureSize(List<T>& list, int newCount, F createFn) {
    while (static_cast<int>(list.size()) < newCount) list.push_back(createFn());
}
template <class T> void ensureSize(List<T>& list, int newCount) {
    ensureSize(list, newCount, [] { return T{}; });
}

// Stores the value at that position, which the list grows to have.
template <class T, class... F>
void ensureSizeAndSet(List<T>& list, int index, std::type_identity_t<T> value, F... createFn) {
    ensureSize(list, index + 1, createFn...);
    list[index] = std::move(value);
}

template <class L, class V> bool tryIndexOf(const L& list, const V& value, int& index) {
    index = indexOf(list, value);
    return index >= 0;
}

// The positions of all items that pass.
template <class L, class F> List<int> selectIndex(const L& list, F predicate) {
    List<int> positions;
    for (std::size_t i = 0; i < list.size(); ++i)
        if (predicate(list[i])) positions.push_back(static_cast<int>(i));
    return positions;
}

// Mixes `count` items from `start` on, as far as the list goes. None of them stays where it was.
template <class T> void shuffleByDeconstruction(List<T>& list, int start, int count) {
    auto end = std::min<std::int64_t>(std::int64_t{start} + count, list.size());
    for (int i = static_cast<int>(end) - 1; i > start; --i) std::swap(list[i], list[Random::range(start, i)]);
}
template <class T> void shuffleByDeconstruction(List<T>& list) {
    shuffleByDeconstruction(list, 0, static_cast<int>(list.size()));
}

// Any item, each as likely as its share of all weight; the default value when nothing weighs anything.
template <class L, class F> ItemOf<L> weightedRandom(const L& list, F weightSelector) {
    float total = 0;
    for (const auto& item : list) total += weightSelector(item);
    const float drawn = Random::range(0.0f, total);

    // A draw of the whole total belongs to the last item that weighs anything.
    float sum = 0;
    const ItemOf<L>* result = nullptr;
    for (const auto& item : list) {
        float weight = weightSelector(item);
        sum += weight;
        if (weight > 0) result = &item;
        if (sum > drawn) break;
    }
    return result ? *result : ItemOf<L>{};
}

}

}
