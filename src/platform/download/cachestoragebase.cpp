/*
 * Shares a fixed number of download slots among tasks. download() finds or creates the task for an
 * address, and tryStartDownload() gives it a free slot, the slot of a less urgent task, or a place
 * in the queue. When a fetch ends, onDownloadFileFinished() frees its slot and looks for the next
 * in line, while the finished task stays in _tasks until its save is over, so that later requests
 * can still join it.
 */
#include "platform/download/cachestoragebase.h"

#include <algorithm>

namespace Tavik {

using enum CacheDownloadPriority;

CacheStorageBase::CacheStorageBase(int maxConcurrentDownload, int maxRetryCount)
    : _maxRetryCount(maxRetryCount) {
    // Filled downwards, as slots are taken from the end: 3 slots give 2, 1, 0, and slot 0 goes out
    // first.
    for (int slot = maxConcurrentDownload; slot-- > 0;) _freeSlots.push_back(slot);
}

Future<Bytes> CacheStorageBase::download(const std::string& fullPath, CacheDownloadPriority priority,
                                         Save save) {
    auto known = std::ranges::find(_tasks, fullPath, [](auto& task) { return task->getUrl(); });
    auto task = known != _tasks.end() ? *known : createTask(fullPath, std::move(save));
    task->updatePriority(priority);
    if (task->isWaiting()) tryStartDownload(task);
    return task->downloadFuture;
}

CacheStorageBase::Task CacheStorageBase::createTask(const std::string& fullPath, Save save) {
    auto task = makePtr<CacheDownloadTask>(fullPath, _maxRetryCount);
    auto self = shared_from_this();
    auto fetched = task->downloadPromise.future();
    fetched.onComplete([self, task](auto&) { self->onDownloadFileFinished(*task); });
    task->downloadFuture = fetched.flatmap([self, task, save = std::move(save)](const Bytes& data) {
        return save(data).flatmap([self, task](bool) {
            const Bytes& data = task->downloadPromise.value().value();
            // The priority is read after the save, so that a RequestImmediately which joined in
            // the meantime still counts.
            return futures::success(task->priority == RequestImmediately ? self->readDownloadedData(data)
                                                                         : data);
        });
    });
    task->downloadFuture.onComplete([self, task](auto&) { std::erase(self->_tasks, task); });
    _tasks.push_back(task);
    return task;
}

void CacheStorageBase::tryStartDownload(const Task& task) {
    int slot = -1;
    if (_freeSlots.empty()) {
        slot = tryBumpTask(task->priority);
    } else {
        slot = _freeSlots.back();
        _freeSlots.pop_back();
    }
    if (slot < 0) return insertPendingTask(task);
    // Set before start(), which can finish at once with a kept answer; onDownloadFileFinished()
    // then hands this very slot back.
    task->downloadIndex = slot;
    task->start();
}

// Frees the first slot whose download is less urgent; -1 when there is none.
int CacheStorageBase::tryBumpTask(CacheDownloadPriority priority) {
    Task bumped;
    // Equal urgency displaces nobody. Among the less urgent the lowest slot is taken, not the
    // lowest priority: a RequestDownloadOnly in slot 0 goes before a Prefetch in slot 2.
    for (auto& task : _tasks)
        if (task->downloadIndex >= 0 && task->priority < priority)
            if (!bumped || task->downloadIndex < bumped->downloadIndex) bumped = task;
    if (!bumped) return -1;

    int slot = bumped->downloadIndex;
    bumped->abort();
    insertPendingTask(bumped);
    return slot;
}

// Behind those that are as urgent.
void CacheStorageBase::insertPendingTask(const Task& task) {
    // Taken out first, because a task that already waits may have become more urgent and must move
    // forward, not appear twice.
    std::erase(_tasks, task);
    auto place = std::ranges::find_if(
        _tasks, [&](auto& other) { return other->isWaiting() && other->priority < task->priority; });
    _tasks.insert(place, task);
}

void CacheStorageBase::onDownloadFileFinished(CacheDownloadTask& task) {
    _freeSlots.push_back(std::exchange(task.downloadIndex, -1));
    auto next = std::ranges::find_if(_tasks, [](auto& other) { return other->isWaiting(); });
    // The pointer is copied, since starting a task can change _tasks and a reference into it would
    // not survive that.
    if (next != _tasks.end() && (!cacheFull() || (*next)->priority > Prefetch)) tryStartDownload(Task(*next));
}

}
