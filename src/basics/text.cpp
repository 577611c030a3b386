/*
 * Turns numbers, errors and enum values into text, fills patterns, and holds small helpers for
 * cutting, joining and comparing. Numbers get the shortest digits that read back as the same
 * value. Patterns work on arguments that are text already, and formatNumberText reshapes one when
 * its place asks for a form. formatText and formatStrictly share fill() and differ only in what
 * they do about a place that made no sense.
 */
#include "basics/text.h"

#include <algorithm>
#include <cmath>

namespace runtime {

namespace {

// Digits as they stand up to `plainDigits` places before the point, beyond that with an exponent: 1E+20.
template <class F> std::string numberText(F value, int plainDigits) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
    char buffer[64];
    auto end = std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::scientific).ptr;
    std::string_view text(buffer, end - buffer);
    auto e = text.find('e');
    int exponent = *parseNumber<int>(text.substr(e + 1));
    // With 15 plain digits 1e14 is written out as 100000000000000, while 1e15 becomes 1E+15;
    // 0.00001 stays as it is and 0.000001 becomes 1E-06.
    if (exponent >= -5 && exponent < plainDigits) {
        end = std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::fixed).ptr;
        return {buffer, end};
    }
    std::string result(text.substr(0, e));
    std::string digits = std::to_string(std::abs(exponent));
    return result + (exponent < 0 ? "E-" : "E+") + (digits.size() < 2 ? "0" : "") + digits;
}

bool isDigits(std::string_view text) {
    return !text.empty() &&
           std::all_of(text.begin(), text.end(), [](char c) { return c >= '0' && c <= '9'; });
}

// The text with its places filled; `whole` tells whether all of the pattern made sense.
std::string fill(std::string_view pattern, std::span<const std::string> arguments, bool& whole) {
    std::string result;
    whole = true;
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        char c = pattern[i];
        if (c != '{' && c != '}') {
            result += c;
        } else if (i + 1 < pattern.size() && pattern[i + 1] == c) {
            result += c;
            ++i;
        } else {
            // A lone closing brace gets an empty place, which then fails as an index.
            auto close = c == '{' ? pattern.find('}', i) : std::string_view::npos;
            auto place =
                close == std::string_view::npos ? std::string_view() : pattern.substr(i + 1, close - i - 1);
            auto colon = place.find(':');
            auto form = colon == std::string_view::npos ? std::string_view() : place.substr(colon + 1);
            auto number = place.substr(0, colon);
            // Only plain digits make an index, so {-1} and { 0} are refused.
            auto index = isDigits(number) ? parseNumber<std::size_t>(number) : std::nullopt;
            if (!index || *index >= arguments.size()) {
                // Only the brace is copied and the scan goes on right behind it, so with two
                // arguments {5} comes out as {5}.
                whole = false;
                result += c;
                continue;
            }
            // For {0:F2} and the argument 2.675 the form is F2 and the result 2.68. What is put in
            // is not scanned again, so braces in an argument stay.
            result += formatNumberText(arguments[*index], form);
            i = close;
        }
    }
    return result;
}

// Bytes outside of A to Z, such as those of UTF-8 letters beyond ASCII, pass unchanged, and the
// length stays the same.
char lower(char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; }

}

std::string toText(double value) { return numberText(value, 15); }
std::string toText(float value) { return numberText(value, 7); }

std::string toText(const std::exception& error) { return typeName(typeid(error)) + ": " + error.what(); }
std::string toText(const std::exception_ptr& error) {
    // An empty pointer gives an empty text; without a known type the message stands alone.
    if (!error) return {};
    auto* type = typeOfError(error);
    return (type ? typeName(*type) + ": " : std::string()) + messageOf(error);
}

std::string formatText(std::string_view pattern, std::span<const std::string> arguments) {
    bool whole;
    return fill(pattern, arguments, whole);
}

std::string formatStrictly(std::string_view pattern, std::span<const std::string> arguments) {
    bool whole;
    std::string result = fill(pattern, arguments, whole);
    if (!whole) throw FormatException("Input string was not in a correct format: " + std::string(pattern));
    return result;
}

std::vector<std::string> splitText(std::string_view text, char separator) {
    std::vector<std::string> parts;
    for (;;) {
        auto end = text.find(separator);
        // There is at least one part: an empty text gives one empty part, and a,,b gives three.
        // The number forms rely on this when they read the first part.
        parts.emplace_back(text.substr(0, end));
        if (end == std::string_view::npos) return parts;
        text.remove_prefix(end + 1);
    }
}

std::string joinText(std::span<const std::string> parts, std::string_view separator) {
    std::string result;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        if (i) result += separator;
        result += parts[i];
    }
    return result;
}

std::string_view trimText(std::string_view text) {
    constexpr std::string_view BLANKS = " \t\n\v\f\r";
    auto from = text.find_first_not_of(BLANKS);
    return from == std::string_view::npos ? std::string_view()
                                          : text.substr(from, text.find_last_not_of(BLANKS) + 1 - from);
}

std::string lowerText(std::string_view text) {
    std::string result(text);
    std::transform(result.begin(), result.end(), result.begin(), lower);
    return result;
}

bool equalsIgnoringCase(std::string_view a, std::string_view b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [](char x, char y) { return lower(x) == lower(y); });
}

std::string_view nameOfValue(std::span<const EnumName> names, std::int64_t value) {
    // Where several names share a value, the first row wins.
    for (auto& row : names)
        if (row.value == value) return row.name;
    return {};
}

std::optional<std::int64_t> valueOfName(std::span<const EnumName> names, std::string_view text,
                                        bool ignoreCase) {
    text = trimText(text);
    for (auto& row : names)
        if (ignoreCase ? equalsIgnoringCase(row.name, text) : row.name == text) return row.value;
    // Text that matches no name may still be a number, which is returned even if no row holds it.
    return parseNumber<std::int64_t>(text);
}

}
