/*
 * Turns a span of time into text: as seconds with up to three decimals, as its largest units with
 * localized names, or by a custom pattern. A pattern is parsed once into pieces, each either fixed
 * text or a function that writes one part of the span, and format joins them for each value. The
 * names of the units are cached and dropped when the language is about to change.
 */
#include "ui/text/timers/timerformat.h"

#include "ui/text/languagemanager.h"

namespace Tavik {

const std::string& TimeUnitFormatter::getLocalized(TimeUnit unit) {
    struct Separators {
        List<std::string> texts;
        // The listener keeps a pointer to this object, which is never freed. The texts are fetched
        // again at the next use.
        Registration renewal = LanguageManager::preLanguageChangeEvent().register_(
            [this](const Language&, const Language&) { texts.clear(); });
    };
    static auto& separators = (new Separators)->texts;
    if (separators.empty())
        for (auto* name : {"day", "hour", "minute", "second", "millisecond"})
            separators.push_back(LocalizationKey{formatText("timeFormatter_{0}Separator", name)}.localized());
    return separators[std::size_t(unit)];
}

int TimeUnitFormatter::getValue(TimeSpan span, TimeUnit unit) {
    if (!enumDefined(unit)) throw NotSupportedException(toText(unit));
    // The order must match that of TimeUnit, whose value is the index, as must the names in
    // getLocalized.
    const int parts[] = {span.days(), span.hours(), span.minutes(), span.seconds(), span.milliseconds()};
    return parts[int(unit)];
}

std::string TimeUnitFormatter::buildLargest(TimeSpan span, int count, TimeUnit smallest) {
    std::string text;
    for (auto unit = TimeUnit::Days; unit <= smallest && count > 0; unit = TimeUnit(int(unit) + 1)) {
        int value = getValue(span, unit);
        // Leading zeros are skipped, but zeros after the first written unit count. With a count of
        // 2, 1 day and 5 minutes give 1 day and 0 hours; 3 minutes alone give 3 minutes. The
        // smallest unit is written even at 0, so the text is not empty.
        if (text.empty() && unit != smallest && value < 1) continue;
        text += toText(value) + getLocalized(unit);
        --count;
    }
    return text;
}

namespace {

std::string twoDigits(int value) { return formatText("{0:00}", value); }

// Halves are rounded away from zero.
std::string withDecimals(TimeSpan span, std::int64_t unit, int decimals) {
    std::int64_t step = unit;
    for (int i = 0; i < decimals; ++i) step /= 10;
    // Counts in steps of the last decimal, adding half a step to round. 1.25 seconds with one
    // decimal are 12.5 tenths, so 13 steps at 10 per unit.
    std::int64_t steps = (std::abs(span.ticks) + step / 2) / step, perUnit = unit / step;
    // The minus is left out when rounding leaves nothing, so that no negative zero appears.
    std::string text = (span.ticks < 0 && steps > 0 ? "-" : "") + toText(steps / perUnit);
    // Adding perUnit and cutting the first digit keeps leading zeros: for 1.05 with two decimals,
    // 100 + 5 gives "105" and then "05".
    return decimals ? localNumber(text + "." + toText(perUnit + steps % perUnit).substr(1)) : text;
}

std::string secondsText(TimeSpan span, int decimals) {
    // Without decimals the rest is cut off, not rounded: 1.9 seconds show as 1, while 1.96 with
    // one decimal shows as 2.0.
    return decimals ? withDecimals(span, TimeSpan::SECOND, decimals) : toText(span.ticks / TimeSpan::SECOND);
}

// The longer ones first.
constexpr struct Token {
    std::string_view text;
    std::string (*part)(TimeSpan);
} TOKENS[] = {
    {"DD", [](TimeSpan s) { return twoDigits(s.days()); }},
    {"D", [](TimeSpan s) { return toText(s.days()); }},
    {"HHH", [](TimeSpan s) { return withDecimals(s, TimeSpan::HOUR, 0); }},
    {"HH", [](TimeSpan s) { return twoDigits(s.hours()); }},
    {"H", [](TimeSpan s) { return toText(s.hours()); }},
    {"MM", [](TimeSpan s) { return twoDigits(s.minutes()); }},
    {"M", [](TimeSpan s) { return toText(s.minutes()); }},
    {"SS", [](TimeSpan s) { return twoDigits(s.seconds()); }},
    {"S", [](TimeSpan s) { return toText(s.seconds()); }},
};

const Token* tokenAt(std::string_view text) {
    for (auto& token : TOKENS)
        if (text.starts_with(token.text)) return &token;
    return nullptr;
}

}

TimerFormatter::Pattern TimerFormatter::parse(std::string_view text) {
    Pattern pattern;
    while (!text.empty()) {
        if (auto* token = tokenAt(text)) {
            pattern.push_back({token->part, {}});
            text.remove_prefix(token->text.size());
            continue;
        }
        // A backslash makes the next character plain text, even a token letter: "H\H" is the hours
        // followed by an H. One at the very end is dropped.
        if (characterIs(text, 0, '\\')) text.remove_prefix(1);
        if (text.empty()) break;
        // Plain characters in a row share one piece; a new one begins only at the start or after a
        // token. "MM:SS" makes three pieces.
        if (pattern.empty() || pattern.back().part) pattern.emplace_back();
        pattern.back().str += text.front();
        text.remove_prefix(1);
    }
    return pattern;
}

std::string TimerFormatter::format(TimeSpan span, TimerFormat format, const Pattern& pattern) {
    using namespace TimeUnitFormatter;
    using enum TimerFormat;
    // The format's number serves as the count of decimals, so SecondsFull must be 0 and the next
    // three must follow it in order. The localized four need the same order from their own first
    // one.
    if (format >= SecondsFull && format <= SecondsFrac3) return secondsText(span, int(format));
    if (format >= SecondsFullLocalized && format <= SecondsFrac3Localized)
        return secondsText(span, int(format) - int(SecondsFullLocalized)) + getLocalized(TimeUnit::Seconds);
    if (format == Largest2DayHourMin) return buildLargest(span, 2, TimeUnit::Minutes);
    if (format == Largest3DayHourMin) return buildLargest(span, 3, TimeUnit::Minutes);
    if (format == Largest2DayHourMinSec) return buildLargest(span, 2, TimeUnit::Seconds);
    if (format == Largest3DayHourMinSec) return buildLargest(span, 3, TimeUnit::Seconds);
    if (format != Custom) throw NotSupportedException(formatText("Unsupported TimerFormat: {0}", format));

    std::string text;
    for (auto& literal : pattern) text += literal.evaluate(span);
    return text;
}

}
