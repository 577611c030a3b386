#pragma once
// Names of types, as texts and logs show them.
#include <string>
#include <string_view>
#include <typeinfo>

namespace runtime {

// "Monster" for Tavik::Monster, "VoEvent<int>" for Tavik::VoEvent<int>; works for incomplete types too.
template <class T> consteval std::string_view typeName() {
    std::string_view text = __PRETTY_FUNCTION__;
    auto from = text.find("T = ") + 4;
    text = text.substr(from, text.find_first_of(";]", from) - from);
    auto scope = text.substr(0, text.find('<')).rfind("::");
    return scope == std::string_view::npos ? text : text.substr(scope + 2);
}
template <> consteval std::string_view typeName<std::string>() { return "string"; }

// The same for the type that an object or exception really has.
std::string typeName(const std::type_info& type);

}
