/*
 * Builds the shared abort error on first use and never destroys it, so it stays valid even during
 * static destruction.
 */
#include "core/futures/aborted.h"

#include "basics/names.h"

namespace ZephEngine {

const std::exception_ptr& FutureAbortedException::Shared() {
    static const auto& shared = *new std::exception_ptr(makeError(FutureAbortedException()));
    return shared;
}

}
