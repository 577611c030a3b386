#pragma once
// The game's calendar, by the device's clock. Days, weeks and months begin at 00:00 UTC, weeks on a Monday.
// Times named `time` or `...MS` count milliseconds since 1970.
#include "basics/names.h"

namespace Tavik::DateTimeUtil {

inline constexpr TimeSpan oneSecond{TimeSpan::SECOND}, oneMinute{TimeSpan::MINUTE};

// By the device's clock, which whoever holds it can set, and the days by which that is known to be behind.
// SynchronizedTime has the server's.
std::int64_t now();
DateTime nowDateTime();
// How many days that are. Until somebody can tell, the clock is taken for right.
inline std::function<int(std::int64_t deviceTime)> daysBehind = [](std::int64_t) { return 0; };
constexpr std::int64_t getMillisecondsFromDays(int days) { return days * std::int64_t{86'400'000}; }

bool isSameDay(std::int64_t time1, std::int64_t time2);
bool isSameWeek(std::int64_t time1, std::int64_t time2);
bool isSameMonth(std::int64_t time1, std::int64_t time2);
inline bool isBetween(DateTime start, DateTime end, DateTime time) { return start <= time && time <= end; }
bool todayIsBetween(DateTime start, DateTime end);

// For what a save or a server tells: 0 in place of a time that no calendar has, with which all else here
// throws.
std::int64_t timeOrNone(std::int64_t time);

// The first moment of a day, and of the day after it.
DateTime getDayStartDateTime(std::int64_t time);
DateTime getDayEndDateTime(std::int64_t time);
// The first moments of today and of the next day, week and month.
DateTime getTodayStartDateTime();
DateTime getNextDayStartDateTime();
DateTime getNextWeekStartDateTime();
inline DateTime getIncomingWeekStartDateTimeOffset() { return getNextWeekStartDateTime(); }
DateTime getNextMonthStartDateTime();
// The first such day from `start` on, which counts itself unless `excludeToday`.
DateTime getNextWeekday(DateTime start, DayOfWeek day, bool excludeToday);
TimeSpan getDurationUntilNextDay();
// How many days lie between the days of the two times; 0 when the new one is not later.
int computeDaysDiffFromDayStart(std::int64_t newTimeMS, std::int64_t oldTimeMS);

// The moment in the device's zone: "2026-12-24 19:30:00 +01:00".
std::string toLocalTime(std::int64_t unixTimeMs);

// Reads "24/12/2026". Throws ArgumentException when there are not three parts, FormatException when one is no
// number. Whether there is such a day is not asked.
struct Date {
    int year, month, day;
};
Date parseDateMonthYear(const std::string& text, char separator);

std::string timeRemainString(TimeSpan span);  // "1d 02h 05m", "02h 05m"; an overdue span shows no sign
std::string toDHHMM(TimeSpan span);           // the same with signs
std::string toHHMM(TimeSpan span);            // "49h 05m"
std::string toMMSS(TimeSpan span);            // "125:07"

}
