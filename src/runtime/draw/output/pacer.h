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
    // `now` is the time at which the frame before ended, in seconds.
    Frame next(double now, double period) {
        double due = _last + period, late = now - due;
        Frame frame{due, period, true};
        if (late >= period && _undrawn < MOST_UNDRAWN) {
            ++_undrawn;
            frame.drawn = false;
        } else {
            // What could not be made up for is made one longer frame.
            if (late >= period) frame.begin = now;
            _undrawn = 0;
        }
        frame.seconds = std::min(frame.begin - _last, LONGEST);
        _last = frame.begin;
        return frame;
    }

private:
    double _last;  // when the frame before was due
    int _undrawn = 0;
};

}
