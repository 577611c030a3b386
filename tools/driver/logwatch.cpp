/*
 * Gathers captured log lines, counts those with a given text and reports faults that were not
 * allowed. Counting, checking and forgetting all call read first, so they work on the lines logged
 * up to then. The destructor makes the last check.
 */
#include "driver/logwatch.h"

#include <cstdio>

namespace Tavik {

void LogWatch::expect(std::string part) {
    _expected.push_back(part);
    // An expected line may itself be an error, so it is allowed as well.
    allow(std::move(part));
}

void LogWatch::read() {
    auto lines = _capture.lines();
    if (!lines.empty()) _capture.clear();
    for (auto& [level, text] : lines) {
        _lines.push_back(text);
        if (level == "error" || level == "exception") _faults.push_back(text);
    }
}

static bool contains(std::string_view line, std::string_view part) { return line.find(part) != line.npos; }

int LogWatch::count(std::string_view part) {
    read();
    return int(std::ranges::count_if(_lines, [&](auto& line) { return contains(line, part); }));
}

void LogWatch::forgetLines() {
    read();
    // Expectations already met must go before their lines do, or the destructor would report them
    // as lacking.
    std::erase_if(_expected, [this](auto& part) { return has(part); });
    _lines.clear();
}

void LogWatch::check() {
    read();
    std::string told;
    // Emptying the list first means that a fault is told once, even when this throws.
    for (auto& fault : std::exchange(_faults, {}))
        if (std::ranges::none_of(_allowed, [&](auto& part) { return contains(fault, part); }))
            told += "\n  " + fault;
    if (!told.empty()) throw DriverError("The log has faults:" + told);
}

LogWatch::~LogWatch() {
    if (std::uncaught_exceptions()) return;  // the run fails already, and for a better reason
    try {
        check();
        for (auto& part : _expected)
            if (!has(part)) throw DriverError("The log lacks: " + part);
    } catch (const DriverError& error) {
        std::fprintf(stderr, "Failure: %s\n", error.what());
        // An exception must not leave a destructor, so the program ends here. _Exit does not
        // promise to flush open streams, hence the flush before it.
        std::fflush(nullptr);
        std::_Exit(EXIT_FAILURE);
    }
}

}
