#pragma once
// A function value that is cheap to copy: copies share one closure. Calling an empty one throws.
//
// Two callbacks are equal when they are copies of one, name the same free function, or the same member
// function of the same object: Callback<>{this, &Projectile::onClock}. The closures are counted without
// atomics: a callback belongs to one thread, and may be moved to another one as a whole.
#include <cstdint>
#include <tuple>
#include <type_traits>
#include <utility>

#include "basics/error.h"

namespace runtime {

// A callback without its argument types. Code that serves events of all types keeps its callbacks as these.
class Listener {
public:
    Listener() = default;
    Listener(const Listener& o) : _closure(o._closure) {
        if (_closure) ++_closure->uses;
    }
    Listener(Listener&& o) noexcept : _closure(std::exchange(o._closure, nullptr)) {}
    Listener& operator=(Listener o) noexcept {
        std::swap(_closure, o._closure);
        return *this;
    }
    ~Listener() {
        if (_closure && --_closure->uses == 0) _closure->drop(_closure);
    }

    explicit operator bool() const { return _closure; }
    bool operator==(const Listener& o) const {
        const Closure *a = _closure, *b = o._closure;
        return a == b || (a && b && a->same && a->call == b->call && a->same(a, b));
    }

    // `args` points to the callback's Args. Call a copy: the listener may be dropped by what it does.
    void call(const void* args) const { _closure->call(_closure, args); }

protected:
    struct Closure {
        std::uint32_t uses = 1;
        void (*call)(Closure*, const void* args) = nullptr;
        void (*drop)(Closure*) = nullptr;
        bool (*same)(const Closure*, const Closure*) = nullptr;  // none: equal to itself only
    };
    explicit Listener(Closure* made) : _closure(made) {}

private:
    Closure* _closure = nullptr;
};

template <class... A> class Callback : public Listener {
public:
    using Args = std::tuple<const A&...>;

    Callback() = default;
    Callback(std::nullptr_t) {}

    // A null pointer, an empty std::function and an empty callback give an empty one.
    template <class F>
    requires(!std::is_same_v<std::remove_cvref_t<F>, Callback> && std::is_invocable_v<F&, const A&...>)
        Callback(F&& f)
        : Listener(wrap<std::decay_t<F>>(std::forward<F>(f))) {}

    // Throws ArgumentException where there is no object.
    template <class T, class C, class R, class... P> Callback(T* object, R (C::*function)(P...))
        : Listener(comparable(Bound<C, R (C::*)(P...)>{object, function})) {
        if (!object) [[unlikely]]
            throwNoObject();
    }

    void operator()(const A&... a) const {
        if (!*this) [[unlikely]]
            throwMissing("Callback");
        Callback pinned(*this);  // it may drop itself while it runs
        Args args(a...);
        pinned.call(&args);
    }

private:
    template <class F> struct Body : Closure {
        F fn;
        explicit Body(F f) : fn(std::move(f)) {
            this->call = callBody;
            this->drop = dropBody;
        }
        static void callBody(Closure* c, const void* args) {
            callWith(static_cast<Body*>(c)->fn, *static_cast<const Args*>(args),
                     std::index_sequence_for<A...>());
        }
        template <std::size_t... I> static void callWith(F& fn, const Args& args, std::index_sequence<I...>) {
            fn(std::get<I>(args)...);
        }
        static void dropBody(Closure* c) { delete static_cast<Body*>(c); }
    };
    // `C` is the class that declares the function, through whichever class the object was named.
    template <class C, class Function> struct Bound {
        C* object;
        Function function;
        void operator()(const A&... a) const { (object->*function)(a...); }
        bool operator==(const Bound&) const = default;
    };

    template <class F> static Closure* wrap(F f) {
        if constexpr (std::is_pointer_v<F>)
            return f ? comparable(f) : nullptr;
        else if constexpr (std::is_base_of_v<Listener, F> || requires { f.target_type(); })
            return f ? new Body<F>(std::move(f)) : nullptr;
        else
            return new Body<F>(std::move(f));
    }
    template <class F> static Closure* comparable(F f) {
        auto* body = new Body<F>(f);
        body->same = [](const Closure* a, const Closure* b) {
            return static_cast<const Body<F>*>(a)->fn == static_cast<const Body<F>*>(b)->fn;
        };
        return body;
    }
};

}
