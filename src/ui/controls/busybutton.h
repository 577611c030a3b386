#pragma once
// A button that takes no second click for a while. All of one channel rest together.
//
//   BusyButtonElement gems{*this, "gem", 0, 1.0f};
//   gems.setBusyLeftClick([] { openShop(); });
#include "ui/element/controls.h"

namespace Tavik {

class BusyButtonElement : public ButtonElement {
public:
    // `busyTime` is in seconds of the game.
    BusyButtonElement(Parent parent, std::string_view path, int busyChannel, float busyTime)
        : ButtonElement(parent, path), _busyChannel(busyChannel), _busyTime(busyTime) {}
    BusyButtonElement(int busyChannel, float busyTime) : BusyButtonElement({}, {}, busyChannel, busyTime) {}

    void setBusyLeftClick(ElementCallback<> action);

private:
    int _busyChannel;
    float _busyTime;
};

}
