#pragma once
// Enumerations that know the names of their values, for files, logs and the states of views:
//
//   NAMED_ENUM(Element, std::int32_t, None, Fire = 4, Ice);  // inside a class: MEMBER_ENUM
//   enumName(Element::Ice);                                  // "Ice"
//
// Values are plain numbers. Where they are not, or files spell the names otherwise, write `namesOf` by hand
// with `nameTable`.
#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace runtime {

struct EnumName {
    std::string_view name;
    std::int64_t value;
};

template <class E, std::size_t N>
constexpr std::array<EnumName, N> nameTable(const std::pair<const char*, E> (&rows)[N]) {
    std::array<EnumName, N> table{};
    for (std::size_t i = 0; i < N; ++i) table[i] = {rows[i].first, static_cast<std::int64_t>(rows[i].second)};
    return table;
}

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E e) {
    namesOf(e).size();
};

// The enumerators as the source writes them: "None, Fire = 4, Ice".
std::vector<EnumName> readEnumerators(std::string_view list);

#define NAMED_ENUM(Name, Base, ...)                                              \
    enum class Name : Base { __VA_ARGS__ };                                      \
    inline auto namesOf(Name) { return runtime::readEnumerators(#__VA_ARGS__); } \
    static_assert(true)
#define MEMBER_ENUM(Name, Base, ...)                                                                       \
    enum class Name : Base { __VA_ARGS__ };                                                                \
    friend std::vector<runtime::EnumName> namesOf(Name) { return runtime::readEnumerators(#__VA_ARGS__); } \
    static_assert(true)

template <NamedEnum E> std::span<const EnumName> enumNames() {
    static const auto& table = *new auto(namesOf(E{}));
    return table;
}

// Untyped, for code that walks field lists. No name: the first that fits, else an empty text.
std::string_view nameOfValue(std::span<const EnumName> names, std::int64_t value);
// Finds a name, whatever its letter case when asked, or a number in text form.
std::optional<std::int64_t> valueOfName(std::span<const EnumName> names, std::string_view text,
                                        bool ignoreCase);

template <NamedEnum E> std::string_view enumName(E value) {
    return nameOfValue(enumNames<E>(), static_cast<std::int64_t>(value));
}
template <NamedEnum E> bool enumDefined(E value) { return !enumName(value).empty(); }
// A number that the underlying type cannot hold is no value.
template <NamedEnum E> std::optional<E> enumParse(std::string_view text, bool ignoreCase = false) {
    auto value = valueOfName(enumNames<E>(), text, ignoreCase);
    if (!value || !std::in_range<std::underlying_type_t<E>>(*value)) return std::nullopt;
    return static_cast<E>(*value);
}

}
