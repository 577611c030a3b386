#pragma once
// Short texts for large numbers: 12345 shows as 12.35K, with the marks of the player's language.
#include <cstdint>
#include <string>

namespace Tavik {

struct NumberExtension {
    // Below 10,000 the number itself; from 2^31 on "∞".
    static std::string toDisplayString(std::int64_t value);
    static std::string toDisplayString(std::int32_t value) { return toDisplayString(std::int64_t(value)); }
    // The same with up to two decimals below 10,000; nothing for 0.
    static std::string toDisplayString(float value);
};

}
