#pragma once
// Keeps the callbacks of only the latest request: a newer one, clear() or the end of the control drops them.
//
// It is a member of the object that asks, so its callbacks may capture that object's `this`.
#include <optional>

#include "basics/callback.h"
#include "basics/names.h"
#include "core/futures/aborted.h"
#include "core/futures/future.h"

namespace ZephEngine {

template <class T> class FutureControl {
public:
    FutureControl() = default;
    FutureControl(const FutureControl&) = delete;
    FutureControl& operator=(const FutureControl&) = delete;
    ~FutureControl() { clear(); }

    // Calls one of the two once the future is complete, or at once when it is. An aborted future calls
    // neither.
    void setFuture(const Future<T>& future, Callback<T> onSuccess,
                   Callback<std::exception_ptr> onFailure = {}) {
        clear();
        Future<T> source = future;
        if (!future.isCompleted()) {
            _relay.emplace();
            _relay->completeWith(future);
            source = _relay->future();
        }
        if (onSuccess) source.onSuccess(std::move(onSuccess));
        if (onFailure)
            source.onFailure([onFailure = std::move(onFailure)](const std::exception_ptr& error) {
                if (!runtime::isKind<FutureAbortedException>(error)) onFailure(error);
            });
    }

    void clear() {
        if (!isCompleted()) _relay->reject(FutureAbortedException::Shared());
    }

    bool isCompleted() const { return !_relay || _relay->isCompleted(); }

private:
    std::optional<Promise<T>> _relay;  // completed from the latest future, unless it is aborted first
};

}
