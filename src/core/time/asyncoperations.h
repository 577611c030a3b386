#pragma once
// Operations of the engine, such as loads and requests, as futures. These complete on the main thread, in the
// frame in which the operation is done, or at once when it is done already.
//
// An operation that failed still resolves its future: look at the operation, or at the empty asset.
#include "core/futures/futures.h"
#include "core/time/routineexecutor.h"
#include "runtime/assets/reference.h"
#include "runtime/names.h"

namespace ZephEngineBridge {

using ZephEngine::Future, ZephEngine::Promise;

namespace AsyncOperationExtension {

// Resolves the promise with tryMapFunc(op), or rejects it with what that throws.
template <class T, class R, class F>
void onAsyncOperationCompleted(const Ptr<T>& op, const Promise<R>& promise, F& tryMapFunc) {
    try {
        promise.resolve(tryMapFunc(op));
    } catch (...) {
        promise.reject(std::current_exception());
    }
}

// The operation itself, once it is done.
template <class T> Future<Ptr<T>> future(const std::shared_ptr<T>& operation) {
    Ptr<T> op = operation;
    Promise<Ptr<T>> promise([op] { return op->progress(); });
    RoutineExecutor::instance()->execute(Wait::until(op), [op, promise] { promise.resolve(op); });
    return promise.future();
}

// What tryMapFunc makes of it.
template <class T, class F> auto future(const std::shared_ptr<T>& operation, F tryMapFunc) {
    Ptr<T> op = operation;
    using R = std::decay_t<std::invoke_result_t<F&, const Ptr<T>&>>;
    Promise<R> promise([op] { return op->progress(); });
    RoutineExecutor::instance()->execute(Wait::until(op),
                                         [op, promise, tryMapFunc = std::move(tryMapFunc)]() mutable {
                                             onAsyncOperationCompleted(op, promise, tryMapFunc);
                                         });
    return promise.future();
}

}

namespace AsyncOperationHandleExtension {

// The loaded asset; empty when it is missing, broken or of another type.
template <class T> Future<Ptr<T>> toFuture(const runtime::AssetOperation<T>& handle) {
    if (!handle.isValid())
        return ZephEngine::futures::failure<Ptr<T>>(
            makeError(InvalidOperationException("Invalid AsyncOperationHandle")));
    Promise<Ptr<T>> promise([handle] { return handle.progress(); });
    RoutineExecutor::instance()->execute(Wait::until(handle),
                                         [handle, promise] { promise.resolve(handle.result()); });
    return promise.future();
}

}

namespace AssetReferenceExtension {

// The asset of the reference. All who ask share one load.
template <class T> Future<Ptr<T>> getOrLoadAssetAsync(AssetReference& reference) {
    auto handle = reference.load<T>();
    return handle.isDone() ? ZephEngine::futures::success(handle.result())
                           : AsyncOperationHandleExtension::toFuture(handle);
}

}

}
