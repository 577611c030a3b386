#pragma once
// Files can be stored and served scrambled: with every bit inverted. Scrambling them again gives the plain
// bytes; nothing tells the two forms apart.
#include <filesystem>
#include <span>

#include "platform/assets/storage.h"

namespace Tavik {

struct BitInvertCryptoTransform {
    static void transform(std::span<std::uint8_t> data) {
        for (auto& byte : data) byte = ~byte;
    }
};

namespace EncryptionHelper {

Bytes decrypt(Bytes data);
Bytes decryptFile(const std::filesystem::path& file);  // throws when it cannot be read

}

}
