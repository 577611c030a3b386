#pragma once
// What all futures have in common, whatever their value: state, handlers and progress.
//
// A promise and all handles on its future share one node. The node holds the handlers that wait for it, and
// they hold the futures derived from it. Back to its source a derived future points only weakly: so nothing
// keeps a chain alive that nobody will ever complete.
//
// The handlers wait in one list, the newest first. Its head also tells that the future is complete. So a
// handler added from another thread is either in the list that the completion runs, or runs at once. All else
// belongs to one thread at a time.
#include <atomic>
#include <functional>
#include <memory>

#include "basics/ptr.h"
#include "core/futures/validation.h"

namespace ZephEngine {

class FutureCore : public std::enable_shared_from_this<FutureCore> {
public:
    // What a handler waits for, in the order in which a completion serves them.
    enum class On { View, Completion, Success, Failure };

    // Sets the value of one future from that of another. It knows both types.
    using CopyValue = void (*)(FutureCore& to, const FutureCore& from);

    // The outcome belongs to the typed part, which sets its value before complete().
    explicit FutureCore(ValidationBase& outcome) : _outcome(outcome) {}
    FutureCore(const FutureCore&) = delete;
    FutureCore& operator=(const FutureCore&) = delete;
    virtual ~FutureCore();

    bool isCompleted() const { return _handlers.load(std::memory_order_acquire) == &_closed; }
    bool isSuccess() const { return isCompleted() && !_outcome.hasException(); }
    bool isFailure() const { return isCompleted() && _outcome.hasException(); }
    std::exception_ptr exception() const { return isCompleted() ? _outcome.exception() : nullptr; }
    float progress() const;
    void requireCompleted() const;
    void requireSuccess() const;  // throws the failure itself

    // Calls `run` with this future when that happens, or at once when it has happened. What can no longer
    // happen is dropped.
    template <class F> void on(On event, F run) { add(new Body<F>(event, std::move(run))); }

    // Runs the handlers: those of the completion, then those of the success or failure, each in the order
    // added. An exception from one ends the run; the future is complete all the same, and no handler is kept.
    void complete();
    void reject(std::exception_ptr exception);
    // Fails as the source did; false when that one succeeded.
    bool rejectLike(const FutureCore& source);

    // Marks a future that is complete when its maker hands it out. If it failed, its progress is 0 and
    // nothing is reported.
    void setImmediate() { _isImmediate = true; }
    bool isImmediate() const { return _isImmediate; }

    // Where a pending future takes its progress from: a function, or another future.
    void setProgress(std::function<float()> read);
    void follow(const std::shared_ptr<FutureCore>& other);

    // Takes over the outcome of the other one, as its completion handler or as its success and failure
    // handler.
    void completeWith(FutureCore& other, CopyValue copy);
    void continueWith(FutureCore& other, CopyValue copy);

    // Makes this new future show another one of a different type. Handlers added here wait in the list of the
    // other one, each at its own place.
    void view(FutureCore& other, CopyValue convert);

private:
    struct Handler {
        explicit Handler(On event) : event(event) {}
        virtual ~Handler() = default;
        virtual void run(FutureCore&) {}
        const On event;
        Handler* next = nullptr;
    };
    template <class F> struct Body final : Handler {
        Body(On event, F f) : Handler(event), f(std::move(f)) {}
        void run(FutureCore& source) override { f(source); }
        F f;
    };
    class HandlerList;

    void add(Handler* handler);
    bool happened(On event) const;
    Handler* close();

    static Handler _closed;
    std::atomic<Handler*> _handlers = nullptr;
    ValidationBase& _outcome;
    std::function<float()> _progress;
    std::weak_ptr<FutureCore> _followed;
    bool _isImmediate = false, _isView = false;
};

}
