#pragma once
// The player's VIP level. The game has no such levels yet: it is always 0.

namespace ZephGameEngine {

struct VipController {
    static VipController& instance() {
        static VipController instance;
        return instance;
    }
    int getVipLevel() const { return 0; }
};

}
