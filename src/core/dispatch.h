#pragma once
// Calls a callback if there is one.

namespace ZephEngine::ActionExtension {

template <class F, class... A> void dispatch(const F& action, const A&... arguments) {
    if (action) action(arguments...);
}

}
