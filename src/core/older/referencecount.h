#pragma once
// Records who uses which shared targets, so that those which nobody uses any more can be let go together.
#include <algorithm>
#include <functional>
#include <mutex>

#include "basics/names.h"

namespace ZephEngine {

template <class Client, class Target> class ReferenceCount {
public:
    // A client uses a target or not; saying it twice changes nothing.
    void makeReference(const Client& client, const List<Target>& targets) {
        std::lock_guard hold(_lock);
        for (const Target& target : targets) {
            auto& clients = _clients.obtain(target);
            if (find(clients, client) == clients.end()) clients.push_back(client);
        }
    }
    void removeReference(const Client& client, const List<Target>& targets) {
        std::lock_guard hold(_lock);
        for (const Target& target : targets)
            if (auto* clients = _clients.find(target)) {
                auto found = find(*clients, client);
                if (found != clients->end()) clients->erase(found);
            }
    }
    void removeAllReferences() {
        std::lock_guard hold(_lock);
        for (auto [target, clients] : _clients) clients.clear();
    }

    // Forgets all targets without a client and hands them to `onPurge`, also when there are none.
    void purge(const std::function<void(const List<Target>&)>& onPurge) {
        std::lock_guard hold(_lock);
        List<Target> unused;
        for (auto [target, clients] : _clients)
            if (clients.empty()) unused.push_back(target);
        for (const Target& target : unused) _clients.remove(target);
        onPurge(unused);
    }

private:
    static auto find(List<Client>& clients, const Client& client) {
        return std::find_if(clients.begin(), clients.end(),
                            [&](const Client& other) { return DefaultEquals<Client>()(other, client); });
    }

    std::recursive_mutex _lock;
    OrderedMap<Target, List<Client>> _clients;
};

}
