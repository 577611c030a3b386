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

void SafeCopy::write(std::string bytes) {
    std::lock_guard guard(_lock);
    _waiting = std::move(bytes);
    _wake.notify_one();
}

void SafeCopy::serve() {
    constexpr std::chrono::seconds REST{1};
    std::unique_lock guard(_lock);
    while (true) {
        _wake.wait(guard, [this] { return _waiting || _isEnding; });
        auto bytes = std::exchange(_waiting, std::nullopt);
        if (!bytes) return;
        guard.unlock();
        try {
            writeFileToDisk(_file, *bytes);
        } catch (...) {
            Log::caught("safe copy");
        }
        guard.lock();
        _wake.wait_for(guard, REST, [this] { return _isEnding; });
    }
}

}
