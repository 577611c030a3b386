#pragma once
// Where the red dots of the menu are to be registered. There are none yet.
#include "basics/names.h"

namespace ZephGameEngine {

struct NotificationController {
    static NotificationController& instance() {
        static NotificationController instance;
        return instance;
    }
    void initialize() { LogUtil::log("Register Notification Monitors"); }
};

}
