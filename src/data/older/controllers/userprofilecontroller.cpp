/*
 * Makes the one controller, with an empty profile, on first use.
 */
#include "data/older/controllers/userprofilecontroller.h"

namespace ZephGameEngine {

UserProfileController& UserProfileController::instance() {
    static auto* const instance = new UserProfileController{makePtr<Profile>()};
    return *instance;
}

}
