/*
 * Hands out 16-bit numbers in sequence, starting afresh when the battle number changes.
 */
#include "battle/combat/requestnumbers.h"

#include "battle/clock/dungeontime.h"
#include "runtime/random.h"

namespace Tavik {

std::uint16_t RequestNumbers::next() {
    if (_battle != DungeonTime::battleNumber()) {
        _battle = DungeonTime::battleNumber();
        _next = std::uint16_t(runtime::Random::range(0, UINT16_MAX));
    }
    // After 65535 it wraps round to 0.
    return _next++;
}

}
