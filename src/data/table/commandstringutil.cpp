/*
 * Reads numbers in two steps: plainNumber brings the text to one plain spelling, without blanks
 * around it, plus sign or commas, and the parser of the wanted type then reads that. What is no
 * number leaves the first step as an empty text, so refusing is left to the second step, and each
 * public method has a single place where it logs the failure.
 */
#include "data/table/commandstringutil.h"

#include <charconv>

namespace Tavik {

// "1,234.50-" as "-1234.50"; empty for what is no number.
static std::string plainNumber(std::string_view text) {
    text = trimText(text);
    auto isSign = [](char c) { return c == '-' || c == '+'; };
    char sign = '+';
    if (!text.empty() && isSign(text.front())) {
        sign = text.front();
        text.remove_prefix(1);
    } else if (!text.empty() && isSign(text.back())) {
        sign = text.back();
        text.remove_suffix(1);
    }

    std::string plain = sign == '-' ? "-" : "";
    bool hasDigits = false, hasPoint = false;
    for (char c : text) {
        // A comma counts only after a digit and before the point, so ",5" and "1.2,3" are refused.
        // How many digits stand between commas is not looked at.
        if (c == ',' && hasDigits && !hasPoint) continue;
        bool isDigit = c >= '0' && c <= '9';
        if (!isDigit && (c != '.' || hasPoint)) return {};
        hasDigits |= isDigit;
        hasPoint |= !isDigit;
        plain += c;
    }
    return hasDigits ? plain : std::string();
}

static std::optional<float> parseFloat(std::string_view str) { return parseNumber<float>(plainNumber(str)); }

std::optional<std::int32_t> CommandStringUtil::tryParseInt(std::string_view str) {
    auto plain = plainNumber(str);
    if (auto point = plain.find('.'); point != std::string::npos) {
        // "12.0" and "12." have nothing but zeros after the point and are cut to "12"; "12.5"
        // becomes empty and is refused rather than rounded.
        bool isWhole = plain.find_first_not_of('0', point + 1) == std::string::npos;
        plain = isWhole ? plain.substr(0, point) : "";
    }
    auto value = parseNumber<std::int32_t>(plain);
    if (!value) LogUtil::logError("Int parse failed from " + std::string(str));
    return value;
}

std::optional<float> CommandStringUtil::tryParseFloat(std::string_view str) {
    auto value = parseFloat(str);
    if (!value) LogUtil::logError("Float parse failed from " + std::string(str));
    return value;
}

std::optional<Decimal> CommandStringUtil::tryParseDecimal(std::string_view str) {
    auto value = Decimal::fromText(plainNumber(str));
    if (!value) LogUtil::logError("Decimal parse failed from " + std::string(str));
    return value;
}

std::optional<float> CommandStringUtil::tryParsePercent(std::string_view str) {
    // The sign is taken off before plainNumber trims, so "50 %" reads as "50%" does.
    bool isPercent = str.ends_with('%');
    if (isPercent) str.remove_suffix(1);
    auto value = parseFloat(str);
    if (!value) LogUtil::logError("Percent parse failed from " + std::string(str));
    return value && isPercent ? *value * 0.01f : value;
}

}
