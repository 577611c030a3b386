#pragma once
// Reports failures that nobody looks at, except those of muted types.
#include <exception>
#include <typeinfo>

namespace ZephEngine {

class PromiseLogging {
public:
    // Exceptions of exactly this type are no longer reported; those of derived types still are. A superseded
    // future is nothing to report: FutureAbortedException is muted from the start.
    static void mute(const std::type_info& type);

    // Called for a promise that was rejected while it had no handler for that.
    static void reportUnhandled(const std::exception_ptr& exception);
};

}
