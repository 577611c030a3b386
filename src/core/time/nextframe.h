#pragma once
// Puts work off by some frames:  NextFrame::execute(live(this, [this] { layOut(); }), 1);
#include "basics/names.h"
#include "core/schedule/cancel.h"

namespace ZephEngineBridge {

class NextFrame {
public:
    // Runs the action so many frames from now. With 0 it runs in this frame, if the frame's tasks are not
    // through yet. The actions of one frame do not run in the order of these calls: three run as first,
    // third, second.
    static ZephEngine::TaskCancelAction execute(Callback<> action, int frameDelay);
};

}
