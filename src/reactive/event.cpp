#include "reactive/event.h"

namespace Tavik {

using runtime::Closure;

// Ends the listening when it is destroyed.
struct EventCore::Handle final : runtime::RegistrationBody {
    Held<EventCore> core;  // none once the listening has ended
    std::shared_ptr<void> owner;
    int slot;

    Handle(EventCore* c, int s) : core(c), owner(c->_owner.lock()), slot(s) {}
    ~Handle() override { unregister(); }
    void unregister() override {
        if (core) core->remove(slot);
    }
};

// Stands for an empty callback, so that every fire logs the mistake.
static Closure* missingListener() {
    static Closure missing{1, [](Closure*, const void*) { runtime::throwMissing("Callback"); }};
    hold(&missing);
    return &missing;
}

Registration EventCore::add(Closure* listener, bool once) {
    if (!listener) listener = missingListener();
    int at = _free < 0 ? static_cast<int>(_slots.size()) : _free;
    auto handle = std::make_shared<Handle>(this, at);
    if (_free < 0)
        _slots.emplace_back();
    else
        _free = _slots[at].nextFree;
    _slots[at] = {listener, handle.get()};
    _slots[at].once = once;
    ++_count;
    return Registration(std::move(handle));
}

void EventCore::remove(int at) {
    Slot gone = std::exchange(_slots[at], Slot{});
    _slots[at].nextFree = std::exchange(_free, at);
    if (--_count == 0) {  // the next listener starts at slot 0 again
        std::vector<Slot>().swap(_slots);
        _free = -1;
    }
    // What goes now may own this event, or reach it again from a destructor.
    auto core = std::move(gone.handle->core);
    auto owner = std::move(gone.handle->owner);
    runtime::release(gone.listener);
}

void EventCore::fire(const void* args) {
    Held<EventCore> self(this);
    std::vector<std::exception_ptr> errors;
    for (std::size_t i = 0; i < _slots.size(); ++i) {
        if (!_slots[i].listener || _slots[i].spent) continue;
        Held<Closure> listener(_slots[i].listener);
        bool once = _slots[i].spent = _slots[i].once;
        try {
            listener->call(listener.get(), args);
        } catch (const std::exception&) {
            errors.push_back(std::current_exception());
        }
        // The slot may hold a newcomer by now, whose call is not under way.
        if (once && i < _slots.size() && _slots[i].spent) remove(static_cast<int>(i));
    }
    for (auto& error : errors) LogUtil::logException(error);
}

void EventCore::clear() {
    Held<EventCore> self(this);
    for (auto i = _slots.size(); i-- > 0;)
        if (i < _slots.size() && _slots[i].listener) remove(static_cast<int>(i));
}

}
