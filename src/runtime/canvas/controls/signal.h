#pragma once
// How a control tells of what happened to it:
//
//   listening += slider.changed.listen([this](float value) { ... });
//
// Listeners are called at once and in their order. One may end itself or others while it runs.
#include "basics/callback.h"
#include "basics/registration.h"

namespace runtime {

template <class... A> class Signal {
public:
    Registration listen(Callback<A...> callback) {
        std::erase_if(_entries, [](auto& entry) { return entry.expired(); });
        auto entry = std::make_shared<Entry>();
        entry->callback = std::move(callback);
        _entries.push_back(entry);
        return Registration(entry);
    }

    void fire(const A&... values) const {
        for (auto& known : std::vector(_entries))
            if (auto entry = known.lock(); entry && entry->callback) entry->callback(values...);
    }

private:
    struct Entry : RegistrationBody {
        Callback<A...> callback;
        void unregister() override { callback = nullptr; }
    };
    std::vector<std::weak_ptr<Entry>> _entries;
};

}
