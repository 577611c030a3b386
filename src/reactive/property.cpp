#include "reactive/property.h"

namespace Tavik {

using runtime::Closure;

struct PropertyCore::Listener final : runtime::RegistrationBody {
    Closure* call;  // none once it has ended
    bool once;
    bool spent = false;  // its one call is under way

    Listener(Closure* c, bool o) : call(c), once(o) {}
    ~Listener() override { unregister(); }
    void unregister() override { runtime::release(std::exchange(call, nullptr)); }
};

Registration PropertyCore::add(Closure* listener, bool once) {
    auto added = std::make_shared<Listener>(listener, once);
    // Those that have ended make room before the list grows.
    if (_passes == 0 && _listeners.size() == _listeners.capacity())
        std::erase_if(_listeners, [](const auto& l) { return !l->call; });
    _listeners.push_back(added);
    return Registration(std::move(added));
}

void PropertyCore::fire(const void* args) {
    ++_passes;
    ScopeGuard end([this] {
        if (--_passes == 0 && _disposed) dispose();
    });
    for (std::size_t i = 0; i < _listeners.size(); ++i) {
        Listener& listener = *_listeners[i];
        if (!listener.call || listener.spent) continue;
        Held<Closure> call(listener.call);
        listener.spent = listener.once;
        ScopeGuard over([&] { listener.spent = false; });
        call->call(call.get(), args);
        if (listener.once) listener.unregister();  // not when it failed
    }
}

void PropertyCore::dispose() {
    _disposed = true;
    if (_passes > 0) return;
    auto gone = std::move(_listeners);  // their ends may reach this property again
}

}
