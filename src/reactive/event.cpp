#include "reactive/event.h"

#include <memory_resource>

#include "basics/names.h"

namespace Tavik {

struct VoEventCore::Handle final : runtime::RegistrationBody {
    std::shared_ptr<VoEventCore> event;  // none once the listening has ended
    std::shared_ptr<void> owner;
    int slot;

    Handle(VoEventCore& e, int s)
        : event(e.shared_from_this()), owner(e._owner ? e._owner() : nullptr), slot(s) {}
    ~Handle() override { unregister(); }
    void unregister() override {
        if (event) event->remove(slot);
    }
};

// In a battle listeners come and go all the time. The room of one handle serves the next.
static std::pmr::polymorphic_allocator<> handleMemory() {
    static auto* memory = new std::pmr::unsynchronized_pool_resource;
    return memory;
}

Registration VoEventCore::add(Listener listener, bool once) {
    if (_free < 0) {
        _free = static_cast<int>(_slots.size());
        _slots.emplace_back();
    }
    auto handle = std::allocate_shared<Handle>(handleMemory(), *this, _free);
    Slot& slot = _slots[_free];
    _free = slot.nextFree;
    slot = {handle.get(), std::move(listener), -1, once};
    ++_count;
    return Registration(std::move(handle));
}

void VoEventCore::remove(int at) {
    Slot gone = std::exchange(_slots[at], Slot{});
    _slots[at].nextFree = std::exchange(_free, at);
    if (--_count == 0) {  // the next listener starts at slot 0 again
        _slots.clear();
        _free = -1;
    }
    // These go last, as does the listener: they may own this event, or reach it again from a destructor.
    auto event = std::move(gone.handle->event);
    auto owner = std::move(gone.handle->owner);
}

void VoEventCore::fire(const void* args) {
    std::vector<std::exception_ptr> errors;
    for (std::size_t i = 0; i < _slots.size(); ++i) {
        if (!_slots[i].handle || _slots[i].spent) continue;
        Listener listener = _slots[i].listener;
        bool once = _slots[i].spent = _slots[i].once;
        try {
            if (!listener) runtime::throwMissing("Callback");
            listener.call(args);
        } catch (const std::exception&) {
            errors.push_back(std::current_exception());
        } catch (...) {  // ends the fire; the listener waits for the next one
            if (i < _slots.size()) _slots[i].spent = false;
            throw;
        }
        // The slot may hold a newcomer by now, whose call is not under way.
        if (once && i < _slots.size() && _slots[i].spent) remove(static_cast<int>(i));
    }
    for (auto& error : errors) LogUtil::logException(error);
}

void VoEventCore::clear() {
    for (auto i = _slots.size(); i-- > 0;)
        if (i < _slots.size() && _slots[i].handle) remove(static_cast<int>(i));
}

}
