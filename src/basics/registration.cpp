#include "basics/registration.h"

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
    // Read afresh at each step: ending one listener may end or add others.
    for (auto i = _all.size(); i-- > 0;)
        if (i < _all.size()) Registration(_all[i]).unregister();
    _all.clear();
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
