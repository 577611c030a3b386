/*
 * Starts the gaming services and keeps the outcome in two static flags, for callbacks that are
 * added later. Callbacks added earlier wait in a list and hear of it before the returned future
 * resolves.
 */
#include "platform/services/gamingservices.h"

#include "platform/services/outside/sdks.h"

namespace Tavik {

std::vector<Callback<bool>>& VoGamingServicesBridge::callbacks() {
    static auto& callbacks = *new std::vector<Callback<bool>>;
    return callbacks;
}

Future<bool> VoGamingServicesBridge::initServices() {
    Promise<bool> result;
    GamingServicesSdk::initialize().onComplete([result](const ZephEngine::Validation<bool>& start) {
        initialized = true;
        initResult = !start.hasException();
        if (initResult)
            LogUtil::log("<color=red>The gaming services have started.</color>");
        else
            LogUtil::logError("<color=red>The gaming services have not started: " + start.toText() +
                              "</color>");
        ScopeGuard end([&] { result.resolve(initResult); });
        // Goes through a copy, so a callback may add others meanwhile; those are called at once,
        // as `initialized` is already set. The guard resolves the future even when a callback
        // throws.
        for (auto& callback : std::vector(callbacks())) callback(initResult);
    });
    return result.future();
}

void VoGamingServicesBridge::addInitCallback_MainThread(const Callback<bool>& callback) {
    if (!callback) return;
    if (initialized) return callback(initResult);
    std::erase(callbacks(), callback);
    callbacks().push_back(callback);
}

}
