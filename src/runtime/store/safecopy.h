#pragma once
// A file that is always whole, also after a loss of power, and for which no frame waits: a thread of its own
// writes it, at most once a second. What the disk refuses is logged, and the old file stays.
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

    // In place of those that still wait. Once the disk has refused some, it writes at once and waits for the
    // disk, until that takes the file again. False when it does not.
    bool write(std::string bytes);

private:
    bool isTaken(const std::string& bytes) const;
    void serve();

    const std::filesystem::path _file;
    std::mutex _lock;
    std::condition_variable _wake;
    std::optional<std::string> _waiting;
    bool _isRefused = false;  // the last ones; nothing waits then, and the thread rests
    bool _isEnding = false;
    std::thread _thread;  // last, since it uses all others
};

}
