/*
 * Connects registrations with the event that calls them. The list holds bare pointers to handles;
 * each handle holds the event strongly and takes itself out of the list when it ends. A fire walks
 * the list, gathers what listeners throw, and only after a clean walk works off the queue of
 * newcomers and later fires. While `_firing` is set the list neither grows nor shrinks: additions
 * are queued and removals leave a null behind.
 */
#include "core/events/smartevent.h"

#include <algorithm>

#include "basics/names.h"

namespace ZephEngine {

static std::string textOf(const std::vector<std::exception_ptr>& exceptions) {
    std::vector<std::string> texts;
    for (auto& exception : exceptions) texts.push_back(toText(exception));
    return "[EventFireException: exceptions:\n" + joinText(texts, "\n") + "]";
}

// The base is built before the member, so the text is made while `all` still has its contents.
EventFireException::EventFireException(std::vector<std::exception_ptr> all)
    : Exception(textOf(all)), exceptions(std::move(all)) {}

// Owns the listener; the event only knows where the handle is.
struct SmartEventCore::Handle final : runtime::RegistrationBody {
    std::shared_ptr<SmartEventCore> event;  // none: ended
    std::shared_ptr<void> owner;
    Listener listener;
    bool once;

    Handle(SmartEventCore& e, Listener l, bool o)
        : event(e.shared_from_this()),
          owner(e._owner ? e._owner() : nullptr),
          listener(std::move(l)),
          once(o) {}
    ~Handle() override { unregister(); }

    // An empty `event` marks the handle as ended, which makes a second call, or the destructor
    // after an explicit end, do nothing. The locals die in reverse order: listener, then owner,
    // and the event last.
    void unregister() override {
        if (!event) return;
        // These go when all is done: their end may reach the event again, and this handle.
        auto goneEvent = std::move(event);
        auto goneOwner = std::move(owner);
        auto goneListener = std::move(listener);
        goneEvent->remove(this);
    }
};

Registration SmartEventCore::add(Listener listener, bool once) {
    auto handle = std::make_shared<Handle>(*this, std::move(listener), once);
    if (_firing) {
        LogUtil::logWarning("Registration during event firing - Queuing Registration");
        // Held weakly, so a registration dropped before the fire ends never joins the list. One
        // ended but not yet freed is told by its empty `event`.
        _deferred.push([this, waiting = std::weak_ptr(handle)] {
            auto handle = waiting.lock();
            if (handle && handle->event) _handles.push_back(handle.get());
        });
    } else {
        _handles.push_back(handle.get());
    }
    return Registration(std::move(handle));
}

void SmartEventCore::remove(Handle* handle) {
    auto found = std::find(_handles.rbegin(), _handles.rend(), handle);
    if (found == _handles.rend()) return;  // it still waits for the end of a fire
    // Nulling the slot keeps the indexes of the running walk valid; callAll sweeps the gaps out at
    // its end.
    if (_firing)
        *found = nullptr;
    else
        _handles.erase(std::next(found).base());
}

void SmartEventCore::fire(const void* args) {
    auto self = shared_from_this();  // a listener may destroy the event
    std::vector<std::exception_ptr> errors;
    callAll(args, errors);
    if (!errors.empty()) {
        for (auto& error : errors) LogUtil::logException(error);
        throw EventFireException(std::move(errors));
    }
    while (!_deferred.empty()) _deferred.pop()();
}

void SmartEventCore::callAll(const void* args, std::vector<std::exception_ptr>& errors) {
    _firing = true;
    // Runs on every way out, also when something not derived from std::exception leaves the loop,
    // so the event cannot stay stuck in firing.
    ScopeGuard end([this] {
        _firing = false;
        std::erase(_handles, nullptr);
    });
    // Until the end nobody joins the list and nobody changes place.
    for (std::size_t i = 0; i < _handles.size(); ++i) {
        if (!_handles[i]) continue;
        // The copy keeps the callable alive when the listener ends its own registration during the
        // call.
        Listener listener = _handles[i]->listener;
        if (!listener) continue;
        try {
            listener.call(args);
            // The slot is checked again because the call may have ended the handle. A throw skips
            // this line, so a one-time listener that failed stays for the next fire.
            if (_handles[i] && _handles[i]->once) _handles[i]->unregister();
        } catch (const std::exception&) {
            errors.push_back(std::current_exception());
        }
    }
}

void SmartEventCore::fireLater(Callback<> fire, const std::string& values) {
    _deferred.push(std::move(fire));
    LogUtil::logWarning("WARNING: Recursive call of SmartEvent.fire() is not recommended - Value: " + values);
}

void SmartEventCore::clear() {
    auto self = shared_from_this();
    // Ending one handle may end others through what its listener owned, so the index is checked
    // against the current size each time.
    for (auto i = _handles.size(); i-- > 0;)
        if (i < _handles.size() && _handles[i]) _handles[i]->unregister();
    // The queue is emptied before its callbacks are destroyed, so whatever their end sets off
    // finds it already empty.
    auto dropped = std::exchange(_deferred, {});
}

}
