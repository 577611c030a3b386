#pragma once
// Files can be stored and served scrambled: with every bit inverted. Scrambling them again gives the plain
// bytes; nothing tells the two forms apart.
#include <filesystem>

#include "platform/assets/storage.h"

namespace Tavik {

// Both throw ArgumentOutOfRangeException, and write nothing, where a stretch does not lie inside its bytes.
struct BitInvertCryptoTransform {
    // Returns how many it has written. Input and output may be the same stretch.
    static std::size_t TransformBlock(const Bytes& input, std::size_t inputOffset, std::size_t count,
                                      Bytes& output, std::size_t outputOffset);
    static Bytes TransformFinalBlock(const Bytes& input, std::size_t inputOffset, std::size_t count);
};

namespace EncryptionHelper {

Bytes decrypt(Bytes data);
Bytes decryptFile(const std::filesystem::path& file);  // throws when it cannot be read

}

}
