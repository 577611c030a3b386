/*
 * Checks the date helpers at the places where they tip over: the millisecond before midnight, the
 * change of week, month and year, and negative spans. Functions that ask for the present time read
 * the device clock, which setNow replaces with a fixed moment. That clock is shared by the whole
 * process, so a test that replaces it puts it back with an empty one at its end.
 */
#include "core/datetimeutil.h"

#include <gtest/gtest.h>

#include "runtime/time/clock.h"

using namespace Tavik;
using namespace Tavik::DateTimeUtil;

static std::int64_t ms(DateTime time) { return time.unixMilliseconds(); }
static void setNow(DateTime time) {
    runtime::DeviceClock::replace([=] { return time; });
}

// 2026-12-21 is a Monday.
TEST(DateTimeUtil, TellsDaysWeeksAndMonthsApart) {
    // The last millisecond of Sunday, the 20th. It shares the month with Monday, but neither the
    // day nor the week.
    DateTime monday(2026, 12, 21), late = monday - TimeSpan::fromMilliseconds(1);
    EXPECT_FALSE(isSameWeek(ms(late), ms(monday)));
    EXPECT_TRUE(isSameWeek(ms(monday), ms(DateTime(2026, 12, 27, 23, 59))));
    // The week from 28 December to 3 January counts as one, although the year changes in it.
    EXPECT_TRUE(isSameWeek(ms(DateTime(2026, 12, 31)), ms(DateTime(2027, 1, 3))));
    EXPECT_FALSE(isSameDay(ms(late), ms(monday)));
    EXPECT_TRUE(isSameMonth(ms(late), ms(monday)));
    EXPECT_FALSE(isSameMonth(ms(monday), ms(DateTime(2025, 12, 21))));
    // Both ends belong to the range.
    EXPECT_TRUE(isBetween(monday, monday, monday));
    // The end of a day is the midnight that follows, not its last millisecond, so a moment right
    // at midnight already gets the next one.
    EXPECT_EQ(getDayEndDateTime(ms(late)), monday);
    EXPECT_EQ(getDayEndDateTime(ms(monday)), DateTime(2026, 12, 22));

    // The second moment is taken back to the start of its day. From Sunday 00:00 to Monday 00:01
    // is a day and a minute, which gives 1. One millisecond before Monday's start gives 0 and not
    // -1.
    EXPECT_EQ(computeDaysDiffFromDayStart(ms(monday) + 60'000, ms(late)), 1);
    EXPECT_EQ(computeDaysDiffFromDayStart(ms(late), ms(monday)), 0);
    // This is more than the 2,147,483,647 that fit into 32 bits, so the product has to be computed
    // in 64.
    EXPECT_EQ(getMillisecondsFromDays(30), 2'592'000'000);
}

TEST(DateTimeUtil, FindsTheNextBoundaries) {
    struct Case {
        DateTime now, day, week, month;
    };
    // The first case is a Monday, whose next week is seven days off. In the last one, Sunday 31
    // January, day, week and month all end at the same midnight.
    for (auto& [now, day, week, month] :
         {Case{{2026, 12, 21, 0, 0, 1}, {2026, 12, 22}, {2026, 12, 28}, {2027, 1, 1}},
          Case{{2026, 12, 26, 23, 59}, {2026, 12, 27}, {2026, 12, 28}, {2027, 1, 1}},
          Case{{2027, 1, 31}, {2027, 2, 1}, {2027, 2, 1}, {2027, 2, 1}}}) {
        setNow(now);
        EXPECT_EQ(getNextDayStartDateTime(), day);
        EXPECT_EQ(getNextWeekStartDateTime(), week);
        EXPECT_EQ(getNextMonthStartDateTime(), month);
        EXPECT_EQ(nowDateTime() + getDurationUntilNextDay(), day);
        // The name must be qualified, as the loop's own variable now hides the function.
        EXPECT_FALSE(isSameWeek(DateTimeUtil::now(), ms(week)));
        EXPECT_TRUE(isSameWeek(DateTimeUtil::now(), ms(week) - 1));
    }
    DateTime wednesday(2026, 12, 23, 12);
    // The flag tells whether the day itself is passed over: false gives the same Wednesday, true
    // the one a week later. The time of day is dropped in both cases.
    EXPECT_EQ(getNextWeekday(wednesday, DayOfWeek::Wednesday, false), DateTime(2026, 12, 23));
    EXPECT_EQ(getNextWeekday(wednesday, DayOfWeek::Wednesday, true), DateTime(2026, 12, 30));
    EXPECT_EQ(getNextWeekday(wednesday, DayOfWeek::Tuesday, false), DateTime(2026, 12, 29));
    runtime::DeviceClock::replace({});
}

TEST(DateTimeUtil, WritesSpans) {
    struct Case {
        double seconds;
        const char *remaining, *dhhmm, *hhmm, *mmss;
    };
    for (auto& [seconds, remaining, dhhmm, hhmm, mmss] : {
             Case{86'399, "23h 59m", "23h 59m", "23h 59m", "1439:59"},
             Case{86'400, "1d 00h 00m", "1d 00h 00m", "24h 00m", "1440:00"},
             Case{2 * 86'400 + 3 * 3600 + 4 * 60 + 7, "2d 03h 04m", "2d 03h 04m", "51h 04m", "3064:07"},
             Case{-(5 * 3600 + 60), "05h 01m", "-05h -01m", "-06h -01m", "-301:00"},
         }) {
        auto span = TimeSpan::fromSeconds(seconds);
        // The remaining time has no sign, so the negative span reads like a positive one here,
        // unlike in the three forms below.
        EXPECT_EQ(timeRemainString(span), remaining);
        EXPECT_EQ(toDHHMM(span), dhhmm);
        EXPECT_EQ(toHHMM(span), hhmm);
        EXPECT_EQ(toMMSS(span), mmss);
    }
    EXPECT_EQ(toHHMM({2 * TimeSpan::HOUR - 1}), "02h 59m");
    EXPECT_EQ(toMMSS({TimeSpan::HOUR - 1}), "59:59");
}

TEST(DateTimeUtil, ReadsAndWritesDates) {
    // The text has the day first, the result the year first. The blank before the 3 is accepted.
    auto [year, month, day] = parseDateMonthYear("05/ 3/2024", '/');
    EXPECT_EQ(DateTime(year, month, day), DateTime(2024, 3, 5));
    EXPECT_THROW(parseDateMonthYear("5/x/2024", '/'), FormatException);
    try {
        parseDateMonthYear("5/3", '/');
        FAIL();
    } catch (const ArgumentException& e) {
        EXPECT_EQ(e.message(), "Invalid date format: 5/3");
    }
    // The second argument gives the offset from UTC. With -210 minutes, 01:00 on the 24th becomes
    // 21:30 on the 23rd.
    runtime::DeviceClock::replace({}, [](DateTime) { return TimeSpan::fromMinutes(-210); });
    EXPECT_EQ(toLocalTime(ms(DateTime(2026, 12, 24, 1))), "2026-12-23 21:30:00 -03:30");
    runtime::DeviceClock::replace({});
}
