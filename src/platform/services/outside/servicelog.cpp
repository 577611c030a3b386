/*
 * Keeps the latest lines in memory and, while a file is open, appends each new one there too. Both
 * live in one object that is never destroyed.
 */
#include "platform/services/outside/servicelog.h"

#include <algorithm>
#include <fstream>

namespace Tavik {

namespace {

struct Written {
    std::vector<std::string> lines;
    std::ofstream copy;
};
Written& written() {
    static auto& written = *new Written;
    return written;
}

}

std::vector<std::string>& ServiceLog::lines() { return written().lines; }

int ServiceLog::count(std::string_view part) {
    return static_cast<int>(std::count_if(lines().begin(), lines().end(),
                                          [&](auto& line) { return line.find(part) != std::string::npos; }));
}

void ServiceLog::add(std::string line) {
    constexpr std::size_t MOST_LINES = 200;  // each run adds some, for as long as the game is open
    // The oldest line goes first, so the list stays at 200 and `count` sees no further back.
    if (lines().size() >= MOST_LINES) lines().erase(lines().begin());
    // Written before the line is moved away, and flushed at once by `std::endl`.
    if (written().copy.is_open()) written().copy << line << std::endl;
    written().lines.push_back(std::move(line));
}

void ServiceLog::copyTo(std::filesystem::path file) {
    written().copy = {};
    if (!file.empty()) written().copy.open(file, std::ios::app);
}

}
