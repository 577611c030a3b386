#pragma once
// The typed event. Whoever listens keeps the handle that register_ returns; the event itself keeps nobody.
//
//   VoEvent<int, bool> cardSelected;
//   _handles += cardSelected.register_([this](int index, bool on) { ... });
//   cardSelected.fire(3, true);
//
// Listeners are called in the order of their slots. A slot that gets free goes to the next newcomer, so a
// late listener may be called early. A listener may do anything while it runs: end itself or others, who are
// then not called any more; add others, who are reached in the same fire when their slot is a later one; fire
// the same event, which calls everybody before the outer fire goes on; destroy the event.
//
// What listeners throw is logged when all have been called; who fires sees nothing of it.
//
// Every new event is one of these; docs/choosing.md tells of the others.
#include <vector>

#include "basics/names.h"
#include "core/events/event.h"

namespace Tavik {

// Anything whose listeners can all be dropped at once, whatever they are told.
class IClearableEvent {
public:
    virtual ~IClearableEvent() = default;
    virtual void clear() = 0;
};

// What others see of an event: they may listen and clear, only its owner fires.
template <class... A> class IVoEvent : public ZephEngine::Event<A...>, public IClearableEvent {};

// The listeners of an event, without its argument types. Lives as long as the event or one of its handles.
class VoEventCore : public std::enable_shared_from_this<VoEventCore> {
public:
    explicit VoEventCore(ZephEngine::FindOwner owner) : _owner(std::move(owner)) {}
    Registration add(Listener listener, bool once);
    // Hold the core while these run: a listener may destroy the event.
    void fire(const void* args);
    void clear();
    int count() const { return _count; }

private:
    struct Handle;
    struct Slot {
        Handle* handle = nullptr;  // none: the slot is free
        Listener listener;
        int nextFree = -1;  // the slot freed before this one
        bool once = false;
        bool spent = false;  // a once-listener whose call is under way
    };
    void remove(int slot);

    std::vector<Slot> _slots;
    ZephEngine::FindOwner _owner;
    int _free = -1, _count = 0;
};

template <class... A> class VoEvent final : public IVoEvent<A...> {
public:
    VoEvent() = default;
    // Each handle keeps the owner alive, so that who listens to a container need not hold the container too.
    explicit VoEvent(ZephEngine::FindOwner owner) : _core(std::make_shared<VoEventCore>(std::move(owner))) {}
    VoEvent(const VoEvent&) = delete;
    VoEvent& operator=(const VoEvent&) = delete;

    Registration register_(Callback<A...> listener) override { return core()->add(listener, false); }
    Registration registerOnce(Callback<A...> listener) override { return core()->add(listener, true); }

    // All listeners see one copy of the values, whatever one of them does to where these came from.
    void fire(const A&... values) {
        if (count() > 0) fireCopies<ZephEngine::Fired<A>...>(values...);
    }

    // Ends all listeners, the last slot first. New ones are welcome.
    void clear() override {
        if (auto core = _core) core->clear();
    }
    int count() const { return _core ? _core->count() : 0; }

    // A callback that fires the event, whatever it is called with: what a button is given for its clicks.
    template <class... Sender>
    requires(sizeof...(A) == 0) operator Callback<Sender...>() {
        return [core = core()](const Sender&...) {
            std::tuple<> nothing;
            core->fire(&nothing);
        };
    }

private:
    template <class... Copy> void fireCopies(Copy... copies) {
        auto core = _core;
        typename Callback<A...>::Args args(copies...);
        core->fire(&args);
    }
    const std::shared_ptr<VoEventCore>& core() {
        if (!_core) _core = std::make_shared<VoEventCore>(nullptr);
        return _core;
    }

    std::shared_ptr<VoEventCore> _core;  // made for the first listener
};

}
