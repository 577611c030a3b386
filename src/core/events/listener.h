#pragma once
// One hold on a callback whose argument types only its event knows, for code that serves events of all types.
#include "basics/callback.h"

namespace ZephEngine {

class Listener {
public:
    Listener() = default;
    template <class... A> Listener(const runtime::Callback<A...>& callback) : _closure(callback.share()) {}
    Listener(const Listener& o) : _closure(o._closure) { hold(_closure); }
    Listener(Listener&& o) noexcept : _closure(std::exchange(o._closure, nullptr)) {}
    Listener& operator=(Listener o) noexcept {
        std::swap(_closure, o._closure);
        return *this;
    }
    ~Listener() { release(_closure); }

    explicit operator bool() const { return _closure; }
    bool operator==(const Listener& o) const { return sameClosure(_closure, o._closure); }

    // `args` points to the callback's Args. Call a copy: the listener may be dropped by what it does.
    void call(const void* args) const { _closure->call(_closure, args); }

private:
    runtime::Closure* _closure = nullptr;
};

}
