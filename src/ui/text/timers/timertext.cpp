/*
 * Keeps the time left along with its two formats, and writes it again at each tick, which
 * subtracts from the time stored last.
 */
#include "ui/text/timers/timertext.h"

namespace Tavik {

void TimerTextElement::setRemainTime(TimeSpan timeRemaining, TimeFormat timeFmt, std::string textFmt) {
    setEnabled(true);
    _timeFormat = std::move(timeFmt);
    _textFormat = std::move(textFmt);
    show(timeRemaining);
}

void TimerTextElement::show(TimeSpan remaining) {
    _remainTime = remaining;
    // Past the end the old text stays in place and the element is switched off; further ticks
    // leave it so.
    if (remaining <= TimeSpan()) return setEnabled(false);
    setText(getRemainingTimeText(remaining, _textFormat, _timeFormat));
}

std::string TimerTextElement::getRemainingTimeText(TimeSpan time, const std::string& fmtString,
                                                   const TimeFormat& timeFmt) {
    std::string written = timeFmt ? timeFmt(time) : DateTimeUtil::toHHMM(time);
    return trimText(fmtString).empty() ? written : formatText(fmtString, written);
}

}
