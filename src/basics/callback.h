#pragma once
// A function value that is cheap to copy: copies share one closure. Calling an empty one throws.
//
// Two callbacks are equal when they are copies of one, or name the same member function of the same object:
// Callback<>{this, &Projectile::onClock}. The closures are counted without atomics: a callback belongs to one
// thread, and may be moved to another one as a whole.
#include <cstdint>
#include <tuple>
#include <type_traits>
#include <utility>

#include "basics/error.h"

namespace runtime {

// What code that knows no argument types sees of a closure. `args` points to a tuple of references.
struct Closure {
    std::uint32_t uses = 1;
    void (*call)(Closure*, const void* args) = nullptr;
    void (*drop)(Closure*) = nullptr;
    bool (*same)(const Closure*, const Closure*) = nullptr;  // none: equal to itself only
};
inline void hold(Closure* c) {
    if (c) ++c->uses;
}
inline void release(Closure* c) {
    if (c && --c->uses == 0) c->drop(c);
}
inline bool sameClosure(const Closure* a, const Closure* b) {
    return a == b || (a && b && a->same && a->call == b->call && a->same(a, b));
}

template <class... A> class Callback {
public:
    using Args = std::tuple<const A&...>;

    Callback() = default;
    Callback(std::nullptr_t) {}

    template <class F>
    requires(!std::is_same_v<std::remove_cvref_t<F>, Callback> && std::is_invocable_v<F&, const A&...>)
        Callback(F&& f)
        : Callback(std::in_place, std::forward<F>(f), nullptr) {}

    template <class T, class C, class R, class... P> Callback(T* object, R (C::*function)(P...)) {
        struct Bound {
            T* object;
            R (C::*function)(P...);
            void operator()(const A&... a) const { (object->*function)(a...); }
            bool operator==(const Bound&) const = default;
        };
        using Body = Holder<Bound>;
        *this = Callback(std::in_place, Bound{object, function}, [](const Closure* a, const Closure* b) {
            return static_cast<const Body*>(a)->fn == static_cast<const Body*>(b)->fn;
        });
    }

    Callback(const Callback& o) : _closure(o._closure) { hold(_closure); }
    Callback(Callback&& o) noexcept : _closure(std::exchange(o._closure, nullptr)) {}
    Callback& operator=(Callback o) noexcept {
        std::swap(_closure, o._closure);
        return *this;
    }
    ~Callback() { release(_closure); }

    explicit operator bool() const { return _closure; }
    bool operator==(const Callback& o) const { return sameClosure(_closure, o._closure); }

    void operator()(const A&... a) const {
        if (!_closure) [[unlikely]]
            throwMissing("Callback");
        Callback pinned(*this);  // it may drop itself while it runs
        Args args(a...);
        pinned._closure->call(pinned._closure, &args);
    }

    // One more hold on the closure, for compiled code that keeps listeners of all types.
    Closure* share() const {
        hold(_closure);
        return _closure;
    }

private:
    template <class Fn> struct Holder : Closure {
        Fn fn;
        explicit Holder(Fn f) : fn(std::move(f)) {}
    };
    template <class F> Callback(std::in_place_t, F&& f, bool (*same)(const Closure*, const Closure*)) {
        using Body = Holder<std::decay_t<F>>;
        auto* body = new Body(std::forward<F>(f));
        body->call = [](Closure* c, const void* args) {
            std::apply(static_cast<Body*>(c)->fn, *static_cast<const Args*>(args));
        };
        body->drop = [](Closure* c) { delete static_cast<Body*>(c); };
        body->same = same;
        _closure = body;
    }

    Closure* _closure = nullptr;
};

}
