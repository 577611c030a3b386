// Numbers in the forms that texts ask for. The work is done on the decimal digits that toText gives: they
// lose nothing, and 2.675 rounds up although the nearest double lies below it.
#include <algorithm>

#include "basics/text.h"

namespace runtime {

namespace {

constexpr int MOST_DIGITS = 400;  // more than any double has on either side of its point

struct Form {
    int leastDigits = 1, decimals = 0;
    bool isGrouped = false, isPercent = false, wantsWhole = false;
};

struct Digits {
    bool isNegative = false;
    std::string digits;
    int point = 0;  // how many of them stand before the point; may lie outside of them

    char at(int i) const { return i >= 0 && i < std::ssize(digits) ? digits[i] : '0'; }
};

bool consistsOf(std::string_view text, std::string_view characters) {
    return text.find_first_not_of(characters) == std::string_view::npos;
}

std::optional<Form> readForm(std::string_view form) {
    if (form.empty()) return std::nullopt;
    if (form.front() == '0') {
        auto parts = splitText(form, '.');
        if (parts.size() > 2 || !consistsOf(form, "0.")) return std::nullopt;
        return Form{.leastDigits = int(parts[0].size()),
                    .decimals = parts.size() == 2 ? int(parts[1].size()) : 0};
    }
    auto count = parseNumber<int>(form.substr(1));
    if (form.size() > 1 && (!count || *count < 0 || *count > MOST_DIGITS)) return std::nullopt;
    switch (lowerText(form).front()) {
        case 'd':
            return Form{.leastDigits = std::max(count.value_or(1), 1), .wantsWhole = true};
        case 'f':
            return Form{.decimals = count.value_or(2)};
        case 'n':
            return Form{.decimals = count.value_or(2), .isGrouped = true};
        case 'p':
            return Form{.decimals = count.value_or(2), .isGrouped = true, .isPercent = true};
        default:
            return std::nullopt;
    }
}

// "-12.5" or "1.25E+20".
std::optional<Digits> readDigits(std::string_view text) {
    Digits number;
    number.isNegative = text.starts_with('-');
    text.remove_prefix(number.isNegative);
    auto mark = text.find('E');
    auto exponent = mark == std::string_view::npos ? 0 : parseNumber<int>(text.substr(mark + 1));
    if (!exponent || *exponent < -MOST_DIGITS || *exponent > MOST_DIGITS) return std::nullopt;

    auto parts = splitText(text.substr(0, mark), '.');
    number.digits = joinText(parts, "");
    number.point = int(parts[0].size()) + *exponent;
    if (parts.size() > 2 || parts[0].empty() || !consistsOf(number.digits, "0123456789")) return std::nullopt;
    return number;
}

// All digits down to the last decimal, without the point and without zeros in front.
std::string rounded(const Digits& number, int decimals) {
    std::string kept = "0";  // room for a carry
    for (int i = 0; i < number.point + decimals; ++i) kept += number.at(i);
    if (number.at(number.point + decimals) >= '5') {
        auto last = kept.find_last_not_of('9');
        ++kept[last];
        std::fill(kept.begin() + last + 1, kept.end(), '0');
    }
    return kept.erase(0, kept.find_first_not_of('0'));
}

}

std::string formatNumberText(std::string_view text, std::string_view formText) {
    auto form = readForm(formText);
    auto number = form ? readDigits(text) : std::nullopt;
    if (!number || (form->wantsWhole && number->point < std::ssize(number->digits))) return std::string(text);

    if (form->isPercent) number->point += 2;
    std::string result = rounded(*number, form->decimals);
    bool hasSign = number->isNegative && !result.empty();
    int point = std::max(int(result.size()) - form->decimals, form->leastDigits);
    result.insert(0, point + form->decimals - result.size(), '0');
    if (form->decimals > 0) result.insert(point, ".");
    if (form->isGrouped)
        for (int i = point - 3; i > 0; i -= 3) result.insert(i, ",");
    return (hasSign ? "-" : "") + result + (form->isPercent ? "%" : "");
}

}
