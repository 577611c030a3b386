#pragma once
// Parts of texts, and texts out of lists.
#include "basics/names.h"

namespace ZephEngine::StringExtensionMethods {

// What stands before the first separator: all of the text when there is none.
inline std::string_view before(std::string_view text, char separator) {
    return text.substr(0, text.find(separator));
}

// What stands after the first separator: nothing when there is none.
inline std::string_view after(std::string_view text, std::string_view separator) {
    auto at = text.find(separator);
    return at == std::string_view::npos ? std::string_view() : text.substr(at + separator.size());
}

// The texts of all items with the separator between them, also around an item that has none.
template <class L, class F> std::string joinString(const L& list, F toString, std::string_view separator) {
    std::string result;
    bool first = true;
    for (const auto& item : list) {
        if (!std::exchange(first, false)) result += separator;
        result += toString(item);
    }
    return result;
}
template <class L> std::string join(const L& strings, std::string_view separator) {
    return joinString(
        strings, [](const auto& item) { return toText(item); }, separator);
}

}
