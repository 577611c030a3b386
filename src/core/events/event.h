#pragma once
// What others see of an event: they may listen, only its owner fires. docs/choosing.md tells which kind of
// event to use.
#include <functional>

#include "basics/names.h"

namespace ZephEngine {

// Tells whom a new handle of an event keeps alive, if anybody.
using FindOwner = std::function<std::shared_ptr<void>()>;

// What the listeners of one fire see: a copy of the value, or the object itself where it is more than a
// value.
template <class T> using Fired =
    std::conditional_t<std::is_copy_constructible_v<T> && !std::is_polymorphic_v<T>, T, const T&>;

template <class... A> class Event {
public:
    virtual ~Event() = default;
    virtual Registration register_(Callback<A...> listener) = 0;
    // For one call only.
    virtual Registration registerOnce(Callback<A...> listener) = 0;
};

}
