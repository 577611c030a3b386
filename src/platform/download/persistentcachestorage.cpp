/*
 * Maps an address and a version to one file on disk and fetches that file when it is absent.
 * getFile() and prefetch() ask getCacheStatus() first; what is missing goes through downloadFile()
 * to the base class's queue, which hands the fetched bytes to saveFile(). Saves are lined up by
 * folder in _saves, where the front entry is the one being written and its completion starts the
 * next. Deleting and cleaning up act on the disk directly.
 */
#include "platform/download/persistentcachestorage.h"

#include <set>

#include "core/time/asyncoperations.h"
#include "runtime/store/files.h"

namespace Tavik {

namespace fs = std::filesystem;
using enum CacheDownloadPriority;

// "hero" for "https://x/y/hero.hd.bundle"; nothing for an address without a file.
static std::string getCacheDirectoryName(const std::string& path) {
    // Without a slash rfind gives npos, and npos + 1 is 0, so the whole text counts as the file
    // name.
    auto file = path.substr(path.rfind('/') + 1);
    return file.substr(0, file.find('.'));
}

// Addresses and versions come from a server: neither may lead out of the cache.
static bool isUsable(const std::string& path, const std::string& version) {
    // A file name that starts with a dot, such as "..", yields an empty folder name and is refused
    // as well.
    return !getCacheDirectoryName(path).empty() && version.find('/') == version.npos;
}

PersistentCacheStorage::PersistentCacheStorage(std::string_view cacheMainDirName, int maxConcurrentDownload,
                                               int maxRetryCount)
    : CacheStorageBase(maxConcurrentDownload, maxRetryCount),
      _cacheDirPath(runtime::dataFolder() / cacheMainDirName) {}

fs::path PersistentCacheStorage::getCacheFileFullPath(const std::string& path,
                                                      const std::string& version) const {
    return _cacheDirPath / getCacheDirectoryName(path) /
           combinePathWithVersion(path.substr(path.rfind('/') + 1), version);
}

CacheStatus PersistentCacheStorage::getCacheStatus(const std::string& path,
                                                   const std::string& version) const {
    if (!isUsable(path, version)) return CacheStatus::Unavailable;
    auto file = getCacheFileFullPath(path, version);
    std::error_code error;
    // With only hero.7.bundle stored, version 7 is Available and version 8 is OutDated. An error
    // while looking counts as absence.
    if (fs::exists(file, error)) return CacheStatus::Available;
    return fs::exists(file.parent_path(), error) ? CacheStatus::OutDated : CacheStatus::Unavailable;
}

Future<CacheStatus> PersistentCacheStorage::checkCacheStatus(const std::string& path,
                                                             const std::string& version) {
    return futures::success(getCacheStatus(path, version));
}

Future<CacheFileGetResult> PersistentCacheStorage::getFile(const std::string& path,
                                                           const std::string& version, bool downloadOnly) {
    auto status = getCacheStatus(path, version);
    // Stays empty when the file is stored and the caller wanted no more than to have it there.
    Future<Bytes> file = futures::success(Bytes());
    if (status != CacheStatus::Available)
        file = downloadFile(path, version, downloadOnly ? RequestDownloadOnly : RequestImmediately);
    else if (!downloadOnly)
        file = futures::tryMap(futures::success(getCacheFileFullPath(path, version)),
                               [this](const fs::path& stored) { return readFile(stored); });
    // The outer future is ready at once, with the status from before any download; only the inner
    // one waits for the bytes.
    return futures::success(CacheFileGetResult{file, status});
}

void PersistentCacheStorage::prefetch(const std::string& path, const std::string& version) {
    if (getCacheStatus(path, version) != CacheStatus::Available) downloadFile(path, version, Prefetch);
}

Bytes PersistentCacheStorage::readFile(const fs::path& file) { return toBytes(runtime::readFile(file)); }

Future<Bytes> PersistentCacheStorage::downloadFile(const std::string& path, const std::string& version,
                                                   CacheDownloadPriority priority) {
    if (!isUsable(path, version))
        return futures::failure<Bytes>(
            formatText("No name for a file in the cache: path={0}, version={1}", path, version));
    // The version is part of the address that download() compares, so two versions of a file are
    // two downloads. A bare `this` is enough, as the handlers from createTask() hold the cache
    // until the save is over.
    return download(combinePathWithVersion(path, version), priority,
                    [this, file = getCacheFileFullPath(path, version)](const Bytes& data) {
                        return saveFile(file, data);
                    });
}

static void deleteFilesIn(const fs::path& folder) {
    std::error_code end, ignored;
    // A folder that does not exist sets `end`, and the loop does not run. Subfolders are left
    // alone.
    for (fs::directory_iterator at(folder, end); !end && at != fs::directory_iterator(); at.increment(end))
        if (!at->is_directory(ignored)) fs::remove(at->path(), ignored);
}

// A file replaces all others in its folder, so saves into one folder wait for each other.
Future<bool> PersistentCacheStorage::saveFile(const fs::path& file, const Bytes& data) {
    Promise<bool> done;
    auto& queue = _saves[file.parent_path()];
    // The bytes are copied, because `data` is only lent and the entry may have to wait.
    queue.push_back({file, std::string(data.begin(), data.end()), done});
    // A size of 1 means that no save was under way here. A second entry makes it 2 and is started
    // when the first completes.
    if (queue.size() == 1) startSave(file.parent_path());
    return done.future();
}

void PersistentCacheStorage::startSave(const fs::path& folder) {
    // The old files go before the new one is written, so after a failed write the earlier version
    // is gone too.
    deleteFilesIn(folder);
    // The entry stays at the front during the write, with its bytes moved out; its presence keeps
    // saveFile() from starting another write in this folder.
    PendingSave& save = _saves[folder].front();
    auto write = runtime::FileWrite::start(save.file, std::move(save.bytes));
    AsyncOperationExtension::future(write).onSuccess([this, folder, done = save.done](const auto& write) {
        // The queue moves on before the requester is told, whose handlers may throw.
        _saves[folder].pop_front();
        if (_saves[folder].empty())
            _saves.erase(folder);
        else
            startSave(folder);
        // A failed write arrives here too: it is logged, and the requester gets false, not a
        // failed future.
        if (write->error()) LogUtil::logException(write->error());
        done.resolve(!write->error());
    });
}

Future<bool> PersistentCacheStorage::deleteCache(const std::string& path, const std::string& version) {
    if (getCacheStatus(path, version) != CacheStatus::Available) {
        LogUtil::logWarning("Cache not found: path=" + path + ", version=" + version);
        return futures::sFalse();
    }
    auto file = getCacheFileFullPath(path, version);
    std::error_code error;
    // Only the file goes. Its folder stays, so the status is OutDated from then on, not
    // Unavailable.
    fs::remove(file, error);
    if (!error) return futures::sTrue();
    LogUtil::logException(Exception("Delete file failed: " + file.string() + "\n" + error.message()));
    return futures::sFalse();
}

// True means that at least one folder was found, even if all were reserved and nothing was
// removed; a missing cache, one without folders, or an error gives false. Folders are compared by
// name alone, so a reserved file keeps its folder whatever version lies in it.
Future<bool> PersistentCacheStorage::cleanUpUnusedCache(const std::vector<CacheFileData>& reservedFiles,
                                                        const std::vector<std::string>&) {
    try {
        if (!fs::exists(_cacheDirPath)) return futures::sFalse();
        std::set<std::string> reserved;
        for (auto& file : reservedFiles) reserved.insert(getCacheDirectoryName(file.path));
        bool any = false;
        for (auto& entry : fs::directory_iterator(_cacheDirPath)) {
            if (!entry.is_directory()) continue;
            any = true;
            if (!reserved.contains(entry.path().filename().string())) fs::remove_all(entry);
        }
        return any ? futures::sTrue() : futures::sFalse();
    } catch (...) {
        LogUtil::logException(std::current_exception());
        return futures::sFalse();
    }
}

}
