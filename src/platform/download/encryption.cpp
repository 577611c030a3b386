/*
 * Inverts the bits of byte stretches and of whole files. All of it goes through TransformBlock(),
 * which checks both stretches before it writes a byte. decrypt() runs it in place over its own
 * copy, so the caller's bytes stay as they are.
 */
#include "platform/download/encryption.h"

#include "runtime/store/files.h"

namespace Tavik {

static void checkStretch(const Bytes& bytes, std::size_t offset, std::size_t count) {
    // Subtracts because offset + count could wrap round. Of 10 bytes, offset 8 leaves 2, so a
    // count of 3 throws, while offset 10 with count 0 passes.
    if (offset > bytes.size() || count > bytes.size() - offset) throw ArgumentOutOfRangeException("count");
}

std::size_t BitInvertCryptoTransform::TransformBlock(const Bytes& input, std::size_t inputOffset,
                                                     std::size_t count, Bytes& output,
                                                     std::size_t outputOffset) {
    checkStretch(input, inputOffset, count);
    checkStretch(output, outputOffset, count);
    auto from = input.begin() + inputOffset;
    std::transform(from, from + count, output.begin() + outputOffset, std::bit_not<std::uint8_t>());
    return count;
}

Bytes BitInvertCryptoTransform::TransformFinalBlock(const Bytes& input, std::size_t inputOffset,
                                                    std::size_t count) {
    checkStretch(input, inputOffset, count);
    Bytes output(count);
    TransformBlock(input, inputOffset, count, output, 0);
    return output;
}

Bytes EncryptionHelper::decrypt(Bytes data) {
    BitInvertCryptoTransform::TransformBlock(data, 0, data.size(), data, 0);
    return data;
}

Bytes EncryptionHelper::decryptFile(const std::filesystem::path& file) {
    return decrypt(toBytes(runtime::readFile(file)));
}

}
