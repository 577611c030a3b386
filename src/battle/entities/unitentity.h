#pragma once
// The handle of something that takes part in the battle.
#include <cstdint>

namespace Tavik {

struct UnitEntity {
    std::int32_t index = -1;
    std::int32_t version = 0;

    bool operator==(const UnitEntity&) const = default;
};

}
