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
#include <vector>

#include "core/futures/validation.h"

namespace ZephEngine {

class FutureCore : public std::enable_shared_from_this<FutureCore> {
public:
    // What a handler waits for, in the order in which a completion serves them.
    enum class On { View, Completion, Success, Failure };

    FutureCore() = default;
    FutureCore(const FutureCore&) = delete;
    FutureCore& operator=(const FutureCore&) = delete;

    bool isCompleted() const { return _handlers.load(std::memory_order_acquire) == &_closed; }
    bool isSuccess() const { return isCompleted() && !_outcome->hasException(); }
    bool isFailure() const { return isCompleted() && _outcome->hasException(); }
    bool isImmediate() const { return _immediate; }
    std::exception_ptr exception() const { return isCompleted() ? _outcome->exception() : nullptr; }
    float progress() const;

    // Calls `run` with this future when that happens, or at once when it has happened. What can no longer
    // happen is dropped.
    template <class F> void on(On event, F run) {
        if (!isCompleted()) return add(std::make_unique<Body<F>>(event, std::move(run)));
        auto pinned = shared_from_this();
        if (happened(event)) run(*this);
    }

    // Where a pending future takes its progress from: a function, or another future.
    void setProgress(std::function<float()> read);
    void follow(const std::shared_ptr<FutureCore>& other);

    // Makes this pending future show another one of a different type. Its handlers then wait in the other's
    // list, each at its own place. `convert` sets the outcome here as soon as the other one has its own.
    template <class F> void view(const std::shared_ptr<FutureCore>& other, F convert) {
        follow(other);
        _isView = true;
        other->on(On::View, std::move(convert));
    }

protected:
    ~FutureCore();

    // Runs the handlers: those of the completion, then those of the success or failure, each in the order
    // added. An exception from one ends the run; the future is complete all the same, and no handler is kept.
    void complete(const ValidationBase& outcome);
    // The same without handlers: for a future that is complete from the start, and for views.
    void setOutcome(const ValidationBase& outcome, bool immediate);

    [[noreturn]] void throwNoValue() const;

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

    bool happened(On event) const;
    void add(std::unique_ptr<Handler> handler);
    Handler* close(const ValidationBase& outcome);

    static Handler _closed;
    std::atomic<Handler*> _handlers = nullptr;
    const ValidationBase* _outcome = nullptr;
    std::function<float()> _progress;
    std::weak_ptr<FutureCore> _followed;
    bool _immediate = false, _isView = false;
};

// A future that others are combined with. While it is pending, its handler holds the combination; so it is
// held in turn only once it is complete.
class Awaited {
public:
    explicit Awaited(const std::shared_ptr<FutureCore>& future) : _pending(future) {}

    void keep() { _done = _pending.lock(); }
    std::shared_ptr<FutureCore> get() const { return _done ? _done : _pending.lock(); }
    float progress() const;

private:
    std::weak_ptr<FutureCore> _pending;
    std::shared_ptr<FutureCore> _done;
};

}
