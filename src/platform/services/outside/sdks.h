#pragma once
// Stand-ins for the smaller outside services. What the game does with them stands in the ServiceLog.
#include <variant>

#include "core/names.h"

namespace Tavik {

// Where players come from.
class AttributionSdk {
public:
    static void initialize(const std::string& key, const std::string& appId);
    static void start();
    static void stop();
};

class AnalyticsSdk {
public:
    using Value = std::variant<int, std::string>;
    struct Event {
        std::string name;
        OrderedMap<std::string, Value> parameters;
    };
    static void startDataCollection();
    static void record(const Event& event);
};

// What analytics and the store rely on.
class GamingServicesSdk {
public:
    // Succeeds, fails, or fails with an OperationCanceledException.
    static Future<bool> initialize();

    enum class Start { SUCCEEDS, FAILS, IS_CANCELLED };
    static inline Start start = Start::SUCCEEDS;
    static inline float seconds = 0.5f;
};

class SocialSdk {
public:
    static void initialize(Callback<> onInitComplete);
    static void reportActivation();

    static inline bool answers = true;  // else it never calls back
};

}
