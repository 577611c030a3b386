#include "reactive/property.h"

#include "basics/names.h"

namespace Tavik {

struct PropertyCore::Entry {
    Listener listener;  // none once it has ended
    bool once;
    bool spent = false;  // its one call is under way

    Entry(Listener l, bool o) : listener(std::move(l)), once(o) {}
    void unregister() { auto gone = std::exchange(listener, {}); }
};

struct PropertyCore::Handle final : runtime::RegistrationBody {
    std::weak_ptr<Entry> entry;

    explicit Handle(std::weak_ptr<Entry> e) : entry(std::move(e)) {}
    ~Handle() override { unregister(); }
    void unregister() override {
        if (auto pinned = entry.lock()) pinned->unregister();
    }
};

Registration PropertyCore::add(Listener listener, bool once) {
    auto added = std::make_shared<Entry>(std::move(listener), once);
    // Those that have ended make room before the list grows.
    if (_passes == 0 && _entries.size() == _entries.capacity())
        std::erase_if(_entries, [](const auto& entry) { return !entry->listener; });
    _entries.push_back(added);
    return Registration(std::make_shared<Handle>(added));
}

void PropertyCore::keep(Registration handle) { _kept.push_back(std::move(handle)); }

void PropertyCore::fire(const void* args) {
    ++_passes;
    ScopeGuard end([this] {
        if (--_passes == 0 && _disposed) dispose();
    });
    // Newcomers are reached too. Until the end, nobody leaves the list.
    for (std::size_t i = 0; i < _entries.size(); ++i) {
        Entry& entry = *_entries[i];
        if (!entry.listener || entry.spent) continue;
        Listener listener = entry.listener;
        entry.spent = entry.once;
        ScopeGuard over([&] { entry.spent = false; });
        listener.call(args);
        if (entry.once) entry.unregister();  // not when it failed
    }
}

void PropertyCore::dispose() {
    _disposed = true;
    if (_passes > 0) return;
    auto gone = std::move(_entries);  // their ends may reach this property again
}

}
