#pragma once
// The part of a cache that fetches: a few files at once, the others wait for their turn.
//
// Whoever asks for a file that is on its way joins that download. The more urgent ones come first. When all
// slots are taken, an urgent file takes the place of a less urgent one, which waits again. Hold the cache by
// a Ptr: it lives until its downloads are over.
#include "platform/download/cachedownloadtask.h"

namespace Tavik {

class CacheStorageBase : public ICacheStorage, public std::enable_shared_from_this<CacheStorageBase> {
public:
    CacheStorageBase(int maxConcurrentDownload, int maxRetryCount);

protected:
    // Fetches the file and hands its bytes to `save`. Whether saving succeeds or not, the future then gives
    // the bytes; it fails when the file cannot be fetched. Who joins a download joins its `save` too.
    using Save = std::function<Future<bool>(const Bytes& data)>;
    Future<Bytes> download(const std::string& fullPath, CacheDownloadPriority priority, Save save);

    // The bytes of a fetched file as somebody who needs them reads them.
    virtual Bytes readDownloadedData(const Bytes& data) { return data; }

private:
    using Task = Ptr<CacheDownloadTask>;
    Task createTask(const std::string& fullPath, Save save);
    void insertPendingTask(const Task& task);
    void tryStartDownload(const Task& task);
    int tryBumpTask(CacheDownloadPriority priority);
    void onDownloadFileFinished(CacheDownloadTask& task);

    const int _maxRetryCount;
    std::vector<int> _freeSlots;  // the next one at the end
    std::vector<Task> _tasks;     // all that are not over; those that wait in the order of their turn
};

}
