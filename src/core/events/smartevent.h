#pragma once
// The event that tells its owner when a listener failed. Who listens keeps the handle; without it the
// listening ends.
//
//   SmartEvent<int, std::string> renamed;
//   _handles += renamed.register_([](int id, const std::string& name) { ... });
//   renamed.fire(7, "Bat");
//
// Listeners are called in the order in which they came. Whoever comes during a fire waits for its end, and so
// does a fire from inside a listener, with a copy of its values: both log a warning and follow, in their
// order, when all listeners were called. A listener that throws stops nobody. All that was thrown is logged,
// then one EventFireException reaches the caller of `fire`, and what was to follow waits for the next fire
// that ends well.
//
// New events are VoEvents: see docs/choosing.md.
#include <tuple>
#include <vector>

#include "basics/names.h"
#include "core/events/event.h"
#include "core/pools/queue.h"

namespace ZephEngine {

struct EventFireException : Exception {
    explicit EventFireException(std::vector<std::exception_ptr> exceptions);
    std::string toText() const { return message(); }
    std::vector<std::exception_ptr> exceptions;
};

// What events of all argument types share. Lives as long as the event or one of its handles.
class SmartEventCore : public std::enable_shared_from_this<SmartEventCore> {
public:
    explicit SmartEventCore(FindOwner owner) : _owner(std::move(owner)) {}

    Registration add(Listener listener, bool once);
    void fire(const void* args);
    bool isEmpty() const { return _handles.empty() && _deferred.empty(); }
    bool firing() const { return _firing; }
    // Fires later, when the fire that is under way has ended. `values` is the text for the warning.
    void fireLater(Callback<> fire, const std::string& values);
    void clear();

private:
    struct Handle;
    void callAll(const void* args, std::vector<std::exception_ptr>& errors);
    void remove(Handle* handle);

    std::vector<Handle*> _handles;  // null: ended during this fire
    Queue<Callback<>> _deferred;    // newcomers and fires that wait for the end of a fire
    FindOwner _owner;
    bool _firing = false;
};

struct SmartEventBase {
    static inline bool DEBUG = false;  // log each fire of three values
};

template <class... A> class SmartEvent final : public Event<A...>, public SmartEventBase {
public:
    SmartEvent() = default;
    // Each handle keeps the owner alive, so that who listens to a container need not hold the container too.
    explicit SmartEvent(FindOwner owner) : _core(std::make_shared<SmartEventCore>(std::move(owner))) {}
    SmartEvent(const SmartEvent&) = delete;
    SmartEvent& operator=(const SmartEvent&) = delete;

    Registration register_(Callback<A...> listener) override { return core().add(listener, false); }
    // Ends by itself after the first call that does not throw.
    Registration registerOnce(Callback<A...> listener) override { return core().add(listener, true); }

    // All listeners see one copy of the values.
    void fire(const A&... values) {
        if constexpr (sizeof...(A) == 3) {
            if (DEBUG)
                LogUtil::log(formatText("SmartEvent<{0}, {1}, {2}> fire (before) - a: {3}, b: {4}, c: {5}",
                                        typeName<A>()..., values...));
        }
        if (!_core) return;
        if (_core->firing()) return fireLater(values...);
        if (!_core->isEmpty()) fireCopies(*_core, values...);
    }

    // Ends all listeners, the last one first, and drops what waits for the end of a fire.
    void clear() {
        if (_core) _core->clear();
    }

private:
    SmartEventCore& core() {
        if (!_core) _core = std::make_shared<SmartEventCore>(nullptr);
        return *_core;
    }
    static void fireCopies(SmartEventCore& core, A... copies) {
        typename Callback<A...>::Args args(copies...);
        core.fire(&args);
    }
    void fireLater(const A&... values) {
        std::string text;
        ((text += (text.empty() ? "" : ", ") + toText(values)), ...);
        auto again = [core = _core.get(), copies = std::tuple<A...>(values...)] {
            std::apply([core](const A&... values) { fireCopies(*core, values...); }, copies);
        };
        _core->fireLater(std::move(again), text);
    }

    std::shared_ptr<SmartEventCore> _core;  // made for the first listener
};

}
