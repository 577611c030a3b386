#pragma once
// A time that runs out, as "text". Its owner ticks it down; at zero it hides.
//
//   refill.setRemainTime(left, DateTimeUtil::toMMSS, "Next in {0}");
//   _ticks = DateTimeScheduler::Shared().addRepeatingTask(1, 1, [this] { refill.tickTimePerSecond(); });
#include "core/datetimeutil.h"
#include "ui/element/displays.h"

namespace Tavik {

class TimerTextElement : public TextElement {
public:
    using TimeFormat = std::function<std::string(TimeSpan)>;  // none: "01h 05m"
    using TextElement::TextElement;

    // In `textFmt`, {0} stands for the time; a blank one shows the time alone.
    void setRemainTime(TimeSpan timeRemaining, TimeFormat timeFmt = {}, std::string textFmt = {});
    void tickTimePerSecond() { show(_remainTime - DateTimeUtil::oneSecond); }
    void tickTimePerMinute() { show(_remainTime - DateTimeUtil::oneMinute); }

    static std::string getRemainingTimeText(TimeSpan time, const std::string& fmtString,
                                            const TimeFormat& timeFmt);

private:
    void show(TimeSpan remaining);

    TimeSpan _remainTime;
    TimeFormat _timeFormat;
    std::string _textFormat;
};

}
