#pragma once
// Decides when the loop's next frame begins, how long it counts as, and whether it is drawn. The game counts
// some delays in frames, so frames keep their rate: when drawing cannot keep up, some run without being
// drawn.
#include <algorithm>

namespace runtime {

class FramePacer {
public:
    static constexpr int MOST_UNDRAWN = 3;  // in a row
    static constexpr double LONGEST = 0.1;  // seconds that one frame may count as

    explicit FramePacer(double now) : _last(now) {}

    struct Frame {
        double begin;  // not before
        double seconds;
        bool drawn;
    };
    // `now` is the time at which the frame before ended, in seconds. Frames are `period` apart, and pictures
    // at least `picturePeriod`.
    Frame next(double now, double period, double picturePeriod = 0) {
        double due = _last + period;
        bool isLate = now - due >= period;
        Frame frame{due, period, !isLate || _undrawn >= MOST_UNDRAWN};
        // What could not be made up for is made one longer frame.
        if (isLate && frame.drawn) frame.begin = now;
        if (frame.begin - _lastPicture < picturePeriod - period / 2) frame.drawn = false;
        return begin(frame);
    }

    // Nobody plays yet: frames follow each other at once, and few are drawn.
    Frame hurried(double now) {
        constexpr double PAUSE = 0.0005, PICTURE = 1.0 / 30;  // seconds
        return begin({now + PAUSE, PAUSE, now - _lastPicture >= PICTURE});
    }

private:
    Frame begin(Frame frame) {
        frame.seconds = std::min(frame.begin - _last, LONGEST);
        _last = frame.begin;
        _undrawn = frame.drawn ? 0 : _undrawn + 1;
        if (frame.drawn) _lastPicture = frame.begin;
        return frame;
    }

    double _last;              // when the frame before was due
    double _lastPicture = -1;  // when the last one that was drawn was due
    int _undrawn = 0;
};

}
