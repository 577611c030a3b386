#include "platform/services/outside/servicelog.h"

#include <algorithm>
#include <fstream>

namespace Tavik {

namespace {

struct State {
    std::vector<std::string> lines;
    std::ofstream copy;
};
State& state() {
    static auto& state = *new State;
    return state;
}

}

std::vector<std::string>& ServiceLog::lines() { return state().lines; }

int ServiceLog::count(std::string_view part) {
    return static_cast<int>(std::count_if(lines().begin(), lines().end(),
                                          [&](auto& line) { return line.find(part) != std::string::npos; }));
}

void ServiceLog::add(std::string line) {
    constexpr std::size_t MOST_LINES = 200;  // each run adds some, for as long as the game is open
    if (lines().size() >= MOST_LINES) lines().erase(lines().begin());
    if (state().copy.is_open()) state().copy << line << std::endl;
    state().lines.push_back(std::move(line));
}

void ServiceLog::copyTo(std::filesystem::path file) {
    state().copy = {};
    if (!file.empty()) state().copy.open(file, std::ios::app);
}

}
