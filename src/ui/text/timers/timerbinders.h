#pragma once
// Countdowns that the view runs by itself. The logic sets doubles of seconds, "countdown" for the whole time
// and "remaining" for what is left of it, and "countdownEnable"; at 0 "timeUpCallback" is called once. Time
// passes for a hidden one too.
#include "runtime/canvas/image.h"
#include "ui/text/timers/timerformat.h"
#include "ui/text/zephtext.h"
#include "ui/view/binder.h"

namespace Tavik {

class TimerBase : public ViewBinder {
public:
    void monitorProperties() override;
    void onActivated() override;
    void onFrame() override;
    void onDeactivated() override { updatePassiveTimer(); }

protected:
    virtual void setValue(double seconds) = 0;
    virtual double currentTime() const;
    double duration() const { return _duration; }

private:
    void changeEnable(bool counts);
    void changeDuration(double seconds);
    void updatePassiveTimer();
    void countFrom(double time);

    double _duration = 0, _remainingTime = 0, _lastFrameTime = 0;
    std::optional<double> _disableTime;  // since when it counts unseen
    bool _isCounting = false;
};

// Writes the time into the text beside it, and tells each value to "timeChangeCallback".
class ViewTimerBinder : public TimerBase {
public:
    Ref<IZephText> myText;
    TimerFormat timerFormat = TimerFormat::SecondsFull;
    bool suppressOutput = false;
    bool keepText = false;  // the text that is there stays before the time
    void fields(FieldList& f);

    void onCreated() override { takeOwn(myText); }
    void onStarted() override;
    void monitorProperties() override;

    // The new pattern, where the format has one; else the text's present words become the prefix.
    void onChangedTimerFormatter(const std::string& text);
    void changeTemplate(const std::string& text) { onChangedTimerFormatter(text); }

protected:
    void setValue(double seconds) override;
    virtual void output(const std::string& text);

private:
    void changePattern(const std::string& text) { _pattern = TimerFormatter::parse(text); }
    std::string _prefix;
    TimerFormatter::Pattern _pattern;
};

// Stands still when the game does.
class ViewScaledTimerBinder : public ViewTimerBinder {
    double currentTime() const override;
};

// Shows the part of the time that is left as the filling of an image.
class ViewTimerImageFillBinder : public TimerBase {
public:
    Ref<runtime::Image> myImage;
    bool invert = false;
    std::optional<float> offsetTime;  // so many seconds of the whole do not count
    void fields(FieldList& f);
    void onCreated() override { takeOwn(myImage); }

private:
    void setValue(double seconds) override;
};

class ViewTimerSlicedFilledImageBinder : public ViewTimerImageFillBinder {};

}
