#pragma once
// A tree of counts for red dots, and the monitors that keep them up to date. The game registers none: its
// dots are flags of the services.
#include "core/events/smartevent.h"

namespace ZephGameEngine {

// Watches some state for as long as it is not disposed.
class NotificationMonitor {
public:
    virtual ~NotificationMonitor() = default;
    void Dispose() { registrations.unregister(); }

protected:
    RegistrationGroup registrations;
};

struct NotificationController {
    // Its children by their keys.
    struct Node : OrderedMap<std::string, Ptr<Node>> {
        std::string thisNodeKey = "root";
        ZephEngine::SmartEvent<int> dispatcher;  // tells the new count
    };

    static NotificationController& instance() {
        static auto* const instance = new NotificationController;
        return *instance;
    }
    void initialize() { LogUtil::log("Register Notification Monitors"); }

    Node root;
    List<Ptr<NotificationMonitor>> monitors;
};

}
