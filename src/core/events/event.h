#pragma once
// What others see of an event: they may listen, only its owner fires.
#include "basics/names.h"

namespace ZephEngine {

template <class... A> class Event {
public:
    virtual ~Event() = default;
    virtual Registration register_(Callback<A...> listener) = 0;
    // For one call only.
    virtual Registration registerOnce(Callback<A...> listener) = 0;
};

}
