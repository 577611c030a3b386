#pragma once
// The subscriptions that the player owns in the engine's own model.
#include "core/time/synchronizedtime.h"
#include "reactive/older/map.h"

namespace ZephGameEngine {

struct SubscriptionRecord {
    std::string subscriptionId;
    DateTime expireAt;

    bool isExpired() const { return ZephEngineBridge::SynchronizedTime::now() > expireAt; }
};

struct SubscriptionController {
    static SubscriptionController& instance();

    using Subscriptions = ZephEngine::observable::KeyedSet<std::string, Ptr<const SubscriptionRecord>>;
    const Ptr<Subscriptions> subscriptions;
};

}
