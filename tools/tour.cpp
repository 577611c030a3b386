// Takes a picture of every panel in its typical states and in each language, and tells what is wrong with
// them.
//
//   tour FOLDER              all stops
//   tour FOLDER shop gacha   those whose names begin so
//   tour FOLDER everyStage   the middle and the boss of each stage, which "all" leaves out
//
// The stops are in tour/stops/; tour/tour.h tells how to write one.
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>

#include "tour/stops.h"

using namespace Tavik;

namespace {

// A game can be started only once in a process.
pid_t visitApart(const Stop& stop, const std::string& language, const char* folder) {
    if (pid_t child = fork()) return child;
    auto flaws = Tour::visit(stop, language, folder);
    std::string report =
        formatText("{0} ({1}): {2}\n", stop.name, language, flaws.empty() ? "fine" : "FLAWED");
    for (auto& flaw : flaws) report += "  " + flaw + "\n";
    std::fputs(report.c_str(), stdout);
    std::fflush(stdout);
    std::_Exit(flaws.empty() ? EXIT_SUCCESS : EXIT_FAILURE);
}

bool endsWell(pid_t child) {
    int status = 0;
    return child > 0 && waitpid(child, &status, 0) == child && status == 0;
}

bool isFine(const Stop& stop, const char* folder) {
    auto languages = Tour::languages();
    if (stop.name == everyStage().name) languages.resize(1);
    std::vector<pid_t> visits;
    for (auto& language : languages) visits.push_back(visitApart(stop, language, folder));
    return std::ranges::count_if(visits, endsWell) == std::ssize(visits);
}

Stops stopsNamed(std::span<char*> names) {
    Stops stops = allStops();
    if (names.empty()) return stops;
    stops.push_back(everyStage());
    std::erase_if(stops, [&](const Stop& stop) {
        return std::ranges::none_of(names, [&](const char* name) { return stop.name.starts_with(name); });
    });
    return stops;
}

int usage() {
    std::fputs("usage: tour FOLDER [STOP...]\nstops:", stderr);
    for (auto& stop : allStops()) std::fprintf(stderr, " %s", stop.name.c_str());
    std::fprintf(stderr, " %s\n", everyStage().name.c_str());
    return 2;
}

}

int main(int count, char** words) {
    bool namesFolder = count > 1 && *words[1] != '-';  // and does not ask for --help
    Stops stops = namesFolder ? stopsNamed({words + 2, words + count}) : Stops();
    if (stops.empty()) return usage();

    std::error_code error;
    std::filesystem::create_directories(words[1], error);
    if (error) {
        std::fprintf(stderr, "%s: %s\n", words[1], error.message().c_str());
        return 2;
    }

    std::vector<std::string> flawed;
    for (auto& stop : stops)
        if (!isFine(stop, words[1])) flawed.push_back(stop.name);
    if (!flawed.empty()) std::printf("Flawed: %s\n", joinText(flawed, ", ").c_str());
    return flawed.empty() ? 0 : 1;
}
