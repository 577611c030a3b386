#pragma once
// Named facts about the player: "userId", and under "levelRecord" the account level.
//
// The first call of `instance` and reading are safe on any thread as long as nobody writes.
#include "reactive/older/map.h"

namespace ZephGameEngine {

struct UserProfileController {
    static UserProfileController& instance();

    using Profile = ZephEngine::observable::MutableMap<std::string, std::string>;
    const Ptr<Profile> profile;
};

}
