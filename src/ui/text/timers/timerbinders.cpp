/*
 * Runs countdowns frame by frame and shows what is left as a text or as the filling of an image.
 * Properties set the time and switch the counting on; each frame takes off the time since the last
 * one and passes the rest to setValue. While the object is hidden no frames are counted: the
 * moment is noted, and the whole gap is taken off on activation. Subclasses choose the clock and
 * the display.
 */
#include "ui/text/timers/timerbinders.h"

#include "runtime/time/time.h"

namespace Tavik {

void TimerBase::monitorProperties() {
    ViewBinder::monitorProperties();
    monitor("countdownEnable", &TimerBase::changeEnable);
    monitor("countdown", &TimerBase::changeDuration);
    monitor<double>("remaining", [this](double seconds) {
        _remainingTime = seconds;
        updatePassiveTimer();
    });
}

double TimerBase::currentTime() const { return Time::unscaledTime(); }
double ViewScaledTimerBinder::currentTime() const { return Time::time(); }

void TimerBase::changeEnable(bool counts) {
    _isCounting = counts;
    // Without this the first frame would also take off the time that passed before counting was
    // switched on.
    _lastFrameTime = currentTime();
    updatePassiveTimer();
}

void TimerBase::changeDuration(double seconds) {
    _duration = _remainingTime = seconds;
    updatePassiveTimer();
}

void TimerBase::updatePassiveTimer() {
    // Starts the hidden span anew, as a value set just now counts from now. With 10 seconds set at
    // time 100 and activation at 104, 6 are left.
    _disableTime.reset();
    if (_isCounting && !object().isActive()) _disableTime = currentTime();
}

void TimerBase::countFrom(double time) {
    if (_isCounting) _remainingTime = std::max(0.0, _remainingTime - (currentTime() - time));
    _lastFrameTime = currentTime();
}

void TimerBase::onActivated() {
    // The exchange empties the mark, so a hidden span is taken off once. Without a mark nothing is
    // taken off and only the frame time moves on.
    countFrom(std::exchange(_disableTime, std::nullopt).value_or(currentTime()));
}

void TimerBase::onFrame() {
    countFrom(_lastFrameTime);
    if (!_isCounting) return;
    setValue(_remainingTime);
    if (_remainingTime > 0) return;
    // Cleared before the call, so that a callback which switches the countdown on again is not
    // overruled. The 0 has been shown by then.
    _isCounting = false;
    call("timeUpCallback");
}

// ---- as a text

void ViewTimerBinder::fields(FieldList& f) {
    TimerBase::fields(f);
    f("myText", myText)("timerFormat", timerFormat)("suppressOutput", suppressOutput)("keepText", keepText);
}

void ViewTimerBinder::onStarted() {
    TimerBase::onStarted();
    if (myText) onChangedTimerFormatter(myText->text());
}

void ViewTimerBinder::monitorProperties() {
    TimerBase::monitorProperties();
    if (timerFormat == TimerFormat::Binder) monitor("timeFormatter", &ViewTimerBinder::changePattern);
}

void ViewTimerBinder::onChangedTimerFormatter(const std::string& text) {
    if (timerFormat == TimerFormat::Custom) return changePattern(text);
    // A text of mere blanks gives no prefix.
    _prefix = keepText && myText && !trimText(myText->text()).empty() ? myText->text() : "";
}

void ViewTimerBinder::setValue(double seconds) {
    constexpr double LONGEST = 9e11;  // what a span can hold
    // Capped before the conversion, because a double too large for the integer has no defined
    // result.
    TimeSpan span{std::int64_t(std::min(seconds, LONGEST) * TimeSpan::SECOND)};
    // TimerFormatter::format has no case for Binder; its pattern is evaluated just like a Custom
    // one.
    auto format = timerFormat == TimerFormat::Binder ? TimerFormat::Custom : timerFormat;
    output(TimerFormatter::format(span, format, _pattern));
    call("timeChangeCallback", float(seconds));
}

void ViewTimerBinder::output(const std::string& text) {
    if (!suppressOutput && isThere(myText, "Text")) myText->setText(_prefix + text);
}

// ---- as a filling

void ViewTimerImageFillBinder::fields(FieldList& f) {
    TimerBase::fields(f);
    f("myImage", myImage)("invert", invert)("offsetTime", offsetTime);
}

void ViewTimerImageFillBinder::setValue(double seconds) {
    double whole = duration() - offsetTime.value_or(0);
    // Avoids a division by zero and leaves the image empty, inverted or not. Otherwise, with a
    // duration of 12 and an offset of 2, 5 seconds left fill 0.5.
    if (whole == 0) return myImage->setFillAmount(0);
    myImage->setFillAmount(float(invert ? 1 - seconds / whole : seconds / whole));
}

}
