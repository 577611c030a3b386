/*
 * Keeps callbacks until the operation completes, then calls each that has not been taken back. The
 * list holds weak pointers only, so the returned handle is what keeps a listener alive.
 */
#include "runtime/time/operation.h"

#include <utility>

#include "basics/log.h"

namespace runtime {

struct Operation::Listener final : RegistrationBody {
    Callback<> callback;
    explicit Listener(Callback<> c) : callback(std::move(c)) {}
    void unregister() override { callback = nullptr; }
};

Registration Operation::onCompleted(Callback<> callback) {
    if (_done) {
        callback();
        return {};
    }
    auto listener = std::make_shared<Listener>(std::move(callback));
    _listeners.push_back(listener);
    return Registration(std::move(listener));
}

void Operation::complete() {
    // Set before the callbacks run: one that registers another has it called at once.
    if (std::exchange(_done, true)) return;
    for (auto& weak : std::exchange(_listeners, {})) try {
            if (auto listener = weak.lock())
                if (auto callback = std::exchange(listener->callback, nullptr)) callback();
        } catch (...) {
            Log::caught("the end of an operation");
        }
}

}
