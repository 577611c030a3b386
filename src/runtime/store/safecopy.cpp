/*
 * One thread does the disk work here while `write` merely swaps the newest bytes in, so a burst of
 * saves costs one write. `_lock` guards all that the two share, and is let go while the thread
 * writes.
 */
#include "runtime/store/safecopy.h"

#include <utility>

#include "basics/log.h"
#include "runtime/store/files.h"

namespace runtime {

SafeCopy::SafeCopy(std::filesystem::path file) : _file(std::move(file)), _thread([this] { serve(); }) {}

SafeCopy::~SafeCopy() {
    {
        std::lock_guard guard(_lock);
        _isEnding = true;
    }
    _wake.notify_one();
    _thread.join();
}

bool SafeCopy::write(std::string bytes) {
    std::lock_guard guard(_lock);
    if (_isRefused) {
        _isRefused = !tryToWrite(bytes);
        return !_isRefused;
    }
    _waiting = std::move(bytes);
    _wake.notify_one();
    return true;
}

bool SafeCopy::tryToWrite(const std::string& bytes) const {
    try {
        writeFileToDisk(_file, bytes);
        return true;
    } catch (...) {
        Log::caught("safe copy");
        return false;
    }
}

void SafeCopy::serve() {
    constexpr std::chrono::seconds REST{1};
    std::unique_lock guard(_lock);
    while (true) {
        _wake.wait(guard, [this] { return _waiting || _isEnding; });
        // A moved-from optional would still count as filled, hence the exchange. Nothing taken
        // means that the end has come.
        auto bytes = std::exchange(_waiting, std::nullopt);
        if (!bytes) return;
        guard.unlock();
        bool isRefused = !tryToWrite(*bytes);
        guard.lock();
        // Where newer bytes came meanwhile, the refusal of older ones no longer matters.
        _isRefused = isRefused && !_waiting;
        _wake.wait_for(guard, REST, [this] { return _isEnding; });
    }
}

}
