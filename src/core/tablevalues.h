#pragma once
// What a table row can hold besides numbers, texts, lists and records of its own.
#include "basics/fields.h"
#include "basics/names.h"

namespace ZephEngine {

struct StringIntPair {
    static constexpr bool AS_LIST = true;
    std::string key;
    std::int32_t value = 0;

    void fields(FieldList& f) { f("key", key)("value", value); }
    std::string toText() const { return formatText("[StringIntPair: key={0}, value={1}]", key, value); }
};

// Named texts, such as one for each language.
struct PropertyBlock : OrderedMap<std::string, std::string> {
    // An empty text, and an error in the log, when the block has no such key.
    const std::string& getString(std::string_view key) const;
};

// Two kinds of list, told apart by the tables: short ones on one line, long ones with an item a line.
template <class T> struct InlineList : List<T> { using List<T>::List; };
template <class T> struct NewLineList : List<T> { using List<T>::List; };

}
