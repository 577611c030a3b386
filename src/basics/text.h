#pragma once
// Values as text, texts as values, and patterns with numbered places. Nothing here depends on a locale.
#include <charconv>
#include <exception>
#include <initializer_list>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "basics/enums.h"
#include "basics/error.h"
#include "basics/typename.h"

namespace runtime {

// toText gives "True" and "False", the shortest text that reads back as the same number, an enumerator's
// name, an exception's type and message, a value's own toText(), and nothing for what is absent.
inline std::string toText(std::string_view value) { return std::string(value); }
inline std::string toText(const std::string& value) { return value; }
inline std::string toText(const char* value) { return value ? value : ""; }
inline std::string toText(char* value) { return value ? value : ""; }
inline std::string toText(char value) { return std::string(1, value); }
inline std::string toText(std::nullptr_t) { return {}; }
std::string toText(double value);
std::string toText(float value);
std::string toText(const std::exception_ptr& error);
std::string toText(const std::exception& error);

template <class T>
concept HasText = requires(const T& value) {
    { value.toText() } -> std::convertible_to<std::string>;
};

template <class T> std::string toText(const T& value) {
    if constexpr (std::is_same_v<T, bool>)
        return value ? "True" : "False";
    else if constexpr (std::is_integral_v<T>)
        return std::to_string(value);
    else if constexpr (NamedEnum<T>) {
        auto name = enumName(value);
        return name.empty() ? std::to_string(static_cast<std::int64_t>(value)) : std::string(name);
    } else if constexpr (std::is_enum_v<T>)
        return std::to_string(static_cast<std::int64_t>(value));
    else if constexpr (HasText<T>)
        return value.toText();
    else if constexpr (std::is_base_of_v<std::exception, T>)
        return toText(static_cast<const std::exception&>(value));
    else if constexpr (requires {
                           static_cast<bool>(value);
                           *value;
                       })
        return value ? toText(*value) : std::string();
    else
        return std::string(typeName<T>());
}

// A number, or the text of one, in a form. It is rounded as it reads, a half away from zero.
//
//   "00", "0.0"  at least so many digits, just so many decimals     7.25   "07", "7.3"
//   "F2"         so many decimals                                   3      "3.00"
//   "N0"         the same, with the thousands set apart             12345  "12,345"
//   "D3"         a whole number of at least so many digits          7      "007"
//   "P1"         per cent, with so many decimals                    0.125  "12.5%"
//
// With any other form, and for what is no number, the plain text comes back.
std::string formatNumberText(std::string_view number, std::string_view form);
std::string formatNumber(const auto& number, std::string_view form) {
    return formatNumberText(toText(number), form);
}

// Replaces {0}, {1} .. by the arguments, and {0:F2} by a number in that form; {{ and }} are single braces.
// What is malformed or has no argument stays as it stands, since patterns come from data.
std::string formatText(std::string_view pattern, std::span<const std::string> arguments);
template <class... A> std::string formatText(std::string_view pattern, const A&... arguments) {
    const std::string texts[] = {toText(arguments)..., std::string()};
    return formatText(pattern, std::span(texts, sizeof...(A)));
}
// The same, but throws FormatException where the pattern is malformed or asks for an argument that is not
// there.
std::string formatStrictly(std::string_view pattern, std::span<const std::string> arguments);

// The number that makes up the whole text, blanks around it and a leading sign allowed; none when it is no
// number or does not fit.
template <class N> std::optional<N> parseNumber(std::string_view text) {
    while (!text.empty() && (text.front() == ' ' || (text.front() >= '\t' && text.front() <= '\r')))
        text.remove_prefix(1);
    while (!text.empty() && (text.back() == ' ' || (text.back() >= '\t' && text.back() <= '\r')))
        text.remove_suffix(1);
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    N value{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (text.empty() || error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return value;
}

std::vector<std::string> splitText(std::string_view text, char separator);  // empty parts are kept
std::string joinText(std::span<const std::string> parts, std::string_view separator);
std::string_view trimText(std::string_view text);
std::string lowerText(std::string_view text);  // letters A to Z only
bool equalsIgnoringCase(std::string_view a, std::string_view b);

}
