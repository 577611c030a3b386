#pragma once
// Keeps files from the web on the device, one version of each.
//
// The file https://x/y/hero.bundle in version 7 is fetched from https://x/y/hero.7.bundle and kept as
// <cache>/hero/hero.7.bundle. Files of the same name share one folder, whatever their address.
#include <deque>
#include <filesystem>
#include <map>

#include "platform/download/cachestoragebase.h"

namespace Tavik {

class PersistentCacheStorage : public CacheStorageBase {
public:
    // The cache is a folder of that name in the game's data folder.
    PersistentCacheStorage(std::string_view cacheMainDirName, int maxConcurrentDownload, int maxRetryCount);

    bool cacheFull() const override { return false; }
    Future<CacheFileGetResult> getFile(const std::string& path, const std::string& version,
                                       bool downloadOnly) override;
    void prefetch(const std::string& path, const std::string& version) override;
    Future<CacheStatus> checkCacheStatus(const std::string& path, const std::string& version) override;
    Future<bool> deleteCache(const std::string& path, const std::string& version) override;
    Future<bool> cleanUpUnusedCache(const std::vector<CacheFileData>& reservedFiles,
                                    const std::vector<std::string>& searchPatterns) override;

protected:
    virtual Bytes readFile(const std::filesystem::path& file);

private:
    std::filesystem::path getCacheFileFullPath(const std::string& path, const std::string& version) const;
    CacheStatus getCacheStatus(const std::string& path, const std::string& version) const;
    Future<Bytes> downloadFile(const std::string& path, const std::string& version,
                               CacheDownloadPriority priority);
    Future<bool> saveFile(const std::filesystem::path& file, const Bytes& data);
    void startSave(const std::filesystem::path& folder);

    const std::filesystem::path _cacheDirPath;
    struct PendingSave {
        std::filesystem::path file;
        std::string bytes;
        Promise<bool> done;  // those who wait for it keep this cache alive
    };
    std::map<std::filesystem::path, std::deque<PendingSave>> _saves;  // by folder; the first is under way
};

}
