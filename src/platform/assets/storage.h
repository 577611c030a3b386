#pragma once
// Files fetched by their path: straight from where they lie, or through a cache on the device.
#include <cstdint>
#include <vector>

#include "core/names.h"

namespace Tavik {

using Bytes = std::vector<std::uint8_t>;
inline Bytes toBytes(std::string_view text) {
    auto* begin = reinterpret_cast<const std::uint8_t*>(text.data());
    return Bytes(begin, begin + text.size());
}

// The version stands before the last extension: "hero.bundle" in version 7 is "hero.7.bundle". An empty one
// changes nothing.
std::string combinePathWithVersion(const std::string& path, const std::string& version);

class IAssetStorage {
public:
    virtual ~IAssetStorage() = default;
    // The bytes of a file, in the given version if there is one. Completes on the main thread; fails when the
    // file cannot be had.
    virtual Future<Bytes> getContent(const std::string& path, const std::string& version) = 0;
};

enum class CacheStatus { Unavailable, OutDated, Available };

struct CacheFileData {
    std::string path, version;
};
struct CacheFileGetResult {
    Future<Bytes> file;
    CacheStatus status = CacheStatus::Unavailable;  // before this request
};

// Keeps one version of each file; paths are web addresses.
class ICacheStorage {
public:
    virtual ~ICacheStorage() = default;
    virtual bool cacheFull() const = 0;
    // From the device, or fetched and kept. `downloadOnly` leaves the bytes of what is there out.
    virtual Future<CacheFileGetResult> getFile(const std::string& path, const std::string& version,
                                               bool downloadOnly) = 0;
    virtual void prefetch(const std::string& path, const std::string& version) = 0;
    virtual Future<CacheStatus> checkCacheStatus(const std::string& path, const std::string& version) = 0;
    virtual Future<bool> deleteCache(const std::string& path, const std::string& version) = 0;
    // Deletes all files but these, whose versions do not matter. The patterns are not looked at.
    virtual Future<bool> cleanUpUnusedCache(const std::vector<CacheFileData>& reservedFiles,
                                            const std::vector<std::string>& searchPatterns) = 0;
};

// The files below one address, or in a folder.
class WebStorage : public IAssetStorage {
public:
    explicit WebStorage(std::string root) : _root(std::move(root)) {}
    Future<Bytes> getContent(const std::string& path, const std::string& version) override;

private:
    std::string _root;
};

}
