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
#include <type_traits>

#include "basics/names.h"
#include "core/futures/core.h"
#include "core/futures/join.h"

namespace ZephEngine {

template <class A> class Promise;

template <class A> class FutureState final : public FutureCore {
public:
    FutureState() : FutureCore(_record) {}

    void resolve(A value) {
        if (isCompleted()) return;
        _record._value = std::move(value);
        complete();
    }

    static const Validation<A>& record(const FutureCore& core) {
        return static_cast<const FutureState&>(core)._record;
    }
    template <class From> static void copyValue(FutureCore& to, const FutureCore& from) {
        static_cast<FutureState&>(to)._record._value = FutureState<From>::record(from).value();
    }

private:
    Validation<A> _record;
};

template <class A> class Future {
public:
    using Value = A;

    Future() = default;  // stands for no result; only asking whether it does is allowed
    explicit operator bool() const { return bool(_core); }
    bool operator==(const Future&) const = default;

    // Throws the failure itself, or an exception while the result is not there.
    const A& value() const& {
        _core->requireSuccess();
        return FutureState<A>::record(*_core).value();
    }
    A value() && { return std::as_const(*this).value(); }
    std::exception_ptr exception() const { return _core->exception(); }  // empty unless it failed

    bool isCompleted() const { return _core->isCompleted(); }
    bool isSuccess() const { return _core->isSuccess(); }
    bool isFailure() const { return _core->isFailure(); }
    float progress() const { return _core->progress(); }  // 0 to 1 as a rule; 1 once complete

    template <class F> void onComplete(F handler) const {  // gets a const Validation<A>&
        _core->on(FutureCore::On::Completion, [handler = std::move(handler)](FutureCore& source) mutable {
            handler(FutureState<A>::record(source));
        });
    }
    template <class F> void onSuccess(F handler) const {  // gets a const A&
        _core->on(FutureCore::On::Success, [handler = std::move(handler)](FutureCore& source) mutable {
            handler(FutureState<A>::record(source).value());
        });
    }
    template <class F> void onFailure(F handler) const {  // gets a const std::exception_ptr&
        _core->on(FutureCore::On::Failure, [handler = std::move(handler)](FutureCore& source) mutable {
            handler(FutureState<A>::record(source).exception());
        });
    }

    // The future of fn(value). Its progress is that of this one, passed through mapProgress.
    template <class F, class P = std::identity> auto map(F fn, P mapProgress = {}) const {
        using B = std::decay_t<std::invoke_result_t<F&, const A&>>;
        auto derived = derive<B>(std::move(mapProgress));
        _core->on(FutureCore::On::Completion, [derived, fn = std::move(fn)](FutureCore& source) mutable {
            if (!derived.core()->rejectLike(source))
                derived.resolve(fn(FutureState<A>::record(source).value()));
        });
        return derived.future();
    }

    // The outcome of a further future, which fn(value) begins. The progress is that of this one, and then
    // starts again with that of the further one.
    template <class F, class P = std::identity> auto flatmap(F fn, P mapProgress = {}) const {
        using Next = std::decay_t<std::invoke_result_t<F&, const A&>>;
        if (_core->isImmediate() && isSuccess()) {
            Future pinned = *this;  // fn may drop the last other handle
            return Next(fn(pinned.value()));
        }
        auto derived = derive<typename Next::Value>(mapProgress);
        _core->on(FutureCore::On::Completion,
                  [derived, fn = std::move(fn), mapProgress](FutureCore& source) mutable {
                      if (!derived.core()->rejectLike(source))
                          derived.continueWith(fn(FutureState<A>::record(source).value()), mapProgress);
                  });
        return derived.future();
    }

    // The future of fn(value, other's value); it fails as soon as one of the two does.
    template <class B, class F>
    auto combine(const Future<B>& other, F fn, std::function<float()> progress = {}) const {
        using C = std::decay_t<std::invoke_result_t<F&, const A&, const B&>>;
        struct Pair final : FutureJoin {
            F fn;
            Pair(const Promise<C>& result, F f) : FutureJoin(result.core()), fn(std::move(f)) {}
            void succeed() override {
                static_cast<FutureState<C>&>(result()).resolve(
                    fn(FutureState<A>::record(input(0)).value(), FutureState<B>::record(input(1)).value()));
            }
        };
        Promise<C> result(std::move(progress));
        std::shared_ptr<FutureJoin> join(static_cast<FutureJoin*>(new Pair(result, std::move(fn))));
        Ptr<FutureCore> first = _core, second = other.core();  // fn may drop the last other handles
        join->add(first);
        if (!first->isImmediate() || first->isSuccess()) join->add(second);
        if (!first->isImmediate() || !join->decideNow()) join->wait(false);
        return result.future();
    }

    // The same outcome, once fn has seen it.
    template <class F> Future andThen(F fn) const {
        auto derived = derive<A>(std::identity());
        _core->on(FutureCore::On::Completion, [derived, fn = std::move(fn)](FutureCore& source) mutable {
            fn(FutureState<A>::record(source));
            derived.completeWith(FutureState<A>::record(source));
        });
        return derived.future();
    }

    // This very future for a type that A converts to, such as the base of what a Ptr points to. Handlers
    // added through it keep their place among those added here.
    template <class B> Future<B> as() const {
        Promise<B> shown;
        shown.core()->view(*_core, &FutureState<B>::template copyValue<A>);
        return shown.future();
    }

    const Ptr<FutureCore>& core() const { return _core; }

private:
    friend class Promise<A>;
    explicit Future(Ptr<FutureCore> core) : _core(std::move(core)) {}

    template <class B, class P> Promise<B> derive(P mapProgress) const {
        Promise<B> derived;
        if (_core->isImmediate())
            derived.core()->setImmediate();
        else
            derived.follow(*this, std::move(mapProgress));
        return derived;
    }

    Ptr<FutureCore> _core;  // a FutureState<A>
};

template <class A> class Promise {
public:
    Promise() : _core(std::shared_ptr<FutureCore>(static_cast<FutureCore*>(new FutureState<A>))) {}
    explicit Promise(std::function<float()> getProgress) : Promise() {
        setProgressFn(std::move(getProgress));
    }

    Future<A> future() const { return Future<A>(_core); }

    // The first of these decides; whatever comes later is ignored. A failure that nobody handles is logged.
    void resolve(A value) const { static_cast<FutureState<A>&>(*_core).resolve(std::move(value)); }
    void reject(std::exception_ptr exception) const { _core->reject(std::move(exception)); }
    void reject(const std::string& message) const { reject(makeError(Exception(message))); }
    void completeWith(const Validation<A>& outcome) const {
        if (outcome.hasException())
            reject(outcome.exception());
        else
            resolve(outcome.value());
    }

    // Takes over the outcome of another future, and until then its progress or that of the function.
    void completeWith(const Future<A>& other) const {
        follow(other);
        _core->completeWith(*other.core(), &FutureState<A>::template copyValue<A>);
    }
    void completeWith(const Future<A>& other, std::function<float()> getProgress) const {
        setProgressFn(std::move(getProgress));
        _core->completeWith(*other.core(), &FutureState<A>::template copyValue<A>);
    }
    // The same, but only after the completion handlers of the other one: the second half of a chain.
    template <class P = std::identity> void continueWith(const Future<A>& other, P mapProgress = {}) const {
        follow(other, std::move(mapProgress));
        _core->continueWith(*other.core(), &FutureState<A>::template copyValue<A>);
    }

    // What the future tells as its progress until it is complete.
    void setProgressFn(std::function<float()> getProgress) const {
        _core->setProgress(std::move(getProgress));
    }
    template <class B, class P = std::identity>
    void follow(const Future<B>& other, P mapProgress = {}) const {
        if constexpr (std::is_same_v<P, std::identity>)
            _core->follow(other.core());
        else
            setProgressFn([source = std::weak_ptr(other.core()), mapProgress] {
                auto future = source.lock();
                return future ? mapProgress(future->progress()) : 0.0f;
            });
    }

    bool isCompleted() const { return _core->isCompleted(); }
    bool isResolved() const { return _core->isSuccess(); }
    bool isRejected() const { return _core->isFailure(); }
    const Validation<A>& value() const {  // throws until it is complete
        _core->requireCompleted();
        return FutureState<A>::record(*_core);
    }

    const Ptr<FutureCore>& core() const { return _core; }

private:
    Ptr<FutureCore> _core;  // a FutureState<A>
};

}
