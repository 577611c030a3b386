#pragma once
// Counts the hits that one skill sends out: targets tell one from another by these numbers.
//
// It begins anywhere, so that two skills seldom use the same number, and it does so at its first use in each
// battle. Skills are loaded once and kept, and a battle must not depend on what was played before it.
#include <cstdint>

namespace Tavik {

class RequestNumbers {
public:
    std::uint16_t next();

private:
    int _battle = -1;
    std::uint16_t _next = 0;
};

}
