/*
 * Draws random keys, with below as the one source behind both kinds of text.
 */
#include "mainbase/save/newkeys.h"

#include <random>
#include <string_view>

namespace Tavik::NewKeys {

int below(int limit) {
    static std::mt19937_64 source(std::uint64_t{std::random_device()()} << 32 | std::random_device()());
    // Both ends count, so limit must be at least 1: 6 gives 0 to 5.
    return std::uniform_int_distribution(0, limit - 1)(source);
}

static char oneOf(std::string_view alphabet) { return alphabet[below(int(alphabet.size()))]; }

std::string guid() {
    std::string text = "xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx";
    for (char& c : text) {
        if (c == 'x') c = oneOf("0123456789abcdef");
        // With the fixed 4, this marks a random (version 4) UUID.
        if (c == 'y') c = oneOf("89ab");
    }
    return text;
}

std::string lettersAndDigits(int length) {
    std::string text;
    for (int i = 0; i < length; ++i)
        text += oneOf("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789");
    return text;
}

}
