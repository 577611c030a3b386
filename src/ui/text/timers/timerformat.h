#pragma once
// Spans of time as the player reads them: "9.5", "2d 5h", "01:02:03".
#include "core/names.h"

namespace Tavik {

NAMED_ENUM(TimerFormat, int, SecondsFull = 0, SecondsFrac1, SecondsFrac2,
           SecondsFrac3,  // with so many decimals
           SecondsFullLocalized = 10, SecondsFrac1Localized, SecondsFrac2Localized, SecondsFrac3Localized,
           Custom = 50,  // by the pattern that the text component holds, see TimerFormatter::parse
           Binder = 51,  // by the pattern in "timeFormatter"
           Largest2DayHourMin = 101, Largest3DayHourMin, Largest2DayHourMinSec, Largest3DayHourMinSec);

namespace TimeUnitFormatter {

NAMED_ENUM(TimeUnit, int, Days, Hours, Minutes, Seconds, Milliseconds);

const std::string& getLocalized(TimeUnit unit);  // what follows its number: "h "
int getValue(TimeSpan span, TimeUnit unit);      // the 5 hours of 2 days and 5 hours
// So many units, from the first that is not 0 down to the smallest at most. Nothing is rounded.
std::string buildLargest(TimeSpan span, int count, TimeUnit smallest);

}

namespace TimerFormatter {

// A piece of a pattern: a part of the span, or else a fixed text.
struct TimeLiteral {
    std::string (*part)(TimeSpan span) = nullptr;
    std::string str;
    std::string evaluate(TimeSpan span) const { return part ? part(span) : str; }
};
using Pattern = std::vector<TimeLiteral>;

// D, H, M and S are days, hours, minutes and seconds; doubled they have two digits. HHH is all the hours,
// rounded. Everything else stays as it stands, and so does what follows a backslash.
Pattern parse(std::string_view text);
// Only Custom uses the pattern. Throws NotSupportedException for Binder and for what is no format.
std::string format(TimeSpan span, TimerFormat format, const Pattern& pattern = {});

inline bool characterIs(std::string_view text, std::size_t index, char character) {
    return index < text.size() && text[index] == character;
}

}

}
