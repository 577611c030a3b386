/*
 * Makes the one controller on first use, with its records keyed by their subscription id.
 */
#include "data/older/controllers/subscriptioncontroller.h"

namespace ZephGameEngine {

SubscriptionController& SubscriptionController::instance() {
    static auto* const instance = new SubscriptionController{
        makePtr<Subscriptions>([](const auto& record) { return record->subscriptionId; })};
    return *instance;
}

}
