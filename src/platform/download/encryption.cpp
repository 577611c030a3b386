#include "platform/download/encryption.h"

#include "runtime/store/files.h"

namespace Tavik::EncryptionHelper {

Bytes decrypt(Bytes data) {
    BitInvertCryptoTransform::transform(data);
    return data;
}

Bytes decryptFile(const std::filesystem::path& file) { return decrypt(toBytes(runtime::readFile(file))); }

}
