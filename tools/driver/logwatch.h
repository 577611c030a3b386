#pragma once
// Reads both logs while it lives, and minds every error and exception that nobody has expected.
#include "basics/log.h"
#include "runtime/names.h"

namespace Tavik {

// A tool could not do what it was asked, or the game has logged a fault.
struct DriverError : std::runtime_error {
    using runtime_error::runtime_error;
};

class LogWatch {
public:
    // Ends the program as failed where a fault was not yet told, or an expected line has not come.
    ~LogWatch();

    void allow(std::string part) { _allowed.push_back(std::move(part)); }  // lines with this text may come
    void expect(std::string part);                                         // one of them must

    // How many lines of any level have contained the text so far.
    int count(std::string_view part);
    bool has(std::string_view part) { return count(part) > 0; }

    void check();  // throws a DriverError with the faults since the last check

    // For long series, whose memory would else grow: lines are counted anew from here. No fault is lost.
    void forgetLines();

private:
    void read();
    runtime::LogCapture _capture;
    std::vector<std::string> _lines, _faults, _allowed, _expected;
};

}
