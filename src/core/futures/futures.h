#pragma once
// Functions that make, adapt and join futures.
#include <any>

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
    return Future<T>::immediate(Validation<T>::success(std::move(value)));
}
template <class T> Future<T> failure(std::exception_ptr exception) {
    return Future<T>::immediate(Validation<T>::failure(std::move(exception)));
}
template <class T> Future<T> failure(const std::string& message) {
    return failure<T>(runtime::makeError(runtime::Exception(message)));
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

float meanProgress(const std::vector<float>& progress);

// Joins futures: combine receives the list of their values, in the order of the list, once all have
// succeeded. The first one to fail fails the result. combineProgress makes one progress out of the list of
// theirs.
template <class A, class F, class P = float (*)(const std::vector<float>&)>
auto reduce(std::vector<Future<A>> futures, F combine, P combineProgress = meanProgress) {
    using B = std::decay_t<std::invoke_result_t<F&, runtime::List<A>>>;
    struct Join {
        std::vector<Awaited> inputs;
        F combine;
        Promise<B> result;
        std::size_t successCount = 0;

        runtime::List<A> values() const {
            runtime::List<A> all;
            all.reserve(inputs.size());
            for (auto& input : inputs) all.push_back(static_cast<FutureState<A>&>(*input.get()).value());
            return all;
        }
    };
    bool allSucceeded = true;
    for (auto& f : futures) allSucceeded &= f.isSuccess();
    if (!allSucceeded)
        for (auto& f : futures)
            if (f.isFailure()) return failure<B>(f.exception());

    auto join = std::make_shared<Join>(Join{{}, std::move(combine), {}});
    for (auto& f : futures) join->inputs.emplace_back(f.core());
    if (allSucceeded) return success<B>(join->combine(join->values()));

    // The promise is held by the join, so its progress function may not hold the join.
    join->result.setProgressFn([weak = std::weak_ptr(join), combineProgress]() mutable {
        auto join = weak.lock();
        if (!join) return 0.0f;
        std::vector<float> all;
        for (auto& input : join->inputs) all.push_back(input.progress());
        return combineProgress(all);
    });
    auto result = join->result.future();
    for (std::size_t i = 0; i < futures.size(); ++i)
        futures[i].onComplete([join, i](const Validation<A>& outcome) {
            if (join->result.isCompleted()) return;
            if (outcome.hasException()) return join->result.reject(outcome.exception());
            join->inputs[i].keep();
            if (++join->successCount == join->inputs.size())
                join->result.resolve(join->combine(join->values()));
        });
    return result;
}

// The list of all values.
template <class T> Future<runtime::List<T>> sequence(const std::vector<Future<T>>& futures) {
    return reduce(futures, [](runtime::List<T> values) { return values; });
}

}
