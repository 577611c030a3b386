/*
 * Runs the life of a future from pending to complete. Handlers are pushed on a lock-free stack
 * whose head is swapped for `_closed` on completion; that swap both hands over the waiting
 * handlers and makes later ones run at once. The outcome must be written before the swap, because
 * the swap publishes it to other threads. Derived futures are joined to their source by handlers
 * that hold them strongly, while progress looks back through a weak pointer. A view puts its
 * handlers into the list of its source.
 */
#include "core/futures/core.h"

#include "basics/names.h"
#include "core/futures/promiselogging.h"

namespace ZephEngine {

// Only its address matters: as list head it means complete. It is static, so no list may ever
// delete it.
FutureCore::Handler FutureCore::_closed{On::View};

// The handlers of one completion, in the order in which they were added.
class FutureCore::HandlerList {
public:
    // Turns the stack round by moving each head to the front of `_first`: 3, 2, 1 becomes 1, 2, 3.
    // Stopping at `_closed` gives an empty list for a future that was already complete.
    explicit HandlerList(Handler* newest) {
        while (newest && newest != &_closed) {
            Handler* older = std::exchange(newest->next, _first);
            _first = std::exchange(newest, older);
        }
    }
    HandlerList(const HandlerList&) = delete;
    HandlerList& operator=(const HandlerList&) = delete;
    ~HandlerList() {
        while (_first) delete std::exchange(_first, _first->next);
    }

    // Whether there was one that waits for this.
    bool run(On event, FutureCore& source) {
        bool any = false;
        for (Handler* h = _first; h; h = h->next) {
            if (h->event != event) continue;
            any = true;
            h->run(source);
        }
        return any;
    }

private:
    Handler* _first = nullptr;
};

// Handlers of a future that never completed are deleted without being run.
FutureCore::~FutureCore() { HandlerList dropped(_handlers); }

float FutureCore::progress() const {
    if (isCompleted()) return _isImmediate && _outcome.hasException() ? 0.0f : 1.0f;
    if (_progress) return _progress();
    auto other = _followed.lock();
    return other ? other->progress() : 0.0f;
}

void FutureCore::requireCompleted() const {
    if (!isCompleted()) throw Exception("incomplete future");
}

void FutureCore::requireSuccess() const {
    requireCompleted();
    if (!_outcome.hasException()) return;
    if (_outcome.exception()) std::rethrow_exception(_outcome.exception());
    throw Exception();  // rejected without telling why
}

void FutureCore::setProgress(std::function<float()> read) {
    if (isCompleted()) return;
    _progress = std::move(read);
    _followed.reset();
}

void FutureCore::follow(const std::shared_ptr<FutureCore>& other) {
    if (isCompleted()) return;
    _progress = nullptr;
    _followed = other;
}

bool FutureCore::happened(On event) const {
    if (event == On::Success) return isSuccess();
    if (event == On::Failure) return isFailure();
    return isCompleted();
}

// Takes ownership of the handler. On a view whose source still lives, it is wrapped and queued
// there, keeping the view alive and handing the view, not the source, to the handler. Once the
// view is complete `_followed` is empty, so the normal path below applies.
void FutureCore::add(Handler* added) {
    std::unique_ptr<Handler> handler(added);
    if (auto shown = _isView ? _followed.lock() : nullptr) {
        On event = handler->event;
        return shown->on(event, [self = shared_from_this(), handler = std::move(handler)](FutureCore&) {
            handler->run(*self);
        });
    }

    Handler* newest = _handlers.load(std::memory_order_acquire);
    do {
        // Tested on each round, since a failed exchange reloads `newest` and the future may have
        // completed in between. The handler then runs here, if its event happened, and is deleted
        // on return.
        if (newest == &_closed) {
            auto pinned = shared_from_this();  // the handler may drop the last owner
            if (happened(handler->event)) handler->run(*this);
            return;
        }
        handler->next = newest;
    } while (!_handlers.compare_exchange_weak(newest, added, std::memory_order_acq_rel));
    // The list owns the handler now. Another thread may already have run and deleted it, so it
    // must not be touched any more.
    handler.release();
}

FutureCore::Handler* FutureCore::close() {
    _progress = nullptr;
    _followed.reset();
    return _handlers.exchange(&_closed, std::memory_order_acq_rel);
}

void FutureCore::complete() {
    auto pinned = shared_from_this();
    // Closed before any handler runs, so one added by a handler runs at once instead of being
    // lost. The list also frees the remaining handlers if one throws.
    HandlerList handlers(close());
    bool failed = _outcome.hasException();
    handlers.run(On::View, *this);
    // Views do not count as observers, so a failure seen by nobody but a view is still reported.
    // Handlers added through the view do count, as they wait here under their own event.
    bool observed = handlers.run(On::Completion, *this);
    observed |= handlers.run(failed ? On::Failure : On::Success, *this);
    if (failed && !observed && !_isImmediate) PromiseLogging::reportUnhandled(_outcome.exception());
}

void FutureCore::reject(std::exception_ptr exception) {
    if (isCompleted()) return;
    _outcome = ValidationBase(std::move(exception));
    complete();
}

// True tells that the source failed, even if this future was complete before and kept its own
// outcome.
bool FutureCore::rejectLike(const FutureCore& source) {
    if (!source._outcome.hasException()) return false;
    reject(source._outcome.exception());
    return true;
}

void FutureCore::completeWith(FutureCore& other, CopyValue copy) {
    other.on(On::Completion, [self = shared_from_this(), copy](FutureCore& source) {
        if (self->isCompleted() || self->rejectLike(source)) return;
        copy(*self, source);
        self->complete();
    });
}

// Two handlers instead of one on Completion, so this future completes after all completion
// handlers of the other. Only one of them can run; the other is dropped.
void FutureCore::continueWith(FutureCore& other, CopyValue copy) {
    other.on(On::Success, [self = shared_from_this(), copy](FutureCore& source) {
        if (self->isCompleted()) return;
        copy(*self, source);
        self->complete();
    });
    other.on(On::Failure, [self = shared_from_this()](FutureCore& source) { self->rejectLike(source); });
}

void FutureCore::view(FutureCore& other, CopyValue convert) {
    follow(other.shared_from_this());
    _isView = true;
    // On::View is served first, so the view has its converted value before handlers queued through
    // it are called with it.
    other.on(On::View, [self = shared_from_this(), convert](FutureCore& source) {
        self->_isImmediate = source._isImmediate;
        if (source._outcome.hasException())
            self->_outcome = source._outcome;
        else
            convert(*self, source);
        // Closing alone marks the view complete. Its handlers wait in the source's list and run
        // from there, so complete() is not called.
        HandlerList none(self->close());
    });
}

}
