#pragma once
// The hash of an asset bundle's content, written as 32 hexadecimal digits. The tool that builds the
// bundles makes it, in a way of its own: the game compares hashes with each other, and computes none.
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Tavik {

struct Hash128 {
    std::uint64_t high = 0, low = 0;

    bool isValid() const { return high || low; }
    bool operator==(const Hash128&) const = default;

    std::string toText() const;
    static std::optional<Hash128> fromText(std::string_view text);
};

}
