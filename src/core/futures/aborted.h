#pragma once
// The failure of a future whose result is no longer wanted.
#include "basics/error.h"

namespace ZephEngine {

struct FutureAbortedException : runtime::OperationCanceledException {
    FutureAbortedException() : OperationCanceledException("The operation was canceled.") {}

    // One instance for everybody who only needs to say so.
    static const std::exception_ptr& Shared();
};

}
