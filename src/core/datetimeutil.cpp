/*
 * Works out calendar days, weeks and months in UTC. Questions about the present go through
 * nowDateTime, which adds the days that daysBehind reports, so a correction there moves today and
 * the next day, week and month together. Functions that are given a time leave it uncorrected.
 */
#include "core/datetimeutil.h"

#include "core/rounding.h"
#include "runtime/names.h"
#include "runtime/time/clock.h"

namespace Tavik::DateTimeUtil {

using ZephEngine::MathExtension::floorToInt;

constexpr TimeSpan ONE_DAY{TimeSpan::DAY};

std::int64_t now() { return nowDateTime().unixMilliseconds(); }

DateTime nowDateTime() {
    auto device = DeviceClock::utcNow();
    // With 2 days behind, a device that says 24 December 10:00 gives 26 December 10:00; the time
    // of day stays the device's.
    return device + TimeSpan{daysBehind(device.unixMilliseconds()) * TimeSpan::DAY};
}

bool isSameDay(std::int64_t time1, std::int64_t time2) {
    return getDayStartDateTime(time1) == getDayStartDateTime(time2);
}

bool isSameWeek(std::int64_t time1, std::int64_t time2) {
    // The calendar begins on a Monday.
    auto week = [](std::int64_t time) {
        // Whole weeks since that first Monday: days 0 to 6 give 0 and day 7 gives 1, so the number
        // changes on a Monday at 00:00.
        return DateTime::fromUnixMilliseconds(time).ticks() / (7 * TimeSpan::DAY);
    };
    return week(time1) == week(time2);
}

bool isSameMonth(std::int64_t time1, std::int64_t time2) {
    auto a = DateTime::fromUnixMilliseconds(time1), b = DateTime::fromUnixMilliseconds(time2);
    return a.year() == b.year() && a.month() == b.month();
}

std::int64_t timeOrNone(std::int64_t time) {
    static const auto lastDay = DateTime(9999, 12, 31).unixMilliseconds();
    return time >= 0 && time < lastDay ? time : 0;
}

// Tests the present moment, not the whole day: an end of 24 December 00:00 is already past one
// minute later.
bool todayIsBetween(DateTime start, DateTime end) { return isBetween(start, end, nowDateTime()); }

DateTime getDayStartDateTime(std::int64_t time) { return DateTime::fromUnixMilliseconds(time).date(); }
DateTime getDayEndDateTime(std::int64_t time) { return getDayStartDateTime(time) + ONE_DAY; }
DateTime getTodayStartDateTime() { return nowDateTime().date(); }
DateTime getNextDayStartDateTime() { return getTodayStartDateTime() + ONE_DAY; }
DateTime getNextWeekStartDateTime() { return getNextWeekday(nowDateTime(), DayOfWeek::Monday, true); }

DateTime getNextMonthStartDateTime() {
    auto today = nowDateTime();
    // Going back to the 1st before adding avoids a day that the next month lacks, such as 31
    // February; December runs on into the next year.
    return DateTime(today.year(), today.month(), 1).addMonths(1);
}

DateTime getNextWeekday(DateTime start, DayOfWeek day, bool excludeToday) {
    if (excludeToday) start = start + ONE_DAY;
    // Adding 7 keeps the remainder from going negative: Wednesday to Monday is -2, thus 5 days.
    // With excludeToday a Monday first becomes Tuesday, and 6 more days reach the next Monday.
    int ahead = (static_cast<int>(day) - static_cast<int>(start.dayOfWeek()) + 7) % 7;
    return start.date() + TimeSpan{ahead * TimeSpan::DAY};
}

TimeSpan getDurationUntilNextDay() {
    auto now = nowDateTime();
    return now.date() + ONE_DAY - now;
}

int computeDaysDiffFromDayStart(std::int64_t newTimeMS, std::int64_t oldTimeMS) {
    // Counts the midnights between the times, not the hours: from 23:59 to 00:01 is 1 day.
    return std::max(0, (getDayStartDateTime(newTimeMS) - getDayStartDateTime(oldTimeMS)).days());
}

std::string toLocalTime(std::int64_t unixTimeMs) {
    auto utc = DateTime::fromUnixMilliseconds(unixTimeMs);
    auto offset = DeviceClock::zoneOffset(utc);
    // The sign is written apart, because an offset of -00:30 has 0 hours and would lose it.
    return formatText("{0} {1}{2:00}:{3:00}", utc + offset, offset < TimeSpan{} ? '-' : '+',
                      std::abs(offset.hours()), std::abs(offset.minutes()));
}

Date parseDateMonthYear(const std::string& text, char separator) {
    auto parts = splitText(text, separator);
    if (parts.size() != 3) throw ArgumentException("Invalid date format: " + text);
    auto number = [&](int i) {
        if (auto value = parseNumber<int>(parts[i])) return *value;
        throw FormatException(formatText("\"{0}\" in the date \"{1}\" is no number", parts[i], text));
    };
    return {number(2), number(1), number(0)};
}

std::string timeRemainString(TimeSpan span) {
    std::string days = span.days() >= 1 ? formatText("{0}d ", span.days()) : "";
    return days + formatText("{0:00}h {1:00}m", std::abs(span.hours()), std::abs(span.minutes()));
}

std::string toDHHMM(TimeSpan span) {
    std::string days = span.days() != 0 ? formatText("{0}d ", span.days()) : "";
    return days + formatText("{0:00}h {1:00}m", span.hours(), span.minutes());
}

std::string toHHMM(TimeSpan span) {
    return formatText("{0:00}h {1:00}m", floorToInt(span.totalHours()), span.minutes());
}

std::string toMMSS(TimeSpan span) {
    // Hours are folded into the minutes: 2 hours, 5 minutes and 7 seconds give 125:07.
    return formatText("{0:00}:{1:00}", floorToInt(span.totalMinutes()), span.seconds());
}

}
