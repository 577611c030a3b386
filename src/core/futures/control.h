#pragma once
// Keeps the callbacks of only the latest request: a newer one, clear() or the end of its owner drops them.
//
//   FutureControl<Ptr<Sprite>> _picture{this};
//   _picture.setFuture(load(name), [this](const Ptr<Sprite>& sprite) { show(sprite); });
//
// It is a member of the object that asks, so its callbacks may capture that object's `this`. A component ends
// when it is destroyed, though its memory lasts until the end of the frame.
#include <optional>

#include "basics/callback.h"
#include "basics/names.h"
#include "core/futures/aborted.h"
#include "core/futures/future.h"
#include "runtime/ref.h"

namespace ZephEngine {

template <class T> class FutureControl {
public:
    FutureControl() = delete;  // name the owner: FutureControl<T> _request{this};
    explicit FutureControl(const runtime::Object* component) : _component(component) {}
    explicit FutureControl(const void* /*anyOtherOwner*/) {}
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
        // The control is there while these run: its end aborts the future.
        if (onSuccess)
            source.onSuccess([this, onSuccess = std::move(onSuccess)](const T& value) {
                if (!hasEnded()) onSuccess(value);
            });
        if (onFailure)
            source.onFailure([this, onFailure = std::move(onFailure)](const std::exception_ptr& error) {
                if (!runtime::isKind<FutureAbortedException>(error) && !hasEnded()) onFailure(error);
            });
    }

    void clear() {
        if (_relay && !_relay->isCompleted()) _relay->reject(FutureAbortedException::Shared());
    }

    bool isCompleted() const { return !_relay || _relay->isCompleted() || hasEnded(); }

private:
    bool hasEnded() const { return _component && !_component->isAlive(); }

    const runtime::Object* _component = nullptr;  // none: the owner is no part of the scene
    std::optional<Promise<T>> _relay;  // completed from the latest future, unless it is aborted first
};

}
