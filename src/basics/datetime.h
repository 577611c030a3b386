#pragma once
// Moments and spans in ticks of 100 ns. Moments are UTC, of the years 1 to 9999 in the Gregorian calendar.
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace runtime {

enum class DayOfWeek { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

struct TimeSpan {
    static constexpr std::int64_t MILLISECOND = 10'000, SECOND = 1000 * MILLISECOND, MINUTE = 60 * SECOND,
                                  HOUR = 60 * MINUTE, DAY = 24 * HOUR;
    std::int64_t ticks = 0;

    // These throw OverflowException for what no span can hold.
    static TimeSpan fromDays(double days);
    static TimeSpan fromHours(double hours);
    static TimeSpan fromMinutes(double minutes);
    static TimeSpan fromSeconds(double seconds);
    static TimeSpan fromMilliseconds(double milliseconds);

    // The parts of "3 days 04:05:06"; all zero or below for a negative span.
    int days() const { return int(ticks / DAY); }
    int hours() const { return int(ticks / HOUR % 24); }
    int minutes() const { return int(ticks / MINUTE % 60); }
    int seconds() const { return int(ticks / SECOND % 60); }
    int milliseconds() const { return int(ticks / MILLISECOND % 1000); }

    double totalDays() const { return double(ticks) / DAY; }
    double totalHours() const { return double(ticks) / HOUR; }
    double totalMinutes() const { return double(ticks) / MINUTE; }
    double totalSeconds() const { return double(ticks) / SECOND; }

    auto operator<=>(const TimeSpan&) const = default;
    TimeSpan operator-() const { return {-ticks}; }
    TimeSpan operator+(TimeSpan o) const { return {ticks + o.ticks}; }
    TimeSpan operator-(TimeSpan o) const { return {ticks - o.ticks}; }
    std::string toText() const;  // "1.02:03:04", days only when there are some
};

class DateTime {
public:
    DateTime() = default;  // the first moment of year 1

    // These and all arithmetic throw ArgumentOutOfRangeException for what lies outside of the calendar.
    explicit DateTime(std::int64_t ticks);
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, int millisecond = 0);
    static DateTime fromUnixMilliseconds(std::int64_t milliseconds);

    std::int64_t ticks() const { return _ticks; }
    std::int64_t unixMilliseconds() const;  // rounded towards the past
    std::int64_t unixSeconds() const;

    int year() const;
    int month() const;  // 1 to 12
    int day() const;    // 1 to 31
    int hour() const { return timeOfDay().hours(); }
    int minute() const { return timeOfDay().minutes(); }
    int second() const { return timeOfDay().seconds(); }
    int millisecond() const { return timeOfDay().milliseconds(); }
    DayOfWeek dayOfWeek() const { return DayOfWeek((_ticks / TimeSpan::DAY + 1) % 7); }

    DateTime date() const { return DateTime(_ticks - _ticks % TimeSpan::DAY); }  // 00:00 of the same day
    TimeSpan timeOfDay() const { return {_ticks % TimeSpan::DAY}; }
    DateTime addMonths(int months) const;  // the last day of the month where the day does not exist

    auto operator<=>(const DateTime&) const = default;
    DateTime operator+(TimeSpan span) const;
    DateTime operator-(TimeSpan span) const { return *this + -span; }
    TimeSpan operator-(DateTime o) const { return {_ticks - o._ticks}; }
    std::string toText() const;  // "2026-12-24 18:30:00"
    // Reads that form; the time may be left out. None for what is no moment of the calendar.
    static std::optional<DateTime> fromText(std::string_view text);

private:
    std::int64_t _ticks = 0;
};

}
