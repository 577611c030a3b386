/*
 * Fetches one address over the web and settles downloadPromise with the body or with the last
 * failure. start() sends a request, whose callback leads to onDownloadCompleted(), which resolves,
 * rejects or calls start() again. _request is the attempt in hand, and downloadIndex tells whether
 * the task may deliver, so a task that has left its slot ignores a late callback.
 */
#include "platform/download/cachedownloadtask.h"

#include "core/time/asyncoperations.h"

namespace Tavik {

using runtime::WebCall;

CacheDownloadTask::CacheDownloadTask(std::string path, int maxRetryCount)
    : fullPath(std::move(path)), _retriesLeft(maxRetryCount) {}

void CacheDownloadTask::start() {
    // A request that abort() left in place is already done, so its answer is used without a second
    // fetch.
    if (_request) return onDownloadCompleted();

    _request = WebCall::send({.address = fullPath});
    downloadPromise.setProgressFn([request = _request] { return request->progress(); });
    AsyncOperationExtension::future(_request).onSuccess(
        [self = shared_from_this()](const Ptr<WebCall>& request) {
            // An aborted request is no longer _request, and one that abort() kept finds the index
            // at -1; neither may deliver from here.
            if (request == self->_request && self->downloadIndex >= 0) self->onDownloadCompleted();
        });
}

void CacheDownloadTask::onDownloadCompleted() {
    auto request = std::exchange(_request, nullptr);
    bool isTheFile =
        !request->hasError() && request->status() == 200;  // not "no content", nor a page that leads on
    if (isTheFile) return downloadPromise.resolve(toBytes(request->body()));

    auto message = formatText("Download file failed at index {0}: url={1}, responseCode={2}, error=\"{3}\"",
                              downloadIndex, fullPath, request->status(), request->error());
    LogUtil::logError(message);
    // With 2 retries the count reads 2, 1, 0 over three attempts, and the third failure rejects.
    if (_retriesLeft-- <= 0) return downloadPromise.reject(message);
    LogUtil::logWarning("Retry downloading file: " + fullPath);
    start();
}

void CacheDownloadTask::abort() {
    LogUtil::logWarning(formatText("Abort downloading file at index {0}: {1}", downloadIndex, fullPath));
    int index = std::exchange(downloadIndex, -1);
    if (_request->isDone())
        return LogUtil::logWarning(formatText(
            "Downloading file at index {0} is just completed, skip aborting: {1}", index, fullPath));

    auto request = std::exchange(_request, nullptr);
    downloadPromise.setProgressFn({});
    request->abort();
    AsyncOperationExtension::future(request).onSuccess([path = fullPath](const Ptr<WebCall>&) {
        LogUtil::logWarning("Abort downloading file completed: " + path);
    });
}

}
