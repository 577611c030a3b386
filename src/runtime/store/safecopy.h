#pragma once
// A file that is always whole, also after a loss of power. A thread of its own writes it, at most once a
// second; a frame waits for it only after the disk has refused it. That is logged, and the old file stays.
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

    // Leaves the bytes to the thread, in place of any that still wait, and returns true: nobody knows yet.
    // After a refusal it writes them itself, and returns whether the disk has taken them.
    bool write(std::string bytes);

private:
    bool tryToWrite(const std::string& bytes) const;
    void serve();

    const std::filesystem::path _file;
    std::mutex _lock;
    std::condition_variable _wake;
    std::optional<std::string> _waiting;
    bool _isRefused = false;  // by the disk, the newest bytes; the thread then has nothing to do
    bool _isEnding = false;
    std::thread _thread;  // last, since it uses all others
};

}
