#pragma once
// Names of types, as texts and logs show them.
#include <array>
#include <string>
#include <string_view>
#include <typeinfo>

namespace runtime {

// Writes a type's name without its scopes, also those between angle brackets, and answers its length.
constexpr std::size_t dropScopes(std::string_view name, char* out) {
    auto scope = name.substr(0, name.find('<')).rfind("::");
    if (scope != std::string_view::npos) name.remove_prefix(scope + 2);
    std::size_t length = 0, word = 0;
    for (std::size_t i = 0; i < name.size(); ++i) {
        if (name.substr(i, 2) == "::") {
            length = word;
            ++i;
            continue;
        }
        out[length++] = name[i];
        bool endsWord = name[i] == '<' || (name[i] == ' ' && !name.substr(i).starts_with(" namespace)"));
        if (endsWord) word = length;
    }
    return length;
}

template <class T> consteval std::string_view spelledName() {
    std::string_view text = __PRETTY_FUNCTION__;
    auto from = text.find("T = ") + 4;
    return text.substr(from, text.find_first_of(";]", from) - from);
}
template <class T> inline constexpr auto TYPE_NAME = [] {
    std::array<char, spelledName<T>().size() + 1> name{};
    name[dropScopes(spelledName<T>(), name.data())] = 0;
    return name;
}();

// "Monster" for Tavik::Monster, "Ref<Monster>" for runtime::Ref<Tavik::Monster>; also for incomplete types.
template <class T> constexpr std::string_view typeName() { return TYPE_NAME<T>.data(); }
template <> constexpr std::string_view typeName<std::string>() { return "string"; }

// The same for the type that an object or exception really has.
std::string typeName(const std::type_info& type);

}
