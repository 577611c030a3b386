#include "basics/registration.h"

#include <utility>

#include "basics/log.h"

namespace runtime {

RegistrationGroup::~RegistrationGroup() {
    try {
        unregister();
    } catch (...) {
        Log::caught("listener handle");
    }
}

void RegistrationGroup::unregister() {
    if (_all.empty()) return;
    // Taken out first: a listener may hold the last pointer to the group's owner. In exchange the group gets
    // the room of the one that ended before it, so that filling it again allocates nothing.
    static auto& spareRoom = *new std::vector<Registration>;
    auto ending = std::exchange(_all, std::exchange(spareRoom, {}));
    try {
        for (auto i = ending.size(); i-- > 0;) ending[i].unregister();
    } catch (...) {
        _all.insert(_all.begin(), ending.begin(), ending.end());
        throw;
    }
    ending.clear();
    spareRoom = std::move(ending);
}

Registration RegistrationGroup::asOne(RegistrationGroup group) {
    struct Body final : RegistrationBody {
        RegistrationGroup group;
        explicit Body(RegistrationGroup g) : group(std::move(g)) {}
        void unregister() override { group.unregister(); }
    };
    return Registration(std::make_shared<Body>(std::move(group)));
}

}
