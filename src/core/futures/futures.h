#pragma once
// Functions that make, adapt and join futures.
#include <any>

#include "basics/names.h"
#include "core/futures/aborted.h"
#include "core/futures/future.h"
#include "core/futures/promiselogging.h"

namespace ZephEngine::futures {

// Complete from the start; handlers run at once. The first three are shared: answering with them costs
// nothing.
Future<std::any> success();  // done, without a value
Future<bool> sTrue();
Future<bool> sFalse();
template <class T> Future<T> success(T value) {
    Promise<T> promise;
    promise.core()->setImmediate();
    promise.resolve(std::move(value));
    return promise.future();
}
template <class T> Future<T> failure(std::exception_ptr exception) {
    Promise<T> promise;
    promise.core()->setImmediate();
    promise.reject(std::move(exception));
    return promise.future();
}
template <class T> Future<T> failure(const std::string& message) {
    return failure<T>(makeError(Exception(message)));
}

// An empty Callback or std::function given as an action does nothing.
template <class F, class T> void runAction(F& action, const T& value) {
    if constexpr (requires { action.operator bool(); }) {
        if (!action) return;
    }
    action(value);
}

// Runs the action on a success and passes the value on.
template <class T, class F> Future<T> map(const Future<T>& future, F action) {
    return future.map([action = std::move(action)](const T& value) mutable {
        runAction(action, value);
        return value;
    });
}

// future.map, but what fn throws becomes the failure of the result. A function without a result passes the
// value on.
template <class A, class F> auto tryMap(const Future<A>& future, F fn) {
    using R = std::decay_t<std::invoke_result_t<F&, const A&>>;
    using B = std::conditional_t<std::is_void_v<R>, A, R>;
    return future.flatmap([fn = std::move(fn)](const A& value) mutable -> Future<B> {
        try {
            if constexpr (!std::is_void_v<R>)
                return success<B>(fn(value));
            else
                runAction(fn, value);
        } catch (...) {
            return failure<B>(std::current_exception());
        }
        if constexpr (std::is_void_v<R>) return success<B>(value);
    });
}

// The same for future.flatmap.
template <class A, class F> auto tryFlatmap(const Future<A>& future, F fn) {
    return tryMap(future, std::move(fn)).flatmap([](const auto& begun) { return begun; });
}

// The same future, or the one that fn(exception) begins when it fails.
template <class T, class F> Future<T> recoverWith(const Future<T>& future, F fn) {
    Promise<T> result;
    result.follow(future);
    future.onComplete([result, fn = std::move(fn)](const Validation<T>& outcome) mutable {
        if (!outcome.hasException()) return result.resolve(outcome.value());
        result.continueWith(fn(outcome.exception()));
    });
    return result.future();
}

// A separate future of the value in untyped form.
template <class T> Future<std::any> asAny(const Future<T>& future) {
    return future.map([](const T& value) { return std::any(value); });
}

// On a failure logs the message, as an error or as an exception, and nothing of the failure itself.
void logMessageOnFailure(FutureCore& future, const std::string& message, bool asException);
template <class T>
Future<T> logFailureError(const Future<T>& future, const std::string& message, bool asException) {
    logMessageOnFailure(*future.core(), message, asException);
    return future;
}

// Joins futures: combine receives the list of their values, in the order of the list, once all have
// succeeded. The first one to fail fails the result. combineProgress makes one progress out of the list of
// theirs; without it, it is their mean.
template <class A, class F, class P = std::nullptr_t>
auto reduce(const std::vector<Future<A>>& futures, F combine, P combineProgress = {}) {
    using B = std::decay_t<std::invoke_result_t<F&, List<A>>>;
    struct Join final : FutureJoin {
        F combine;
        P progress;
        Join(const Promise<B>& result, F f, P p)
            : FutureJoin(result.core()), combine(std::move(f)), progress(std::move(p)) {}
        void succeed() override {
            List<A> values(size());
            for (std::size_t i = 0; i < size(); ++i) values[i] = FutureState<A>::record(input(i)).value();
            static_cast<FutureState<B>&>(result()).resolve(combine(std::move(values)));
        }
        float combineProgress(const std::vector<float>& all) override {
            if constexpr (std::is_same_v<P, std::nullptr_t>)
                return mean(all);
            else
                return progress(all);
        }
    };
    Promise<B> result;
    std::shared_ptr<FutureJoin> join(
        static_cast<FutureJoin*>(new Join(result, std::move(combine), std::move(combineProgress))));
    for (auto& future : futures) join->add(future.core());
    if (!join->decideNow()) {
        join->showProgress();
        join->wait(true);
    }
    return result.future();
}

// The list of all values.
template <class T> Future<List<T>> sequence(const std::vector<Future<T>>& futures) {
    return reduce(futures, [](List<T> values) { return values; });
}

}
