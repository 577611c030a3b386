#pragma once
// Runs an action when the scope is left, also by an exception:  ScopeGuard restore([&] { _firing = false; });
#include <utility>

namespace runtime {

template <class Action> class [[nodiscard]] ScopeGuard {
public:
    explicit ScopeGuard(Action action) : _action(std::move(action)) {}
    ScopeGuard(const ScopeGuard&) = delete;
    ScopeGuard& operator=(const ScopeGuard&) = delete;
    ~ScopeGuard() { _action(); }

private:
    Action _action;
};

}
