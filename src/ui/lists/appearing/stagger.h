#pragma once
// The queue of a list's items that wait for their turn to appear.
#include <optional>

#include "ui/view/scope.h"

namespace Tavik::UI {

class Stagger {
public:
    void fields(FieldList& f);
    bool activateOnSeqChange = false;  // another list makes all items appear anew, after the delay
    std::optional<float> delay;  // seconds before the first; only after a release, not at the first filling
    std::optional<float> interval;  // seconds between two
    bool useUnscaledTime = true;

    const std::vector<Ref<ZephScope>>& pending() const { return _pending; }

protected:
    enum class Pace { OneAFrame, CatchingUp };  // what a frame does that is longer than the interval

    bool isStaggered() const { return delay || interval; }
    void addPending(ZephScope& item);
    bool dropPending(ZephScope& item);  // false where it does not wait
    // Lets a frame pass, and gives those whose turn has come.
    std::vector<Ref<ZephScope>> takeDue(Pace pace);
    // Sets the clocks back, and gives those that have waited.
    std::vector<Ref<ZephScope>> rearm();

private:
    std::vector<Ref<ZephScope>> _pending;  // the oldest first
    float _delayTimer = 0, _intervalTimer = 0;
};

}
