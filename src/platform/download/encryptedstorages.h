#pragma once
// Storages for scrambled files: whoever reads gets the plain bytes.
#include "platform/download/encryption.h"
#include "platform/download/persistentcachestorage.h"

namespace Tavik {

// Keeps the files as they came, scrambled. Bytes that were only fetched ahead are given out like that too.
class EncryptedPersistentCacheStorage : public PersistentCacheStorage {
public:
    using PersistentCacheStorage::PersistentCacheStorage;

protected:
    Bytes readFile(const std::filesystem::path& file) override { return EncryptionHelper::decryptFile(file); }
    Bytes readDownloadedData(const Bytes& data) override { return EncryptionHelper::decrypt(data); }
};

class EncryptedWebStorage : public WebStorage {
public:
    using WebStorage::WebStorage;
    Future<Bytes> getContent(const std::string& path, const std::string& version) override {
        return WebStorage::getContent(path, version).map(EncryptionHelper::decrypt);
    }
};

}
