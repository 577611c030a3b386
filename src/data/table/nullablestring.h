/*
 * Keeps absence as an empty _value and needs no flag for it. Each constructor that takes text goes
 * through the one for string_view, which does the normalising, so hash and comparison can work on
 * _value alone.
 */
#pragma once
// A text cell that may be left empty: blank text and "null", in any letter case, count as absent.
#include <string>
#include <string_view>

#include "basics/names.h"

namespace Tavik {

class NullableString {
public:
    NullableString() = default;
    // Text that counts as present is stored untrimmed: " a " stays " a ".
    NullableString(std::string_view text) : _value(isBlank(text) ? "" : text) {}
    NullableString(const std::string& text) : NullableString(std::string_view(text)) {}
    NullableString(const char* text) : NullableString(std::string_view(text)) {}

    static bool isBlank(std::string_view text) {
        return trimText(text).empty() || equalsIgnoringCase(text, "null");
    }

    const std::string& value() const { return _value; }  // empty when absent
    operator const std::string&() const { return _value; }
    bool isNullOrEmpty() const { return _value.empty(); }

    const std::string& storedText() const { return _value; }
    // "NULL" is read back as absent by fromText.
    std::string toText() const { return _value.empty() ? "NULL" : _value; }
    static std::optional<NullableString> fromText(std::string_view text) { return NullableString(text); }
    std::size_t hash() const { return _value.empty() ? 0 : std::hash<std::string>()(_value); }
    bool operator==(const NullableString&) const = default;
    // `text` is not normalised here: an absent cell equals empty text, but not "null".
    bool operator==(std::string_view text) const { return _value == text; }

private:
    std::string _value;
};

}
