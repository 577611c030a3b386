/*
 * Logs a warning for an unhandled rejection, unless its exact type is in the process-wide set that
 * mute extends.
 */
#include "core/futures/promiselogging.h"

#include <set>
#include <typeindex>

#include "basics/log.h"
#include "basics/names.h"
#include "core/futures/aborted.h"

namespace ZephEngine {

static std::set<std::type_index>& mutedTypes() {
    // Built on first use, so mute can be called even during static initialization.
    static auto& types = *new std::set<std::type_index>{typeid(FutureAbortedException)};
    return types;
}

void PromiseLogging::mute(const std::type_info& type) { mutedTypes().insert(type); }

void PromiseLogging::reportUnhandled(const std::exception_ptr& exception) {
    auto* type = runtime::typeOfError(exception);
    // An exception whose type can't be determined is never muted.
    if (type && mutedTypes().contains(*type)) return;
    LogUtil::logWarning(formatText("Unhandled Promise Failure Type: {0} Message: {1}",
                                   type ? runtime::typeName(*type) : "none", messageOf(exception)));
}

}
