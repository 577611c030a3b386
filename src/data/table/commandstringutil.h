#pragma once
// Reads the arguments of command strings. What does not fit is logged as an error and gives none. Numbers are
// written with a point for decimals and may have commas between thousands, whatever the player's language.
#include <optional>

#include "basics/names.h"
#include "core/decimal.h"

namespace Tavik {

struct CommandStringUtil {
    // Whether there are enough parameters. `logTraceId` names the record they come from.
    template <class T> static bool checkParam(const List<std::string>& param, int expectedMinLength, T type,
                                              std::string_view logTraceId) {
        if (std::ssize(param) >= expectedMinLength) return true;
        LogUtil::logError(
            formatText("{0}: {1} param is not valid, expected {2} params | input: {3} , traceId: {4}",
                       typeName<T>(), type, expectedMinLength, joinText(param, ","), logTraceId));
        return false;
    }

    static std::optional<std::int32_t> tryParseInt(std::string_view str);  // "12.0" is 12
    static std::optional<float> tryParseFloat(std::string_view str);
    static std::optional<Decimal> tryParseDecimal(std::string_view str);
    static std::optional<float> tryParsePercent(std::string_view str);  // "50%" and "0.5" are both 0.5

    // A name of T in any letter case, or the number of one.
    template <class T>
    static std::optional<T> tryParseEnum(std::string_view str, std::string_view logTraceId) {
        auto value = enumParse<T>(trimText(str), true);
        if (value && enumDefined(*value)) return value;
        LogUtil::logError(
            formatText("Enum {0} parse failed from {1} - traceId: {2}", typeName<T>(), str, logTraceId));
        return std::nullopt;
    }
};

struct EnumStringUtil {
    // The declared name; for a value without one its number, and an error in the log.
    template <class T> static std::string get(T value) {
        if (!enumDefined(value))
            LogUtil::logError(formatText("EnumStringUtil.get<T>: {0} does not contain value {1}",
                                         typeName<T>(), static_cast<std::int64_t>(value)));
        return toText(value);
    }
};

}
