/*
 * Drops left clicks until the end time of the button's channel has come; that time sits in a map
 * the whole program shares, and is set before the action runs.
 */
#include "ui/controls/busybutton.h"

#include <map>

#include "runtime/time/time.h"

namespace Tavik {

static double& busyUntil(int channel) {
    static auto& times = *new std::map<int, double>;
    // A channel not seen before is entered with the time 0, so its first click gets through.
    return times[channel];
}

void BusyButtonElement::setBusyLeftClick(ElementCallback<> action) {
    setLeftClick([this, action](const Sender& sender) {
        if (!action || busyUntil(_busyChannel) > Time::time()) return;
        busyUntil(_busyChannel) = Time::time() + _busyTime;
        action(sender);
    });
}

}
