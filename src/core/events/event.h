#pragma once
// What others see of an event: they may listen, only its owner fires. docs/choosing.md tells which kind of
// event to use.
#include <functional>

#include "basics/names.h"

namespace ZephEngine {

// Tells whom a new handle of an event keeps alive, if anybody.
using FindOwner = std::function<std::shared_ptr<void>()>;

template <class... A> class Event {
public:
    virtual ~Event() = default;
    virtual Registration register_(Callback<A...> listener) = 0;
    // For one call only.
    virtual Registration registerOnce(Callback<A...> listener) = 0;
};

}
