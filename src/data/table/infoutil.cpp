/*
 * Takes command texts such as type(a,b) apart and puts them together, and does the same for keys
 * joined by an underscore.
 */
#include "data/table/infoutil.h"

#include "basics/utf8.h"

namespace ZephGameEngine {

static bool isWhiteSpace(char32_t c) {
    return (c >= 9 && c <= 13) || c == 32 || c == 0x85 || c == 0xA0 || c == 0x1680 ||
           (c >= 0x2000 && c <= 0x200A) || c == 0x2028 || c == 0x2029 || c == 0x202F || c == 0x205F ||
           c == 0x3000;
}

// With ',' as separator, "Gold(5, add(1,2))" gives the type Gold and the variables "5" and
// "add(1,2)": separators count only at depth 1, and inner brackets are copied. A text without
// brackets stays whole as the type; "Gold()" has one empty variable.
Command<> InfoUtil::parseCommand(std::string_view command, char separator) {
    Command<> result{std::string(command), {}};
    std::string part;
    int depth = 0;
    for (auto rest = command; !rest.empty();) {
        char32_t c = runtime::takeCodePoint(rest);
        // White space is dropped everywhere, also within a variable: "a b" becomes "ab".
        if (isWhiteSpace(c)) continue;
        if (c == '(' && depth++ == 0) {
            result.type = std::exchange(part, {});
        } else if (c == ')' && --depth == 0) {
            result.variables.push_back(std::move(part));
            break;
        } else if (c == char32_t(separator) && depth == 1) {
            result.variables.push_back(std::exchange(part, {}));
        } else {
            runtime::appendCodePoint(part, c);
        }
    }
    // A missing ')' leaves depth above 0, a lone ')' leaves it at -1.
    if (depth != 0)
        throw ArgumentException("Invalid Command: " + std::string(command) + " (Parameter 'command')");
    return result;
}

std::string InfoUtil::buildCommandString(std::string_view type, const List<std::string>& vars) {
    return std::string(type) + "(" + joinText(vars, ",") + ")";
}

std::string InfoUtil::genKey(std::string_view first, std::string_view second) {
    return std::string(first) + "_" + std::string(second);
}

List<std::string> InfoUtil::splitKey(std::string_view key) { return splitText(key, '_'); }

}
