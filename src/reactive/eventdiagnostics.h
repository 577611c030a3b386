#pragma once
// A place to note where the listeners of events were registered, for who hunts one that nobody ends.
#include <mutex>

#include "basics/names.h"

namespace Tavik {

struct VoEventOptions {};

struct StackTraceInfo {
    static inline bool displayFileNames = true;
    static inline int idSeed = 0;
};

struct VoEventDiagnosticsInfo {
    explicit VoEventDiagnosticsInfo(VoEventOptions options) : options(options) {}

    const VoEventOptions options;
    std::mutex gate;
    // For each event, by its number: where each of its registrations was made.
    OrderedMap<int, OrderedMap<const runtime::RegistrationBody*, StackTraceInfo>> capturedStackTraces;
};

}
