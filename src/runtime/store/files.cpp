#include "runtime/store/files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <fstream>

#include "basics/error.h"
#include "basics/text.h"
#include "runtime/device/workers.h"
#include "runtime/runtime.h"

namespace runtime {

namespace fs = std::filesystem;

namespace {

fs::path& folder() {
    static auto& folder = *new fs::path;
    return folder;
}

[[noreturn]] void fail(const char* what, const fs::path& file) {
    throw Exception(formatText("Cannot {0} {1}: {2}", what, file.string(), std::strerror(errno)));
}

std::atomic<bool> isDiskFull = false;

// Some file systems let a rename onto an old file wait for the disk, several milliseconds. Trading places
// with it is as safe and waits for nothing.
bool takePlace(const fs::path& fresh, const fs::path& file) {
    if (renameat2(AT_FDCWD, fresh.c_str(), AT_FDCWD, file.c_str(), RENAME_EXCHANGE) != 0)
        return std::rename(fresh.c_str(), file.c_str()) == 0;
    unlink(fresh.c_str());
    return true;
}

}

const fs::path& dataFolder() {
    if (folder().empty()) throw InvalidOperationException("The data folder is not set.");
    return folder();
}

void setDataFolder(fs::path path) {
    fs::create_directories(path);
    folder() = std::move(path);
}

bool lockDataFolder() {
    fs::path file = dataFolder() / "lock";
    int f = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);  // stays open: that is the lock
    if (f < 0) fail("write", file);
    // A file system that knows no locks must not keep the player from playing.
    if (flock(f, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return true;
    close(f);
    return false;
}

fs::path userDataFolder(std::string_view name) {
    const char* data = std::getenv("XDG_DATA_HOME");
    if (data && *data == '/') return fs::path(data) / name;
    const char* home = std::getenv("HOME");
    return fs::path(home && *home ? home : ".") / ".local/share" / name;
}

std::string readFile(const fs::path& file) {
    errno = 0;
    std::ifstream in(file, std::ios::binary | std::ios::ate);
    if (!in || fs::is_directory(file)) fail("read", file);
    std::string bytes(static_cast<std::size_t>(in.tellg()), '\0');
    in.seekg(0);
    if (!in.read(bytes.data(), static_cast<std::streamsize>(bytes.size()))) fail("read", file);
    return bytes;
}

static void replaceFile(const fs::path& file, std::string_view bytes, bool toDisk) {
    // Several threads may write the same file at once: each has a name of its own for the new one. What a
    // killed process left under it is written over.
    static std::atomic<int> threads = 0;
    thread_local const int thread = threads++;
    fs::path fresh = file;
    fresh += formatText(".new{0}", thread);

    if (isDiskFull) {
        errno = ENOSPC;
        fail("write", file);
    }
    std::error_code error;
    errno = 0;
    std::ofstream out(fresh, std::ios::binary);
    if (!out && file.has_parent_path()) {
        fs::create_directories(file.parent_path(), error);
        out.open(fresh, std::ios::binary);
    }
    out.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    out.close();
    if (out && (!toDisk || syncFile(fresh)) && takePlace(fresh, file)) return;

    int reason = errno;
    fs::remove(fresh, error);
    errno = reason;
    fail("write", file);
}
void writeFile(const fs::path& file, std::string_view bytes) { replaceFile(file, bytes, false); }
void pretendFullDisk(bool isFull) { isDiskFull = isFull; }

void writeFileToDisk(const fs::path& file, std::string_view bytes) {
    replaceFile(file, bytes, true);
    // The folder holds its name. Where folders cannot be synced at all, that is no failure.
    if (!syncFile(fs::absolute(file).parent_path()) && errno != EINVAL) fail("write", file);
}

bool syncFile(const fs::path& file) {
    int f = open(file.c_str(), O_RDONLY | O_CLOEXEC);
    if (f < 0) return false;
    bool isHeld = fsync(f) == 0;
    close(f);
    return isHeld;
}

std::shared_ptr<FileWrite> FileWrite::start(fs::path file, std::string bytes) {
    auto write = std::make_shared<FileWrite>();
    Workers::run([write, file = std::move(file), bytes = std::move(bytes)]() mutable {
        std::exception_ptr error;
        try {
            writeFileToDisk(file, bytes);
        } catch (...) {
            error = std::current_exception();
        }
        Runtime::post([write = std::move(write), error] {
            write->_error = error;
            write->complete();
        });
    });
    return write;
}

}
