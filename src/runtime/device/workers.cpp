/*
 * Runs work on two separate pools of threads, each with one locked queue and a count of unfinished
 * work. A range is cut into pieces that the caller and its helpers claim from a shared counter,
 * and the caller returns when the finished items add up to the whole. Background work is only
 * queued, and can be waited for through the count.
 */
#include "runtime/device/workers.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "basics/error.h"
#include "basics/log.h"

namespace runtime {

namespace {

class Pool {
public:
    // Leaves a core to the main thread.
    explicit Pool(int most) {
        // An unknown number of cores is reported as 0 and still gives one thread; 8 cores with a
        // limit of 3 give 3.
        int count = std::clamp(static_cast<int>(std::thread::hardware_concurrency()) - 1, 1, most);
        for (int i = 0; i < count; ++i) _threads.emplace_back([this] { serve(); });
    }
    ~Pool() {
        {
            // Set under the lock, so that no thread can miss it between its check and its sleep.
            std::lock_guard guard(_lock);
            _ending = true;
        }
        _wake.notify_all();
        for (auto& thread : _threads) thread.join();
    }

    int size() const { return static_cast<int>(_threads.size()); }
    void add(std::function<void()> work) {
        {
            std::lock_guard guard(_lock);
            _work.push_back(std::move(work));
            ++_unfinished;
        }
        _wake.notify_one();
    }
    // Work of the same pool must not call this: it counts as unfinished itself and would wait
    // forever.
    void finishAll() {
        std::unique_lock guard(_lock);
        _allFinished.wait(guard, [this] { return _unfinished == 0; });
    }

private:
    void serve() {
        std::unique_lock guard(_lock);
        while (true) {
            _wake.wait(guard, [this] { return _ending || !_work.empty(); });
            // Awake with nothing queued means the pool is ending; until then, queued work is still
            // done.
            if (_work.empty()) return;
            auto work = std::move(_work.front());
            _work.pop_front();
            guard.unlock();
            try {
                work();
            } catch (...) {
                Log::caught("background work");
            }
            // Frees what the work captured before it counts as finished, and outside the lock,
            // where a destructor may add new work.
            work = nullptr;
            guard.lock();
            if (--_unfinished == 0) _allFinished.notify_all();
        }
    }

    std::mutex _lock;
    std::condition_variable _wake, _allFinished;
    std::deque<std::function<void()>> _work;
    std::vector<std::thread> _threads;
    int _unfinished = 0;
    bool _ending = false;
};

// Both are joined at the end of the program: threads must not outlive what they use. A frame never has to
// queue behind work that may take its time.
Pool& helpersInFrame() {
    static Pool pool(3);
    return pool;
}
Pool& background() {
    static Pool pool(4);
    return pool;
}

// Whoever has time takes the next piece. A helper that comes too late finds none and leaves, so the caller
// never waits for a thread that is busy with something else.
struct Range {
    int count, piece;
    // Lives with the caller. A late helper keeps the Range alive but claims nothing, so it does
    // not touch this.
    const std::function<void(int, int)>& body;
    std::atomic<int> next = 0, finished = 0;
    std::atomic<bool> failed = false;
    std::exception_ptr error;

    void work() {
        // With count 10 and piece 4 the claims are 0, 4 and 8, the last one cut to 10; a claim of
        // 12 ends the loop.
        for (int from; (from = next.fetch_add(piece)) < count;) {
            int to = std::min(from + piece, count);
            try {
                body(from, to);
            } catch (...) {
                // A piece that threw still counts as finished below, or the caller would wait
                // forever.
                if (!failed.exchange(true)) error = std::current_exception();
            }
            if (finished.fetch_add(to - from) + to - from == count) finished.notify_all();
        }
    }
};

}

void Workers::forRange(int count, int piece, const std::function<void(int, int)>& body) {
    if (piece < 1) throw ArgumentOutOfRangeException("piece");
    if (count <= piece) {
        if (count > 0) body(0, count);
        return;
    }
    auto range = std::make_shared<Range>(count, piece, body);
    Pool& pool = helpersInFrame();
    // One helper fewer than there are pieces, as the caller works too: 10 items in pieces of 4 ask
    // for 2.
    int helpers = std::min(pool.size(), (count - 1) / piece);
    for (int i = 0; i < helpers; ++i) pool.add([range] { range->work(); });
    range->work();
    for (int done; (done = range->finished) < count;) range->finished.wait(done);
    if (range->error) std::rethrow_exception(range->error);
}

void Workers::run(std::function<void()> work) { background().add(std::move(work)); }

void Workers::finishAll() { background().finishAll(); }

}
