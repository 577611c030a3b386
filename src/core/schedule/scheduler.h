#pragma once
// Runs callbacks at target times. It reads no clock: its owner tells it the time, and all that is due by then
// runs inside that call, the earliest first. Tasks due at one time run in the order of the heap: A, C, B.
//
// Nothing catches what a callback throws: it leaves progressTime, and the other due tasks run at the next
// advance. A repeating task that throws has ended. Everything here belongs to one thread.
#include <functional>
#include <vector>

#include "basics/names.h"
#include "core/pools/objectpool.h"
#include "core/schedule/heap.h"
#include "core/schedule/task.h"

namespace ZephEngine {

template <class T> class Scheduler {
public:
    Scheduler() = default;
    Scheduler(const Scheduler&) = delete;
    Scheduler& operator=(const Scheduler&) = delete;

    // While set, time stands still here; what falls due meanwhile runs at the first advance afterwards.
    bool paused = false;

    // The time of the last advance.
    const T& currentTime() const { return _currentTime; }

    TaskCancelAction addTask(T targetTime, Callback<> callback) {
        Entry entry = makeEntry(std::move(targetTime), std::move(callback), nullptr);
        TaskCancelAction handle{entry.task->number, entry.task};
        if (_heap.size() >= _sweepAt) dropCancelled();
        _heap.push(std::move(entry));
        return handle;
    }

    // Runs first at targetTime, then each time at nextTargetTime(time of the advance that ran it): a late run
    // delays all later ones. One handle cancels them all.
    TaskCancelAction addRepeatingTask(T targetTime, Callback<> action, std::function<T(T)> nextTargetTime) {
        auto series = makePtr<Series>();
        series->nextTargetTime = std::move(nextTargetTime);
        _heap.push(makeEntry(std::move(targetTime), std::move(action), series));
        return {0, series};
    }

    // What a callback adds for this time or an earlier one still runs in the same call.
    void progressTime(T currentTime) {
        if (paused) return;
        _currentTime = currentTime;
        for (auto& entry : std::exchange(_nextAdvance, {})) _heap.push(std::move(entry));
        while (_heap.size() > 0 && runtime::compareDefault(_heap.top().targetTime, currentTime) <= 0) {
            auto task = _heap.pop().task;
            if (task->callback) task->callback();
            if (task->series && !task->series->canceled) repeat(*task);
            _pool.push(std::move(task));
        }
    }

    // Drops all tasks without running them.
    void clear() {
        for (auto& entry : std::exchange(_nextAdvance, {})) _pool.push(std::move(entry.task));
        while (_heap.size() > 0) _pool.push(_heap.pop().task);
    }

private:
    struct Entry {
        T targetTime;
        Ptr<SchedulerTask> task;
        bool operator<(const Entry& o) const { return runtime::compareDefault(targetTime, o.targetTime) < 0; }
    };
    struct Series final : RepeatingTask {
        std::function<T(T)> nextTargetTime;
    };

    Entry makeEntry(T targetTime, Callback<> callback, Ptr<Series> series) {
        auto task = _pool.pop();
        task->number = _numbers.next();
        task->callback = std::move(callback);
        if (series) {
            series->run = task;
            series->runNumber = task->number;
            task->series = std::move(series);
        }
        return {std::move(targetTime), std::move(task)};
    }

    // Cancelled tasks leave when their time comes. Where that is far away they would pile up.
    void dropCancelled() {
        for (auto& entry : _heap.takeIf([](const Entry& entry) { return !entry.task->callback; }))
            _pool.push(std::move(entry.task));
        _sweepAt = std::max(SWEEP_AT, 2 * _heap.size());
    }

    // A next run that is due already waits for the next advance; this one would never end.
    void repeat(const SchedulerTask& task) {
        auto series = std::static_pointer_cast<Series>(task.series);
        T next = series->nextTargetTime(_currentTime);
        bool isDue = runtime::compareDefault(next, _currentTime) <= 0;
        Entry entry = makeEntry(std::move(next), task.callback, std::move(series));
        if (isDue)
            _nextAdvance.push_back(std::move(entry));
        else
            _heap.push(std::move(entry));
    }

    static inline TaskNumbers _numbers;
    static constexpr int SWEEP_AT = 256;
    int _sweepAt = SWEEP_AT;
    Heap<Entry> _heap;
    std::vector<Entry> _nextAdvance;
    CtorObjectPool<SchedulerTask> _pool{16};
    T _currentTime{};
};

}
