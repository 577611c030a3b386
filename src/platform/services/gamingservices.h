#pragma once
// Starts the gaming services and tells whoever relies on them how that went:
//
//   TavikService::addServicesInitCallback_MainThread([](bool succeeded) { ... });
#include "core/names.h"

namespace Tavik {

class VoGamingServicesBridge {
public:
    // The result of the start; it never fails.
    static Future<bool> initServices();
    // Calls back with the result: at once when the start has finished, else then. A callback that is added
    // again is still called once.
    static void addInitCallback_MainThread(const Callback<bool>& callback);

    static std::vector<Callback<bool>>& callbacks();

    static inline bool initialized = false;  // the start has finished
    static inline bool initResult = false;   // and succeeded
};

class TavikService {
public:
    static Future<bool> initServices() { return VoGamingServicesBridge::initServices(); }
    static void addServicesInitCallback_MainThread(const Callback<bool>& callback) {
        VoGamingServicesBridge::addInitCallback_MainThread(callback);
    }
};

}
