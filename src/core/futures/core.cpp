#include "core/futures/core.h"

#include "basics/error.h"
#include "core/futures/promiselogging.h"

namespace ZephEngine {

FutureCore::Handler FutureCore::_closed{On::View};

// The handlers of one completion, in the order in which they were added.
class FutureCore::HandlerList {
public:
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

FutureCore::~FutureCore() { HandlerList dropped(_handlers); }

float FutureCore::progress() const {
    if (isCompleted()) return _immediate && _outcome->hasException() ? 0.0f : 1.0f;
    if (_progress) return _progress();
    auto other = _followed.lock();
    return other ? other->progress() : 0.0f;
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

void FutureCore::add(std::unique_ptr<Handler> handler) {
    if (auto shown = _isView ? _followed.lock() : nullptr) {
        On event = handler->event;
        return shown->on(event, [self = shared_from_this(), handler = std::move(handler)](FutureCore&) {
            handler->run(*self);
        });
    }
    Handler* newest = _handlers.load(std::memory_order_acquire);
    do {
        if (newest == &_closed) {
            if (happened(handler->event)) handler->run(*this);
            return;
        }
        handler->next = newest;
    } while (!_handlers.compare_exchange_weak(newest, handler.get(), std::memory_order_acq_rel));
    handler.release();
}

FutureCore::Handler* FutureCore::close(const ValidationBase& outcome) {
    _outcome = &outcome;
    _progress = nullptr;
    _followed.reset();
    return _handlers.exchange(&_closed, std::memory_order_acq_rel);
}

void FutureCore::complete(const ValidationBase& outcome) {
    auto pinned = shared_from_this();  // a handler may drop the last owner
    HandlerList handlers(close(outcome));
    handlers.run(On::View, *this);
    bool observed = handlers.run(On::Completion, *this);
    observed |= handlers.run(outcome.hasException() ? On::Failure : On::Success, *this);
    if (outcome.hasException() && !observed) PromiseLogging::reportUnhandled(outcome.exception());
}

void FutureCore::setOutcome(const ValidationBase& outcome, bool immediate) {
    _immediate = immediate;
    HandlerList dropped(close(outcome));
}

void FutureCore::throwNoValue() const {
    if (!isCompleted()) throw runtime::Exception("incomplete future");
    if (auto error = exception()) std::rethrow_exception(error);
    throw runtime::Exception();  // rejected without telling why
}

float Awaited::progress() const {
    auto future = get();
    return future ? future->progress() : 0.0f;
}

}
