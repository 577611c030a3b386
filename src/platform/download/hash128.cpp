/*
 * Writes a 128-bit hash as 32 lowercase digits, high half first and padded with zeros, and reads
 * it back in either case.
 */
#include "platform/download/hash128.h"

#include <fmt/format.h>

#include <charconv>

namespace Tavik {

std::string Hash128::toText() const { return fmt::format("{:016x}{:016x}", high, low); }

std::optional<Hash128> Hash128::fromText(std::string_view text) {
    // With 16 proven digits for each half, neither conversion below can fail or overflow.
    if (text.size() != 32 || text.find_first_not_of("0123456789abcdefABCDEF") != text.npos) return {};
    Hash128 hash;
    std::from_chars(text.data(), text.data() + 16, hash.high, 16);
    std::from_chars(text.data() + 16, text.data() + 32, hash.low, 16);
    return hash;
}

}
