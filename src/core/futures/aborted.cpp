#include "core/futures/aborted.h"

namespace ZephEngine {

const std::exception_ptr& FutureAbortedException::Shared() {
    static const auto& shared = *new std::exception_ptr(runtime::makeError(FutureAbortedException()));
    return shared;
}

}
