#pragma once
// Files on the player's device. std::filesystem does the rest.
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

#include "runtime/time/operation.h"

namespace runtime {

// Where the game keeps what it writes. The program that starts the game, or a test, sets it; asked before
// that it throws InvalidOperationException, so that no test writes into somebody's home.
const std::filesystem::path& dataFolder();
void setDataFolder(std::filesystem::path folder);  // made when it is missing
// Keeps other processes from locking it, until this one ends or starts anew. False when another one has it.
[[nodiscard]] bool lockDataFolder();
// The place for it that the desktop suggests: ~/.local/share/NAME.
std::filesystem::path userDataFolder(std::string_view name);

// Both throw an Exception that names the file and the reason.
std::string readFile(const std::filesystem::path& file);
// Replaces the file as a whole: a process killed at any moment leaves the old or the new one. Makes its
// folder.
void writeFile(const std::filesystem::path& file, std::string_view bytes);
// The same, but it waits for the disk: a loss of power leaves the old or the new one, too.
void writeFileToDisk(const std::filesystem::path& file, std::string_view bytes);
// For tests and tools: until it is called with false, both fail as on a full disk.
void pretendFullDisk(bool isFull);
// Waits until the disk holds the file or folder. False when it does not; errno tells why.
[[nodiscard]] bool syncFile(const std::filesystem::path& file);

// Writes a file on another thread, as writeFileToDisk does.
class FileWrite final : public Operation {
public:
    static std::shared_ptr<FileWrite> start(std::filesystem::path file, std::string bytes);
    const std::exception_ptr& error() const { return _error; }  // empty when all went well

private:
    std::exception_ptr _error;
};

}
