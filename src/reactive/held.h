#pragma once
// A counted pointer for one thread. hold(T*) and release(T*) do the counting and accept null.
#include <utility>

namespace Tavik {

template <class T> class Held {
public:
    Held() = default;
    explicit Held(T* target) : _target(target) { hold(_target); }
    Held(const Held& o) : Held(o._target) {}
    Held(Held&& o) noexcept : _target(std::exchange(o._target, nullptr)) {}
    Held& operator=(Held o) noexcept {
        std::swap(_target, o._target);
        return *this;
    }
    ~Held() { release(_target); }

    T* get() const { return _target; }
    T* operator->() const { return _target; }
    explicit operator bool() const { return _target; }

private:
    T* _target = nullptr;
};

}
