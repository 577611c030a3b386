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
    // Taken out first: a listener may hold the last pointer to the group's owner.
    auto ending = std::exchange(_all, {});
    try {
        for (auto i = ending.size(); i-- > 0;) ending[i].unregister();
    } catch (...) {
        _all.insert(_all.begin(), ending.begin(), ending.end());
        throw;
    }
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
