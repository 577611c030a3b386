/*
 * Computes with moments and spans as counts of ticks, and turns them into calendar dates and text
 * and back. A moment counts from the start of year 1, while the days of std::chrono count from
 * 1970, so toDays and ticksOf shift by UNIX_EPOCH between the two. Moments made from a number or
 * from date parts are checked in the two constructors, and arithmetic and reading end there as
 * well, so a DateTime stays within the calendar.
 */
#include "basics/datetime.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <cmath>

#include "basics/error.h"
#include "basics/text.h"

namespace runtime {

namespace {

constexpr std::int64_t UNIX_EPOCH = 719'162 * TimeSpan::DAY;  // 1 January 1970
constexpr std::int64_t END = 3'652'059 * TimeSpan::DAY;       // 1 January 10000

TimeSpan span(double amount, std::int64_t unit) {
    double ticks = amount * double(unit);
    // Written as a negation so that NaN is refused too. The limit lies just below 2^63, about
    // 9.22e18, from where on the cast would be undefined.
    if (!(std::abs(ticks) < 9.2e18))
        throw OverflowException("TimeSpan overflowed because the duration is too long.");
    return {static_cast<std::int64_t>(std::round(ticks))};
}

std::chrono::sys_days toDays(std::int64_t ticks) {
    // Both quotients are whole days: tick 0 gives -719162, which is 1 January of year 1.
    return std::chrono::sys_days(std::chrono::days(ticks / TimeSpan::DAY - UNIX_EPOCH / TimeSpan::DAY));
}

std::chrono::year_month_day dateOf(const DateTime& moment) { return toDays(moment.ticks()); }

std::int64_t ticksOf(std::chrono::year_month_day date) {
    return UNIX_EPOCH + std::chrono::sys_days(date).time_since_epoch().count() * TimeSpan::DAY;
}

// Division in C++ cuts towards zero; this rounds down, for a positive b: -1 by 10000 gives 0 - 1 =
// -1, so the last tick before 1970 lies in millisecond -1.
std::int64_t floorDivide(std::int64_t a, std::int64_t b) { return a / b - (a % b < 0); }

}

TimeSpan TimeSpan::fromDays(double days) { return span(days, DAY); }
TimeSpan TimeSpan::fromHours(double hours) { return span(hours, HOUR); }
TimeSpan TimeSpan::fromMinutes(double minutes) { return span(minutes, MINUTE); }
TimeSpan TimeSpan::fromSeconds(double seconds) { return span(seconds, SECOND); }
TimeSpan TimeSpan::fromMilliseconds(double milliseconds) { return span(milliseconds, MILLISECOND); }

std::string TimeSpan::toText() const {
    // The parts of a negative span are zero or negative themselves, so the sign is written once
    // and each part without it: -1.5 seconds give "-00:00:01.5000000".
    std::string text = ticks < 0 ? "-" : "";
    if (days()) text += fmt::format("{}.", std::abs(days()));
    text += fmt::format("{:02}:{:02}:{:02}", std::abs(hours()), std::abs(minutes()), std::abs(seconds()));
    if (auto rest = std::abs(ticks % SECOND)) text += fmt::format(".{:07}", rest);
    return text;
}

DateTime::DateTime(std::int64_t ticks) : _ticks(ticks) {
    if (ticks < 0 || ticks >= END) throw ArgumentOutOfRangeException("ticks");
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, int millisecond) {
    std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(unsigned(month)),
                                     std::chrono::day(unsigned(day))};
    // Lets month 0 and day 0 through; date.ok() refuses those, as it does 30 February.
    auto within = [](int value, int count) { return value >= 0 && value < count; };
    // The calendar's types keep only the low bits of what they are given.
    bool isDate = year >= 1 && year <= 9999 && within(month, 13) && within(day, 32) && date.ok();
    if (!isDate || !within(hour, 24) || !within(minute, 60) || !within(second, 60) ||
        !within(millisecond, 1000))
        throw ArgumentOutOfRangeException("date");
    _ticks = ticksOf(date) + hour * TimeSpan::HOUR + minute * TimeSpan::MINUTE + second * TimeSpan::SECOND +
             millisecond * TimeSpan::MILLISECOND;
}

DateTime DateTime::fromUnixMilliseconds(std::int64_t milliseconds) {
    constexpr std::int64_t FIRST = -UNIX_EPOCH / TimeSpan::MILLISECOND,
                           LAST = (END - UNIX_EPOCH) / TimeSpan::MILLISECOND;
    // Checked before the multiplication below, which could overflow otherwise.
    if (milliseconds < FIRST || milliseconds >= LAST) throw ArgumentOutOfRangeException("milliseconds");
    return DateTime(UNIX_EPOCH + milliseconds * TimeSpan::MILLISECOND);
}

std::int64_t DateTime::unixMilliseconds() const {
    return floorDivide(_ticks - UNIX_EPOCH, TimeSpan::MILLISECOND);
}
std::int64_t DateTime::unixSeconds() const { return floorDivide(_ticks - UNIX_EPOCH, TimeSpan::SECOND); }

int DateTime::year() const { return int(dateOf(*this).year()); }
int DateTime::month() const { return int(unsigned(dateOf(*this).month())); }
int DateTime::day() const { return int(unsigned(dateOf(*this).day())); }

DateTime DateTime::addMonths(int months) const {
    // Ten thousand years reach across the whole calendar, and keep the sum within the years that
    // std::chrono::year can hold.
    if (std::abs(std::int64_t(months)) > 120'000) throw ArgumentOutOfRangeException("months");
    auto date = dateOf(*this) + std::chrono::months(months);
    if (int(date.year()) < 1 || int(date.year()) > 9999) throw ArgumentOutOfRangeException("months");
    // Adding months keeps the day even where it does not exist: 31 January and one month make 31
    // February, which is cut to the 28th or 29th here.
    auto last =
        std::chrono::year_month_day_last(date.year(), std::chrono::month_day_last(date.month())).day();
    return DateTime(ticksOf(date.year() / date.month() / std::min(date.day(), last)) +
                    _ticks % TimeSpan::DAY);
}

DateTime DateTime::operator+(TimeSpan span) const {
    std::int64_t sum;
    // Catches a sum beyond 64 bits; the constructor then refuses one outside of the calendar.
    if (__builtin_add_overflow(_ticks, span.ticks, &sum)) throw ArgumentOutOfRangeException("span");
    return DateTime(sum);
}

std::string DateTime::toText() const {
    return fmt::format("{:04}-{:02}-{:02} {:02}:{:02}:{:02}", year(), month(), day(), hour(), minute(),
                       second());
}

std::optional<DateTime> DateTime::fromText(std::string_view text) {
    auto halves = splitText(trimText(text), ' ');
    if (halves.size() > 2) return std::nullopt;
    if (halves.size() == 1) halves.push_back("0:0:0");
    auto date = splitText(halves[0], '-'), time = splitText(halves[1], ':');
    if (date.size() != 3 || time.size() < 2 || time.size() > 3) return std::nullopt;
    if (time.size() == 2) time.push_back("0");

    int parts[6];
    for (int i = 0; i < 6; ++i) {
        auto number = parseNumber<int>(i < 3 ? date[i] : time[i - 3]);
        if (!number) return std::nullopt;
        parts[i] = *number;
    }
    // The constructor judges the ranges, so "2026-02-30" throws there and gives none here.
    try {
        return DateTime(parts[0], parts[1], parts[2], parts[3], parts[4], parts[5]);
    } catch (const ArgumentOutOfRangeException&) {
        return std::nullopt;
    }
}

}
