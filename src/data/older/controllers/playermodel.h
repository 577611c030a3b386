#pragma once
// The controllers of this folder know of the player what they have been told, and conditions ask them. The
// game's services tell it anew for each condition that is made.
#include <functional>

namespace ZephGameEngine {

struct PlayerModel {
    static void refresh() {
        if (teller()) teller()();
    }
    static void setTeller(std::function<void()> tell) { teller() = std::move(tell); }

private:
    static std::function<void()>& teller() {
        static auto* const tell = new std::function<void()>;
        return *tell;
    }
};

}
