#pragma once
// Files on the player's device. std::filesystem does the rest.
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

#include "runtime/operation.h"

namespace runtime {

// Where the game keeps what it writes. The program that starts the game, or a test, sets it; asked before
// that it throws InvalidOperationException, so that no test writes into somebody's home.
const std::filesystem::path& dataFolder();
void setDataFolder(std::filesystem::path folder);  // made when it is missing
// The place for it that the desktop suggests: ~/.local/share/NAME.
std::filesystem::path userDataFolder(std::string_view name);

// Both throw an Exception that names the file and the reason.
std::string readFile(const std::filesystem::path& file);
// Replaces the file as a whole: a process killed at any moment leaves the old or the new one. Makes its
// folder.
void writeFile(const std::filesystem::path& file, std::string_view bytes);
// Waits until the disk holds the file, so that a loss of power cannot take it.
void syncFile(const std::filesystem::path& file);

// Writes a file on another thread, as writeFile does. It comes to its name only once the disk holds it.
class FileWrite final : public Operation {
public:
    static std::shared_ptr<FileWrite> start(std::filesystem::path file, std::string bytes);
    const std::exception_ptr& error() const { return _error; }  // empty when all went well

private:
    std::exception_ptr _error;
};

}
