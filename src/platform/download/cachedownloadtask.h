#pragma once
// One file that is being fetched into a cache, or waits for its turn.
#include "platform/assets/storage.h"
#include "runtime/web/web.h"

namespace Tavik {

enum class CacheDownloadPriority {
    Prefetch,             // nobody waits for the file
    RequestDownloadOnly,  // somebody waits for it, but does not need its bytes
    RequestImmediately,   // somebody needs its bytes
};

class CacheDownloadTask : public std::enable_shared_from_this<CacheDownloadTask> {
public:
    CacheDownloadTask(std::string fullPath, int maxRetryCount);

    const std::string fullPath;  // the web address
    CacheDownloadPriority priority = CacheDownloadPriority::Prefetch;
    int downloadIndex = -1;  // the slot in which it runs

    Promise<Bytes> downloadPromise;  // as fetched; or the failure of the last attempt
    Future<Bytes> downloadFuture;    // for those who asked: the file is stored by then

    const std::string& getUrl() const { return fullPath; }
    // Never lowers it.
    void updatePriority(CacheDownloadPriority wanted) { priority = std::max(priority, wanted); }
    bool isWaiting() const { return downloadIndex < 0 && !downloadPromise.isCompleted(); }

    // Fetches the file, again and again until the retries are used up.
    void start();
    // Leaves the slot. An answer that has just come is kept for the next start.
    void abort();

private:
    void onDownloadCompleted();

    std::shared_ptr<runtime::WebCall> _request;
    int _retriesLeft;
};

}
