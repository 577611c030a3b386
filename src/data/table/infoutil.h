#pragma once
// Command strings, in which tables write costs, areas and conditions: a type word and its arguments, as in
// Rect(2.5, 4) or AND(DayOfWeek(0,6), NOT(VipEquals(0))). White space never counts, arguments may nest.
#include "basics/names.h"

namespace ZephGameEngine {

template <class T = std::string> struct Command {
    T type{};
    List<std::string> variables;
};

struct InfoUtil {
    // Text behind the closing parenthesis is ignored; a text without any is a type, unchanged. Throws
    // ArgumentException for one that is never closed.
    static Command<> parseCommand(std::string_view command, char separator = ',');

    // With a name of T, in any letter case, as its type; throws ArgumentException for any other.
    template <class T> static Command<T> parseCommand(std::string_view command, char separator = ',') {
        auto parsed = parseCommand(command, separator);
        auto type = enumParse<T>(parsed.type, true);
        if (!type) throw ArgumentException("Requested value '" + parsed.type + "' was not found.");
        return {*type, std::move(parsed.variables)};
    }

    static std::string buildCommandString(std::string_view type, const List<std::string>& vars);

    // Keys of two parts: "daily_3".
    static std::string genKey(std::string_view first, std::string_view second);
    static List<std::string> splitKey(std::string_view key);
};

}
