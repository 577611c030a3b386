#pragma once
// A file that is always whole, also after a loss of power, and for which no frame waits: a thread of its own
// writes it, at most once a second. What cannot be written is logged, and the old file stays.
#include <condition_variable>
#include <filesystem>
#include <mutex>
#include <optional>
#include <string>
#include <thread>

namespace runtime {

class SafeCopy {
public:
    explicit SafeCopy(std::filesystem::path file);
    ~SafeCopy();  // writes what still waits

    void write(std::string bytes);  // in place of those that still wait

private:
    void serve();

    const std::filesystem::path _file;
    std::mutex _lock;
    std::condition_variable _wake;
    std::optional<std::string> _waiting;
    bool _isEnding = false;
    std::thread _thread;  // last, since it uses all others
};

}
