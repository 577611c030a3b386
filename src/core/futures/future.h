#pragma once
// A result that arrives later: the producer keeps the Promise, everybody else gets its Future.
//
//   Promise<int> answer;
//   answer.future().map([](int n) { return n * 2; }).onSuccess([](int n) { show(n); });
//   answer.resolve(21);
//
// Both are handles: copies stand for the same result. All handlers run inside resolve or reject, or at once
// where the result is already there. Completion handlers come before success and failure handlers, each in
// the order added; what is derived by map, flatmap, combine or andThen completes as a completion handler,
// with all its own handlers, before the next one runs. Nothing catches what a handler throws: it reaches
// whoever completed the future, and a future derived by that handler stays pending. futures::tryMap turns it
// into a failure.
//
// Any callable serves as a handler. It outlives the caller: what it needs it owns, scene objects it reaches
// weakly.
#include <functional>
#include <optional>
#include <type_traits>

#include "basics/ptr.h"
#include "core/futures/core.h"

namespace ZephEngine {

template <class A> class Promise;

template <class A> class FutureState final : public FutureCore {
public:
    FutureState() = default;
    explicit FutureState(Validation<A> outcome) { show(std::move(outcome), true); }

    const Validation<A>& outcome() const {
        if (!_outcome) throwNoValue();
        return *_outcome;
    }
    const A& value() const {
        if (!isSuccess()) throwNoValue();
        return _outcome->value();
    }

    void complete(Validation<A> outcome) {
        if (!isCompleted()) FutureCore::complete(_outcome.emplace(std::move(outcome)));
    }
    void show(Validation<A> outcome, bool immediate) {
        setOutcome(_outcome.emplace(std::move(outcome)), immediate);
    }

private:
    std::optional<Validation<A>> _outcome;
};

template <class A> class Future {
public:
    using Value = A;

    Future() = default;  // stands for no result; only asking whether it does is allowed
    explicit operator bool() const { return bool(_state); }
    bool operator==(const Future&) const = default;

    // A future that is complete from the start. A failed one has progress 0 and is never reported.
    static Future immediate(Validation<A> outcome) {
        return Future(runtime::makePtr<FutureState<A>>(std::move(outcome)));
    }

    // Throws the failure itself, or an exception while the result is not there.
    const A& value() const& { return _state->value(); }
    A value() && { return _state->value(); }
    std::exception_ptr exception() const { return _state->exception(); }  // empty unless it failed

    bool isCompleted() const { return _state->isCompleted(); }
    bool isSuccess() const { return _state->isSuccess(); }
    bool isFailure() const { return _state->isFailure(); }
    float progress() const { return _state->progress(); }  // 0 to 1 as a rule; 1 once complete

    template <class F> void onComplete(F handler) const {  // gets a const Validation<A>&
        on(FutureCore::On::Completion,
           [handler = std::move(handler)](const FutureState<A>& s) mutable { handler(s.outcome()); });
    }
    template <class F> void onSuccess(F handler) const {  // gets a const A&
        on(FutureCore::On::Success,
           [handler = std::move(handler)](const FutureState<A>& s) mutable { handler(s.outcome().value()); });
    }
    template <class F> void onFailure(F handler) const {  // gets a const std::exception_ptr&
        on(FutureCore::On::Failure, [handler = std::move(handler)](const FutureState<A>& s) mutable {
            handler(s.outcome().exception());
        });
    }

    // The future of fn(value). Its progress is that of this one, passed through mapProgress.
    template <class F, class P = std::identity> auto map(F fn, P mapProgress = {}) const {
        using B = std::decay_t<std::invoke_result_t<F&, const A&>>;
        if (_state->isImmediate())
            return Future<B>::immediate(isFailure() ? Validation<B>::failure(exception())
                                                    : Validation<B>::success(fn(value())));
        Promise<B> derived;
        derived.follow(*this, std::move(mapProgress));
        onComplete([derived, fn = std::move(fn)](const Validation<A>& result) mutable {
            if (result.hasException()) return derived.reject(result.exception());
            derived.resolve(fn(result.value()));
        });
        return derived.future();
    }

    // The outcome of a further future, which fn(value) begins. The progress is that of this one, and then
    // starts again with that of the further one.
    template <class F, class P = std::identity> auto flatmap(F fn, P mapProgress = {}) const {
        using Next = std::decay_t<std::invoke_result_t<F&, const A&>>;
        using B = typename Next::Value;
        if (_state->isImmediate())
            return isFailure() ? Next::immediate(Validation<B>::failure(exception())) : fn(value());
        Promise<B> derived;
        derived.follow(*this, mapProgress);
        onComplete([derived, fn = std::move(fn), mapProgress](const Validation<A>& result) mutable {
            if (result.hasException()) return derived.reject(result.exception());
            derived.continueWith(fn(result.value()), std::move(mapProgress));
        });
        return derived.future();
    }

    // The future of fn(value, other's value); it fails as soon as one of the two does.
    template <class B, class F>
    auto combine(const Future<B>& other, F fn, std::function<float()> progress = {}) const {
        using C = std::decay_t<std::invoke_result_t<F&, const A&, const B&>>;
        if (_state->isImmediate()) {
            if (isFailure()) return Future<C>::immediate(Validation<C>::failure(exception()));
            if (other.isFailure()) return Future<C>::immediate(Validation<C>::failure(other.exception()));
            if (other.isSuccess())
                return Future<C>::immediate(Validation<C>::success(fn(value(), other.value())));
        }
        struct Pair {
            Awaited a, b;
            F fn;
            Promise<C> result;
            void advance(const ValidationBase& outcome) {
                if (result.isCompleted()) return;
                if (outcome.hasException()) return result.reject(outcome.exception());
                auto first = a.get(), second = b.get();
                if (first && second && first->isSuccess() && second->isSuccess())
                    result.resolve(fn(static_cast<FutureState<A>&>(*first).value(),
                                      static_cast<FutureState<B>&>(*second).value()));
            }
        };
        Promise<C> result(std::move(progress));
        auto pair =
            std::make_shared<Pair>(Pair{Awaited(_state), Awaited(other._state), std::move(fn), result});
        onComplete([pair](const ValidationBase& outcome) {
            pair->a.keep();
            pair->advance(outcome);
        });
        other.onComplete([pair](const ValidationBase& outcome) {
            pair->b.keep();
            pair->advance(outcome);
        });
        return result.future();
    }

    // The same outcome, once fn has seen it.
    template <class F> Future andThen(F fn) const {
        if (_state->isImmediate()) {
            onComplete(std::move(fn));
            return immediate(_state->outcome());
        }
        Promise<A> derived;
        derived.follow(*this);
        onComplete([derived, fn = std::move(fn)](const Validation<A>& result) mutable {
            fn(result);
            derived.completeWith(result);
        });
        return derived.future();
    }

    // This very future for a type that A converts to, such as the base of what a Ptr points to. Handlers
    // added through it keep their place among those added here.
    template <class B> Future<B> as() const {
        auto shown = runtime::makePtr<FutureState<B>>();
        shown->view(_state, [shown](FutureCore& source) {
            shown->show(static_cast<FutureState<A>&>(source).outcome().template as<B>(),
                        source.isImmediate());
        });
        return Future<B>(shown);
    }

    // What it is without its type.
    runtime::Ptr<FutureCore> core() const { return _state; }

private:
    template <class> friend class Future;
    friend class Promise<A>;
    explicit Future(runtime::Ptr<FutureState<A>> state) : _state(std::move(state)) {}

    template <class F> void on(FutureCore::On event, F handler) const {
        _state->on(event, [handler = std::move(handler)](FutureCore& source) mutable {
            handler(static_cast<FutureState<A>&>(source));
        });
    }

    runtime::Ptr<FutureState<A>> _state;
};

template <class A> class Promise {
public:
    Promise() : _state(runtime::makePtr<FutureState<A>>()) {}
    explicit Promise(std::function<float()> getProgress) : Promise() {
        setProgressFn(std::move(getProgress));
    }

    Future<A> future() const { return Future<A>(_state); }

    // The first of these decides; whatever comes later is ignored. A failure that nobody handles is logged.
    void resolve(A value) const { _state->complete(Validation<A>::success(std::move(value))); }
    void reject(std::exception_ptr exception) const {
        _state->complete(Validation<A>::failure(std::move(exception)));
    }
    void reject(const std::string& message) const { reject(runtime::makeError(runtime::Exception(message))); }
    void completeWith(const Validation<A>& outcome) const { _state->complete(outcome); }

    // Takes over the outcome of another future, and until then its progress or that of the function.
    void completeWith(const Future<A>& other) const {
        follow(other);
        other.onComplete([self = *this](const Validation<A>& outcome) { self.completeWith(outcome); });
    }
    void completeWith(const Future<A>& other, std::function<float()> getProgress) const {
        completeWith(other);
        setProgressFn(std::move(getProgress));
    }
    // The same, but only after the completion handlers of the other one: the second half of a chain.
    template <class P = std::identity> void continueWith(const Future<A>& other, P mapProgress = {}) const {
        follow(other, std::move(mapProgress));
        other.onSuccess([self = *this](const A& value) { self.resolve(value); });
        other.onFailure([self = *this](const std::exception_ptr& error) { self.reject(error); });
    }

    // What the future tells as its progress until it is complete.
    void setProgressFn(std::function<float()> getProgress) const {
        _state->setProgress(std::move(getProgress));
    }
    template <class B, class P = std::identity>
    void follow(const Future<B>& other, P mapProgress = {}) const {
        if constexpr (std::is_same_v<P, std::identity>)
            _state->follow(other.core());
        else
            setProgressFn([source = std::weak_ptr(other.core()), mapProgress] {
                auto future = source.lock();
                return future ? mapProgress(future->progress()) : 0.0f;
            });
    }

    bool isCompleted() const { return _state->isCompleted(); }
    bool isResolved() const { return _state->isSuccess(); }
    bool isRejected() const { return _state->isFailure(); }
    const Validation<A>& value() const { return _state->outcome(); }  // throws until it is complete

private:
    runtime::Ptr<FutureState<A>> _state;
};

}
